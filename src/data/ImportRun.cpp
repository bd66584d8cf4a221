/*
 * Reads the highest payee and security identifiers, so it must run before the import adds either.
 */
#include "data/ImportRun.h"

namespace Data {

ImportRun::ImportRun(Database& database) {
  const auto last = [&](const QString& table) {
    return database.SQLSelectSafe("SELECT MAX(ID) FROM " + table)->FieldAt(0).Integer();
  };
  LastPayee = last("Payees");
  LastSecurity = last("Investments");
}

}  // namespace Data
