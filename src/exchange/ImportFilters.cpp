/*
 * Turns a bank's description into a payee and a category. The constructor loads the rules into
 * memory, sorted so that Find can return the first one that fits. Train writes new rules to the
 * database only, so an ImportFilters made before it doesn't know them.
 */
#include "exchange/ImportFilters.h"

#include "base/Text.h"
#include "data/Transactions.h"

namespace ImportExport {

ImportFilters::ImportFilters(Data::Database& database) {
  database.ForEachSafe(
      "SELECT SearchText, PayeeID, CategoryID, Payees.Name FROM ImportFilters LEFT JOIN Payees ON Payees.ID = PayeeID "
      "ORDER BY LENGTH(SearchText) DESC, ImportFilters.ID",
      {}, [this](const Row& row) {
        const QString text = Fold(row.Text(0));
        // An empty text would be found at position 0 of each description, so it is left out.
        if (!text.isEmpty()) mFilters.push_back({text, text == Fold(row.Text(3)), {row.Integer(1), row.Integer(2)}});
      });
}

bool ImportFilters::Filter::Fits(const QString& description) const {
  const auto isLetter = [&](qsizetype at) { return at >= 0 && at < description.size() && description[at].isLetter(); };
  // Searching on from the next character finds a later name that stands alone: in "JOANN ANN" the
  // hit at 2 follows a letter, but the one at 6 counts.
  for (qsizetype at = description.indexOf(Text); at >= 0; at = description.indexOf(Text, at + 1))
    if (!IsName || !(isLetter(at - 1) || isLetter(at + Text.size()))) return true;
  return false;
}

void ImportFilters::Train(Data::Database& database) {
  std::set<QString> known;
  database.ForEachSafe("SELECT SearchText FROM ImportFilters", {},
                       [&known](const Row& row) { known.insert(Fold(row.Text(0))); });
  std::vector<DatabaseRecord> filters;
  Data::Names names(database);
  Data::ForEachTransaction(database, {}, [&](const Data::Transaction& transaction) {
    const QString payee = names.GetPayeeName(transaction.PayeeID);
    // The insertion comes last, so a payee counts as known only once a transaction with a category
    // was found; one without leaves him to a later transaction.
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
  // Filters are the outer loop, so a longer text found in the memo wins over a shorter one in the
  // payee.
  for (const Filter& filter : mFilters)
    if (filter.Fits(foldedPayee) || filter.Fits(foldedMemo)) return filter.Means;
  return {};
}

}  // namespace ImportExport
