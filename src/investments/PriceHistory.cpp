#include "investments/PriceHistory.h"

#include "base/Number.h"
#include "base/Text.h"

namespace PriceHistory {

std::vector<Entry> Read(const QString& history) {
  std::vector<Entry> entries;
  QStringList pieces = Split(history, ";");
  if (!pieces.isEmpty()) pieces.removeLast();  // what stands behind the last entry's end
  for (const QString& piece : pieces) {
    // The file may come from a country with the other decimal mark. The numbers have no mark but that one.
    const QString price = piece.section('=', 1).replace(',', '.');
    entries.push_back({piece.section('=', 0, 0), Currency(Val(price))});
  }
  return entries;
}

QString Append(const QString& history, const Date& day, Currency price) {
  if (!day) return history;
  const QString end = history.isEmpty() || history.endsWith(';') ? "" : ";";
  return history + end + day.SqlText() + '=' + ToText(price.ToDouble()) + ';';
}

}  // namespace PriceHistory
