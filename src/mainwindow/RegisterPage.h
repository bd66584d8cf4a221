// The register of one account: its transactions with running balances, the buttons above them and the search.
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

  // What was copied means other records in another file.
  bool HasCopied() const { return !mCopiedTransactions.empty(); }
  void ForgetCopied();

 private:
  MainWindow& mWindow;
  std::vector<Ref<RecordSet>> mCopiedTransactions;
  std::vector<Ref<RecordSet>> mCopiedSplits;  // of the copied transactions
};
