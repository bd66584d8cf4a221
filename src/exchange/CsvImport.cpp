#include "exchange/CsvImport.h"

#include "app/App.h"
#include "data/Codes.h"
#include "data/KnownLines.h"
#include "exchange/ImportedFile.h"
#include "exchange/ImportedRecords.h"
#include "exchange/SelectAccountWindow.h"
#include "exchange/WebImportDateWindow.h"
#include "framework/Dialogs.h"
#include "prefs/Preferences.h"
#include "ui/OpenWindow.h"

namespace ImportExport::CSVImport {

namespace {

// None when no row has an amount: then the columns are others than the user thought, or it is no table of transactions
// at all.
std::optional<SampleTransaction> FindSample(CsvFile& file) {
  SampleSearch search;
  file.ForEachRow([&](const CsvFile::Row& row) {
    return row.Amount == Currency() || search.Offer({row.Date, row.Payee, row.Amount, row.Memo});
  });
  return search.Best;
}

ImportedTransaction TransactionOf(const CsvFile::Row& row, DateOrder order) {
  ImportedTransaction transaction;
  transaction.Day = ReadDate(row.Date, order);
  transaction.Number = row.Number;
  transaction.Payee = row.Payee;
  transaction.Memo = row.Memo;
  transaction.Amount = row.Amount;
  transaction.IsCleared = !Preferences::DontClearImportedTransaction;
  return transaction;
}

// Answers with the dates of rows whose month isn't known. A total or a page number isn't missed.
QStringList AddRows(CsvFile& file, const SelectAccountWindow& choice, DateOrder order, bool fromBank,
                    Data::ImportRun& run) {
  const WaitCursor wait;
  Data::Database& database = *App().MainDatabase;
  Data::Change change(database);
  ImportedRecords records(database, run);
  records.StartDate = choice.StartDate;
  records.FromBank = fromBank;
  Data::KnownLines known(database, choice.AccountID, run);
  Data::TableNames names;
  QStringList leftOut;
  file.ForEachRow([&](const CsvFile::Row& row) {
    if (order != DateOrder::Today && ClueIn(row.Date) == OrderClue::NoDate) {
      if (row.Amount != Currency() && HasUnknownMonth(row.Date)) leftOut += row.Date;
      return true;
    }
    ImportedTransaction transaction = TransactionOf(row, order);
    if (records.IsTooEarly(transaction.Day)) return true;
    transaction.AccountID = choice.AccountID;
    if (fromBank && order != DateOrder::Today)  // the same line would have another day tomorrow
      transaction.FiTId = names.Next(transaction.Day, row.Amount, row.Payee, row.Memo);
    if (known.Take(transaction)) return true;
    transaction.CategoryID = records.AddCategory(row.Category, true);
    records.AddTransaction(transaction);
    return true;
  });
  change.Commit();
  return leftOut;
}

void TellLeftOut(QStringList dates) {
  constexpr qsizetype MostNamed = 5, Longest = 40;
  if (dates.isEmpty()) return;
  if (dates.size() > MostNamed) dates = dates.first(MostNamed) << "...";
  for (QString& date : dates) date.truncate(Longest);
  MessageBox("Rows with these dates were left out, since their month isn't known:\n\n" + dates.join('\n'));
}

// Nothing is written before the user has answered everything, so that no window ever waits with the file half changed.
int64_t ImportFrom(CsvFile file, Window& window, bool fromBank, Data::ImportRun& run) {
  std::optional<SampleTransaction> sample = FindSample(file);
  if (!sample) {
    MessageBox(
        "There are no transactions in this file. Please check the column delimiter, the starting row and the column of "
        "the amounts.");
    return -1;
  }
  const auto choice = Make<SelectCsvAccountWindow>();
  if (UI::OpenWindow(choice) != ButtonResultWindow::Saved) return -1;
  Data::Database& database = *App().MainDatabase;
  file.Decimals = database.GetAccountDecimalPlaces(choice->AccountID);
  file.IsCard = database.GetAccountType(choice->AccountID) == Data::AccountType::CreditCard;
  sample = FindSample(file).value_or(*sample);  // in that account's money; another program can have emptied the file
  sample->Account = database.GenerateAccountName(choice->AccountID, false);
  const std::optional<DateOrder> order = AskDateOrder(window, *sample);
  if (!order) return -1;

  TellLeftOut(AddRows(file, *choice, *order, fromBank, run));
  return run.Added.empty() ? -1 : choice->AccountID;
}

}  // namespace

int64_t Import(const FolderItem& file, Window& window, bool fromBank, const CsvFormat& format, Data::ImportRun& run) {
  return ImportFile(file, "CSV", "ImportCsv", run, [&](const Ref<TextInputStream>& stream) {
    return ImportFrom(CsvFile(stream, format), window, fromBank, run);
  });
}

}  // namespace ImportExport::CSVImport
