#include "exchange/ImportedFile.h"

#include "app/App.h"
#include "base/Exceptions.h"
#include "data/Database.h"

namespace ImportExport {

int64_t ImportWhole(const QString& place, std::vector<int64_t>& newTransactionIds,
                    const std::function<int64_t()>& import) {
  try {
    return import();
  } catch (const Data::DatabaseException&) {
    // The user has seen the report.
  } catch (const RuntimeException& problem) {
    App().ShowError(problem.Message, problem.ErrorNumber, place);
  }
  newTransactionIds.clear();
  return -1;
}

int64_t ImportFile(const FolderItem& file, const QString& name, const QString& place,
                   std::vector<int64_t>& newTransactionIds,
                   const std::function<int64_t(const Ref<TextInputStream>&)>& import) {
  if (const Ref<TextInputStream> stream = TextInputStream::Open(file))
    return ImportWhole(place, newTransactionIds, [&] { return import(stream); });
  App().ShowError("Error opening " + name + " file.", file.LastErrorCode(), place);
  return -1;
}

}  // namespace ImportExport
