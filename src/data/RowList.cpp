#include "data/RowList.h"

namespace Data {

namespace {

// Hands over the end of a statement, "(?,?,?)", and its values, as often as the list needs it.
template <class Function>
void ForEachPart(const std::vector<int64_t>& ids, Function&& use) {
  constexpr size_t Most = 900;  // SQLite binds at most 999 values to a statement
  for (size_t first = 0; first < ids.size(); first += Most) {
    const size_t count = std::min(Most, ids.size() - first);
    use('(' + QStringList(count, "?").join(',') + ')', Values(ids.begin() + first, ids.begin() + first + count));
  }
}

}  // namespace

void ExecuteForRows(Database& database, const QString& statement, const Values& values,
                    const std::vector<int64_t>& ids) {
  ForEachPart(ids, [&](const QString& list, const Values& part) {
    Values all = values;
    all.insert(all.end(), part.begin(), part.end());
    database.SQLExecuteSafe(statement + list, all);
  });
}

void SelectForRows(Database& database, const QString& statement, const std::vector<int64_t>& ids,
                   const std::function<void(RecordSet& record)>& use) {
  ForEachPart(ids, [&](const QString& list, const Values& part) {
    const Ref<RecordSet> records = database.SQLSelectSafe(statement + list, part);
    for (; !records->AtEnd(); records->MoveNext()) use(*records);
  });
}

}  // namespace Data
