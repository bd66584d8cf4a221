/*
 * Turns a Transaction into one row of Transactions and a row of Splits for each of its lines.
 * FieldsOf fills what both kinds of row have in common, and AddTransaction then adds to or
 * overrides it for the main row. SetInvestment comes last before the insert, because it replaces
 * the amount columns that FieldsOf has set.
 */
#include "data/Recording.h"

#include "data/InvestmentActions.h"

namespace Data {

namespace {

Variant Identifier(int64_t id) {
  return id > 0 ? Variant(id) : Variant();
}

DatabaseRecord FieldsOf(const Line& line) {
  DatabaseRecord record;
  // Only 0 becomes null here; a negative identifier is stored as it is, which Identifier would
  // turn into null.
  record.Set("CategoryID", line.CategoryID != 0 ? Variant(line.CategoryID) : Variant());
  SetAmount(record, line.Amount);
  record.Set("Memo", line.Memo);
  // Without a rate the column isn't named in the record at all.
  if (line.Rate) record.Set("Rate", *line.Rate);
  return record;
}

void SetInvestment(DatabaseRecord& record, const Transaction& transaction) {
  record.Set("InvestmentTransaction", true);
  record.Set("InvestmentAction", transaction.InvestmentAction);
  record.Set("InvestmentID", Identifier(transaction.InvestmentID));
  record.Set("InvestmentQuantity", transaction.Quantity);
  record.Set("InvestmentPrice", transaction.Price);
  record.Set("InvestmentDividend", transaction.Dividend);
  record.Set("InvestmentFee", transaction.Fee);
  // Where its editor and exports look for the total: a dividend that was taken back is a deposit below 0.
  const bool isWithdrawal = TotalIsWithdrawal(transaction.InvestmentAction, transaction.CategoryID > 0);
  // The sign is kept, unlike in SetAmount: a dividend of -5 whose total is no withdrawal is stored
  // as a deposit of -5, where SetAmount would make it a withdrawal of 5. A total of -50 that is
  // one gives a withdrawal of 50.
  record.Set("Withdrawal", isWithdrawal ? Variant(-transaction.Amount) : Variant());
  record.Set("Deposit", isWithdrawal ? Variant() : Variant(transaction.Amount));
}

}  // namespace

int64_t AddTransaction(Database& database, const Transaction& transaction) {
  DatabaseRecord record = FieldsOf(transaction);
  if (transaction.IsInvestment) record.Set("CategoryID", Identifier(transaction.CategoryID));
  // A split has its categories in its lines, so its own row holds none, even if the caller filled
  // in CategoryID.
  if (!transaction.Lines.empty()) record.Set("CategoryID", {});
  record.Set("AccountID", transaction.AccountID);
  record.Set("TransactionDate", transaction.Day);
  record.Set("Number", transaction.Number);
  record.Set("PayeeID", Identifier(transaction.PayeeID));
  record.Set("Status", transaction.Status);
  record.Set("Status2", transaction.Status2);
  if (!transaction.FiTId.isEmpty()) record.Set("FiTId", transaction.FiTId);
  if (transaction.IsInvestment) SetInvestment(record, transaction);
  database.InsertRecordSafe("Transactions", record);
  // Asked for before the lines are inserted, since each insert makes its own row the last one.
  const int64_t id = database.LastRowID();

  for (const Line& line : transaction.Lines) {
    DatabaseRecord fields = FieldsOf(line);
    fields.Set("TransactionID", id);
    // The line's Status2 goes into the column Status of Splits; 0 is left out.
    if (line.Status2 != 0) fields.Set("Status", line.Status2);
    database.InsertRecordSafe("Splits", fields);
  }
  return id;
}

// Sets both columns, so a record used again keeps no old amount. -12.50 gives a withdrawal of
// 12.50 and a null deposit; 0 is stored as a withdrawal of 0.
void SetAmount(DatabaseRecord& record, Currency amount) {
  record.Set("Deposit", amount > 0 ? Variant(amount) : Variant());
  record.Set("Withdrawal", amount > 0 ? Variant() : Variant(-amount));
}

Ref<RecordSet> StoredTransaction(Database& database, int64_t transactionId) {
  return database.SQLSelectSafe("SELECT * FROM Transactions WHERE ID = ?", {transactionId});
}

}  // namespace Data
