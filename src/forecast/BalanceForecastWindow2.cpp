/*
 * Works out what the reminders will do to one account up to mEndDate and lists it with a running
 * balance. PopulateTransactionGrid sets up the list, has FutureReminders turn each reminder into
 * dated occurrences and passes them to ShowOccurrences, which sorts them and adds them up. It runs
 * on opening and on Refresh, and both need mEndDate to be set first.
 */
#include "forecast/BalanceForecastWindow2.h"

#include "app/App.h"
#include "controls/CustomHelpButton.h"
#include "data/Names.h"
#include "data/Transactions.h"
#include "prefs/Preferences.h"
#include "printing/PrintCustomListBox.h"
#include "register/RegisterColumns.h"
#include "ui/Format.h"

void BalanceForecastWindow2::Layout() {
  SetTitle("Balance Forecast");
  SetSize(900, 535);
  SetMenuBarVisible(true);
  SetPlacement(CentredOnParent);
}

void BalanceForecastWindow2::CreateControls() {
  const Lock corner = Lock::Left | Lock::Bottom;
  Add<CustomHelpButton>("Balance Forecast.html", {20, 493, 34, 21}, corner);
  EndDate = Add<CustomDateControl>({59, 493, 140, 23}, corner);
  RefreshButton = Add<PushButton>("Refresh", {206, 493, 80, 22}, corner);
  PrintButton = Add<PushButton>("&Print", {775, 493, 105, 22}, Lock::Right | Lock::Bottom);
  ForecastList = Add<RegisterListBox>({0, 0, 900, 481}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  ForecastList->SetHasHeading(true);
  ForecastList->SetBorder(false);
  ForecastList->HasCustomHorizontalGridLines = true;

  // Only here does the date in the field become mEndDate, so a changed date has no effect on the
  // list until Refresh.
  RefreshButton->Action = [this] {
    mEndDate = EndDate->SafeDateValue();
    PopulateTransactionGrid();
  };
  PrintButton->Action = [this] { PrintCustomListBox::Print(*ForecastList, Title()); };
  AddMenuHandler("FilePrint", [this] { PrintButton->Push(); });
}

void BalanceForecastWindow2::Event_Open() {
  EndDate->SetDateValue(mEndDate);
  PopulateTransactionGrid();
  ForecastList->SetFocus();
}

void BalanceForecastWindow2::Event_EnableMenuItems() {
  App().MainMenu->Lookup("FilePrint")->Enabled = true;
}

// --- Filling

void BalanceForecastWindow2::PopulateTransactionGrid() {
  const WaitCursor wait;
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  // ShowOccurrences only inserts rows, so the list has to be ready and empty before it runs.
  UI::SetUpRegisterList(*ForecastList, mAccountID);
  ForecastList->SetSortedColumn(columns.Date);
  ForecastList->SetSortDirection(columns.Date, ListBox::Descending);
  ForecastList->SetHeaderType(-1, ListBox::PlainHeader);  // the balances hold in this order alone
  ShowOccurrences(FutureReminders());
  ForecastList->FitColumns();
  // Done after FitColumns, so that the zero widths are set last. ShowOccurrences still fills the
  // number cells.
  for (const int64_t hidden : {columns.Number, columns.Cleared, columns.ClearedBalance})
    ForecastList->SetColumnWidth(hidden, "0");
  ForecastList->SetScrollPosition(0);
  ForecastList->SetScrollPositionX(0);
}

// Amount carries its sign, as ShowOccurrences adds it to the balance as it is.
struct BalanceForecastWindow2::Occurrence {
  Date Day;
  bool IsCredit;
  Currency Amount;
  QString AmountText, Payee, Number, Category, Memo;
};

std::vector<BalanceForecastWindow2::Occurrence> BalanceForecastWindow2::FutureReminders() const {
  std::vector<Occurrence> occurrences;
  Data::Names names(*App().MainDatabase);
  const int64_t decimals = names.GetAccountDecimalPlaces(mAccountID);
  Data::ForEachPlannedTransaction(*App().MainDatabase, [&](const Data::PlannedTransaction& planned) {
    // Adds one entry for each day the reminder falls on. The texts are made once and copied, and
    // only the day differs.
    const auto add = [&](bool isCredit, Currency amount, const QString& category, const QString& memo) {
      const Occurrence each{planned.Day,
                            isCredit,
                            amount,
                            UI::FormatAmount(amount, false, decimals),
                            names.GetPayeeName(planned.PayeeID),
                            planned.Number,
                            category,
                            memo};
      // Monthly from 15 January with an end of 31 March gives 15 January, 15 February and 15
      // March. There is no lower limit, so an overdue reminder counts from its planned day. An
      // empty date ends the loop.
      for (Date day = planned.Day; day && day <= mEndDate; day = planned.Repeat.After(day)) {
        // The planned day itself counts even when it lies after the last day; only repeats are cut
        // off.
        if (planned.LastDay && day > planned.LastDay && day != planned.Day) break;
        occurrences.emplace_back(each).Day = day;
      }
    };
    if (planned.AccountID == mAccountID)
      add(!planned.Withdrawal, planned.Amount,
          planned.IsSplit() ? "Split" : names.GenerateCategoryName(planned.CategoryID), planned.Memo);
    // A line with this account as its category is a transfer seen from the other side: what is
    // withdrawn there is a credit here, and the other account's name stands as the category.
    for (const Data::Line& line : planned.Lines)
      if (line.CategoryID == mAccountID)
        add(line.Withdrawal.has_value(), line.Arriving(), names.GenerateCategoryName(planned.AccountID), line.Memo);
  });
  return occurrences;
}

// The latest on top. What comes in on a day counts before what goes out.
void BalanceForecastWindow2::ShowOccurrences(std::vector<Occurrence> occurrences) {
  // False sorts before true, so !IsCredit puts credits first within a day. Being stable, the sort
  // keeps the reminders' order among equals.
  std::ranges::stable_sort(occurrences, {}, [](const Occurrence& each) { return std::pair(each.Day, !each.IsCredit); });
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  Data::Database& database = *App().MainDatabase;
  const int64_t decimals = database.GetAccountDecimalPlaces(mAccountID);
  Currency balance = database.GetAccountBalance(mAccountID);
  for (const Occurrence& each : occurrences) {
    // The balance is added up from the oldest on, while each row goes in on top. From 500, a
    // credit of 200 and a debit of 50 on the same day show 700 and, above it, 650.
    balance += each.Amount;
    ForecastList->InsertRow(0, {});
    ForecastList->SetCell(0, columns.Date, UI::SafeShortDate(each.Day));
    ForecastList->SetCell(0, columns.Number, each.Number);
    ForecastList->SetCell(0, columns.Payee, each.Payee);
    ForecastList->SetCell(0, columns.Category, each.Category);
    ForecastList->SetCell(0, each.IsCredit ? columns.Credit : columns.Debit, each.AmountText);
    ForecastList->SetCell(0, columns.Memo, each.Memo);
    ForecastList->SetCell(0, columns.Balance, UI::FormatAmount(balance, false, decimals));
  }
}
