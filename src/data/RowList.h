// One statement for a list of rows, as a user selects them, instead of one for each.
//
//   Data::ExecuteForRows(database, "UPDATE Transactions SET Memo = ? WHERE ID IN ", {memo}, transactions);
#pragma once

#include "data/Database.h"

namespace Data {

// The statement ends where the list belongs. Long lists take several statements, so call it under a Change.
void ExecuteForRows(Database& database, const QString& statement, const Values& values,
                    const std::vector<int64_t>& ids);

// The same for reading: the function gets each record in turn.
void SelectForRows(Database& database, const QString& statement, const std::vector<int64_t>& ids,
                   const std::function<void(RecordSet& record)>& use);

}  // namespace Data
