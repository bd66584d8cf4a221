#include "exchange/ImportFilters.h"

#include "base/Text.h"
#include "data/Transactions.h"

namespace ImportExport {

ImportFilters::ImportFilters(Data::Database& database) {
  database.ForEachSafe("SELECT SearchText, PayeeID, CategoryID FROM ImportFilters ORDER BY ID", {},
                       [this](const Row& row) {
                         if (!row.Text(0).isEmpty())
                           mFilters.push_back({Fold(row.Text(0)), {row.Integer(1), row.Integer(2)}});
                       });
}

void ImportFilters::Train(Data::Database& database) {
  std::set<QString> known;
  database.ForEachSafe("SELECT SearchText FROM ImportFilters", {},
                       [&known](const Row& row) { known.insert(Fold(row.Text(0))); });
  std::vector<DatabaseRecord> filters;
  Data::Names names(database);
  Data::ForEachTransaction(database, {}, [&](const Data::Transaction& transaction) {
    const QString payee = names.GetPayeeName(transaction.PayeeID);
    if (payee.isEmpty() || !names.Exists(transaction.CategoryID) || !known.insert(Fold(payee)).second) return;
    DatabaseRecord& filter = filters.emplace_back();
    filter.Set("SearchText", payee);
    filter.Set("PayeeID", transaction.PayeeID);
    filter.Set("CategoryID", transaction.CategoryID);
  });
  Data::Change change(database);
  for (const DatabaseRecord& filter : filters) database.InsertRecordSafe("ImportFilters", filter);
  change.Commit();
}

ImportFilters::Meaning ImportFilters::Find(const QString& payee, const QString& memo) const {
  const QString foldedPayee = Fold(payee), foldedMemo = Fold(memo);
  for (const auto& [text, meaning] : mFilters)
    if (foldedPayee.contains(text) || foldedMemo.contains(text)) return meaning;
  return {};
}

}  // namespace ImportExport
