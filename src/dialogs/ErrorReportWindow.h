// The whole report of an error, to be copied and sent to support.
#pragma once

#include "controls/HighContrastFriendlyWindow.h"
#include "framework/PushButton.h"
#include "framework/TextArea.h"

class ErrorReportWindow : public HighContrastFriendlyWindow {
 public:
  explicit ErrorReportWindow(const QString& report) : mReport(report) {}

  TextArea* ErrorReportField = nullptr;
  PushButton* CopyButton = nullptr;
  PushButton* OKButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void CopyButton_Action();

  QString mReport;
};
