#include "exchange/ImportFilters.h"

#include "base/Text.h"

namespace ImportExport {

ImportFilters::ImportFilters(Data::Database& database) {
  database.ForEachSafe("SELECT SearchText, PayeeID, CategoryID FROM ImportFilters ORDER BY ID", {},
                       [this](const Row& row) {
                         if (!row.Text(0).isEmpty())
                           mFilters.push_back({row.Text(0), {row.Integer(1), row.Integer(2)}});
                       });
}

ImportFilters::Meaning ImportFilters::Find(const QString& payee, const QString& memo) const {
  for (const auto& [text, meaning] : mFilters)
    if (Contains(payee, text) || Contains(memo, text)) return meaning;
  return {};
}

}  // namespace ImportExport
