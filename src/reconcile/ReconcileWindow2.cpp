/*
 * Lets the user tick transactions until the cleared balance meets the target, then marks the
 * ticked ones as reconciled. The list does the editing and ticking and calls back; each callback
 * brings the figures up to date, and a refresh builds the list anew. mDifference, left by the last
 * computation, decides whether the user may finish. Rows hidden as cleared still count, so summing
 * and finishing first lift the hiding. While an entry is open, the hide box and both finish
 * buttons have no effect.
 */
#include "reconcile/ReconcileWindow2.h"

#include "app/App.h"
#include "base/Number.h"
#include "controls/CustomHelpButton.h"
#include "data/BulkChange.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "prefs/Preferences.h"
#include "printing/PrintCustomListBox.h"
#include "ui/Format.h"
#include "ui/HideShowListBox.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

// The first reconcile window found among the open ones, or an empty reference.
Ref<ReconcileWindow2> ReconcileWindow2::Shown() {
  for (const Ref<Window>& window : App().Windows())
    if (const auto reconciling = window.As<ReconcileWindow2>()) return reconciling;
  return {};
}

void ReconcileWindow2::Layout() {
  SetTitle("Reconcile Account");
  SetSize(985, 600);
  SetMenuBarVisible(true);
  SetPlacement(CentredOnParent);
}

void ReconcileWindow2::CreateControls() {
  const auto addFigure = [this](const char* caption, const Place& box, const Place& text) {
    return Add<Label>(text, Lock::Left | Lock::Top, On(Add<GroupBox>(caption, box)));
  };
  TargetText = addFigure("Target Balance", {20, 14, 140, 53}, {28, 34, 120, 20});
  ClearedText = addFigure("Cleared Balance", {172, 14, 140, 53}, {181, 34, 120, 20});
  DifferenceText = addFigure("Difference", {324, 14, 140, 53}, {332, 34, 120, 20});
  WithdrawalsText = addFigure("Cleared Debits", {476, 14, 223, 53}, {484, 34, 206, 20});
  DepositsText = addFigure("Cleared Credits", {711, 14, 220, 53}, {719, 34, 195, 20});
  Add<CustomHelpButton>("Reconciling Accounts.html", {909, 79, 34, 21});
  AddItemButton = Add<PushButton>("&Add", {20, 79, 105, 22});
  EditItemButton = Add<PushButton>("Edit", {131, 79, 105, 22});
  DeleteItemsButton = Add<PushButton>("&Delete", {242, 79, 105, 22});
  MarkClearedButton = Add<PushButton>("&Clear", {353, 79, 105, 22});
  MarkUnclearedButton = Add<PushButton>("&Unclear", {464, 79, 105, 22});
  PrintButton = Add<PushButton>("&Print", {575, 79, 105, 22});
  FinishLaterButton = Add<PushButton>("Finish &Later", {688, 79, 94, 22});
  FinishNowButton = Add<PushButton>("&Finish Now", {789, 79, 94, 22});
  RegisterList = Add<TransactionListBox>({20, 136, 945, 444}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  HideClearedCheck = Add<CheckBox>("Hide Cleared Transactions", {20, 110, 216, 20});
  EditItemButton->SetDefault(true);
  FinishNowButton->SetBold(true);
  HideClearedCheck->SetBold(true);
  RegisterList->IsReconciling = true;

  AddItemButton->Action = [this] { RegisterList->AddTransactions(); };
  EditItemButton->Action = [this] { EditItemButton_Action(); };
  DeleteItemsButton->Action = [this] { RegisterList->DeleteSelected(); };
  MarkClearedButton->Action = [this] { MarkSelected(true); };
  MarkUnclearedButton->Action = [this] { MarkSelected(false); };
  PrintButton->Action = [this] { PrintCustomListBox::Print(*RegisterList, Title()); };
  FinishLaterButton->Action = [this] {
    if (!RegisterList->IsEntering()) Close();
  };
  FinishNowButton->Action = [this] { FinishNowButton_Action(); };
  HideClearedCheck->Action = [this] { HideClearedCheck_Action(); };
  RegisterList->Recorded = [this] { UpdateBalanceStats(); };
  RegisterList->Marked = [this] { UpdateBalanceStats(); };
  // A closed window is left alone. Otherwise Init also shows all rows again and clears the hide
  // box.
  RegisterList->Refresh = [this] {
    if (!IsClosed()) Init();
  };
  AddMenuHandler("FilePrint", [this] { PrintButton->Push(); });
}

void ReconcileWindow2::Event_Open() {
  Init();
  RegisterList->SetFocus();
  Preferences::ReconcileWindow.ApplyTo(*this);
}

void ReconcileWindow2::Init() {
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  RegisterList->SetSortedColumn(columns.Date);
  RegisterList->SetSortDirection(columns.Date, ListBox::Descending);
  RegisterList->Populate(mAccountID, {.Dates = mDates, .HideReconciled = true});
  // Width 0 takes the balances out of sight, and out of the printout too, as PrintCustomListBox
  // leaves out columns without actual width.
  for (const int64_t column : {columns.Balance, columns.ClearedBalance}) RegisterList->SetColumnWidth(column, "0");
  // These share what the others leave, so that the boxes to tick are in sight with large text too.
  for (const int64_t column : {columns.Payee, columns.Category, columns.Memo})
    RegisterList->SetColumnWidth(column, "60+");
  // The list has just been filled with all its rows, so the box must not claim otherwise.
  HideClearedCheck->SetInitialValue(false);
  UpdateBalanceStats();
}

// --- Figures

bool ReconcileWindow2::IsTicked(int64_t row) const {
  return RegisterList->CellCheck(row, Preferences::Columns.Cleared);
}

// What counts is what the user sees: amounts in the decimals of the account.
void ReconcileWindow2::UpdateBalanceStats() {
  Currency debits, credits;
  {
    // The rows that get hidden are the ticked ones; without this scope they would be missing from
    // both sums.
    const HideShowListBox::AllRows all(*RegisterList);
    for (int64_t row = 0; row < RegisterList->ListCount(); ++row) {
      if (!IsTicked(row)) continue;
      debits += RegisterList->CellTag(row, Preferences::Columns.Debit).Money();
      credits += RegisterList->CellTag(row, Preferences::Columns.Credit).Money();
    }
  }
  Data::Database& database = *App().MainDatabase;
  const int64_t decimals = database.GetAccountDecimalPlaces(mAccountID);
  // Shows the amount and gives back what can be read there: with two decimals 100.004 goes on as
  // 100.00, so that a difference shown as zero is zero for FinishNowButton_Action.
  const auto show = [decimals](Label& label, Currency amount) {
    label.SetText(UI::FormatAmount(amount, false, decimals));
    return Currency(ToNumber(UI::FormatAmount(amount, true, decimals)));
  };
  const Currency target = show(*TargetText, mBalance);
  // From the database and up to the end day, not from the rows summed above.
  const Currency cleared = show(*ClearedText, database.GetAccountBalance(mAccountID, true, mDates.End));
  mDifference = show(*DifferenceText, target - cleared);
  show(*WithdrawalsText, debits);
  show(*DepositsText, credits);
}

// --- Commands

void ReconcileWindow2::EditItemButton_Action() {
  if (UI::CheckSelected(*RegisterList)) RegisterList->EditTransaction(RegisterList->ListIndex());
}

// The user goes on in the list, also when he has pressed the button's key.
void ReconcileWindow2::MarkSelected(bool cleared) {
  RegisterList->MarkSelected(cleared);
  RegisterList->SetFocus();
}

void ReconcileWindow2::HideClearedCheck_Action() {
  const bool hide = HideClearedCheck->Value();
  // The box has already changed when its action runs, so it is put back while an entry is open.
  if (RegisterList->IsEntering()) return HideClearedCheck->SetInitialValue(!hide);
  if (!hide) {
    HideShowListBox::ShowAllRows(*RegisterList);
    RegisterList->Sort();
  } else {
    // From the last row up, as a hidden row leaves the list: going down, the one that moves into
    // its place would be skipped.
    for (int64_t row = RegisterList->ListCount() - 1; row >= 0; --row)
      if (IsTicked(row)) HideShowListBox::HideRow(*RegisterList, row);
  }
  UpdateBalanceStats();
}

void ReconcileWindow2::FinishNowButton_Action() {
  if (RegisterList->IsEntering()) return;
  // Computed anew, so that the comparison does not rest on an older mDifference.
  UpdateBalanceStats();
  // An exact comparison will do, since both amounts were brought to the account's decimals before.
  if (mDifference != Currency())
    return MessageBox("The target balance and cleared balance must match before you finish.");
  std::vector<Variant> ticked;
  {
    // Ticked rows that are hidden must be reconciled as well.
    const HideShowListBox::AllRows all(*RegisterList);
    for (int64_t row = 0; row < RegisterList->ListCount(); ++row)
      if (IsTicked(row)) ticked.push_back(RegisterList->RowTag(row));
  }
  const std::set<QString> written =
      Data::SetBulkTransactionStatus(*App().MainDatabase, mAccountID, Data::ClearedStatus::Reconciled, ticked);
  // Stays open if rows were ticked but none was written. With nothing ticked and no difference
  // there is nothing to write, and it closes.
  if (!written.empty() || ticked.empty()) Close();
}

// --- The window

void ReconcileWindow2::Event_EnableMenuItems() {
  App().MainMenu->Lookup("FilePrint")->Enabled = true;
}

bool ReconcileWindow2::Event_CancelClose(bool) {
  // True keeps the window open, here when the inline windows could not be closed.
  return !UI::CloseInlineWindows(*this);
}

void ReconcileWindow2::Event_Close() {
  // What is kept here is applied on the next opening, after Init.
  Preferences::ReconcileWindow.KeepFrom(*this);
}

void ReconcileWindow2::Event_Minimize() {
  UI::CloseUntouchedInlineWindows(*this);
}

// Inline windows are fitted anew after a move as after a change of size.
void ReconcileWindow2::Event_Moved() {
  UI::ResizeInlineWindows(*this);
}
void ReconcileWindow2::Event_Resized() {
  UI::ResizeInlineWindows(*this);
}
