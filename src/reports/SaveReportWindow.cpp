#include "reports/SaveReportWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"
#include "framework/Dialogs.h"

namespace {

// Compared here, as SQLite knows the letter case of English alone.
int64_t ReportNamed(const QString& name) {
  int64_t found = -1;
  App().MainDatabase->ForEachSafe("SELECT ID, Name FROM SavedReports ORDER BY ID DESC", {}, [&](const Row& row) {
    if (Equal(row.Text(1), name)) found = row.Integer(0);
  });
  return found;
}

}  // namespace

void SaveReportWindow::Layout() {
  SetUpDialog("Save Report", 353, 122);
  SetCloseButton(false);
}

void SaveReportWindow::CreateControls() {
  AddLabel("Name", {20, 14, 81, 20});
  NameField = Add<TextField>({113, 14, 220, 22});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({112, 70, 221, 32}, Lock::Right | Lock::Bottom);

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void SaveReportWindow::OKAction() {
  const QString name = NameField->Text().trimmed();
  if (name.isEmpty()) {
    Refuse(*NameField, "You must enter a name for the saved report.");
    return;
  }
  const int64_t existing = ReportNamed(name);
  if (existing != -1 && !AskYesNo("A saved report already exists with that name, do you want to overwrite it?",
                                  "Overwrite Saved Report")) {
    NameField->SelectAll();
    NameField->SetFocus();
    return;
  }
  Name = name;
  Overwritten = existing;
  ButtonResult = Saved;
  Close();
}
