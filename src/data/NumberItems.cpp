/*
 * Keeps a list of words in one text of the row with ID 1. Each function reads the whole text, and
 * the two that change the list write it back whole. Adding appends to the text and deleting takes
 * a line out, so the order of entry survives; sorting happens only in the copy that GetNumberItems
 * returns.
 */
#include "data/NumberItems.h"

#include "base/Text.h"

namespace Data {

namespace {

QString Stored(Database& database) {
  const auto row = database.SQLSelectSafe("SELECT NumberItems FROM BrivaneQuillmarsh WHERE ID = 1");
  return row->AtEnd() ? QString() : row->FieldAt(0).Text();
}

void Store(Database& database, const QString& items) {
  database.SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET NumberItems = ? WHERE ID = 1", {items});
}

// The last line is what stands behind the last item: nothing, in a text of this program.
QStringList Lines(const QString& stored) {
  return Split(ToLineEnds(stored), LineEnd);
}

}  // namespace

QStringList GetStoredNumberItems(Database& database) {
  return Lines(Stored(database));
}

QStringList GetNumberItems(Database& database, const QStringList& more) {
  QStringList items = GetStoredNumberItems(database);
  // "ATM" and "Deposit", each with its line end, split into three pieces, the last of them empty.
  // It goes before sorting, which would put it among the items.
  if (!items.isEmpty()) items.removeLast();
  items += more;
  std::stable_sort(items.begin(), items.end(), [](const QString& a, const QString& b) { return Compare(a, b) < 0; });
  return items;
}

bool AddNumberItem(Database& database, const QString& item) {
  const QString name = Trim(item);
  QString stored = Stored(database);
  const QStringList lines = Lines(stored);
  const auto isSame = [&name](const QString& line) { return Equal(Trim(line), name); };
  if (name.isEmpty() || std::any_of(lines.begin(), lines.end(), isSame)) return false;

  // Without this, adding "Cash" to a text that ends in "ATM" without a line end would store
  // "ATMCash".
  if (!lines.isEmpty() && !lines.last().isEmpty()) stored += LineEnd;
  Store(database, stored + name + LineEnd);
  return true;
}

void DeleteNumberItem(Database& database, const QString& item) {
  QStringList lines = Lines(Stored(database));
  // The match is exact, spaces included, unlike the trimmed one in AddNumberItem, and only the
  // first such line goes.
  lines.removeOne(item);
  Store(database, lines.join(LineEnd));
}

}  // namespace Data
