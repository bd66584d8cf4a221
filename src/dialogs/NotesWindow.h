// The notes that the user keeps in his data file. They are read when the window opens and written when it closes.
#pragma once

#include "controls/HighContrastFriendlyWindow.h"
#include "framework/PushButton.h"
#include "framework/TextArea.h"

class NotesWindow : public HighContrastFriendlyWindow {
 public:
  PushButton* DateTimeButton = nullptr;
  TextArea* NotesField = nullptr;

  // Into the open file, now. A failure was reported when it returns.
  void Save();

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  void Event_Close() override;

 private:
  bool mRead = false;  // notes that couldn't be read are not overwritten
};
