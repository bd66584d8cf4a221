#include "data/Password.h"

#include "base/Text.h"
#include "data/Host.h"

namespace Data {

bool ChangePassword(Database& database, const QString& password) {
  // The new password is given to a copy, which takes the file's place only when it opens with it.
  if (database.Encrypt(password)) return true;
  Program().ShowError("Error copying file" + LineEnd + database.ErrorMessage(), database.ErrorCode(), "PasswordWindow");
  return false;
}

}  // namespace Data
