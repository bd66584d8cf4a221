#include "online/DirectConnectWindow.h"

#include "app/App.h"
#include "controls/CustomHelpButton.h"
#include "data/Database.h"
#include "exchange/DuplicateTransactionsWindow.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "online/StatementDownload.h"
#include "ui/Popups.h"

void DirectConnectWindow::Layout() {
  SetTitle("Direct Connect Assistant");
  SetSize(444, 380);
  SetResizeable(false);
  SetCloseButton(false);
}

void DirectConnectWindow::CreateControls() {
  constexpr Lock top = Lock::Left | Lock::Top, bottom = Lock::Left | Lock::Bottom;
  MainPanel = Add<PagePanel>({20, 14, 404, 240}, top | Lock::Bottom);
  MainPanel->SetPanelCount(PageCount);
  const On selectionPage(MainPanel, SelectionPage), progressPage(MainPanel, ProgressPage);

  Add<Label>(
      "Welcome to the Direct Connect Assistant, which will aide you in importing data directly from your financial "
      "institution.",
      {26, 20, 393, 60}, top, selectionPage)
      ->SetMultiline(true);
  Add<Label>("Select the accounts to connect to:", {26, 84, 393, 20}, top, selectionPage);
  AcctList = Add<CustomListBox>({30, 116, 381, 120}, top, selectionPage);
  AcctList->SetColumnType(0, ListBox::CheckBoxCell);

  ProgressWheel1 = Add<ProgressWheel>({26, 33, 16, 16}, top, progressPage);
  StatusText = Add<Label>("Importing data, please wait...", {54, 25, 356, 33}, top, progressPage);
  StatusText->SetTextSize(18);
  AccountText = Add<Label>({54, 59, 356, 20}, top, progressPage);

  Add<Separator>({20, 266, 404, 4}, bottom);
  Add<Label>(
      "*It is highly recommended that you read the help manual regarding Direct Connect for some very important notes.",
      {20, 282, 404, 40}, bottom)
      ->SetMultiline(true);
  Add<CustomHelpButton>("Direct Connect.html", {20, 338, 34, 21}, bottom);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({203, 334, 221, 32}, Lock::Right | Lock::Bottom);

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void DirectConnectWindow::Event_Open() {
  OKCancelButtonsContainer1->OKButton->SetCaption("&Next >");
  UI::Choices accounts;
  UI::PopulateAccountPopup(nullptr, &accounts, {.OnlineBanking = true, .Investments = true});
  Data::Names names(*App().MainDatabase);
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
  if (MainPanel->Value() != SelectionPage) return;

  ShowProgress();
  const auto finish = qScopeGuard([this] { ShowFinished(); });  // without it the window could never be closed
  for (const int64_t row : rows)
    if (!Download(row)) return;
}

bool DirectConnectWindow::Download(int64_t row) {
  const int64_t account = AcctList->RowTag(row).Integer();
  const QString name = AcctList->Cell(row, 0);
  AccountText->SetText("Connecting to " + name + "...");
  App().PaintPending();

  std::vector<int64_t> newTransactionIds;
  if (!ImportExport::OfxImport::ImportDirectConnect(account, name, newTransactionIds)) return false;
  if (!newTransactionIds.empty()) DuplicateTransactionsWindow::Offer(account, newTransactionIds);
  return true;
}

void DirectConnectWindow::ShowProgress() {
  OKCancelButtonsContainer1->OKButton->SetEnabled(false);
  OKCancelButtonsContainer1->CancelButton->SetCaption("&Close");
  OKCancelButtonsContainer1->CancelButton->SetEnabled(false);
  SetHeight(210);
  MainPanel->SetValue(ProgressPage);
  App().PaintPending();
}

void DirectConnectWindow::ShowFinished() {
  Application::Pause(0);  // what was pressed during the work doesn't close the window
  AccountText->SetText("");
  OKCancelButtonsContainer1->CancelButton->SetEnabled(true);
  OKCancelButtonsContainer1->CancelButton->SetFocus();
  ProgressWheel1->SetVisible(false);
  StatusText->SetText("Finished");
  StatusText->SetLeft(ProgressWheel1->Left());
  ButtonResult = Saved;
}
