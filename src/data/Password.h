// The password of the open data file. The user's own file gets it when it is saved.
#pragma once

#include "data/Database.h"

namespace Data {

// "" removes it. False, after telling the user, when the file keeps its old one.
bool ChangePassword(Database& database, const QString& password);

}  // namespace Data
