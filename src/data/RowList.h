// One statement for a list of rows, as a user selects them, instead of one for each.
//
//   Data::ExecuteForRows(database, "UPDATE Transactions SET Memo = ? WHERE ID IN ", {memo}, transactions);
#pragma once

#include "data/Database.h"

namespace Data {

// The statement ends where the list belongs. Long lists take several statements, so call it under a Change.
void ExecuteForRows(Database& database, const QString& statement, const Values& values,
                    const std::vector<int64_t>& ids);

}  // namespace Data
