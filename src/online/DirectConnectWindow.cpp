/*
 * Lists the open online accounts with check boxes and, on OK, imports the statements of the
 * checked ones. Event_Open fills the list and stores the account's id as the tag of its row;
 * OKAction collects the checked rows and hands them one by one to Download, which reads id and
 * name back from the row. The first download that returns false ends the run.
 */
#include "online/DirectConnectWindow.h"

#include "app/App.h"
#include "data/Database.h"
#include "exchange/DuplicateTransactionsWindow.h"
#include "framework/Dialogs.h"
#include "online/StatementDownload.h"
#include "ui/Popups.h"

DirectConnectWindow::DirectConnectWindow()
    : ImportAssistant("Direct Connect Assistant", 380, "Direct Connect", "Direct Connect.html") {}

void DirectConnectWindow::CreateFirstPage(const On& page) {
  constexpr Lock top = Lock::Left | Lock::Top;
  Add<Label>(
      "Welcome to the Direct Connect Assistant, which will aid you in importing data directly from your financial "
      "institution.",
      {26, 20, 393, 60}, top, page)
      ->SetMultiline(true);
  Add<Label>("Select the accounts to connect to:", {26, 84, 393, 20}, top, page);
  AcctList = Add<CustomListBox>({30, 116, 381, 120}, top, page);
  AcctList->SetColumnType(0, ListBox::CheckBoxCell);
}

void DirectConnectWindow::CreateControls() {
  ImportAssistant::CreateControls();
  AccountText = Add<Label>({54, 59, 356, 20}, Lock::Left | Lock::Top, {MainPanel, ProgressPage});
}

void DirectConnectWindow::Event_Open() {
  ImportAssistant::Event_Open();
  UI::Choices accounts;
  UI::PopulateAccountPopup(nullptr, &accounts, {.OnlineBanking = true, .Investments = true});
  Data::Names names(*App().MainDatabase);
  // Closed accounts are left out and the others start checked, so OK without any change connects
  // to all that are listed.
  for (const auto& [name, id] : accounts) {
    if (names.GetAccountClosed(id)) continue;
    AcctList->AddRow(name, id);
    AcctList->SetCellCheck(AcctList->LastIndex(), 0, true);
  }
}

void DirectConnectWindow::OKAction() {
  std::vector<int64_t> rows;
  for (int64_t row = 0; row < AcctList->ListCount(); ++row)
    if (AcctList->CellCheck(row, 0)) rows.push_back(row);
  if (rows.empty()) return void(Refuse(*AcctList, "Please specify the account(s) you want to connect to."));
  if (MainPanel->Value() != FirstPage) return;

  // The outcome starts as the bad one, so leaving the loop early keeps it. Of three rows where the
  // second fails, the third is not tried and "Finished" is never set.
  ShowProgress(210, [&](QString& outcome) {
    outcome = "Not everything was imported";
    for (const int64_t row : rows)
      if (!Download(row)) return;
    outcome = "Finished";
  });
}

bool DirectConnectWindow::Download(int64_t row) {
  const int64_t account = AcctList->RowTag(row).Integer();
  const QString name = AcctList->Cell(row, 0);
  AccountText->SetText("Connecting to " + name + "...");
  // Empties the label on every way out, a failed import included.
  const auto finish = qScopeGuard([this] { AccountText->SetText(""); });
  App().PaintPending();

  Data::ImportRun run(*App().MainDatabase);
  if (!ImportExport::OfxImport::ImportDirectConnect(account, name, run)) return false;
  if (!run.Added.empty()) DuplicateTransactionsWindow::Offer(account, run);
  return true;
}
