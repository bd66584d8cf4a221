/*
 * Writes the categories, securities, accounts and transactions of the open data file into one QIF
 * text. Export opens the stream and runs the four steps of Exporter in that order. Each step
 * collects its records as text and appends them to the shared stream, the transactions account by
 * account. The list of accounts is read once, so that the list written and the registers that
 * follow agree.
 */
#include "exchange/QifExport.h"

#include "app/App.h"
#include "base/TextStream.h"
#include "exchange/QifRegisters.h"
#include "ui/Popups.h"

namespace ImportExport::QIFExport {

namespace {

// By the types of accounts. The format knows no loans.
QString TypeWord(int64_t type) {
  // The type is the position in the list: 1 gives "CCard", 6 "Invst". A type outside it gives an
  // empty word instead of failing.
  return QStringList{"Bank", "CCard", "Cash", "Bank", "Oth A", "Oth L", "Invst"}.value(type);
}

class Exporter {
 public:
  Exporter(Data::Database& database, TextOutputStream& stream)
      : mDatabase(database), mStream(stream), mNames(database) {
    UI::PopulateAccountPopup(nullptr, &mAccounts, {.Investments = true});
  }

  void WriteCategories();
  void WriteSecurities();
  void WriteAccounts();
  void WriteTransactions();

 private:
  void WriteAccount(QifRecords& records, const QString& name, int64_t type);
  void Write(const QifRecords& records) { mStream.Write(records.Text); }

  // Both are only borrowed and have to outlive the exporter.
  Data::Database& mDatabase;
  TextOutputStream& mStream;
  Data::Names mNames;
  UI::Choices mAccounts;
};

void Exporter::WriteCategories() {
  UI::Choices categories;
  UI::PopulateCategoryPopup(nullptr, false, &categories);
  QifRecords records;
  records.Header("!Type:Cat");
  for (const auto& [name, id] : categories)
    records.Field('N', name).Field(mNames.IsCategoryExpense(id, 0, 0) ? 'E' : 'I').End();
  records.Header("!Clear:AutoSwitch");
  Write(records);
}

void Exporter::WriteSecurities() {
  QifRecords records;
  mDatabase.ForEachSafe("SELECT Name, Symbol FROM Investments ORDER BY Name", {}, [&records](const Row& row) {
    // Repeated before each security; QifFile goes on with its list when one such section follows
    // another.
    records.Header("!Type:Security");
    records.Field('N', row.Text(0)).Field('S', row.Text(1)).Field('T', "Stock").End();
  });
  Write(records);
}

void Exporter::WriteAccount(QifRecords& records, const QString& name, int64_t type) {
  records.Field('N', name);
  // Without this line QifFile leaves the type unknown and ends up with a bank account.
  if (!TypeWord(type).isEmpty()) records.Field('T', TypeWord(type));
  records.End();
}

void Exporter::WriteAccounts() {
  QifRecords records;
  records.Header("!Option:AutoSwitch");
  records.Header("!Account");
  for (const auto& [name, id] : mAccounts) WriteAccount(records, name, mNames.GetAccountType(id));
  Write(records);
}

void Exporter::WriteTransactions() {
  QifRegisters registers(mDatabase);
  QifRecords start;
  start.Header("!Clear:AutoSwitch");
  start.Header("!Option:AutoSwitch");
  Write(start);
  for (const auto& [name, id] : mAccounts) {
    const int64_t type = mNames.GetAccountType(id);
    QifRecords records;
    // The account is written again because QifFile assigns transactions to the account record that
    // stands directly before their "!Type:" header.
    records.Header("!Account");
    WriteAccount(records, name, type);
    records.Header("!Type:" + TypeWord(type));
    Write(records);
    mStream.Write(registers.TransactionsOf(id));
  }
}

}  // namespace

bool Export(const FolderItem& file) {
  const Ref<TextOutputStream> stream = TextOutputStream::Create(file);
  if (!stream) {
    App().ShowError("Error saving QIF file.", file.LastErrorCode(), "ExportQif");
    return false;
  }
  Exporter exporter(*App().MainDatabase, *stream);
  exporter.WriteCategories();
  exporter.WriteSecurities();
  exporter.WriteAccounts();
  exporter.WriteTransactions();
  stream->Close();
  return true;
}

}  // namespace ImportExport::QIFExport
