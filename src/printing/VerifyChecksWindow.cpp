/*
 * Asks which checks came out well and sets the others back to waiting. Printing has already stored
 * the numbers, so the ticked checks need no write. Both buttons end in PrintAgain, OK with the
 * unticked checks and Cancel with all of them.
 */
#include "printing/VerifyChecksWindow.h"

#include "app/App.h"
#include "controls/Captions.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/TransactionsChanged.h"
#include "register/RegisterPage.h"

void VerifyChecksWindow::Layout() {
  SetUpDialog("Verify Checks", 505, 411);
  // Without it the user answers with one of the two buttons.
  SetCloseButton(false);
}

void VerifyChecksWindow::CreateControls() {
  Add<ColonLabel>(
      "Please select which checks have been printed successfully so that Tallywicke can update the corresponding "
      "transactions with their newly assigned check numbers",
      {20, 14, 465, 50})
      ->SetMultiline(true);
  CheckList = Add<CheckListBox>({20, 76, 465, 229});
  Add<NoteLabel>("If this was a test print, click the Cancel button to skip this step", {20, 317, 465, 20});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({264, 359, 221, 32});

  OKCancelButtonsContainer1->OKAction = [this] { PrintAgain(CheckList->Transactions(false)); };
  OKCancelButtonsContainer1->CancelAction = [this] { PrintAgain(mTransactionIds); };
}

void VerifyChecksWindow::Prepare() {
  CheckList->Fill(Data::GetChecks(*App().MainDatabase, mTransactionIds), true);
  // All are ticked to begin with, so a plain OK resets nothing and closes even while an entry is
  // open.
  CheckList->Tick([](int64_t) { return true; });
  AttachTo(*App().MainWindowPointer);  // it blocks nothing, and a click elsewhere would hide the question
}

void VerifyChecksWindow::PrintAgain(const std::vector<int64_t>& transactionIds) {
  // Saved afterwards, an open entry would put the number back.
  if (!transactionIds.empty() && App().MainWindowPointer->RegisterView->RegisterList->IsEntering()) return;
  Data::Database& database = *App().MainDatabase;
  // One Change covers all numbers; it is committed before the others hear of it, so that they read
  // the new state.
  Data::Change change(database);
  for (const int64_t id : transactionIds) Data::SetCheckNumber(database, id, Data::PendingCheck);
  change.Commit();
  Close();
  TransactionsChanged(transactionIds);
}
