// The text of a CSV file as it stands, to look up what its columns hold while the assistant asks for them.
#pragma once

#include "controls/HighContrastFriendlyWindow.h"
#include "framework/TextArea.h"

class PreviewCsvWindow : public HighContrastFriendlyWindow {
 public:
  static void Open(const QString& path);  // a window more each time

  TextArea* CsvField = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
};
