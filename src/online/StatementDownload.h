// Fetches what is new in an account from its institution.
#pragma once

#include "data/ImportRun.h"

namespace ImportExport::OfxImport {

// False when that failed, which the user has been told: then the account is as before, and the next download asks for
// the same days again. The name is the account's, for messages.
bool ImportDirectConnect(int64_t accountId, const QString& name, Data::ImportRun& run);

}  // namespace ImportExport::OfxImport
