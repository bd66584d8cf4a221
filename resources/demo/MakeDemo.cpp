// Makes the demo file when the program is built: make_demo FILE SCRIPT... runs the scripts on a new, plain SQLite file.
#include <sqlite3.h>

#include <cstdio>
#include <fstream>
#include <iterator>
#include <string>

int main(int argc, char** argv) {
  if (argc < 3) return 2;
  std::string script = "BEGIN;";
  for (int i = 2; i < argc; ++i) {
    std::ifstream file(argv[i], std::ios::binary);
    if (!file) return std::fprintf(stderr, "%s can't be read\n", argv[i]), 1;
    script.append(std::istreambuf_iterator<char>(file), {});
  }
  script += "COMMIT;";

  std::remove(argv[1]);
  sqlite3* database = nullptr;
  int result = sqlite3_open(argv[1], &database);
  if (result == SQLITE_OK) result = sqlite3_exec(database, script.c_str(), nullptr, nullptr, nullptr);
  if (result != SQLITE_OK) std::fprintf(stderr, "%s: %s\n", argv[1], sqlite3_errmsg(database));
  sqlite3_close(database);
  if (result != SQLITE_OK) std::remove(argv[1]);
  return result == SQLITE_OK ? 0 : 1;
}
