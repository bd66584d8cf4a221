// A table of transactions as banks hand it out, read with what the user has told about its columns:
//
//   Date,Number,Amount,Payee
//   1/5/2016,105,-25.00,"Miller, Inc."
//
//   CsvFile file(stream, {.StartingRow = 2, .Columns = {.Date = 1, .Number = 2, .Debit = 3, .Credit = 3, .Payee = 4}});
//   file.ForEachRow([](const CsvFile::Row& row) { ...; return true; });
#pragma once

#include <deque>

#include "base/TextStream.h"
#include "exchange/ImportedText.h"

namespace ImportExport {

struct CsvFormat {
  char Delimiter = ',';
  int64_t StartingRow = 1;  // what stands above it is left out
  struct {
    int64_t Date = 0, Number = 0, Debit = 0, Credit = 0, Payee = 0, Memo = 0, Category = 0;  // from 1; 0: none
  } Columns{};
  // With it the amounts have no sign: money came in where the number column has this text.
  QString CreditMarker{};
};

class CsvFile {
 public:
  struct Row {
    QString Date, Number, Payee, Memo, Category;
    Currency Amount{};
  };

  // Of the receiving account, once it is known.
  int64_t Decimals = 2;
  bool IsCard = false;

  // Reads to the end, since all amounts together tell their decimal mark. Raises FileException when the file can't be
  // read, and RuntimeException for one of another kind.
  CsvFile(Ref<TextInputStream> stream, CsvFormat format);

  // In the order of the file, until the function answers false. Rows without an amount are something else: headings, an
  // opening balance, or blank; but a void check has its number.
  void ForEachRow(const std::function<bool(const Row&)>& use);

 private:
  void GoToStart();
  bool HasLine(size_t ahead = 0);
  bool ReadFields();  // of the next row; false at the end of the file
  QByteArray ReadRow();
  bool HasSignedCredits();
  QString Field(int64_t column) const;
  Currency ReadAmount() const;

  const Ref<TextInputStream> mStream;
  const CsvFormat mFormat;
  std::deque<QByteArray> mLines;  // read, and not used yet
  QStringList mFields;
  AmountReader mAmounts;
  bool mHasSignedCredits = false;  // a minus is money that came in
};

}  // namespace ImportExport
