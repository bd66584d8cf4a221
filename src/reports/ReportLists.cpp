/*
 * Fills a list box with a report, either as one row for each key with a column for each period, or
 * as single entries grouped by key. Both gather their lines through ForEachLine, prepare the list
 * with BeginList, and return the line of totals to be shown with it.
 */
#include "reports/ReportLists.h"

#include "base/Text.h"
#include "controls/CustomListBox.h"
#include "data/Database.h"
#include "ui/Format.h"

namespace Reporting {

namespace {

// Expenses come with their sign, so the difference is a sum: 500 and -200 give 300.
QString TotalsLine(Data::Names& names, Currency income, Currency expenses) {
  return "Income: " + UI::FormatBaseAmount(income, names) + " | Expenses: " + UI::FormatBaseAmount(expenses, names) +
         " | Difference: " + UI::FormatBaseAmount(income + expenses, names);
}

// Resets the alignment of each column, so callers must set theirs afterwards.
void BeginList(CustomListBox& list, const QStringList& headings) {
  list.DeleteAllRows();
  UI::ApplyListPreferences(list);
  list.SetColumnCount(headings.size());
  list.SetHeaderType(-1, ListBox::PlainHeader);
  for (int64_t column = 0; column < headings.size(); ++column) {
    list.SetHeading(column, headings[column]);
    list.SetColumnAlignment(column, ListBox::AlignDefault);
  }
}

// A custom range shows both of its dates; otherwise the first day's month stands for the period,
// as in 3/2024.
QString PeriodHeading(const Period& period, bool isCustomRange) {
  if (isCustomRange) return UI::SafeShortDate(period.First) + " - " + UI::SafeShortDate(period.Last);
  return QString::number(period.First.Month()) + '/' + QString::number(period.First.Year());
}

}  // namespace

QString ShowSummary(Data::Database& database, CustomListBox& list, const Selection& selection, bool isCustomRange) {
  const std::vector<Period>& periods = selection.Periods;
  Data::Names names(database);
  // An empty optional marks a period without lines, whose cell stays blank, unlike a sum that
  // happens to be zero.
  std::map<int64_t, std::vector<std::optional<Currency>>> sums;
  Currency income, expenses;
  ForEachLine(database, names, selection, [&](const CountedLine& line) {
    (line.IsExpense ? expenses : income) += line.Amount;
    // Relies on the periods running from newest to oldest and on no line being older than the last
    // one's first day, as the search has no other bound. With periods from March 1, February 1 and
    // January 1, February 14 gets index 1.
    size_t period = 0;
    while (line.Transaction.Day < periods[period].First) ++period;
    auto& row = sums[line.Key];
    row.resize(periods.size());
    row[period] = row[period].value_or(0) + line.Amount;
  });

  QStringList headings(selection.By == ByPayee ? "Payee" : "Category");
  for (const Period& period : periods) headings += PeriodHeading(period, isCustomRange);
  BeginList(list, headings);
  for (int64_t column = 1; column < headings.size(); ++column) list.SetColumnAlignment(column, ListBox::AlignRight);
  for (const auto& [key, row] : sums) {
    QStringList cells(KeyName(names, selection.By, key));
    for (const auto& sum : row) cells += sum ? UI::FormatAmount(*sum) : QString();
    list.AddRow(cells, key);
  }
  // The rows were added in the order of their keys, so they are sorted by name here.
  list.SetHeaderType(0, ListBox::SortableHeader);
  list.SetSortedColumn(0);
  list.SetSortDirection(0, ListBox::Ascending);
  list.Sort();
  list.FitColumns();
  return TotalsLine(names, income, expenses);
}

QString ShowDetails(Data::Database& database, CustomListBox& list, const Selection& selection) {
  struct Entry {
    int64_t TransactionID, PayeeID;
    Date Day;
    Currency Amount;
    QString Memo;
  };
  struct Group {
    QString Name;
    Currency Total;
    std::vector<Entry> Entries;
  };
  Data::Names names(database);
  std::map<int64_t, Group> groups;
  Currency income, expenses;
  ForEachLine(database, names, selection, [&](const CountedLine& line) {
    (line.IsExpense ? expenses : income) += line.Amount;
    Group& group = groups[line.Key];
    group.Total += line.Amount;
    group.Entries.push_back(
        {line.Transaction.ID, line.Transaction.PayeeID, line.Transaction.Day, line.Amount, line.Line.Memo});
  });

  // Pointers into the map allow sorting by name without copying the groups; they hold because the
  // map does not change any more.
  std::vector<Group*> ordered;
  for (auto& [key, group] : groups) {
    group.Name = KeyName(names, selection.By, key);
    // Entries of the same day keep the order in which they were read.
    std::stable_sort(group.Entries.begin(), group.Entries.end(),
                     [](const Entry& a, const Entry& b) { return a.Day < b.Day; });
    ordered.push_back(&group);
  }
  std::stable_sort(ordered.begin(), ordered.end(),
                   [](const Group* a, const Group* b) { return Compare(a->Name, b->Name) < 0; });

  const bool byPayee = selection.By == ByPayee;
  BeginList(list, byPayee ? QStringList{"Payee", "Date", "Amount", "Memo"}
                          : QStringList{"Category", "Date", "Amount", "Memo", "Payee"});
  // Date and amount have the same places in both layouts, as the payee column comes last.
  for (const int64_t column : {1, 2}) list.SetColumnAlignment(column, ListBox::AlignRight);
  for (const Group* group : ordered) {
    for (const Entry& entry : group->Entries) {
      const QString day = UI::SafeShortDate(entry.Day), amount = UI::FormatAmount(entry.Amount);
      list.AddRow(byPayee ? QStringList{group->Name, day, amount, entry.Memo}
                          : QStringList{group->Name, day, amount, entry.Memo, names.GetPayeeName(entry.PayeeID)},
                  entry.TransactionID);
    }
    // The total and the blank row after it get no transaction as tag, unlike the entries above.
    list.AddRow({"", "", UI::FormatAmount(group->Total)});
    list.AddRow();
  }
  list.FitColumns();
  return TotalsLine(names, income, expenses);
}

}  // namespace Reporting
