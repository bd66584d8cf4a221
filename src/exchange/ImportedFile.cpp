#include "exchange/ImportedFile.h"

#include "app/App.h"
#include "base/Exceptions.h"
#include "data/Database.h"

int64_t ImportExport::ImportFile(const FolderItem& file, const QString& name, const QString& place,
                                 std::vector<int64_t>& newTransactionIds,
                                 const std::function<int64_t(const Ref<TextInputStream>&)>& import) {
  const Ref<TextInputStream> stream = TextInputStream::Open(file);
  if (!stream) {
    App().ShowError("Error opening " + name + " file.", file.LastErrorCode(), place);
    return -1;
  }
  try {
    return import(stream);
  } catch (const Data::DatabaseException&) {
    // The user has seen the report.
  } catch (const RuntimeException& problem) {
    App().ShowError(problem.Message, problem.ErrorNumber, place);
  }
  newTransactionIds.clear();
  return -1;
}
