// The transactions of an account, to work with: the user ticks what is cleared, opens an entry over a row, enters,
// edits and deletes. The register page shows such a list, and so does reconciling.
//
//   RegisterList->Recorded = [this] { UpdateBalanceStats(); };
//   RegisterList->Marked = [this] { UpdateBalanceStats(); };
//   RegisterList->Populate(account, {.Dates = {start, end}, .HideReconciled = true});
//
// Whatever is changed, sorted or summed is so with all rows, also those that HideShowListBox has taken out of the list.
// So the balances stay right whatever is shown.
#pragma once

#include "framework/Timer.h"
#include "register/RegisterFill.h"
#include "register/RegisterListBox.h"

class TransactionListBox : public RegisterListBox {
 public:
  TransactionListBox();

  // For reconciling: only what isn't reconciled comes into the list, new transactions begin as cleared, the balances
  // stay empty, and order and widths aren't kept as the user's choice for the register.
  bool IsReconciling = false;

  Event<void()> Recorded;  // transactions were recorded, changed or deleted here: balances of accounts may have changed
  Event<void()> Marked;    // rows were marked as cleared or not
  Event<void()> Refresh;   // what WaitsForEntry put off is due: the owner fills the list anew

  // Fills the list anew, in the order of its sorted column, and with its balances.
  void Populate(int64_t accountId, const UI::RegisterChoice& choice);
  const UI::DateRange& Dates() const { return mDates; }  // that are shown
  void Search(const QString& text);  // shows only the rows that have it in a cell; an empty one ends the search
  // These transactions were recorded, changed or deleted, here or elsewhere. The balances are left to RefreshBalances.
  void RefreshTransactions(const std::set<int64_t>& transactionIds);
  void RefreshBalances(const std::optional<Data::AccountTotals>& totals = {});  // of the account, where they are known
  // Nothing moves the rows while an entry stands over one of them. Whoever wants to do so asks this first; when it is
  // true he does nothing, and Refresh comes when the entry has ended.
  bool WaitsForEntry();

  void AddTransactions();                                  // one, and further ones as long as the user adds more
  void EditTransaction(int64_t row, int64_t column = -1);  // the column where he clicked
  void MarkSelected(bool cleared);
  void DeleteSelected();                                             // asks first
  bool DeleteTransactions(const std::set<int64_t>& transactionIds);  // false: none, and the user knows why
  // An entry that stands open in one of the rows would lose its transaction, or what was typed. If there is one, it
  // beeps and leads the user back there.
  bool IsEntering() const;

  // Selected rows of whole transactions: not the single lines of other accounts' splits.
  std::vector<int64_t> SelectedTransactions() const;
  void SelectTransactions(const std::set<int64_t>& transactionIds);  // these alone

 protected:
  void Event_Open() override;
  void Event_CellAction(int64_t row, int64_t column) override;
  bool Event_HeaderPressed(int64_t column) override;
  void Event_HeaderResized(int64_t column) override;
  void Event_Scrolled() override;
  void Event_Resized() override;
  void Event_DoubleClick() override;
  bool Event_KeyDown(const QString& key) override;

 private:
  static constexpr int64_t NewTransaction = -1;
  int64_t EnterTransaction(int64_t row, int64_t column);

  void DoubleClickTimer_Action();

  int64_t mAccountID = -1;
  UI::DateRange mDates;
  std::set<int64_t> mEnteredTransactions;  // in this list while reconciling: they show whatever their date
  bool mHidesReconciled = false;
  bool mRefreshPutOff = false;
  Timer DoubleClickTimer;  // lets the click end before the entry opens
};
