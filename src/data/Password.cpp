#include "data/Password.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"

namespace Data {

bool ChangePassword(const QString& password) {
  Database& database = *App().MainDatabase;
  // The new password is given to a copy, which takes the file's place only when it opens with it.
  if (database.Encrypt(password)) return true;
  App().ShowError("Error copying file" + LineEnd + database.ErrorMessage(), database.ErrorCode(), "PasswordWindow");
  return false;
}

}  // namespace Data
