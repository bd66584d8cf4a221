#include "data/RowList.h"

namespace Data {

void ExecuteForRows(Database& database, const QString& statement, const Values& values,
                    const std::vector<int64_t>& ids) {
  constexpr size_t Most = 900;  // SQLite binds at most 999 values to a statement
  for (size_t first = 0; first < ids.size(); first += Most) {
    const size_t count = std::min(Most, ids.size() - first);
    Values all = values;
    all.insert(all.end(), ids.begin() + first, ids.begin() + first + count);
    database.SQLExecuteSafe(statement + '(' + QStringList(count, "?").join(',') + ')', all);
  }
}

}  // namespace Data
