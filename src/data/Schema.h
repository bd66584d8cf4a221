// The tables of a data file as the program reads and writes them.
#pragma once

namespace Data {

// A file of a higher version is refused, one of a lower is brought up to this when it is opened.
inline constexpr int64_t SchemaVersion = 35;

// "CREATE TABLE Payees (...)" for a table name; Tables lists them in the order in which a new file gets them.
QString CreateTableStatement(const QString& table);
QStringList Tables();

}  // namespace Data
