// The register of one account: the list of its transactions with running balances, the buttons above it and the search.
#pragma once

#include "app/FileUser.h"
#include "framework/PushButton.h"
#include "framework/SearchControl.h"
#include "register/RegisterClipboard.h"
#include "register/TransactionListBox.h"

class MainWindow;

class RegisterPage : public FileUser {
 public:
  explicit RegisterPage(MainWindow& window);

  TransactionListBox* RegisterList = nullptr;
  PushButton* NewTxButton = nullptr;
  PushButton* EditTxButton = nullptr;
  PushButton* ReconcileButton = nullptr;
  PushButton* ForecastButton = nullptr;
  PushButton* PortfolioButton = nullptr;  // for investment accounts only
  SearchControl* SearchField = nullptr;

  void RefreshPage();        // shows the register of App().CurrentAccountID anew
  void SortByPreferences();  // by the column and direction that the user chose
  void FollowDay();          // "This Month's Transactions" are others by now
  void FitSearchField();     // in a narrow window it gives way to the buttons

  // What was copied means other records in another file.
  bool HasCopied() const { return !mCopiedTransactions.IsEmpty(); }
  void FileCloses() override { mCopiedTransactions.Clear(); }

 private:
  void AddTransactions();
  void EditAccount();
  void PerformSearch(const QString& text);
  void CopyTransactions();
  void CutTransactions();
  void EditPaste(const Date& date);  // none: each on its own day
  bool CreateReminder();

  void EditTxButton_Action();
  void ReconcileButton_Action();
  void ForecastButton_Action();
  void PortfolioButton_Action();

  MainWindow& mWindow;
  RegisterClipboard mCopiedTransactions;
};
