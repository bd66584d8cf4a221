/*
 * Looks the typed name up among the saved reports and closes with the result Saved only when it is
 * not empty and the user agrees to replace a report that has it. Nothing is written here: Name and
 * Overwritten carry the answer out.
 */
#include "reports/SaveReportWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"
#include "framework/Dialogs.h"

namespace {

// -1: none.
int64_t ReportNamed(const QString& name) {
  // Both sides are compared in upper case, so "Food" finds a stored "FOOD". Of several matches the
  // one with the lowest ID is taken.
  const auto found =
      App().MainDatabase->SQLSelectSafe("SELECT ID FROM SavedReports WHERE UPPER(Name) = ? ORDER BY ID", {Upper(name)});
  return found->AtEnd() ? -1 : found->FieldAt(0).Integer();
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
  const QString name = Trim(NameField->Text());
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
