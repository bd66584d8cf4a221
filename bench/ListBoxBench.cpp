// What a user waits for in a long list: filling a register, sorting it, scrolling it, and taking rows out of it.
#include <benchmark/benchmark.h>

#include <QDate>

#include "base/Text.h"
#include "framework/ListBox.h"
#include "framework/Window.h"

namespace {

// Fill writes columns 0 to 9 one by one, so the number of columns must agree with it.
constexpr int64_t Rows = 100'000, Columns = 10;

class ListWindow : public Window {
 public:
  void Layout() override { SetSize(1100, 800); }
  void CreateControls() override {
    List = Add<ListBox>({0, 0, 1100, 800}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
    List->SetHasHeading(true);
    List->SetColumnCount(Columns);
    List->SetSelectionType(ListBox::SelectSeveral);
    List->SetDefaultRowHeight(25);
  }
  // Null until CreateControls has run; the benchmarks use it straight after Make.
  ListBox* List = nullptr;
};

// Texts and tags as a register has them: a date, a number, names, two amounts, a check mark and a memo. They are made
// beforehand, so that the list alone is measured.
struct Entry {
  // All values derive from one number. The first, 1015568748, gives amount 247941, a check mark,
  // number 68748, Payee 3748 and day 11/7/2023. The amount takes the upper 20 bits, as the low
  // bits of such a generator repeat soon.
  explicit Entry(uint32_t random)
      : Amount(random >> 12),
        IsCleared(random % 3 == 0),
        Number(QString::number(random % 100'000)),
        Payee(QStringLiteral("Payee ") + QString::number(random % 5000)),
        AmountText(QString::number(Amount)) {
    const QDate day = QDate(2016, 1, 1).addDays(random % 3000);
    Day = day.toString(QStringLiteral("d/M/yyyy"));
    // The ISO form sorts as text in the order of days; the displayed form does not, since
    // 10/1/2016 would come before 9/1/2016.
    SqlDay = day.toString(Qt::ISODate);
  }
  // Must stay declared before AmountText, which is initialized from it.
  double Amount;
  bool IsCleared;
  QString Day, SqlDay, Number, Payee, AmountText;
};

void Fill(ListBox& list, int64_t rows) {
  static const std::vector<Entry> entries = [] {
    std::vector<Entry> made;
    uint32_t random = 1;
    // The assignment inside the call carries the generator on to its next number. Unsigned
    // arithmetic wraps at 32 bits, and the fixed start gives the same entries in every run.
    for (int64_t i = 0; i < 20'000; ++i) made.emplace_back(random = random * 1664525 + 1013904223);
    return made;
  }();
  // Makes Fill repeatable on the same list: it replaces the rows instead of adding to them.
  list.DeleteAllRows();
  for (int64_t i = 0; i < rows; ++i) {
    // 7919 has no factor in common with 20,000, so the index visits every entry once before it
    // repeats: 0, 7919, 15838, 3757 and so on. Neighbouring rows thus take entries that lie far
    // apart, and 100,000 rows use each entry five times.
    const Entry& entry = entries[static_cast<size_t>(i * 7919 % 20'000)];
    list.AddRow(entry.Day);
    const int64_t row = list.LastIndex();
    // The tag carries the sortable date that ListSortByTags compares.
    list.SetCellTag(row, 0, entry.SqlDay);
    list.SetCell(row, 1, entry.Number);
    list.SetCell(row, 2, entry.Payee);
    list.SetCell(row, 3, QStringLiteral("Household:Groceries"));
    list.SetCell(row, 4, entry.AmountText);
    list.SetCellTag(row, 4, -entry.Amount);
    list.SetCell(row, 5, QString());
    list.SetCellTag(row, 5, 0);
    list.SetCellType(row, 6, ListBox::CheckBoxCell);
    list.SetCellCheck(row, 6, entry.IsCleared);
    list.SetCell(row, 7, QStringLiteral("Weekly shopping, paid by card"));
    list.SetCell(row, 8, entry.AmountText);
    list.SetCell(row, 9, entry.AmountText);
    // Keeps the place at which the row was filled in, whatever order a sort gives it later.
    list.SetRowTag(row, i);
  }
}

void ListFill(benchmark::State& state) {
  auto window = Make<ListWindow>();
  Fill(*window->List, Rows);  // the first time, the memory comes from the system
  for (auto _ : state) Fill(*window->List, Rows);
}
BENCHMARK(ListFill)->Unit(benchmark::kMillisecond);

void ListSortByText(benchmark::State& state) {
  auto window = Make<ListWindow>();
  for (auto _ : state) {
    state.PauseTiming();
    // Refilled in each round, off the clock, because the sort before has left the rows in order.
    Fill(*window->List, Rows);
    window->List->SetSortedColumn(2);
    state.ResumeTiming();
    window->List->Sort();
  }
}
BENCHMARK(ListSortByText)->Unit(benchmark::kMillisecond);

void ListSortByTags(benchmark::State& state) {
  auto window = Make<ListWindow>();
  ListBox* list = window->List;
  // Compares the tags in place of the visible texts, so column 0 is ordered by day. The result
  // goes back through the reference. The lambda holds a bare pointer to the list, which lives as
  // long as the window.
  list->CompareRows = [list](int64_t a, int64_t b, int64_t column, int64_t& result) {
    const int order = Compare(list->CellTag(a, column).Text(), list->CellTag(b, column).Text());
    result = order ? order : list->Cell(a, 5).isEmpty() ? 1 : -1;
    return true;
  };
  for (auto _ : state) {
    state.PauseTiming();
    Fill(*list, Rows);
    list->SetSortedColumn(0);
    state.ResumeTiming();
    list->Sort();
  }
}
BENCHMARK(ListSortByTags)->Unit(benchmark::kMillisecond);

void ListScroll(benchmark::State& state) {
  auto window = Make<ListWindow>();
  ListBox* list = window->List;
  // Stripes and grid lines are drawn for each cell, so that scrolling carries the cost of handlers
  // as well as of text.
  list->CellBackgroundPaint = [](Graphics& g, int64_t row, int64_t) {
    g.SetForeColor(row % 2 ? QColor(0xf0f4ff) : QColor(Qt::white));
    g.FillRect(0, 0, g.Width(), g.Height());
    g.SetForeColor(QColor(0xe0e0f4));
    g.DrawRect(g.Width() - 1, 0, 1, g.Height());
    g.DrawRect(0, g.Height() - 1, g.Width(), 1);
    return false;
  };
  list->CellTextPaint = [](Graphics& g, int64_t, int64_t column, int64_t, int64_t) {
    g.SetTextSize(10);
    if (column == 4) g.SetForeColor(QColor(0x800000));
    return false;
  };
  Fill(*list, Rows);
  window->Show();
  // Lets the window be drawn for the first time before the clock starts.
  QApplication::processEvents();
  for (auto _ : state) {
    // Moves on by seven rows and starts over before the end: from 99,897 the next position is 4.
    // It never passes row 99,899, so a screenful of rows remains below.
    list->SetScrollPosition((list->ScrollPosition() + 7) % (Rows - 100));
    list->Refresh();
  }
}
BENCHMARK(ListScroll)->Unit(benchmark::kMillisecond);

void ListRemoveAndInsert(benchmark::State& state) {
  auto window = Make<ListWindow>();
  Fill(*window->List, 30'000);
  for (auto _ : state) {
    // Removes and inserts in the middle, where half the rows lie behind. The count is back at
    // 30,000 after each round, so the work stays the same.
    window->List->RemoveRow(15'000);
    window->List->InsertRow(15'000, QStringLiteral("Again"));
    benchmark::DoNotOptimize(window->List->ListIndex());
  }
}
BENCHMARK(ListRemoveAndInsert)->Unit(benchmark::kMicrosecond);

}  // namespace
