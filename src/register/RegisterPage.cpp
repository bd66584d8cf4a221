/*
 * Builds the register page and ties its buttons, search field and menu commands to the list. The
 * list enters, marks and deletes by itself and calls back through Recorded and Refresh, upon which
 * the page brings the rest of the window up to date. RefreshPage fills the list from the current
 * account and the preferences. Copying, cutting, pasting and duplicating share one clipboard of
 * transactions. Several commands give up at once while an entry is open in a row.
 */
#include "register/RegisterPage.h"

#include "app/App.h"
#include "controls/ButtonResultWindow.h"
#include "data/Codes.h"
#include "forecast/BalanceForecastWindow.h"
#include "forecast/BalanceForecastWindow2.h"
#include "framework/Dialogs.h"
#include "investments/InvestmentManagerWindow.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/TransactionsChanged.h"
#include "prefs/Preferences.h"
#include "reconcile/ReconcileWindow.h"
#include "reconcile/ReconcileWindow2.h"
#include "register/BulkWindow.h"
#include "register/RegisterColumns.h"
#include "register/RegisterMenu.h"
#include "ui/CopyToSpreadsheet.h"
#include "ui/OpenItemWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

RegisterPage::RegisterPage(MainWindow& window) : mWindow(window) {
  const On page(window.MainPanel, MainWindow::Register);
  const Lock topLeft = Lock::Left | Lock::Top;
  RegisterList = window.Add<TransactionListBox>({307, 44, 831, 542}, topLeft | Lock::Right | Lock::Bottom, page);
  NewTxButton = window.Add<PushButton>("Add", {315, 8, 90, 22}, topLeft, page);
  EditTxButton = window.Add<PushButton>(" Edit ▾", {409, 8, 90, 22}, topLeft, page);
  ReconcileButton = window.Add<PushButton>("Reconcile", {504, 8, 90, 22}, topLeft, page);
  ForecastButton = window.Add<PushButton>("Forecast", {598, 8, 90, 22}, topLeft, page);
  PortfolioButton = window.Add<PushButton>("Portfolio", {692, 8, 90, 22}, topLeft, page);
  SearchField = window.Add<SearchControl>({933, 9, 200, 27}, Lock::Top | Lock::Right, page);
  for (PushButton* button : {NewTxButton, EditTxButton, ReconcileButton, ForecastButton, PortfolioButton})
    button->SetTabStop(false);

  NewTxButton->Action = [this] { AddTransactions(); };
  EditTxButton->Action = [this] { EditTxButton_Action(); };
  ReconcileButton->Action = [this] { ReconcileButton_Action(); };
  ForecastButton->Action = [this] { ForecastButton_Action(); };
  PortfolioButton->Action = [this] { PortfolioButton_Action(); };
  SearchField->Search = [this](const QString& text) { PerformSearch(text); };

  // The list has already changed its own rows by then, so only the balances elsewhere are due.
  RegisterList->Recorded = [this] { mWindow.RefreshBalances(); };
  RegisterList->Refresh = [this] {
    // RefreshPage empties the search field, so the text is kept over the refresh, put back and
    // applied to the new rows.
    const QString search = SearchField->Text();
    mWindow.RefreshWindowContents(false, true);  // the account may have been deleted meanwhile
    SearchField->SetText(search);
    PerformSearch(search);
  };
  RegisterList->MouseDown = [this](int64_t x, int64_t y) { return UI::ShowRegisterMenu(*RegisterList, x, y); };
  RegisterList->AddMenuHandler("EditCut", [this] { CutTransactions(); });
  RegisterList->EditCopy = [this] { CopyTransactions(); };
  RegisterList->EditPaste = [this] { EditPaste(Date::None()); };
  RegisterList->EditClear = [this] { RegisterList->DeleteSelected(); };
  RegisterList->EditSelectAll = [this] { RegisterList->SelectAllRows(); };

  // Duplicating is a copy and a paste into the same account, so it goes through the same clipboard
  // as the user's own copies.
  window.AddMenuHandler("DuplicateTransaction", [this] {
    CopyTransactions();
    EditPaste(Date::None());
  });
  window.AddMenuHandler("DuplicateAndUseTodaysDate", [this] {
    CopyTransactions();
    // Date() is today, while Date::None() leaves each transaction its own day.
    EditPaste(Date());
  });
  window.AddMenuHandler("CreateReminderFromTransaction", [this] { return CreateReminder(); });
}

// --- Showing

static UI::DateRange ChosenDates() {
  // An empty range has no bound at either end.
  if (Preferences::RegisterTxRange == Preferences::AllDates) return {};
  return UI::ProcessTxRangeSettings(Preferences::RegisterTxRange, UI::RangeOf::Register);
}

// Does nothing without an account. While an entry is open in a row, WaitsForEntry notes that a
// refresh is due, and the list makes up for it when the entry ends.
void RegisterPage::RefreshPage() {
  const int64_t account = App().CurrentAccountID;
  if (account == -1 || RegisterList->WaitsForEntry()) return;
  PortfolioButton->SetVisible(App().MainDatabase->GetAccountType(account) == Data::AccountType::Investment);
  // Must follow the change of the Portfolio button, because the room is measured from the last
  // visible button.
  FitSearchField();
  SearchField->SetText({});

  const int64_t chosen = Preferences::RegisterSortColumn;
  // The preference can name a column that the register doesn't sort by; then it sorts by date.
  // Column and direction are set before Populate, which fills the list in that order.
  const int64_t column = UI::RegisterSortsBy(chosen) ? chosen : Preferences::Columns.Date;
  const bool descending = Preferences::RegisterSortDescending;
  RegisterList->SetSortedColumn(column);
  RegisterList->SetSortDirection(column, descending ? ListBox::Descending : ListBox::Ascending);
  RegisterList->Populate(account, {.Dates = ChosenDates(), .HideReconciled = Preferences::RegisterHideReconciled});
  RegisterList->SetScrollPosition(0);
  RegisterList->SetScrollPositionX(0);
  const int64_t last = RegisterList->ListCount() - 1;
  // Selects the end where the newest rows stand when sorted by date: the first row if descending,
  // else the last. In an empty list both give -1, no row.
  RegisterList->SetListIndex(descending ? std::min<int64_t>(last, 0) : last);
}

void RegisterPage::FollowDay() {
  // Filled again only when the range worked out for today differs from the one the list was filled
  // with, as after midnight at the end of a month.
  if (App().CurrentPage == MainWindow::Register && RegisterList->Dates() != ChosenDates()) RegisterList->Refresh();
}

void RegisterPage::SortByPreferences() {
  const int64_t column = Preferences::RegisterSortColumn;
  // Unlike in RefreshPage, a column that can't be sorted by leaves the present order alone.
  if (!UI::RegisterSortsBy(column)) return;
  RegisterList->SetSortDirection(column,
                                 Preferences::RegisterSortDescending ? ListBox::Descending : ListBox::Ascending);
  RegisterList->PressHeader(column);
}

void RegisterPage::FitSearchField() {
  const PushButton& last = PortfolioButton->Visible() ? *PortfolioButton : *ForecastButton;
  const int64_t right = SearchField->Left() + SearchField->Width();
  // The right edge stays and the left one moves. With the bounds from the constructor and
  // Portfolio visible, the room is 1133 - 692 - 90 - 8 = 343, so the width is 200. With a room of
  // 50 the width would be 60, more than there is, and the field is hidden.
  const int64_t room = right - last.Left() - last.Width() - 8, width = std::clamp<int64_t>(room, 60, 200);
  SearchField->SetBounds({right - width, SearchField->Top(), width, SearchField->Height()});
  SearchField->SetVisible(width <= room);
}

void RegisterPage::PerformSearch(const QString& text) {
  // A search during an entry isn't lost: asking WaitsForEntry marks a refresh as due, and that one
  // applies the field's text.
  if (!RegisterList->WaitsForEntry()) RegisterList->Search(text);
}

// --- Entering

void RegisterPage::AddTransactions() {
  if (!UI::ConfirmClosed(App().CurrentAccountID)) return;
  Data::Database& database = *App().MainDatabase;
  // An investment transaction needs an investment to refer to. After the question this returns in
  // either case, so the user presses Add again once an investment exists.
  if (database.GetAccountType(App().CurrentAccountID) == Data::AccountType::Investment &&
      !database.HasRowSafe("SELECT ID FROM Investments LIMIT 1")) {
    if (AskYesNo("You must add an investment before you can add an investment transaction. Do you want to add an "
                 "investment now?",
                 "Add Investment Transaction"))
      PortfolioButton->Push();
    return;
  }
  RegisterList->AddTransactions();
}

void RegisterPage::EditAccount() {
  if (RegisterList->IsEntering()) return;
  if (!UI::OpenItemWindows(UI::Item::Account, {.ItemId = App().CurrentAccountID})) return;
  // Read before the refresh, which fills the list anew and moves both selection and scroll
  // position.
  const int64_t row = RegisterList->ListIndex(), position = RegisterList->ScrollPosition();
  mWindow.RefreshWindowContents(true, true);
  // The new list can be shorter: row 9 becomes 7 when 8 rows are left, and -1 when none are.
  RegisterList->SetListIndex(std::min(row, RegisterList->ListCount() - 1));
  RegisterList->SetScrollPosition(position);
}

bool RegisterPage::CreateReminder() {
  // Returns false without an account or a selected row. For a line of another account's split the
  // tag as a number gives the whole transaction.
  const int64_t row = RegisterList->ListIndex();
  if (App().CurrentAccountID == -1 || row < 0) return false;
  UI::OpenItemWindow(UI::Item::Reminder, {.SourceTransactionId = RegisterList->RowTag(row).Integer()});
  return true;
}

// The statement first, then its lines.
void RegisterPage::ReconcileButton_Action() {
  if (RegisterList->IsEntering()) return;
  const int64_t account = App().CurrentAccountID;
  const bool isLiability = Data::AccountType::IsLiability(App().MainDatabase->GetAccountType(account));
  const auto statement = Make<ReconcileWindow>(account);
  if (isLiability) statement->BalanceText->SetText("Statement Balance Owed");
  // Anything but Saved ends it here. The Ref keeps the closed window alive, so its dates and
  // balance can still be read for the second one.
  if (UI::OpenWindow(statement, UI::IsModal, UI::OneOnly) != ButtonResultWindow::Saved) return;
  UI::OpenWindow(Make<ReconcileWindow2>(account, statement->StartD, statement->EndD, statement->Balance, isLiability));
  // Transactions may have been marked or entered in the second window, so the register is read
  // again.
  mWindow.RefreshWindowContents(false, true);
}

void RegisterPage::ForecastButton_Action() {
  const auto choice = Make<BalanceForecastWindow>();
  // Modeless, so the forecast stays open beside the register.
  if (UI::OpenWindow(choice) == ButtonResultWindow::Saved)
    UI::OpenWindow(Make<BalanceForecastWindow2>(choice->AccountID, choice->EndD), UI::Modeless);
}

// The register shows the names of the securities.
void RegisterPage::PortfolioButton_Action() {
  if (RegisterList->IsEntering()) return;
  UI::OpenWindow(Make<InvestmentManagerWindow>(), UI::IsModal, UI::OneOnly);
  mWindow.RefreshWindowContents(false, true);
}

// --- Copying and pasting

void RegisterPage::CopyTransactions() {
  {
    // The inner block ends the wait cursor before a message can appear.
    const WaitCursor wait;
    mCopiedTransactions.Copy(*App().MainDatabase, App().CurrentAccountID, RegisterList->SelectedTransactions());
    UI::CopyToSpreadsheet(*RegisterList, true);
  }
  // Rows are selected but nothing was copied: all of them are lines of other accounts' splits,
  // which SelectedTransactions leaves out. If only some are, the others are copied without a
  // message.
  if (RegisterList->ListIndex() != -1 && mCopiedTransactions.IsEmpty())
    MessageBox("Part of another account's split transaction can only be copied there, with all the rest of it.");
}

// Without a question, since the clipboard still holds what goes. A line of another account's split isn't held there, so
// its transaction stays.
void RegisterPage::CutTransactions() {
  if (RegisterList->IsEntering()) return;
  // Taken before copying and used for the deletion, so that exactly the transactions offered to
  // the clipboard are deleted.
  const std::vector<int64_t> transactions = RegisterList->SelectedTransactions();
  CopyTransactions();
  // The clipboard learns of the deletion only if there was something to delete and it succeeded;
  // after a failure the originals are still in the file.
  if (!transactions.empty() && RegisterList->DeleteTransactions({transactions.begin(), transactions.end()}))
    mCopiedTransactions.OriginalsDeleted();
}

void RegisterPage::EditPaste(const Date& date) {
  if (RegisterList->IsEntering()) return;
  RegisterClipboard::Result result;
  {
    const WaitCursor wait;
    result = mCopiedTransactions.Paste(*App().MainDatabase, App().CurrentAccountID, date);
    // The lists must have the new rows before SelectTransactions can find them.
    TransactionsChanged({result.Pasted.begin(), result.Pasted.end()});
    if (!result.Pasted.empty()) RegisterList->SelectTransactions(result.Pasted);
  }
  QStringList& left = result.Left;
  if (left.isEmpty()) return;
  constexpr qsizetype Most = 20;
  // Keeps the message to a size that fits the screen: of 23 left over it names 20 and adds "and 3
  // more".
  if (left.size() > Most) left = left.first(Most) << QString("and %1 more").arg(left.size() - Most);
  MessageBox(
      "These transactions can't be pasted here. They come from or go to this account, belong in another kind of "
      "account, or name an account or investment that was deleted:\n\n" +
      left.join('\n'));
}

// --- Menus

void RegisterPage::EditTxButton_Action() {
  using Action = std::function<void()>;
  // Each entry pairs a menu text with its action. The separators have an empty function, which
  // must never be called, and they count in the index that ties an item to its entry.
  std::vector<std::pair<QString, Action>> entries = {
      {"Edit Transaction...",
       [this] {
         const int64_t row = RegisterList->ListIndex();
         if (row >= 0 && UI::ConfirmClosed(App().CurrentAccountID)) RegisterList->EditTransaction(row);
       }},
      {"Edit &Account", [this] { EditAccount(); }},
      {"-", {}},
      {"Delete Transaction", [this] { RegisterList->DeleteSelected(); }},
      {"-", {}},
      {"Mark as Cleared...", [this] { RegisterList->MarkSelected(true); }},
      {"Mark as Uncleared...", [this] { RegisterList->MarkSelected(false); }},
      {"-", {}},
  };
  const auto addBulk = [&](const char* text, UI::BulkField field) {
    // The field is captured by value because the action runs after addBulk has returned.
    entries.push_back({text, [this, field] { UI::OpenSetBulkWindow(*RegisterList, field); }});
  };
  // Investment accounts get only the memo among the bulk commands.
  if (App().MainDatabase->GetAccountType(App().CurrentAccountID) != Data::AccountType::Investment) {
    addBulk("Set Payee...", UI::BulkField::Payee);
    addBulk("Set Category...", UI::BulkField::Category);
    addBulk("Set Number...", UI::BulkField::Number);
  }
  addBulk("Set Memo...", UI::BulkField::Memo);

  const auto menu = Make<MenuItem>();
  for (size_t i = 0; i < entries.size(); ++i) menu->Append(Make<MenuItem>(entries[i].first, i));
  // The tag holds the index into entries. Without a choice the Ref is null and nothing runs, but
  // the list gets the keyboard back in both cases.
  if (const Ref<MenuItem> choice = menu->PopUp()) entries[static_cast<size_t>(choice->Tag.Integer())].second();
  RegisterList->SetFocus();
}
