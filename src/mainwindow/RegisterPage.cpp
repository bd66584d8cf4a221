/*
 * Runs the transaction list of the current account: it fills and sorts the rows and carries out
 * what buttons, keys, mouse and menus ask for. The constructor ties the controls to their
 * handlers; those that change records write to the database first and then bring the rows and
 * balances up to date. The handlers share App().CurrentAccountID, the sort preferences and
 * mLastDay, which RefreshPage sets and later balance runs reuse. A search hides rows, so work that
 * must reach the hidden ones too holds an AllRows object while it runs.
 */
#include "mainwindow/RegisterPage.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "controls/ButtonResultWindow.h"
#include "data/Codes.h"
#include "data/Deletes.h"
#include "framework/Dialogs.h"
#include "framework/Keys.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/RegisterColumns.h"
#include "mainwindow/RegisterFill.h"
#include "prefs/Preferences.h"
#include "ui/HideShowListBox.h"
#include "ui/OpenItemWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"
#include "ui/ToolWindows.h"

using HideShowListBox::AllRows;

RegisterPage::RegisterPage(MainWindow& window) : mWindow(window), DoubleClickTimer(&window) {
  const On page(window.MainPanel, MainWindow::Register);
  const Lock topLeft = Lock::Left | Lock::Top;
  // Locked to all four edges, the list takes up what the window gains or loses, while the buttons
  // stay at the top left and the search field follows the right edge.
  RegisterList = window.Add<RegisterListBox>({307, 44, 831, 542}, topLeft | Lock::Right | Lock::Bottom, page);
  NewTxButton = window.Add<PushButton>("Add", {315, 8, 90, 22}, topLeft, page);
  EditTxButton = window.Add<PushButton>(" Edit ▾", {409, 8, 90, 22}, topLeft, page);
  ReconcileButton = window.Add<PushButton>("Reconcile", {504, 8, 90, 22}, topLeft, page);
  ForecastButton = window.Add<PushButton>("Forecast", {598, 8, 90, 22}, topLeft, page);
  PortfolioButton = window.Add<PushButton>("Portfolio", {692, 8, 90, 22}, topLeft, page);
  SearchField = window.Add<SearchControl>({933, 9, 200, 27}, Lock::Top | Lock::Right, page);
  for (PushButton* button : {NewTxButton, EditTxButton, ReconcileButton, ForecastButton, PortfolioButton})
    button->SetTabStop(false);

  RegisterList->SetHasHeading(true);
  RegisterList->SetColumnsResizable(true);
  RegisterList->SetBorder(false);
  RegisterList->SetSelectionType(ListBox::SelectSeveral);
  RegisterList->HasCustomHorizontalGridLines = RegisterList->HasCustomVerticalGridLines = true;

  NewTxButton->Action = [this] { OpenTransaction(NewTransaction); };
  EditTxButton->Action = [this] { EditTxButton_Action(); };
  for (PushButton* button : {ReconcileButton, ForecastButton, PortfolioButton}) button->SetEnabled(false);
  SearchField->Search = [this](const QString& text) { PerformSearch(text); };

  // The list measures its bars before it opens, while they always take their room; an entry in a row leaves them free.
  RegisterList->SetAutoHideScrollbars(false);
  RegisterList->Open = [this] { RegisterList->SetAutoHideScrollbars(true); };
  // Clicks in other columns are passed over. The new state is read back from the cell itself, and
  // the balances are brought up to date after the mark.
  RegisterList->CellAction = [this](int64_t row, int64_t column) {
    if (column != Preferences::ClearedColumnIndex()) return;
    UI::MarkTransactionsCleared(*RegisterList, {row}, RegisterList->CellCheck(row, column), App().CurrentAccountID);
    RefreshBalances();
  };
  DoubleClickTimer.Action = [this] { DoubleClickTimer_Action(); };
  // Double click and Return take the same way: both only start the timer, and
  // DoubleClickTimer_Action opens the entry for the row that is selected by then.
  RegisterList->DoubleClick = [this] { DoubleClickTimer.Start(50); };
  RegisterList->KeyDown = [this](const QString& key) {
    if (key == Key::Return || key == Key::Enter) DoubleClickTimer.Start(50);
    return false;
  };
  RegisterList->HeaderPressed = [this](int64_t column) { return RegisterList_HeaderPressed(column); };
  RegisterList->HeaderResized = [this](int64_t column) { RegisterList_HeaderResized(column); };
  // An entry that is open in a row has to follow it, so it is placed anew when the list scrolls or
  // changes its size. RegisterList_HeaderResized does the same for the column widths.
  RegisterList->Scrolled = [this] { UI::ResizeInlineWindows(mWindow); };
  RegisterList->Resized = [this] { UI::ResizeInlineWindows(mWindow); };
  RegisterList->MouseDown = [this](int64_t, int64_t) { return RegisterList_MouseDown(); };
  RegisterList->EditCopy = [this] { CopyTransactions(); };
  RegisterList->EditPaste = [this] { EditPaste(Date::None()); };
  RegisterList->EditClear = [this] { DeleteTx(); };
  RegisterList->EditSelectAll = [this] {
    for (int64_t row = 0; row < RegisterList->ListCount(); ++row) RegisterList->SetSelected(row, true);
  };

  window.AddMenuHandler("EditCut", [this] { CutTransactions(); });
  // Duplicating is a copy followed by a paste, so it replaces whatever mCopiedTransactions held
  // before. The next handler differs only in the date: it gives all pasted ones the same day,
  // where Date::None() leaves each on its own.
  window.AddMenuHandler("DuplicateTransaction", [this] {
    CopyTransactions();
    EditPaste(Date::None());
  });
  window.AddMenuHandler("DuplicateAndUseTodaysDate", [this] {
    CopyTransactions();
    EditPaste(Date());
  });
  window.AddMenuHandler("CreateReminderFromTransaction", [this] { return CreateReminder(); });
}

// --- Showing

void RegisterPage::RefreshPage() {
  // Without an account there is nothing to show, and the page stays as it is.
  const int64_t account = App().CurrentAccountID;
  if (account == -1) return;
  PortfolioButton->SetVisible(App().MainDatabase->GetAccountType(account) == Data::AccountType::Investment);
  FitSearchField();
  // The search belongs to the old rows. What it had hidden is dropped and its text is emptied, so
  // that the new content doesn't start under a stale search.
  HideShowListBox::ResetHiddenRows(*RegisterList);
  SearchField->SetText({});

  const int64_t chosen = Preferences::RegisterSortColumn;
  // A saved column that can't be sorted by gives way to the date for this showing; the preference
  // itself isn't changed.
  const int64_t column = UI::RegisterSortsBy(chosen) ? chosen : Preferences::DateColumnIndex();
  const bool descending = Preferences::RegisterSortDescending;
  RegisterList->SetSortedColumn(column);
  RegisterList->SetSortDirection(column, descending ? ListBox::Descending : ListBox::Ascending);
  const UI::DateRange dates = UI::ProcessTxRangeSettings(Preferences::RegisterTxRange, UI::RangeOf::Register);
  // Kept in a member because RefreshBalances and the sort by heading need the same limit later,
  // when dates is gone. Range 0 has no last day.
  mLastDay = Preferences::RegisterTxRange == 0 ? Date::None() : dates.End;
  UI::PopulateRegisterList(*RegisterList, account,
                           {.Dates = dates, .HideReconciled = Preferences::RegisterHideReconciled});
  RegisterList->SetScrollPosition(0);
  RegisterList->SetScrollPositionX(0);
  RefreshBalances();
  const int64_t last = RegisterList->ListCount() - 1;
  // Sorted by date, this chooses the latest transaction in either direction: of 5 rows, row 4 when
  // ascending and min(4, 0) = 0 when descending. In an empty list last is -1, and both ways give
  // -1, no selection.
  RegisterList->SetListIndex(descending ? std::min<int64_t>(last, 0) : last);
}

// Does nothing if the saved column can't be sorted by, unlike RefreshPage, which then takes the
// date. The direction is set before the heading is pressed.
void RegisterPage::SortByPreferences() {
  const int64_t column = Preferences::RegisterSortColumn;
  if (!UI::RegisterSortsBy(column)) return;
  RegisterList->SetSortDirection(column,
                                 Preferences::RegisterSortDescending ? ListBox::Descending : ListBox::Ascending);
  RegisterList->PressHeader(column);
}

// The right edge stays where it is and the left one moves. As designed, right is 933 + 200 = 1133
// and the Portfolio button ends at 782, which leaves 1133 - 782 - 8 = 343, cut to 200. With the
// right edge at 933 there remain 143. Below 60 the field shrinks no further.
void RegisterPage::FitSearchField() {
  // Only a visible Portfolio button takes room, so RefreshPage must set its visibility before it
  // calls this.
  const PushButton& last = PortfolioButton->Visible() ? *PortfolioButton : *ForecastButton;
  const int64_t right = SearchField->Left() + SearchField->Width();
  const int64_t width = std::clamp<int64_t>(right - last.Left() - last.Width() - 8, 60, 200);
  SearchField->SetBounds({right - width, SearchField->Top(), width, SearchField->Height()});
}

void RegisterPage::RefreshBalances() {
  // A balance runs on from row to row, so the rows that the search has hidden must be back in the
  // list while it is worked out.
  const AllRows all(*RegisterList);
  UI::PopulateRegisterListBalances(*RegisterList, App().CurrentAccountID, mLastDay);
}

void RegisterPage::RefreshTransactions(const std::set<int64_t>& transactionIds) {
  {
    // The inner block ends the life of all, so the hidden rows are dealt with before the whole
    // window is refreshed.
    const AllRows all(*RegisterList);
    UI::RefreshRegisterTransactions(*RegisterList, App().CurrentAccountID, transactionIds);
  }
  mWindow.RefreshBalances();
}

void RegisterPage::PerformSearch(const QString& text) {
  // Each search starts from all rows, not from the last result, so a shorter text can bring rows
  // back. An empty one just shows everything.
  HideShowListBox::ShowAllRows(*RegisterList);
  const QString wanted = Trim(text);
  if (wanted.isEmpty()) return;
  const int64_t columns = RegisterList->ColumnCount();
  // Goes from the last row up, so that hiding one doesn't shift those still to be tested. A row
  // stays if the text occurs in at least one of its cells.
  for (int64_t row = RegisterList->ListCount() - 1; row >= 0; --row) {
    bool found = false;
    for (int64_t column = 0; column < columns && !found; ++column)
      found = Contains(RegisterList->Cell(row, column), wanted);
    if (!found) HideShowListBox::HideRow(*RegisterList, row);
  }
}

bool RegisterPage::RegisterList_HeaderPressed(int64_t column) {
  // While an entry is open in a row, the press ends here and the saved sort stays as it was.
  if (UI::CheckInlineWindows(mWindow)) return true;
  // RefreshPage and SortByPreferences read both values back, so the chosen order outlasts this
  // filling of the list.
  Preferences::RegisterSortColumn = column;
  Preferences::RegisterSortDescending = RegisterList->SortDirection(column) == ListBox::Descending;
  // The list sorts itself after this; sorted here already, its balances can follow the new order.
  const AllRows all(*RegisterList);
  RegisterList->Sort();
  UI::PopulateRegisterListBalances(*RegisterList, App().CurrentAccountID, mLastDay);
  return false;
}

void RegisterPage::RegisterList_HeaderResized(int64_t column) {
  // A width is kept only while the register is the page shown and has an account. An open entry is
  // fitted to the columns in any case.
  if (App().CurrentPage == MainWindow::Register && App().CurrentAccountID != -1)
    UI::KeepRegisterColumnWidth(*RegisterList, column);
  UI::ResizeInlineWindows(mWindow);
}

// --- Entering

namespace {

// Asks only if the account is closed; for an open one the answer is yes at once.
bool MayChangeClosedAccount() {
  return !App().MainDatabase->GetAccountClosed(App().CurrentAccountID) ||
         AskYesNo("This account has been closed. Are you sure you want to continue?", {});
}

}  // namespace

// After the first round each further one is a new transaction without a given column, so editing
// row 5 can lead on to adding new ones. The question about a closed account stands before the
// loop, so that it isn't repeated for each of them.
void RegisterPage::OpenTransaction(int64_t row, int64_t column) {
  if (row == NewTransaction && !MayChangeClosedAccount()) return;
  while (EnterTransaction(row, column) == ButtonResultWindow::SavedAddMore) row = NewTransaction, column = -1;
}

int64_t RegisterPage::EnterTransaction(int64_t row, int64_t column) {
  Data::Database& database = *App().MainDatabase;
  UI::ItemOptions options{
      .AccountId = App().CurrentAccountID, .List = RegisterList, .Row = row, .Parent = &mWindow, .Column = column};
  if (row == NewTransaction) {
    // An investment transaction needs an investment to refer to, and one found row is enough to
    // know that there is one. Either answer to the question gives Cancelled, which also ends the
    // loop in OpenTransaction.
    if (database.GetAccountType(options.AccountId) == Data::AccountType::Investment &&
        database.SQLSelectSafe("SELECT ID FROM Investments LIMIT 1")->RecordCount() == 0) {
      if (AskYesNo("You must add an investment before you can add an investment transaction. Do you want to add an "
                   "investment now?",
                   "Add Investment Transaction"))
        PortfolioButton->Push();
      return ButtonResultWindow::Cancelled;
    }
  } else {
    if (UI::IsReconciled(*RegisterList, row) &&
        !AskYesNo("This transaction has been reconciled. Are you sure you want to continue?", "Edit Transaction"))
      return ButtonResultWindow::Cancelled;
    options.ItemId = RegisterList->RowTag(row).Text();
    // The register also holds single lines of other accounts' splits, so the transaction's own
    // account can differ from the shown one and is looked up.
    options.AccountId = database.GetTransactionAccountId(IntegerVal(options.ItemId));
    options.Cleared = RegisterList->CellCheck(row, Preferences::ClearedColumnIndex());
  }

  const int64_t result = UI::OpenItemWindow(UI::Item::Transaction, options);
  if (result == ButtonResultWindow::Cancelled) return result;
  // A new transaction has no identifier until it was saved, so it can be asked for only after the
  // window has closed.
  const int64_t id = row == NewTransaction ? App().LastAddedTransactionID : IntegerVal(options.ItemId);
  RefreshTransactions({id});
  // The row is looked up again by its identifier, because the refresh may have moved it. If the
  // transaction isn't among the rows, the selection is left alone.
  const int64_t recorded = UI::GetRegisterRow(*RegisterList, id);
  if (recorded >= 0) RegisterList->SetListIndex(recorded);
  return result;
}

void RegisterPage::DoubleClickTimer_Action() {
  const int64_t row = RegisterList->ListIndex();
  if (row < 0) return;
  // The mouse position counts from the corner of the window, ColumnAt from that of the list. With
  // the list at 307, 44, a mouse at 400, 100 becomes 93, 56.
  OpenTransaction(
      row, RegisterList->ColumnAt(mWindow.MouseX() - RegisterList->Left(), mWindow.MouseY() - RegisterList->Top()));
}

void RegisterPage::EditAccount() {
  QString account = QString::number(App().CurrentAccountID);
  bool saved = false;
  int64_t result = ButtonResultWindow::SavedAddMore;
  while (result == ButtonResultWindow::SavedAddMore) {
    // The exchange hands over the current account in the first round and leaves "-1" for the
    // further ones, which add new accounts.
    result = UI::OpenItemWindow(UI::Item::Account, {.ItemId = std::exchange(account, "-1")});
    // Gathered over all rounds: if the first is saved and the second cancelled, the window still
    // has to be refreshed.
    saved |= result != ButtonResultWindow::Cancelled;
  }
  if (saved) mWindow.RefreshWindowContents(true, true);
}

bool RegisterPage::CreateReminder() {
  // Needs an account and a selected row, else it gives false. After that it gives true even if the
  // user cancels the reminder.
  const int64_t row = RegisterList->ListIndex();
  if (App().CurrentAccountID == -1 || row < 0) return false;
  UI::OpenItemWindow(UI::Item::Reminder,
                     {.NoAddMore = true, .SourceTransactionId = RegisterList->RowTag(row).Integer()});
  return true;
}

// --- Marking and deleting

std::vector<int64_t> RegisterPage::SelectedRows() const {
  std::vector<int64_t> rows;
  for (int64_t row = 0; row < RegisterList->ListCount(); ++row)
    if (RegisterList->Selected(row)) rows.push_back(row);
  return rows;
}

std::vector<int64_t> RegisterPage::SelectedTransactions() const {
  // A whole transaction has its identifier as an integer tag, and rows with another kind of tag
  // are left out. DeleteTx doesn't use this: it takes the tags of all selected rows.
  std::vector<int64_t> transactions;
  for (const int64_t row : SelectedRows())
    if (const Variant tag = RegisterList->RowTag(row); tag.IsInteger()) transactions.push_back(tag.Integer());
  return transactions;
}

void RegisterPage::MarkCleared(bool cleared) {
  const std::vector<int64_t> rows = SelectedRows();
  if (rows.empty()) {
    Refuse(*RegisterList,
           QString("Please select the transactions you want to mark as %1.").arg(cleared ? "Cleared" : "Uncleared"));
    return;
  }
  UI::MarkTransactionsCleared(*RegisterList, rows, cleared, App().CurrentAccountID);
  RefreshBalances();
}

// An entry that is open in one of the rows would lose its transaction, or what was typed.
bool RegisterPage::IsEntering() const {
  const bool entering = UI::CheckInlineWindows(mWindow);
  if (entering) Application::Beep();
  return entering;
}

void RegisterPage::DeleteTx() {
  if (IsEntering()) return;
  const std::vector<int64_t> rows = SelectedRows();
  if (!UI::ConfirmDelete(*RegisterList)) {
    // With nothing selected the focus goes to the list, where the user can choose.
    if (rows.empty()) RegisterList->SetFocus();
    return;
  }
  if (rows.size() == 1 && UI::IsReconciled(*RegisterList, rows[0]) &&
      !AskYesNo("This transaction has been reconciled. Are you sure you want to continue?", "Delete Item(s)?"))
    return;

  // As a set, so that rows which share a transaction count once.
  std::set<int64_t> transactions;
  for (const int64_t row : rows) transactions.insert(RegisterList->RowTag(row).Integer());
  const auto first = DeleteTransactions(transactions);
  if (!first) return;
  // Selects the row above the first that went: if that was row 5, row 4. If it was row 0, the one
  // that has moved up into its place is chosen.
  RegisterList->SetListIndex(std::max<int64_t>(*first - 1, 0));
  mWindow.RefreshBalances();
}

std::optional<int64_t> RegisterPage::DeleteTransactions(const std::set<int64_t>& transactionIds) {
  const auto isDeleted = [&](int64_t row) { return transactionIds.contains(RegisterList->RowTag(row).Integer()); };
  try {
    // The file comes first. If deleting throws, Commit isn't reached and the list hasn't been
    // touched, so the rows still match the records.
    Data::Change change(*App().MainDatabase);
    Data::DeleteTransactionsFromDB(*App().MainDatabase, {transactionIds.begin(), transactionIds.end()});
    change.Commit();
  } catch (const Data::DatabaseException&) {
    return {};  // the user has seen the report
  }
  // Counted before the hidden rows come back, so it is a place among the rows that the user sees,
  // and still fits after all has ended.
  int64_t first = 0;
  while (first < RegisterList->ListCount() && !isDeleted(first)) ++first;
  const AllRows all(*RegisterList);
  // From the end, since each removal moves the rows below it up. Hidden rows must go as well, or
  // the next search would show transactions that no longer exist.
  for (int64_t row = RegisterList->ListCount() - 1; row >= 0; --row)
    if (isDeleted(row)) RegisterList->RemoveRow(row);
  return first;
}

// --- Copying and pasting

void RegisterPage::CopyTransactions() {
  const WaitCursor wait;
  // Two copies with different uses: the records, which EditPaste can enter again, and the rows as
  // text for other programs.
  mCopiedTransactions.Copy(*App().MainDatabase, SelectedTransactions());
  UI::CopyToSpreadsheet(*RegisterList, true);
}

// Without a question, since the clipboard still holds what goes. A line of another account's split isn't held there, so
// its transaction stays.
void RegisterPage::CutTransactions() {
  if (IsEntering()) return;
  const std::vector<int64_t> transactions = SelectedTransactions();
  // Must come before the deletion, as it takes the records from the database.
  CopyTransactions();
  if (transactions.empty()) return;
  const auto first = DeleteTransactions({transactions.begin(), transactions.end()});
  if (!first) return;
  // If the top row went, this is -1 and nothing is selected, where DeleteTx would choose row 0.
  RegisterList->SetListIndex(*first - 1);
  mWindow.RefreshBalances();
}

void RegisterPage::EditPaste(const Date& date) {
  if (IsEntering()) return;
  const WaitCursor wait;
  try {
    mCopiedTransactions.Paste(*App().MainDatabase, App().CurrentAccountID, date);
    // Pasting adds no accounts, so the rows of the side list can stay; their balances and this
    // page are read anew.
    mWindow.RefreshWindowContents(false, true);
  } catch (const Data::DatabaseException&) {
    // The user has seen the report, and nothing was pasted.
  }
}

// --- Menus

void RegisterPage::EditTxButton_Action() {
  using Action = std::function<void()>;
  // A choice is found again by its index here, so the separators need entries too: "Delete
  // Transaction" is number 3 because a line is number 2. A separator's function is empty and must
  // not be called.
  std::vector<std::pair<QString, Action>> entries = {
      {"Edit Transaction...",
       [this] {
         const int64_t row = RegisterList->ListIndex();
         if (row >= 0 && MayChangeClosedAccount()) OpenTransaction(row);
       }},
      {"Edit &Account", [this] { EditAccount(); }},
      {"-", {}},
      {"Delete Transaction", [this] { DeleteTx(); }},
      {"-", {}},
      {"Mark as Cleared...", [this] { MarkCleared(true); }},
      {"Mark as Uncleared...", [this] { MarkCleared(false); }},
      {"-", {}},
  };
  const auto addBulk = [&](const char* text, UI::BulkField field) {
    // field is copied into the action, since the parameter is gone by the time the user has
    // chosen.
    entries.push_back({text, [this, field] { UI::OpenSetBulkWindow(*RegisterList, field); }});
  };
  if (App().MainDatabase->GetAccountType(App().CurrentAccountID) != Data::AccountType::Investment) {
    addBulk("Set Payee...", UI::BulkField::Payee);
    addBulk("Set Category...", UI::BulkField::Category);
    addBulk("Set Number...", UI::BulkField::Number);
  }
  addBulk("Set Memo...", UI::BulkField::Memo);

  const auto menu = Make<MenuItem>();
  for (size_t i = 0; i < entries.size(); ++i) menu->Append(Make<MenuItem>(entries[i].first, i));
  // Closing the menu without a choice gives an empty reference, and nothing runs.
  if (const Ref<MenuItem> choice = menu->PopUp()) entries[static_cast<size_t>(choice->Tag.Integer())].second();
}

// The menu of the right button: what the Edit menu offers now, and what can be made from the selected transactions.
bool RegisterPage::RegisterList_MouseDown() {
  if (!RegisterList->ContextClick() || RegisterList->ListIndex() < 0) return false;
  RegisterList->SetFocus();  // the commands go to who has it
  // Must come before the menu is put together, because addCopies takes over only the items that
  // are enabled at that moment.
  App().EnableMenuItems();

  const auto menu = Make<MenuItem>();
  const auto addCopies = [&menu](std::initializer_list<const char*> names) {
    for (const char* name : names)
      if (const Ref<MenuItem> item = App().MainMenu->Lookup(name); item->Enabled) menu->Append(item->Copy());
  };
  const auto add = [&menu](const char* name, const char* text) {
    const auto item = Make<MenuItem>(text);
    // The name links the item to the handler that the constructor added under the same name; the
    // text is only for the user.
    item->Name = name;
    menu->Append(item);
  };
  // Adds no line at the top or right after another. If "EditFind" is disabled, the line before it
  // also serves for "EditSelectAll", and no double line appears.
  const auto addSeparator = [&menu] {
    if (menu->Count() > 0 && menu->Item(menu->Count() - 1)->Text != u"-") menu->Append(Make<MenuItem>("-"));
  };
  addCopies({"EditCut", "EditCopy", "EditPaste", "EditClear"});
  addSeparator();
  add("CreateReminderFromTransaction", "Create reminder from transaction...");
  addSeparator();
  add("DuplicateTransaction", "Duplicate Transaction");
  add("DuplicateAndUseTodaysDate", "Duplicate and Use Today's Date");
  addSeparator();
  addCopies({"EditFind"});
  addSeparator();
  addCopies({"EditSelectAll"});
  menu->PopUp();
  return true;
}
