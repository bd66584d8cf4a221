/*
 * Shows an error message with a link to support, and opens the full report in a second window on
 * request. The message and the report come in with the constructor. The log of bank requests is
 * read from disk only when the report is asked for, and passes through OfxLog, which cuts the
 * passwords out before the text is shown.
 */
#include "dialogs/ErrorWindow.h"

#include <QRegularExpression>

#include "app/Addresses.h"
#include "base/Encoding.h"
#include "base/Text.h"
#include "base/TextStream.h"
#include "data/Folders.h"
#include "dialogs/ErrorReportWindow.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "ui/OpenWindow.h"

void ErrorWindow::Layout() {
  SetUpDialog("Tallywicke Error", 590, 290);
}

void ErrorWindow::CreateControls() {
  Add<Label>("Tallywicke encountered the following error while processing your request:", {20, 14, 546, 20});
  auto* group = Add<GroupBox>({20, 38, 550, 159});
  ErrorText = Add<Label>(mError, {28, 52, 534, 129}, Lock::Left | Lock::Top, group);
  ErrorText->SetMultiline(true);
  SupportLink =
      Add<Label>("Click here to go to our support website if you need assistance with this error", {20, 207, 550, 20});
  SupportLink->SetUnderline(true);
  SupportLink->SetTextColor(Qt::blue);
  SupportLink->SetMouseCursor(Qt::PointingHandCursor);
  ErrorReportButton = Add<PushButton>("&View Error Report", {20, 248, 140, 22});
  ContinueButton = Add<PushButton>("Continue", {430, 248, 140, 22});
  ContinueButton->SetDefault(true);

  SupportLink->MouseDown = [](int64_t, int64_t) { return true; };
  SupportLink->MouseUp = [](int64_t, int64_t) { ShowAddress(Addresses::Support); };
  ErrorReportButton->Action = [this] { ErrorReportButton_Action(); };
  ContinueButton->Action = [this] { Close(); };
}

void ErrorWindow::Event_Open() {
  ContinueButton->SetFocus();
}

namespace {

// The requests to financial institutions, without the passwords in them.
QString OfxLog() {
  const FolderItem file = Data::GetLogFolder().Child("ofxlog.txt");
  // Without a log the report is shown as it is. A log that exists but can't be opened throws
  // instead.
  if (!file.Exists()) return {};
  const auto stream = TextInputStream::Open(file);
  if (!stream) throw FileException("Error reading the log", file.LastErrorCode());
  // Zero bytes go first, so that neither the guess of the encoding nor the decoding meets them.
  const QByteArray bytes = stream->ReadAll().replace('\0', "");
  // The match runs from the tag to the next tag or line end, and only the tag is put back:
  // USERPASS followed by abc keeps the tag and loses abc.
  static const QRegularExpression password("(<(?:NEW)?USERPASS>)[^<\r\n]*", QRegularExpression::CaseInsensitiveOption);
  return Decode(bytes, GuessEncoding(bytes)).replace(password, "\\1");
}

}  // namespace

void ErrorWindow::ErrorReportButton_Action() {
  // ErrorReport itself stays unchanged, so a second click reads the log afresh and doesn't append
  // it twice.
  UI::OpenWindow(Make<ErrorReportWindow>(Contains(ErrorReport, "ofx") ? ErrorReport + OfxLog() : ErrorReport));
  ContinueButton->SetFocus();
}
