// The register of one account: its transactions with running balances, the buttons above them and the search.
//
// Still to come here: RefreshPage fills the list between ResetHiddenRows and SortByPreferences, and the running
// balances follow before the last row is selected (MainWindow::RefreshBalances brings them up to date too; the balance
// of the account itself stands in the side list's mAccountBalanceDict). The handlers of the controls are set in the
// constructor, and so are the commands that the main window answers: window.AddMenuHandler("EditCut", ...). An item of
// the menus can be chosen as soon as it is answered. After a change to transactions call MainWindow::RefreshBalances.
#pragma once

#include "controls/RegisterListBox.h"
#include "framework/PushButton.h"
#include "framework/SearchControl.h"
#include "framework/SqlDatabase.h"

class MainWindow;

class RegisterPage {
 public:
  explicit RegisterPage(MainWindow& window);

  RegisterListBox* RegisterList = nullptr;
  PushButton* NewTxButton = nullptr;
  PushButton* EditTxButton = nullptr;
  PushButton* ReconcileButton = nullptr;
  PushButton* ForecastButton = nullptr;
  PushButton* PortfolioButton = nullptr;  // for investment accounts only
  SearchControl* SearchField = nullptr;

  void RefreshPage();        // shows the register of App().CurrentAccountID anew
  void SortByPreferences();  // by the column and direction that the user chose
  void FitSearchField();     // in a narrow window it gives way to the buttons

  // What was copied means other records in another file.
  bool HasCopied() const { return !mCopiedTransactions.empty(); }
  void ForgetCopied();

 private:
  MainWindow& mWindow;
  std::vector<Ref<RecordSet>> mCopiedTransactions;
  std::vector<Ref<RecordSet>> mCopiedSplits;  // of the copied transactions
};
