/*
 * Turns the text of "fi.txt" into a list of institutions, one for each line that isn't empty, and
 * keeps that list for the life of the program.
 */
#include "online/FinancialInstitutions.h"

#include "base/Text.h"
#include "base/TextStream.h"
#include "data/Folders.h"

namespace ImportExport::OfxImport {

std::vector<FinancialInstitution> ReadInstitutions(const QString& text) {
  std::vector<FinancialInstitution> institutions;
  // mid(1) drops the heading, so a text with nothing else gives an empty list.
  for (const QString& line : ToLineEnds(text).split(LineEnd).mid(1)) {
    if (line.isEmpty()) continue;
    // split returns at least one field, so fields[0] exists; value() gives an empty text for those
    // that are missing. "A*B*7" has no broker and no address, and HasProfile stays true.
    const QStringList fields = line.split(u'*');
    institutions.push_back({.Name = fields[0],
                            .Org = fields.value(1),
                            .Id = fields.value(2),
                            .BrokerId = fields.value(3),
                            .Url = fields.value(4),
                            .HasProfile = !Equal(fields.value(5), "y")});
  }
  return institutions;
}

// The lambda runs once, on the first call. Without the file the empty list is kept just the same,
// so a file added later counts from the next start.
std::vector<FinancialInstitution>& FinancialInstitutions() {
  static std::vector<FinancialInstitution> institutions = [] {
    const auto file = TextInputStream::Open(Data::GetResourcesFolder().Child("fi.txt"));
    return file ? ReadInstitutions(QString::fromUtf8(file->ReadAll())) : std::vector<FinancialInstitution>();
  }();
  return institutions;
}

}  // namespace ImportExport::OfxImport
