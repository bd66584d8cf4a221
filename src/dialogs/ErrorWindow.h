// Tells the user about an error that is not a wrong entry of his, and offers the report to send to support. The program
// goes on when it closes. Opened by App().ShowError.
#pragma once

#include "controls/HighContrastFriendlyWindow.h"
#include "framework/Label.h"
#include "framework/PushButton.h"

class ErrorWindow : public HighContrastFriendlyWindow {
 public:
  ErrorWindow(const QString& error, const QString& report) : mError(error), ErrorReport(report) {}

  Label* ErrorText = nullptr;
  Label* SupportLink = nullptr;
  PushButton* ErrorReportButton = nullptr;
  PushButton* ContinueButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void ErrorReportButton_Action();

  QString mError;
  QString ErrorReport;
};
