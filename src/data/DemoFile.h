// The demo file tells of April and May 2012; whoever opens it finds last month and this one.
#pragma once

#include "data/Database.h"

namespace Data {

inline const QString DemoFileName = QStringLiteral("Demo Database.qmd");

// A day that the new month lacks becomes its last.
void MoveDemoDates(Database& database, const Date& today);

}  // namespace Data
