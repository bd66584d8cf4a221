/*
 * Opens the right editor for a kind of record and reports how it was closed. Transactions take a
 * longer way: first a transaction or entry that is already open is brought forward, then a
 * reconciled one may need the user's consent, and at last the choice falls between an entry inside
 * the register and a window of its own. OpenItemWindows repeats the whole for as long as the user
 * saves and adds more.
 */
#include "ui/OpenItemWindow.h"

#include "app/App.h"
#include "budgets/BudgetWindow.h"
#include "controls/CustomListBox.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "investments/InlineInvestmentTransactionWindow.h"
#include "investments/InvestmentTransactionWindow.h"
#include "lists/AccountWindow.h"
#include "lists/CategoryWindow.h"
#include "prefs/Preferences.h"
#include "reminders/ReminderWindow.h"
#include "transactions/InlineTransactionWindow.h"
#include "transactions/TransactionWindow.h"
#include "ui/OpenWindow.h"

namespace UI {

namespace {

bool IsNew(const ItemOptions& options) {
  return options.ItemId.Integer() == -1;
}

// A new transaction stands where the newest ones are.
int64_t RowOfNew(const CustomListBox& list) {
  // Sorted descending, the top row is taken, otherwise the last one; an empty list gives 0.
  const int64_t column = list.SortedColumn();
  if (column >= 0 && list.SortDirection(column) == ListBox::Descending) return 0;
  return std::max<int64_t>(list.ListCount() - 1, 0);
}

// An investment has its dividend, quantity and total in the columns of the amounts and the balance.
void HeadAmounts(CustomListBox& list, const char* debit, const char* credit, const char* balance) {
  list.SetHeading(Preferences::Columns.Debit, debit);
  list.SetHeading(Preferences::Columns.Credit, credit);
  list.SetHeading(Preferences::Columns.Balance, balance);
}

int64_t OpenInline(ItemOptions options) {
  // Holding a reference here keeps the parent alive until the modal entry has returned, even if
  // its window is closed meanwhile.
  const Ref<Window> parent(options.Parent);  // outlives its entry
  if (IsNew(options)) options.Row = RowOfNew(*options.List);
  options.List->SetListIndex(options.Row);
  if (!IsInvestment(options)) return OpenWindow(Make<InlineTransactionWindow>(options), IsModal, OneOnly);

  HeadAmounts(*options.List, "Dividend", "Quantity", "Total");
  const int64_t result = OpenWindow(Make<InlineInvestmentTransactionWindow>(options), IsModal, OneOnly);
  // The headings for investments stay after SavedAddMore; with any other result the usual ones
  // come back.
  if (result != ButtonResultWindow::SavedAddMore) HeadAmounts(*options.List, "Debit", "Credit", "Balance");
  return result;
}

// At any of its ends.
bool IsReconciled(const Variant& transaction) {
  // The status is bound twice: once for the two status columns of the transaction itself, once for
  // those of its splits.
  return App().MainDatabase->HasRowSafe(
      "SELECT ID FROM Transactions WHERE ID = ? AND (? IN (Status, Status2) OR "
      "ID IN (SELECT TransactionID FROM Splits WHERE Status = ?))",
      {transaction, Data::ClearedStatus::Reconciled, Data::ClearedStatus::Reconciled});
}

// Leads the user to where the transaction is open already, or to the entry in a row, which has none beside it.
bool IsOpen(const ItemOptions& options) {
  for (const Ref<Window>& window : Application::Instance().Windows()) {
    // An open inline entry stops any other transaction from opening, a new one too, whatever its
    // identifier.
    if (const auto entry = window.As<InlineWindow>()) {
      Application::Beep();
      entry->GetParent()->Show();
      entry->ComeBack();
      return true;
    }
    const auto host = window.As<TransactionHost>();
    // A new transaction has no identifier to compare, so windows with other transactions don't
    // hinder it.
    if (!host || IsNew(options) || host->TransactionID() != options.ItemId.Integer()) continue;
    host->Show();
    return true;
  }
  return false;
}

int64_t OpenTransaction(const ItemOptions& options) {
  // Cancelled tells the caller that nothing was saved by this call.
  if (IsOpen(options)) return ButtonResultWindow::Cancelled;
  // From another list than a register, which asks itself, by the end that it shows.
  if (options.Parent && !options.List && IsReconciled(options.ItemId) &&
      !AskYesNo("This transaction has been reconciled. Are you sure you want to continue?", "Edit Transaction"))
    return ButtonResultWindow::Cancelled;
  const bool isInvestment = IsInvestment(options);
  // An inline entry needs both a list and a parent, which OpenInline uses without asking. An
  // investment is entered inline only in the account that is current.
  const bool inWindow = Preferences::UseTransactionForm || options.AlwaysInWindow || options.ReminderId != -1 ||
                        !options.List || !options.Parent ||
                        (isInvestment && options.AccountId != App().CurrentAccountID);
  if (!inWindow) return OpenInline(options);
  // Unlike the inline entries, these windows open without IsModal and OneOnly; IsOpen has already
  // dealt with a window that holds the same transaction.
  if (isInvestment) return OpenWindow(Make<InvestmentTransactionWindow>(options));
  return OpenWindow(Make<TransactionWindow>(options));
}

}  // namespace

int64_t OpenItemWindow(Item kind, const ItemOptions& options) {
  const int64_t id = options.ItemId.Integer();
  switch (kind) {
    case Item::Account:
      return OpenWindow(Make<AccountWindow>(id), IsModal, OneOnly);
    case Item::Transaction:
      return OpenTransaction(options);
    case Item::Reminder:
      return OpenWindow(Make<ReminderWindow>(id, options.SourceTransactionId), IsModal, OneOnly);
    case Item::Budget:
      return OpenWindow(Make<BudgetWindow>(id), IsModal, OneOnly);
    case Item::Category:
      return OpenWindow(Make<CategoryWindow>(id, options.InitialName), IsModal, OneOnly);
  }
  return ButtonResultWindow::Cancelled;
}

bool OpenItemWindows(Item kind, ItemOptions options) {
  bool saved = false;
  int64_t result;
  do {
    // The given options serve the first round only. Later rounds start from default ones, so an
    // initial name, for example, isn't offered twice.
    result = OpenItemWindow(kind, std::exchange(options, {}));
    // Stays true once set: a record saved with SavedAddMore and then a cancelled one still give
    // true.
    saved |= result != ButtonResultWindow::Cancelled;
  } while (result == ButtonResultWindow::SavedAddMore);
  return saved;
}

bool IsInvestment(const ItemOptions& options) {
  Data::Database& database = *App().MainDatabase;
  // A new transaction isn't in the data file yet, so the type of its account decides; a stored one
  // is looked up itself.
  return IsNew(options) ? database.GetAccountType(options.AccountId) == Data::AccountType::Investment
                        : database.IsInvestmentTransaction(options.ItemId.Integer());
}

}  // namespace UI
