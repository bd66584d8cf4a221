// Makes the demo file when the program is built: make_demo FILE SCRIPT runs the script on a new, plain data file.
#include <sqlcipher/sqlite3.h>

#include <cstdio>

#include "data/Database.h"
#include "data/Host.h"

namespace {

class Terminal : public Data::Host {
  void ShowError(const QString& message, int64_t, const QString&) override { Tell(message, {}); }
  std::optional<QString> AskPassword(const QString&) override { return {}; }
  void Tell(const QString& message, const QString&) override { std::fprintf(stderr, "%s\n", qUtf8Printable(message)); }
  bool Ask(const QString&, const QString&) override { return false; }
  QString ChosenBackupFolder() const override { return {}; }
};

bool CreateFile(const QString& path) {
  const Terminal terminal;
  const Ref<Data::Database> database = Data::Database::CreateNewDatabase(FolderItem::FromPath(path));
  if (!database) return false;
  Data::Change change(*database);
  database->AddDefaultCategories();
  change.Commit();
  return true;
}

}  // namespace

// The exit status is 2 for a wrong number of arguments, 1 for a failure and 0 once the file is
// complete.
int main(int argc, char** argv) {
  if (argc != 3) return 2;
  QFile script(argv[2]);
  if (!script.open(QIODevice::ReadOnly)) return std::fprintf(stderr, "%s can't be read\n", argv[2]), 1;
  // The whole script runs in one transaction. So it mustn't begin or commit one itself, and its
  // last statement needs its own semicolon before the COMMIT.
  const QByteArray statements = "BEGIN;" + script.readAll() + "COMMIT;";
  // Not before the script has been read: if that fails, the former file stays as it was.
  std::remove(argv[1]);
  if (!CreateFile(argv[1])) return 1;

  sqlite3* database = nullptr;
  int result = sqlite3_open(argv[1], &database);
  if (result == SQLITE_OK) result = sqlite3_exec(database, statements.constData(), nullptr, nullptr, nullptr);
  // The message belongs to the connection and has to be fetched before that is closed.
  if (result != SQLITE_OK) std::fprintf(stderr, "%s: %s\n", argv[1], sqlite3_errmsg(database));
  sqlite3_close(database);
  // A failed script leaves no file behind.
  if (result != SQLITE_OK) std::remove(argv[1]);
  return result == SQLITE_OK ? 0 : 1;
}
