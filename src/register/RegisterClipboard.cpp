#include "register/RegisterClipboard.h"

#include "data/Codes.h"
#include "data/Names.h"
#include "data/RowList.h"

namespace {

// All fields but the first, which tells the transaction.
DatabaseRecord Copied(RecordSet& record) {
  DatabaseRecord copy;
  for (int64_t field = 1; field < record.FieldCount(); ++field)
    copy.Set(record.FieldName(field), record.FieldAt(field).Value());
  return copy;
}

}  // namespace

// The institution's mark of a downloaded transaction isn't copied: it tells that one alone.
void RegisterClipboard::Copy(Data::Database& database, const std::vector<int64_t>& transactionIds) {
  mEntries.clear();
  std::unordered_map<int64_t, Entry> found;
  Data::SelectForRows(
      database,
      "SELECT ID, AccountID, TransactionDate, IFNULL(Number, '') AS Number, IFNULL(PayeeID, 0) AS PayeeID, CategoryID, "
      "Withdrawal, Deposit, IFNULL(Memo, '') AS Memo, IFNULL(Status, 0) AS Status, IFNULL(Status2, 0) AS Status2, "
      "Rate, IFNULL(InvestmentTransaction, 0) AS InvestmentTransaction, IFNULL(InvestmentID, 0) AS InvestmentID, "
      "IFNULL(InvestmentAction, 0) AS InvestmentAction, IFNULL(InvestmentFee, 0.0) AS InvestmentFee, "
      "IFNULL(InvestmentDividend, 0.0) AS InvestmentDividend, IFNULL(InvestmentQuantity, 0.0) AS InvestmentQuantity, "
      "IFNULL(InvestmentPrice, 0.0) AS InvestmentPrice FROM Transactions WHERE ID IN ",
      transactionIds, [&](RecordSet& record) { found[record.FieldAt(0).Integer()].Transaction = Copied(record); });
  Data::SelectForRows(
      database,
      "SELECT TransactionID, IFNULL(CategoryID, 0) AS CategoryID, Withdrawal, Deposit, IFNULL(Memo, '') AS Memo, Rate "
      "FROM Splits WHERE TransactionID IN ",
      transactionIds, [&](RecordSet& record) { found[record.FieldAt(0).Integer()].Lines.push_back(Copied(record)); });
  for (const int64_t id : transactionIds)
    if (const auto entry = found.extract(id)) mEntries.push_back(std::move(entry.mapped()));
}

bool RegisterClipboard::Fits(const Entry& entry, int64_t accountId, bool investments) {
  const auto isTransfer = [accountId](const DatabaseRecord& record) {
    return record.Value("CategoryID").Integer() == accountId;
  };
  return !isTransfer(entry.Transaction) && std::none_of(entry.Lines.begin(), entry.Lines.end(), isTransfer) &&
         entry.Transaction.Value("InvestmentTransaction").Boolean() == investments;
}

void RegisterClipboard::Paste(Data::Database& database, int64_t accountId, const Date& date) const {
  Data::Names names(database);
  const bool investments = names.GetAccountType(accountId) == Data::AccountType::Investment;
  Data::Change change(database);
  for (const Entry& entry : mEntries) {
    if (!Fits(entry, accountId, investments)) continue;
    DatabaseRecord transaction = entry.Transaction;
    // A transfer keeps the rate at which it was made, but not between another pair of currencies.
    const bool samePair =
        names.GetAccountCurrencyId(transaction.Value("AccountID").Integer()) == names.GetAccountCurrencyId(accountId);
    const auto fitRate = [&](DatabaseRecord& record) {
      const int64_t category = record.Value("CategoryID").Integer();
      if (!samePair && names.IsAccountId(category)) record.Set("Rate", names.GetTransferRate(accountId, category));
    };
    fitRate(transaction);
    transaction.Set("AccountID", accountId);
    if (date) transaction.Set("TransactionDate", date);
    database.InsertRecordSafe("Transactions", transaction);
    const int64_t id = database.LastRowID();
    for (DatabaseRecord line : entry.Lines) {
      line.Set("TransactionID", id);
      fitRate(line);
      database.InsertRecordSafe("Splits", line);
    }
  }
  change.Commit();
}
