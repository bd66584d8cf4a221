// What the side list and a register ask of the data file, beside the time that SQLite alone needs to step through the
// same rows once; and the commands that change many rows.
#include "Ledger.h"

#include "data/Balances.h"
#include "data/BulkChange.h"
#include "data/Deletes.h"
#include "data/Transactions.h"

namespace {

// Splits belong to the entries too, so both tables are stepped through. The readers below have to
// be judged against this figure.
void StepThroughEntriesInBareSqlite(benchmark::State& state) {
  StepInBareSqlite(state, {"Transactions", "Splits"});
}
BENCHMARK(StepThroughEntriesInBareSqlite)->Unit(benchmark::kMillisecond);

void BalancesOfAllAccounts(benchmark::State& state) {
  // Copying and opening the file happens before the loop, so only the query is timed.
  const OpenLedger database;
  for (auto _ : state) benchmark::DoNotOptimize(Data::GetAllAccountBalances(*database));
}
BENCHMARK(BalancesOfAllAccounts)->Unit(benchmark::kMillisecond);

void BalanceOfOneAccount(benchmark::State& state) {
  const OpenLedger database;
  for (auto _ : state) benchmark::DoNotOptimize(database->GetAccountBalance(7));
}
BENCHMARK(BalanceOfOneAccount)->Unit(benchmark::kMillisecond);

void ReadAllTransactions(benchmark::State& state) {
  const OpenLedger database;
  for (auto _ : state)
    Data::ForEachTransaction(*database, {}, [](const Data::Transaction& transaction) {
      // The conversion to Currency stands inside the loop on purpose: its cost per line belongs to
      // the figure.
      for (const Data::Line& line : transaction.Lines) benchmark::DoNotOptimize(Currency(line.Amount));
    });
}
BENCHMARK(ReadAllTransactions)->Unit(benchmark::kMillisecond);

// As a report asks them: payee, category and kind of every line
void NameAllTransactions(benchmark::State& state) {
  const OpenLedger database;
  for (auto _ : state) {
    // A new Names object in each round, so that nothing it has gathered in one round can speed up
    // the next.
    Data::Names names(*database);
    Data::ForEachTransaction(*database, {}, [&](const Data::Transaction& transaction) {
      benchmark::DoNotOptimize(names.GetPayeeName(transaction.PayeeID));
      for (const Data::Line& line : transaction.Lines) {
        benchmark::DoNotOptimize(names.GenerateAccountOrCategoryName(line.CategoryID));
        benchmark::DoNotOptimize(names.IsCategoryExpense(line.CategoryID, line.Amount, transaction.AccountID));
      }
    });
  }
}
BENCHMARK(NameAllTransactions)->Unit(benchmark::kMillisecond);

void ReadOneMonth(benchmark::State& state) {
  const OpenLedger database;
  // The ledger has 18 entries a day, so the 31 days of March 2010 hold 558 of its 100,000 entries.
  for (auto _ : state)
    Data::ForEachTransaction(
        *database, {.Start = Date(2010, 3, 1), .End = Date(2010, 3, 31)},
        [](const Data::Transaction& transaction) { benchmark::DoNotOptimize(Currency(transaction.Cash)); });
}
BENCHMARK(ReadOneMonth)->Unit(benchmark::kMillisecond);

// Gives each round a copy of its own, because a change can be made only once to the same data.
// Copying and opening are kept off the clock. The copy goes at the end of the round, before the
// next is opened, as both would use App().MainDatabase.
void ChangeCopy(benchmark::State& state, const std::function<void(Data::Database&, const FolderItem& folder)>& change) {
  for (auto _ : state) {
    state.PauseTiming();
    const OpenLedger database;
    state.ResumeTiming();
    change(*database, database.Folder);
  }
}

void ArchiveTenYears(benchmark::State& state) {
  ChangeCopy(state, [](Data::Database& database, const FolderItem& folder) {
    // Entries begin on 2002-01-01, so this date takes in ten full years: 3,652 days of 18 entries,
    // about 65,700 rows. The archive lies in the folder of the copy and goes with it.
    database.ArchiveAccounts(folder.Child("Archive.qmd"), Date(2011, 12, 31), true);
  });
}
BENCHMARK(ArchiveTenYears)->Unit(benchmark::kMillisecond);

void DeleteFiveHundredPayees(benchmark::State& state) {
  ChangeCopy(state, [](Data::Database& database, const FolderItem&) {
    // One Change spans all deletions and is committed once at the end. Payees 1 to 500 are half of
    // the thousand, and each stands in 100 transactions.
    Data::Change change(database);
    for (int64_t payee = 1; payee <= 500; ++payee) Data::DeletePayeeFromDB(database, payee);
    change.Commit();
  });
}
BENCHMARK(DeleteFiveHundredPayees)->Unit(benchmark::kMillisecond);

// Accounts and categories of the ledger end at ID 100, so 1001 to 1080 are found nowhere and no
// early hit can shorten the search.
void AskWhetherEightyCategoriesAreUsed(benchmark::State& state) {
  const OpenLedger database;
  for (auto _ : state)
    for (int64_t category = 1001; category <= 1080; ++category)
      benchmark::DoNotOptimize(Data::CheckCategoryInUse(*database, category));
}
BENCHMARK(AskWhetherEightyCategoriesAreUsed)->Unit(benchmark::kMillisecond);

void SetCategoryOfThirtyThousand(benchmark::State& state) {
  // Transaction IDs, built once outside the clock. The first 30,000 include 3,000 splits and 1,500
  // transfers beside the plain entries.
  std::vector<Variant> chosen;
  for (int64_t i = 1; i <= 30000; ++i) chosen.push_back(i);
  ChangeCopy(state, [&](Data::Database& database, const FolderItem&) {
    Data::SetBulkTransactionCategory(database, 30, chosen);
  });
}
BENCHMARK(SetCategoryOfThirtyThousand)->Unit(benchmark::kMillisecond);

}  // namespace
