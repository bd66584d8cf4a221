// What a user waits for in the registers of a large ledger: choosing another account, a search, a tick, an order.
#include "Ledger.h"

#include "app/App.h"
#include "mainwindow/TransactionsChanged.h"
#include "prefs/Preferences.h"
#include "reconcile/ReconcileWindow2.h"
#include "register/RegisterPage.h"

namespace {

// The main window on a copy of the ledger. In the second kind of ledger one account holds everything.
class Shown : public ShownLedger {
 public:
  // The statement runs while the base class is constructed, so the window is loaded with the
  // changed ledger before account 1 is chosen.
  explicit Shown(bool oneAccount) : ShownLedger(oneAccount ? "UPDATE Transactions SET AccountID = 1" : "") {
    Choose(1);
  }
  RegisterPage& Page() const { return *Window->RegisterView; }
  // Drawing is part of the choice: without PaintPending the time would stop before the rows are on
  // the screen.
  void Choose(int64_t account) const {
    Window->SwitchPage(MainWindow::Register, account);
    App().PaintPending();
  }
};

// Arguments for the benchmarks below: an account with its share of the ledger, or one with all
// 100,000 entries.
constexpr int64_t OneOfTwenty = 0, Everything = 1;

void ShowRegister(benchmark::State& state) {
  const Shown shown(state.range(0) == Everything);
  int64_t account = 1;
  // 3 - account changes between 2 and 1, so each round really turns to another account. When
  // everything lies in account 1, that one is chosen again, as the others are empty.
  for (auto _ : state) shown.Choose(state.range(0) == Everything ? 1 : account = 3 - account);
  state.counters["rows"] = static_cast<double>(shown.Page().RegisterList->ListCount());
}
BENCHMARK(ShowRegister)->Arg(OneOfTwenty)->Arg(Everything)->Unit(benchmark::kMillisecond);

void SearchRegister(benchmark::State& state) {
  const Shown shown(state.range(0) == Everything);
  // Four cases in turn: a town shared by many payees, a few payees, no hit, and an empty text that
  // ends the search. The time is an average over them.
  const char* const texts[] = {"town 3", "payee 77", "nowhere", ""};
  size_t next = 0;
  for (auto _ : state) {
    shown.Page().SearchField->Search(texts[next++ % std::size(texts)]);
    App().PaintPending();
  }
}
BENCHMARK(SearchRegister)->Arg(OneOfTwenty)->Arg(Everything)->Unit(benchmark::kMillisecond);

// From the recorded entry to its row and all balances on the screen.
void ShowNewEntry(benchmark::State& state) {
  const Shown shown(state.range(0) == Everything);
  for (auto _ : state) {
    state.PauseTiming();
    // Written past the application and off the clock, so the register learns of the entry only
    // from TransactionsChanged. The date lies after the last entry of the ledger, 2017-03-18. The
    // register grows by one row in each round.
    shown->SQLExecuteSafe(
        "INSERT INTO Transactions (AccountID, TransactionDate, PayeeID, CategoryID, Withdrawal) "
        "VALUES (1, '2017-04-01', 7, 30, 12.5)");
    state.ResumeTiming();
    TransactionsChanged({shown->LastRowID()});
    App().PaintPending();
  }
}
BENCHMARK(ShowNewEntry)->Arg(OneOfTwenty)->Arg(Everything)->Unit(benchmark::kMillisecond);

// Sets the opposite of what the first row shows, so that each call is a real change. MarkSelected
// works on the selection, so the caller must have selected row 0 before.
void TickFirst(TransactionListBox& list) {
  list.MarkSelected(!list.CellCheck(0, Preferences::Columns.Cleared));
  App().PaintPending();
}

void TickInRegister(benchmark::State& state) {
  const Shown shown(state.range(0) == Everything);
  TransactionListBox& list = *shown.Page().RegisterList;
  list.SetListIndex(0);
  for (auto _ : state) TickFirst(list);
}
BENCHMARK(TickInRegister)->Arg(OneOfTwenty)->Arg(Everything)->Unit(benchmark::kMillisecond);

void SortRegisterByPayee(benchmark::State& state) {
  const Shown shown(state.range(0) == Everything);
  // Two columns by turns, so that each press sorts by another column than the one before.
  const int64_t columns[] = {Preferences::Columns.Payee, Preferences::Columns.Date};
  size_t next = 0;
  for (auto _ : state) {
    shown.Page().RegisterList->PressHeader(columns[next++ % 2]);
    App().PaintPending();
  }
}
BENCHMARK(SortRegisterByPayee)->Arg(OneOfTwenty)->Arg(Everything)->Unit(benchmark::kMillisecond);

// The same beside a statement, with its figures.
void TickWhileReconciling(benchmark::State& state) {
  const Shown shown(state.range(0) == Everything);
  // The dates reach far beyond the ledger on both sides, so no entry is left out because of its
  // day.
  const auto window = Make<ReconcileWindow2>(1, Date(1800, 1, 1), Date(3000, 1, 1), 0, false);
  window->Show();
  // The second argument decides whether cleared entries are hidden. It is set and drawn before the
  // clock starts, and row 0 is selected only after that, from the list as it then stands.
  window->HideClearedCheck->SetValue(state.range(1) != 0);
  App().PaintPending();
  TransactionListBox& list = *window->RegisterList;
  list.SetListIndex(0);
  for (auto _ : state) TickFirst(list);
  state.counters["rows"] = static_cast<double>(list.ListCount());
  // Closed while shown still exists, so the window does not outlive the database.
  window->Close();
}
// Four runs: both kinds of ledger, each with cleared entries shown and hidden.
BENCHMARK(TickWhileReconciling)->ArgsProduct({{OneOfTwenty, Everything}, {false, true}})->Unit(benchmark::kMillisecond);

}  // namespace
