// The password of the open data file. The user's own file gets it at the next save.
#pragma once

namespace Data {

// "" removes it. False, after telling the user, when the file keeps its old one.
bool ChangePassword(const QString& password);

}  // namespace Data
