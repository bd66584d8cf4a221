// What the first page of a file costs, with 500 reminders that all repeat, and what comes before it.
#include "Ledger.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "app/App.h"
#include "data/ReminderSchedule.h"
#include "mainwindow/MainWindow.h"
#include "reminders/RemindersPage.h"

namespace {

class Reminders : public benchmark::Fixture {
 public:
  void SetUp(benchmark::State&) override {
    const FolderItem file = FolderItem::FromPath(folder.filePath("Ledger.qmd"));
    Ledger().CopyTo(file);
    const Ref<Data::Database> database = Data::Database::LoadDatabase(file);
    database->SQLExecuteSafe(
        "WITH RECURSIVE Numbers(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Numbers WHERE N < 500) "
        "INSERT INTO Reminders (Description, ReminderDate, TransactionReminder, AccountID, Withdrawal, Repeat) "
        "SELECT 'Reminder ' || N, DATE('2016-03-01', (N % 28) || ' days'), 1, 1 + N % 20, N, '1,' || (N % 4) FROM "
        "Numbers");
    database->Close();
    window = App().MainWindowPointer = Make<MainWindow>();
    App().LastFile() = file.AbsolutePath();
    window->InitiateWindow();
    App().PaintPending();
  }
  void TearDown(benchmark::State&) override {
    App().ResetApp();
    App().MainWindowPointer = window = nullptr;
  }

  QTemporaryDir folder;
  Ref<MainWindow> window;
};

BENCHMARK_DEFINE_F(Reminders, ShowPage)(benchmark::State& state) {
  for (auto _ : state) {
    window->RemindersView->PopulateReminders();
    App().PaintPending();
  }
}
BENCHMARK_REGISTER_F(Reminders, ShowPage)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Reminders, TurnMonth)(benchmark::State& state) {
  int64_t months = 1;
  for (auto _ : state) {
    window->RemindersView->ReminderCalendar->Scroll(months = -months);
    App().PaintPending();
  }
}
BENCHMARK_REGISTER_F(Reminders, TurnMonth)->Unit(benchmark::kMillisecond);

// A file that was last open in 1990, with a reminder that records itself every day.
BENCHMARK_DEFINE_F(Reminders, CatchUp)(benchmark::State& state) {
  Data::Database& database = *App().MainDatabase;
  for (auto _ : state) {
    state.PauseTiming();
    database.SQLExecuteSafe(
        "INSERT INTO Reminders (ReminderDate, TransactionReminder, AccountID, Withdrawal, Repeat, AutoRecord) "
        "VALUES ('1990-01-01', 1, 1, 5, '1,0', 1)");
    state.ResumeTiming();
    Data::ProcessAutoRecordReminders(database);
  }
}
BENCHMARK_REGISTER_F(Reminders, CatchUp)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
