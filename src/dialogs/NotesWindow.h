// The notes that the user keeps in his data file. They are read when the window opens and written when it closes.
#pragma once

#include "app/FileUser.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "framework/PushButton.h"
#include "framework/TextArea.h"

class NotesWindow : public HighContrastFriendlyWindow, public FileUser {
 public:
  PushButton* DateTimeButton = nullptr;
  TextArea* NotesField = nullptr;

  void StoreInFile() override;  // a failure was reported when it returns

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  bool Event_CancelClose(bool quitting) override;
  void Event_Close() override;

 private:
  std::optional<QString> mStored;  // none when they couldn't be read: then they are not overwritten
};
