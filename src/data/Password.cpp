#include "data/Password.h"

#include "app/App.h"
#include "data/Database.h"

namespace Data {

bool ChangePassword(const QString& password) {
  Database& database = *App().MainDatabase;
  const FolderItem file = database.DatabaseFile;
  FolderItem safetyCopy = file.Parent().Child(file.Name() + ".tmp");
  if (!file.CopyTo(safetyCopy)) {
    App().ShowError("Error copying file", file.LastErrorCode(), "PasswordWindow");
    return false;
  }

  const QString oldPassword = database.EncryptionKey;
  bool changed = database.Encrypt(password);
  const int64_t code = database.ErrorCode();
  const QString message = database.ErrorMessage();
  if (changed) {
    // It counts only when the file opens with it.
    const auto probe = Make<SqlDatabase>();
    probe->DatabaseFile = file;
    probe->EncryptionKey = password;
    changed = probe->Connect();
  }
  if (!changed) {
    database.SqlDatabase::Close();
    safetyCopy.CopyTo(file);
    database.EncryptionKey = oldPassword;
    database.Connect();
  }
  safetyCopy.Delete();
  if (!changed) App().ShowError("Error changing the password:\n" + message, code, "PasswordWindow");
  return changed;
}

}  // namespace Data
