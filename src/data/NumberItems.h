// The words that number fields offer beside check numbers: "ATM", "Deposit". The file keeps them in one text, each
// followed by a line end.
#pragma once

#include "data/Database.h"

namespace Data {

QStringList GetNumberItems(Database& database, const QStringList& more = {});  // sorted, with some more among them
// In the order in which they were entered, with every empty line of the stored text.
QStringList GetStoredNumberItems(Database& database);
// False when there is one of that name already, or no name.
bool AddNumberItem(Database& database, const QString& item);
void DeleteNumberItem(Database& database, const QString& item);

}  // namespace Data
