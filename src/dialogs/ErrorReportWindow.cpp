/*
 * Shows the text of an error report in a read-only field and puts it on the clipboard when asked.
 * The text comes in with the constructor and isn't changed here. OK is both the default and the
 * cancel button.
 */
#include "dialogs/ErrorReportWindow.h"

#include "base/Text.h"
#include "controls/Captions.h"
#include "framework/Dialogs.h"

void ErrorReportWindow::Layout() {
  SetUpDialog("Error Report", 430, 295);
}

void ErrorReportWindow::CreateControls() {
  auto* description = Add<ColonLabel>(
      "Below is a report describing the error. You should include this report when contacting us for technical "
      "support.",
      {20, 10, 390, 40});
  description->SetMultiline(true);
  ErrorReportField = Add<TextArea>(mReport, {20, 58, 390, 185});
  ErrorReportField->SetReadOnly(true);
  CopyButton = Add<PushButton>("&Copy", {20, 256, 80, 22});
  OKButton = Add<PushButton>("OK", {330, 256, 80, 22});
  OKButton->SetDefault(true);
  OKButton->SetCancel(true);

  CopyButton->Action = [this] { CopyButton_Action(); };
  OKButton->Action = [this] { Close(); };
}

void ErrorReportWindow::Event_Open() {
  CopyButton->SetFocus();
}

void ErrorReportWindow::CopyButton_Action() {
  // The selection shows the user what was taken. The clipboard gets the whole field, whatever was
  // selected before.
  ErrorReportField->SelectAll();
  SetClipboardText(ToLineEnds(ErrorReportField->Text()));
}
