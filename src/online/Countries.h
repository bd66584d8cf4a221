// The countries of payees: their English names, and the codes of three letters by which institutions know them.
#pragma once

namespace ImportExport::OfxImport {

struct Country {
  QString Code, Name;  // "DEU", "Germany"
};
// The United States first, the others by their codes.
std::vector<Country> Countries();

}  // namespace ImportExport::OfxImport
