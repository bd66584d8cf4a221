/*
 * Shows which transactions of an import look like ones the account already had, and deletes those
 * the user ticks. Offer does the search and opens the window only when it found something.
 * Populate then makes one row for each pair and tags it with the index of that pair in
 * mDuplicates; OKButton_Action goes back through the tags to the ticked pairs and removes them in
 * a single change.
 */
#include "exchange/DuplicateTransactionsWindow.h"

#include "app/App.h"
#include "framework/Label.h"
#include "prefs/Preferences.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"

void DuplicateTransactionsWindow::Offer(int64_t accountId, const Data::ImportRun& run) {
  const auto duplicates = Data::FindDuplicates(*App().MainDatabase, accountId, run);
  if (duplicates.empty()) return;
  Application::Pause(0);  // what was pressed during the import is no answer
  UI::OpenWindow(Make<DuplicateTransactionsWindow>(accountId, duplicates, run));
}

void DuplicateTransactionsWindow::Layout() {
  SetUpDialog("Duplicate Transactions", 764, 484);
  SetCloseButton(false);
}

void DuplicateTransactionsWindow::CreateControls() {
  Add<Label>(
      "Tallywicke has found possible duplicate transactions while importing your data. Please go through the list and "
      "mark which transactions are actually duplicates, and they will be deleted.",
      {20, 14, 724, 57})
      ->SetMultiline(true);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({523, 80, 221, 32});
  TxList = Add<CustomListBox>({20, 124, 724, 306});
  OKButton = Add<PushButton>("OK", {664, 442, 80, 22});

  OKCancelButtonsContainer1->OKButton->SetCaption("&All");
  OKCancelButtonsContainer1->CancelButton->SetCaption("&Clear");
  // Return is meant to press OK, so "All" gives up the default before OKButton takes it.
  OKCancelButtonsContainer1->OKButton->SetDefault(false);
  OKButton->SetDefault(true);

  TxList->SetColumnCount(6);
  TxList->SetColumnWidths("28,90,110,120,110,*");
  TxList->SetColumnsResizable(true);
  TxList->SetHasHeading(true);
  TxList->SetColumnType(0, ListBox::CheckBoxCell);
  const QStringList headings{" ", "#", "Date", "Amount", "Original Date", "Payee"};
  for (int64_t column = 0; column < headings.size(); ++column) TxList->SetHeading(column, headings[column]);
  TxList->SetColumnAlignment(3, ListBox::AlignRight);

  // Neither of these two buttons ends the window. They only change the ticks; closing is left to
  // OKButton_Action.
  OKCancelButtonsContainer1->OKAction = [this] { TickAll(true); };
  OKCancelButtonsContainer1->CancelAction = [this] { TickAll(false); };
  OKButton->Action = [this] { OKButton_Action(); };
}

void DuplicateTransactionsWindow::Event_Open() {
  Populate();
  TxList->SetFocus();  // Return must not tick every row
}

void DuplicateTransactionsWindow::Populate() {
  Data::Names names(*App().MainDatabase);
  const int64_t decimals = names.GetAccountDecimalPlaces(mAccountId);
  for (size_t i = 0; i < mDuplicates.size(); ++i) {
    const auto& [imported, original, hasNewAmount] = mDuplicates[i];
    // An original with a security is shown by the name of the investment, any other by its payee,
    // both under the heading "Payee".
    const QString what =
        original.SecurityID != 0 ? names.GetInvestmentName(original.SecurityID) : names.GetPayeeName(original.PayeeID);
    // Number, date and amount are those of the imported transaction, "Original Date" and the name
    // those of the earlier one. Three pairs get the tags 0, 1 and 2.
    TxList->AddRow({"", imported.Number, UI::SafeShortDate(imported.Day),
                    UI::FormatAmount(imported.RowAmount, false, decimals), UI::SafeShortDate(original.Day), what},
                   i);
  }
}

void DuplicateTransactionsWindow::TickAll(bool ticked) {
  for (int64_t row = 0; row < TxList->ListCount(); ++row) TxList->SetCellCheck(row, 0, ticked);
  TxList->SetFocus();  // Return presses OK, and not this button again
}

void DuplicateTransactionsWindow::OKButton_Action() {
  std::vector<Data::Duplicate> ticked;
  // The pair is found by the tag and not by the row number, so this holds even if the rows stand
  // in another order than mDuplicates.
  for (int64_t row = 0; row < TxList->ListCount(); ++row)
    if (TxList->CellCheck(row, 0)) ticked.push_back(mDuplicates[static_cast<size_t>(TxList->RowTag(row).Integer())]);
  Data::Database& database = *App().MainDatabase;
  Data::Change change(database);
  Data::RemoveDuplicates(database, ticked, !Preferences::DontClearImportedTransaction, mRun);
  change.Commit();
  Close();
}
