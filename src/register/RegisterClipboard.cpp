#include "register/RegisterClipboard.h"

#include "data/Codes.h"
#include "data/Names.h"
#include "data/RowList.h"
#include "ui/Format.h"

namespace {

// All fields but the first, which tells the transaction.
DatabaseRecord Copied(RecordSet& record) {
  DatabaseRecord copy;
  for (int64_t field = 1; field < record.FieldCount(); ++field)
    copy.Set(record.FieldName(field), record.FieldAt(field).Value());
  return copy;
}

// Amounts in money with fewer decimals: the lines of a split first, then what they come to.
void Round(DatabaseRecord& transaction, std::vector<DatabaseRecord>& lines, int64_t decimals) {
  const auto round = [decimals](DatabaseRecord& record) {
    for (const char* side : {"Withdrawal", "Deposit"})
      if (const Variant amount = record.Value(side); !amount.IsNone())
        record.Set(side, Currency::Rounded(amount.Double(), decimals));
    return record.Value("Deposit").Money() - record.Value("Withdrawal").Money();
  };
  round(transaction);
  if (lines.empty()) return;
  Currency total;
  for (DatabaseRecord& line : lines) total += round(line);
  const bool comesIn = !transaction.Value("Deposit").IsNone();
  transaction.Set(comesIn ? "Deposit" : "Withdrawal", comesIn ? total : -total);
}

}  // namespace

// The institution's mark of a downloaded transaction isn't copied: it tells that one alone.
void RegisterClipboard::Copy(Data::Database& database, int64_t accountId, const std::vector<int64_t>& transactionIds) {
  Data::Names names(database);
  mAccountID = accountId;
  mCurrencyID = names.GetAccountCurrencyId(accountId);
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
      "SELECT TransactionID, IFNULL(CategoryID, 0) AS CategoryID, Withdrawal, Deposit, IFNULL(Memo, '') AS Memo, Rate, "
      "Status FROM Splits WHERE TransactionID IN ",
      transactionIds, [&](RecordSet& record) { found[record.FieldAt(0).Integer()].Lines.push_back(Copied(record)); });
  for (const int64_t id : transactionIds) {
    auto entry = found.extract(id);
    if (!entry) continue;
    Describe(entry.mapped(), names);
    mEntries.push_back(std::move(entry.mapped()));
  }
}

void RegisterClipboard::OriginalsDeleted() {
  for (Entry& entry : mEntries) entry.IsCut = true;
}

bool RegisterClipboard::Arrived(const Entry& entry) const {
  return entry.Transaction.Value("CategoryID").Integer() == mAccountID;
}

void RegisterClipboard::Describe(Entry& entry, Data::Names& names) const {
  const DatabaseRecord& transaction = entry.Transaction;
  const int64_t account = transaction.Value("AccountID").Integer();
  const int64_t other = Arrived(entry) ? account : transaction.Value("CategoryID").Integer();
  entry.OtherAccounts = {other};
  for (const DatabaseRecord& line : entry.Lines) entry.OtherAccounts.push_back(line.Value("CategoryID").Integer());
  std::erase_if(entry.OtherAccounts, [&](int64_t id) { return !names.IsAccountId(id); });

  const Variant withdrawal = transaction.Value("Withdrawal");
  QStringList parts = {
      UI::SafeShortDate(transaction.Value("TransactionDate").DateValue()),
      names.GetPayeeName(transaction.Value("PayeeID").Integer()),
      names.GetInvestmentName(transaction.Value("InvestmentID").Integer()), names.GenerateAccountOrCategoryName(other),
      UI::FormatAccountAmount(withdrawal.IsNone() ? transaction.Value("Deposit").Money() : withdrawal.Money(), account,
                              names)};
  parts.removeAll({});
  entry.Text = parts.join("  ");
}

bool RegisterClipboard::Fits(const Entry& entry, int64_t accountId, Data::Names& names) const {
  for (const int64_t other : entry.OtherAccounts)
    if (other == accountId || !names.IsAccountId(other)) return false;
  const int64_t security = entry.Transaction.Value("InvestmentID").Integer();
  if (security > 0 && names.GetInvestmentName(security).isEmpty()) return false;
  // A purchase that the account only paid for is a payment like any other.
  const bool isInvestment = !Arrived(entry) && entry.Transaction.Value("InvestmentTransaction").Boolean();
  return accountId == mAccountID || isInvestment == (names.GetAccountType(accountId) == Data::AccountType::Investment);
}

RegisterClipboard::Entry RegisterClipboard::Moved(Entry entry, int64_t accountId, Data::Names& names) const {
  DatabaseRecord& transaction = entry.Transaction;
  const bool arrived = Arrived(entry);
  transaction.Set(arrived ? "CategoryID" : "AccountID", accountId);
  // A transfer keeps the rate at which it was made, but not between another pair of currencies.
  if (names.GetAccountCurrencyId(accountId) != mCurrencyID) {
    const auto setRate = [&, from = transaction.Value("AccountID").Integer()](DatabaseRecord& record) {
      record.Set("Rate", names.GetTransferRate(from, record.Value("CategoryID").Integer()));
    };
    setRate(transaction);
    std::ranges::for_each(entry.Lines, setRate);
    const int64_t decimals = names.GetAccountDecimalPlaces(accountId);
    if (!arrived && decimals < names.GetCurrencyDecimalPlaces(mCurrencyID)) Round(transaction, entry.Lines, decimals);
  }
  // No statement has a copy.
  if (entry.IsCut && accountId == mAccountID) return entry;
  for (const char* status : {"Status", "Status2"})
    if (transaction.Value(status) == Data::ClearedStatus::Reconciled)
      transaction.Set(status, Data::ClearedStatus::Uncleared);
  for (DatabaseRecord& line : entry.Lines) line.Set("Status", {});
  return entry;
}

QStringList RegisterClipboard::Paste(Data::Database& database, int64_t accountId, const Date& date) {
  Data::Names names(database);
  QStringList left;
  std::vector<Entry*> pasted;
  Data::Change change(database);
  for (Entry& entry : mEntries) {
    if (!Fits(entry, accountId, names)) {
      left += entry.Text;
      continue;
    }
    pasted.push_back(&entry);
    auto [transaction, lines, others, text, isCut] = Moved(entry, accountId, names);
    if (date) transaction.Set("TransactionDate", date);
    database.InsertRecordSafe("Transactions", transaction);
    const int64_t id = database.LastRowID();
    for (DatabaseRecord& line : lines) {
      line.Set("TransactionID", id);
      database.InsertRecordSafe("Splits", line);
    }
  }
  change.Commit();
  for (Entry* entry : pasted) entry->IsCut = false;
  return left;
}
