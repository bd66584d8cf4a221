// The register of one account: its transactions with running balances, the buttons above them and the search.
//
// Whoever changes, sorts or sums the rows does it with all of them in the list, also those that the search has hidden.
// So the balances stay right whatever is shown.
#pragma once

#include "app/FileUser.h"
#include "controls/RegisterListBox.h"
#include "framework/PushButton.h"
#include "framework/SearchControl.h"
#include "mainwindow/RegisterClipboard.h"

class MainWindow;

class RegisterPage : public FileUser {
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
  void RefreshBalances();    // of the rows; MainWindow::RefreshBalances does it for the whole window
  // These transactions were changed: brings their rows up to date, and all balances.
  void RefreshTransactions(const std::set<int64_t>& transactionIds);

  // What was copied means other records in another file.
  bool HasCopied() const { return !mCopiedTransactions.IsEmpty(); }
  void FileCloses() override { mCopiedTransactions.Clear(); }

 private:
  static constexpr int64_t NewTransaction = -1;
  void OpenTransaction(int64_t row, int64_t column = -1);  // and further new ones, as long as the user adds more
  int64_t EnterTransaction(int64_t row, int64_t column);
  void EditAccount();
  void DeleteTx();
  void MarkCleared(bool cleared);
  void PerformSearch(const QString& text);
  void CopyTransactions();
  void CutTransactions();
  void EditPaste(const Date& date);  // none: each on its own day
  bool CreateReminder();

  void EditTxButton_Action();
  void DoubleClickTimer_Action();
  bool RegisterList_HeaderPressed(int64_t column);
  void RegisterList_HeaderResized(int64_t column);
  bool RegisterList_MouseDown();

  bool IsEntering() const;  // with a beep
  std::vector<int64_t> SelectedRows() const;
  // Selected rows of whole transactions: not the single lines of other accounts' splits.
  std::vector<int64_t> SelectedTransactions() const;
  // From the file and from the list. Gives the place of the first row that went, or none when nothing could be deleted.
  std::optional<int64_t> DeleteTransactions(const std::set<int64_t>& transactionIds);

  MainWindow& mWindow;
  RegisterClipboard mCopiedTransactions;
  Date mLastDay = Date::None();  // of the shown range; none: all days
  Timer DoubleClickTimer;        // lets the click end before the entry opens
};
