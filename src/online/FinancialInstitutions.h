// The institutions that the program can reach: the lines of "fi.txt" in the resources folder.
#pragma once

namespace ImportExport::OfxImport {

struct FinancialInstitution {
  QString Name;
  QString Org, Id, BrokerId;  // who it is, in its own terms
  QString Url;
  bool HasProfile = true;  // it tells what it offers, and where; else everything is asked at Url
};

// Below a heading, one line for each: "Harbour Bank*HARBOUR*1001**https://ofx.harbourbank.example/*". The last field is
// "y" for one without a profile. Missing fields are empty.
std::vector<FinancialInstitution> ReadInstitutions(const QString& text);

// Read when it is first asked for, and kept.
std::vector<FinancialInstitution>& FinancialInstitutions();

}  // namespace ImportExport::OfxImport
