/*
 * Runs the list of transactions in the register and, with IsReconciling set, in reconciling, where
 * it keeps no balances and leaves the sort preferences alone. Populate sets the account, the range
 * and the hiding that later refreshes, searches and balances go by. A search hides rows without
 * removing them, so code that changes rows or balances holds an AllRows while it works. A refresh
 * that comes while an entry is open in a row is noted in mRefreshPutOff and made up for in
 * EnterTransaction.
 */
#include "register/TransactionListBox.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "controls/ButtonResultWindow.h"
#include "data/Deletes.h"
#include "framework/Dialogs.h"
#include "framework/Keys.h"
#include "framework/ModalLoop.h"
#include "prefs/Preferences.h"
#include "register/RegisterColumns.h"
#include "ui/Format.h"
#include "ui/HideShowListBox.h"
#include "ui/OpenItemWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

using HideShowListBox::AllRows;

TransactionListBox::TransactionListBox() : DoubleClickTimer(this) {
  SetHasHeading(true);
  SetColumnsResizable(true);
  SetBorder(false);
  SetSelectionType(SelectSeveral);
  HasCustomHorizontalGridLines = HasCustomVerticalGridLines = true;
  SetAutoHideScrollbars(false);  // until Event_Open

  DoubleClickTimer.Action = [this] { DoubleClickTimer_Action(); };
}

// The list measures its bars while they always take their room; an entry in a row leaves them free.
void TransactionListBox::Event_Open() {
  RegisterListBox::Event_Open();
  SetAutoHideScrollbars(true);
}

// --- Contents

void TransactionListBox::Populate(int64_t accountId, const UI::RegisterChoice& choice) {
  mAccountID = accountId;
  mDates = choice.Dates;
  // Reconciling leaves the reconciled rows out of the list altogether. The register loads them and
  // lets Search hide them, because the running balances are counted back row by row and would be
  // wrong without them.
  mHidesReconciled = choice.HideReconciled && !IsReconciling;
  mRefreshPutOff = false;
  // What was hidden belongs to the former contents and must not come back among the new rows.
  HideShowListBox::ResetHiddenRows(*this);
  UI::RegisterChoice filled = choice;
  filled.HideReconciled = IsReconciling;
  UI::PopulateRegisterList(*this, accountId, filled);
  // Brings back what was entered during this reconciling even if its date lies outside the range,
  // which Populate would otherwise drop.
  UI::RefreshRegisterTransactions(*this, accountId, mEnteredTransactions, {.HideReconciled = true});
  RefreshBalances();
  if (mHidesReconciled) Search({});
}

namespace {

// Thousands marks that no keyboard has are found by their likes that every keyboard has.
QString Typeable(QString text) {
  // Replaces one character by one, so the length stays and the index remains valid: a no-break
  // space becomes a space, and a curly apostrophe a straight one.
  for (qsizetype i = 0; i < text.size(); ++i) {
    const QChar sign = text.at(i);
    if (sign.unicode() < 0x80) continue;
    if (sign.isSpace()) text[i] = ' ';
    if (QStringView(u"\u2018\u2019\u02BC\u2032\u00B4").contains(sign)) text[i] = '\'';
  }
  return text;
}

}  // namespace

void TransactionListBox::Search(const QString& text) {
  // Each search starts from the full list, so a shorter text finds again what a longer one had
  // hidden.
  HideShowListBox::ShowAllRows(*this);
  const QString wanted = Typeable(Trim(text)), mark = Typeable(UI::GetThousandsSeparator());
  // Few people type the marks between the thousands, and in India they stand elsewhere: 1,23,456.
  const QString figures = ReplaceAll(wanted, mark, "");
  const double number = ToNumber(wanted);
  // Only for numbers from 1000 on whose value doesn't change when the marks are taken out. So
  // "1234" finds "1,234.00": the cell without its mark is "1234.00", which contains it.
  const bool hasThousands = IsNumber(wanted) && std::abs(number) >= 1000 && ToNumber(figures) == number;
  const Preferences::RegisterColumns& at = Preferences::Columns;
  const int64_t columns = ColumnCount();
  const auto isFound = [&](int64_t row) {
    bool found = wanted.isEmpty();
    for (int64_t column = 0; column < columns && !found; ++column)
      found = Contains(Typeable(Cell(row, column)), wanted);
    if (found || !hasThousands) return found;
    // Marks are ignored in the amount columns only; elsewhere the text must match as typed.
    const auto amounts = {at.Debit, at.Credit, at.Balance, at.ClearedBalance};
    return std::ranges::any_of(
        amounts, [&](int64_t column) { return Contains(ReplaceAll(Typeable(Cell(row, column)), mark, ""), figures); });
  };
  // From the end, so that hiding a row doesn't shift those still to be looked at. A reconciled row
  // stays hidden even if the text matches, and an empty text hides nothing else.
  for (int64_t row = ListCount() - 1; row >= 0; --row)
    if ((mHidesReconciled && UI::IsReconciled(*this, row)) || !isFound(row)) HideShowListBox::HideRow(*this, row);
}

// What was just recorded shows whatever its date. A statement ends with its last day: beyond it stands only what the
// user enters beside it.
void TransactionListBox::RefreshTransactions(const std::set<int64_t>& transactionIds) {
  if (WaitsForEntry()) return;
  const AllRows all(*this);
  if (!IsReconciling) return UI::RefreshRegisterTransactions(*this, mAccountID, transactionIds);
  std::set<int64_t> entered, others;
  for (const int64_t id : transactionIds) (mEnteredTransactions.contains(id) ? entered : others).insert(id);
  UI::RefreshRegisterTransactions(*this, mAccountID, entered, {.HideReconciled = true});
  UI::RefreshRegisterTransactions(*this, mAccountID, others, {.Dates = mDates, .HideReconciled = true});
}

void TransactionListBox::RefreshBalances(const std::optional<Data::AccountTotals>& totals) {
  // While a refresh is put off there is no point in writing balances: Populate resets the flag and
  // then writes them for the new rows.
  if (IsReconciling || mRefreshPutOff) return;
  const AllRows all(*this);
  UI::PopulateRegisterListBalances(*this, mAccountID, mDates, totals);
}

bool TransactionListBox::WaitsForEntry() {
  const bool waits = UI::CheckInlineWindows(*TopWindow());
  // Asking has an effect: it records that the caller's refresh is still due. An earlier note
  // stays, even if no entry is open now. IsEntering is the question for commands, which leaves no
  // such note.
  mRefreshPutOff |= waits;
  return waits;
}

bool TransactionListBox::Event_HeaderPressed(int64_t column) {
  // Returning true ends the press here, so the order can't change under an entry that is open in a
  // row.
  if (UI::CheckInlineWindows(*TopWindow()) || RegisterListBox::Event_HeaderPressed(column)) return true;
  if (IsReconciling) return false;
  Preferences::RegisterSortColumn = column;
  Preferences::RegisterSortDescending = SortDirection(column) == Descending;
  // The list sorts itself after this; sorted here already, its balances can follow the new order.
  const AllRows all(*this);
  Sort();
  UI::PopulateRegisterListBalances(*this, mAccountID, mDates);
  return false;
}

void TransactionListBox::Event_HeaderResized(int64_t column) {
  if (!IsReconciling && mAccountID != -1) UI::KeepRegisterColumnWidth(*this, column);
  UI::ResizeInlineWindows(*TopWindow());
  if (HasFocus()) UI::FocusInlineWindows(*TopWindow());  // the press on the heading took the keyboard
  RegisterListBox::Event_HeaderResized(column);
}

void TransactionListBox::Event_Scrolled() {
  // An entry in a row lies over the list and has to move along with its row.
  UI::ResizeInlineWindows(*TopWindow());
  RegisterListBox::Event_Scrolled();
}

void TransactionListBox::Event_Resized() {
  UI::ResizeInlineWindows(*TopWindow());
  RegisterListBox::Event_Resized();
}

// --- Entering

void TransactionListBox::AddTransactions() {
  EditTransaction(NewTransaction);
}

void TransactionListBox::EditTransaction(int64_t row, int64_t column) {
  if (IsEntering()) return;
  // "Add more" opens one new entry after another, each in no particular column. It stops when the
  // account no longer exists.
  while (EnterTransaction(row, column) == ButtonResultWindow::SavedAddMore &&
         App().MainDatabase->IsAccountId(mAccountID))
    row = NewTransaction, column = -1;
  SetFocus();
}

int64_t TransactionListBox::EnterTransaction(int64_t row, int64_t column) {
  // These are the values for a new transaction; while reconciling it starts out as cleared.
  UI::ItemOptions options{.AccountId = mAccountID,
                          .Cleared = IsReconciling,
                          .List = this,
                          .Row = row,
                          .Parent = TopWindow(),
                          .Column = column};
  if (row != NewTransaction) {
    if (UI::IsReconciled(*this, row) &&
        !AskYesNo("This transaction has been reconciled. Are you sure you want to continue?", "Edit Transaction"))
      return ButtonResultWindow::Cancelled;
    options.ItemId = RowTag(row);
    // A line of another account's split is edited in the account that its transaction belongs to,
    // not in the one shown here. ItemId keeps the whole tag, such as "12;34", so the same line can
    // be selected again afterwards.
    options.AccountId = App().MainDatabase->GetTransactionAccountId(options.ItemId.Integer());
    options.Cleared = CellCheck(row, Preferences::Columns.Cleared);
  }
  // In a row, the entry of an investment has its total under the balance, which reconciling hides.
  options.AlwaysInWindow = IsReconciling && UI::IsInvestment(options);

  const int64_t result = UI::OpenItemWindow(UI::Item::Transaction, options);
  // The flag is reset before Refresh, since RefreshBalances does nothing as long as it is set.
  const bool recorded = result != ButtonResultWindow::Cancelled, refresh = std::exchange(mRefreshPutOff, false);
  if (refresh) {
    const int64_t top = ScrollPosition(), left = ScrollPositionX();
    Refresh();
    SetScrollPosition(top);
    SetScrollPositionX(left);
  }
  // Cancelled, and nothing was put off: rows and selection are as they were.
  if (!recorded && !refresh) return result;
  const Variant tag = recorded && row == NewTransaction ? App().LastAddedTransactionID : options.ItemId;
  if (recorded) {
    // Must come before RefreshTransactions, which keeps entered transactions whatever their date
    // and holds the others to the range.
    if (IsReconciling) mEnteredTransactions.insert(tag.Integer());
    RefreshTransactions({tag.Integer()});
    Recorded();
  }
  // The row is looked up again because a new date or amount can move it. It is -1 when the
  // transaction no longer shows here, as after a move to another account.
  const int64_t shown = UI::GetRegisterRow(*this, tag);
  if (shown >= 0) SetListIndex(shown);
  return result;
}

void TransactionListBox::Event_DoubleClick() {
  // The entry opens from the timer, after this event has been dealt with. Return takes the same
  // way.
  DoubleClickTimer.Start(50);
  RegisterListBox::Event_DoubleClick();
}

bool TransactionListBox::Event_KeyDown(const QString& key) {
  if (!Key::IsReturn(key) || ListIndex() < 0) return RegisterListBox::Event_KeyDown(key);
  DoubleClickTimer.Start(50);
  return true;
}

void TransactionListBox::DoubleClickTimer_Action() {
  // By the time the timer fires, the selection can be gone.
  if (ListIndex() < 0 || ModalLoop::IsBlocked(Widget())) return;  // a question may have come first
  const Window& window = *TopWindow();
  // The mouse position within the list decides in which column the entry begins.
  EditTransaction(ListIndex(), ColumnAt(window.MouseX() - Left(), window.MouseY() - Top()));
}

bool TransactionListBox::IsEntering() const {
  // For commands that can't run beside an open entry: it beeps, takes the user back to the entry
  // and returns true, upon which the caller gives up.
  if (!UI::CheckInlineWindows(*TopWindow())) return false;
  Application::Beep();
  UI::ReturnToInlineWindows(*TopWindow());
  return true;
}

// --- Marking and deleting

std::vector<int64_t> TransactionListBox::SelectedTransactions() const {
  std::vector<int64_t> transactions;
  // The tag of a split line, "12;34", is text and no integer, so such rows are left out.
  // DeleteSelected tells by the smaller count that there were some.
  for (const int64_t row : SelectedRows())
    if (const Variant tag = RowTag(row); tag.IsInteger()) transactions.push_back(tag.Integer());
  return transactions;
}

void TransactionListBox::SelectTransactions(const std::set<int64_t>& transactionIds) {
  std::vector<int64_t> rows;
  for (int64_t row = 0; row < ListCount(); ++row)
    if (transactionIds.contains(RowTag(row).Integer())) rows.push_back(row);
  // The first row found becomes the current one, then all are added to the selection; without any,
  // nothing is selected.
  SetListIndex(rows.empty() ? -1 : rows.front());
  for (const int64_t row : rows) SetSelected(row, true);
}

void TransactionListBox::Event_CellAction(int64_t row, int64_t column) {
  // The base class comes first, so that CellCheck reads the box as the click left it. The balances
  // follow the marking, as it may have put the old mark back.
  RegisterListBox::Event_CellAction(row, column);
  if (column != Preferences::Columns.Cleared) return;
  UI::MarkTransactionsCleared(*this, {row}, CellCheck(row, column), mAccountID);
  RefreshBalances();
  Marked();
}

void TransactionListBox::MarkSelected(bool cleared) {
  const std::vector<int64_t> rows = SelectedRows();
  if (rows.empty()) {
    Refuse(*this,
           QString("Please select the transactions you want to mark as %1.").arg(cleared ? "Cleared" : "Uncleared"));
    return;
  }
  UI::MarkTransactionsCleared(*this, rows, cleared, mAccountID);
  RefreshBalances();
  Marked();
}

void TransactionListBox::DeleteSelected() {
  if (IsEntering()) return;
  SetFocus();
  // What the user sees now: when he has answered, other transactions may stand in these rows.
  const std::vector<int64_t> rows = SelectedRows();
  const bool isReconciled = rows.size() == 1 && UI::IsReconciled(*this, rows[0]);
  std::set<int64_t> transactions;
  // The set joins the lines of one split. With rows 12, "15;3" and "15;4" it holds 12 and 15,
  // while SelectedTransactions has one entry for three rows, so hasParts is true and the stronger
  // question is asked.
  for (const int64_t row : rows) transactions.insert(RowTag(row).Integer());
  const bool hasParts = SelectedTransactions().size() < rows.size();
  if (!hasParts && !UI::ConfirmDelete(*this)) return;
  if (hasParts && !AskYesNo("Part of another account's split transaction can only be deleted with all the rest of it. "
                            "Are you sure you want to delete the selected item(s)?",
                            "Delete Item(s)?", MessageIcon::Warning))
    return;
  // Asked only when a single row is selected, in addition to the question above.
  if (isReconciled &&
      !AskYesNo("This transaction has been reconciled. Are you sure you want to continue?", "Delete Item(s)?"))
    return;
  DeleteTransactions(transactions);
}

bool TransactionListBox::DeleteTransactions(const std::set<int64_t>& transactionIds) {
  try {
    // An exception before Commit returns false with the rows untouched, which also keeps
    // CutTransactions from telling the clipboard of a deletion.
    Data::Change change(*App().MainDatabase);
    Data::DeleteTransactionsFromDB(*App().MainDatabase, {transactionIds.begin(), transactionIds.end()});
    change.Commit();
  } catch (const Data::DatabaseException&) {
    return false;
  }
  const auto isDeleted = [&](int64_t row) { return transactionIds.contains(RowTag(row).Integer()); };
  // Sought among the rows as shown, before any is removed, to know where the selection goes: if
  // row 4 is the first deleted one, row 3 is selected, and for row 0 it is row 0.
  int64_t first = 0;
  while (first < ListCount() && !isDeleted(first)) ++first;
  {
    const AllRows all(*this);
    // From the end, since each removal shifts the rows below it. AllRows lets it also reach rows
    // that a search has hidden.
    for (int64_t row = ListCount() - 1; row >= 0; --row)
      if (isDeleted(row)) RemoveRow(row);
  }
  SetListIndex(std::max<int64_t>(first - 1, 0));
  Recorded();
  return true;
}
