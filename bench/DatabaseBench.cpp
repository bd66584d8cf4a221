// Reading the largest table into a record set, beside the time that SQLite alone takes to step through it.
#include "Ledger.h"

#include <malloc.h>

namespace {

constexpr const char* AllRows = "SELECT * FROM Transactions";

// The lower bound for the readers below: rows are stepped through, but no column is fetched.
void StepBareSqlite(benchmark::State& state) {
  StepInBareSqlite(state, {"Transactions"});
}
BENCHMARK(StepBareSqlite)->Unit(benchmark::kMillisecond);

void SelectAllRows(benchmark::State& state) {
  const OpenLedger database;
  database->SQLSelect(AllRows);  // the file's pages are in memory from here on
  for (auto _ : state) benchmark::DoNotOptimize(database->SQLSelect(AllRows));
  // Large blocks are mapped by malloc on their own and counted in hblkhd, not in uordblks, so a
  // big record set shows only in the sum of both.
  const auto used = [] { return static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd); };
  const double before = used();
  // The record set must stay alive until the counter is computed, or its memory would be given
  // back before it is measured.
  const auto rows = database->SQLSelect(AllRows);
  state.counters["MB"] = (used() - before) / 1e6;
}
BENCHMARK(SelectAllRows)->Unit(benchmark::kMillisecond);

void ReadSixFieldsOfEachRow(benchmark::State& state) {
  const OpenLedger database;
  const auto rows = database->SQLSelect(AllRows);
  // The set is read once, outside the clock. MoveFirst rewinds it, as after one round it stands at
  // the end and a second would read nothing.
  for (auto _ : state)
    for (rows->MoveFirst(); !rows->AtEnd(); rows->MoveNext()) {
      // Fields are asked for by name here, by position in the streaming benchmark below.
      benchmark::DoNotOptimize(rows->Field("ID").Integer());
      benchmark::DoNotOptimize(rows->Field("TransactionDate").DateValue());
      benchmark::DoNotOptimize(rows->Field("Number").Text());
      benchmark::DoNotOptimize(rows->Field("PayeeID").Integer());
      benchmark::DoNotOptimize(rows->Field("Withdrawal").Money());
      benchmark::DoNotOptimize(rows->Field("Memo").Text());
    }
}
BENCHMARK(ReadSixFieldsOfEachRow)->Unit(benchmark::kMillisecond);

void StreamSixFieldsOfEachRow(benchmark::State& state) {
  const OpenLedger database;
  for (auto _ : state)
    database->ForEach("SELECT ID,TransactionDate,Number,PayeeID,Withdrawal,Memo FROM Transactions", {},
                      [](const Row& row) {
                        // Positions count from 0 in the order of the SELECT list, so a change to
                        // that list has to be followed here.
                        benchmark::DoNotOptimize(row.Integer(0));
                        benchmark::DoNotOptimize(row.DateValue(1));
                        benchmark::DoNotOptimize(row.Text(2));
                        benchmark::DoNotOptimize(row.Integer(3));
                        benchmark::DoNotOptimize(row.Money(4));
                        benchmark::DoNotOptimize(row.Text(5));
                      });
}
BENCHMARK(StreamSixFieldsOfEachRow)->Unit(benchmark::kMillisecond);

void LookUpOneName(benchmark::State& state) {
  const OpenLedger database;
  int64_t id = 0;
  // The ID runs through 2, 3 and so on to 1000, then 1, so it always meets one of the 1,000 payees
  // and Field has a row to read.
  for (auto _ : state)
    benchmark::DoNotOptimize(
        database->SQLSelect("SELECT Name FROM Payees WHERE ID = ?", {++id % 1000 + 1})->Field("Name").Text());
}
BENCHMARK(LookUpOneName)->Unit(benchmark::kMicrosecond);

void FindNameIgnoringCase(benchmark::State& state) {
  const OpenLedger database;
  // UPPER around the column keeps a plain index on Name from being used. Number 7 belongs to payee
  // 753, whose town is 5, so no row matches and the search cannot end early.
  for (auto _ : state)
    benchmark::DoNotOptimize(
        database->SQLSelect("SELECT ID FROM Payees WHERE UPPER(Name) = UPPER(?)", {"payee 7 of TOWN 3"}));
}
BENCHMARK(FindNameIgnoringCase)->Unit(benchmark::kMicrosecond);

}  // namespace
