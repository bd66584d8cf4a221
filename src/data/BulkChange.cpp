/*
 * Changes one field in many transactions at a time, each call within a single Change, so that a
 * failure leaves nothing half done. Category, payee and number take transaction identifiers and
 * pass over investment transactions; memo and status take rows as a register shows them, which can
 * also stand for split lines, and sort them with Records first. Statements that end in "ID IN "
 * get their identifiers from the helper that runs them.
 */
#include "data/BulkChange.h"

#include "base/Number.h"
#include "base/Text.h"
#include "data/Names.h"
#include "data/RowList.h"

namespace Data {

namespace {

std::set<int64_t> Identifiers(const std::vector<Variant>& transactions) {
  std::set<int64_t> ids;
  for (const Variant& transaction : transactions) ids.insert(transaction.Integer());
  return ids;
}

// The records that rows of a register show.
struct Records {
  explicit Records(const std::vector<Variant>& rows) {
    for (const Variant& row : rows) {
      const QStringList ids = Split(row.Text(), ";");
      (ids.size() > 1 ? Lines : Transactions).push_back(IntegerVal(ids.value(ids.size() - 1)));
    }
  }
  std::vector<int64_t> Transactions, Lines;
};

void SetColumn(Database& database, const QString& statement, const Variant& value,
               const std::vector<Variant>& transactions) {
  const std::set<int64_t> ids = Identifiers(transactions);
  try {
    Change change(database);
    ExecuteForRows(database, statement, {value}, {ids.begin(), ids.end()});
    change.Commit();
  } catch (const DatabaseException&) {
    // The user has seen the report, and nothing has changed.
  }
}

}  // namespace

void SetBulkTransactionCategory(Database& database, int64_t categoryId, const std::vector<Variant>& transactions) {
  const std::set<int64_t> ids = Identifiers(transactions);
  try {
    Change change(database);
    // A transfer that has this other end already keeps the rate at which it was made, and stays cleared there.
    std::map<int64_t, std::vector<int64_t>> byAccount;
    // IS NOT also lets transactions without a category through, where <> would drop them. The
    // inner list must hold no NULL: a single one would keep NOT IN from being true for any row. A
    // transaction in the very account that is to be its other end is left out, as it would become
    // a transfer to itself.
    database.ForEachSafe(
        "SELECT ID, AccountID FROM Transactions WHERE AccountID <> ? AND CategoryID IS NOT ? "
        "AND COALESCE(InvestmentTransaction, 0) = 0 "
        "AND ID NOT IN (SELECT TransactionID FROM Splits WHERE TransactionID IS NOT NULL)",
        {categoryId, categoryId}, [&](const Row& row) {
          if (ids.contains(row.Integer(0))) byAccount[row.Integer(1)].push_back(row.Integer(0));
        });
    // The rate depends on both accounts, so the transactions of each account get an update of
    // their own. Status2 is emptied because it told of the former other end.
    Names names(database);
    for (const auto& [account, own] : byAccount)
      ExecuteForRows(database, "UPDATE Transactions SET CategoryID = ?, Rate = ?, Status2 = NULL WHERE ID IN ",
                     {categoryId, names.GetTransferRate(account, categoryId)}, own);
    change.Commit();
  } catch (const DatabaseException&) {
    // The user has seen the report, and nothing has changed.
  }
}

void SetBulkTransactionPayee(Database& database, int64_t payeeId, const std::vector<Variant>& transactions) {
  SetColumn(database, "UPDATE Transactions SET PayeeID = ? WHERE COALESCE(InvestmentTransaction, 0) = 0 AND ID IN ",
            payeeId, transactions);
}

void SetBulkTransactionNumber(Database& database, const QString& number, const std::vector<Variant>& transactions) {
  SetColumn(database, "UPDATE Transactions SET Number = ? WHERE COALESCE(InvestmentTransaction, 0) = 0 AND ID IN ",
            number, transactions);
}

void SetBulkTransactionMemo(Database& database, const QString& memo, const std::vector<Variant>& rows) {
  const Records records(rows);
  try {
    Change change(database);
    // Unlike payee and number, the memo is set on investment transactions too.
    ExecuteForRows(database, "UPDATE Transactions SET Memo = ? WHERE ID IN ", {memo}, records.Transactions);
    ExecuteForRows(database, "UPDATE Splits SET Memo = ? WHERE ID IN ", {memo}, records.Lines);
    change.Commit();
  } catch (const DatabaseException&) {
    // The user has seen the report, and nothing has changed.
  }
}

std::set<QString> SetBulkTransactionStatus(Database& database, int64_t accountId, int64_t status,
                                           const std::vector<Variant>& rows) {
  const Records records(rows);
  // Filled from the records found, in the form of the register's rows, "12" or "12;34"; a row
  // whose record is gone is missing from it.
  std::set<QString> written;
  try {
    Change change(database);
    // A transaction has a status for each end. For transfer 12 from account 3 to account 5, a call
    // for account 3 writes Status and one for account 5 writes Status2, so the accounts are read
    // before anything is updated.
    std::vector<int64_t> own, incoming, known;
    SelectForRows(database, "SELECT ID, AccountID FROM Transactions WHERE ID IN ", records.Transactions,
                  [&](RecordSet& record) {
                    (record.FieldAt(1).Integer() == accountId ? own : incoming).push_back(record.FieldAt(0).Integer());
                    written.insert(record.FieldAt(0).Text());
                  });
    SelectForRows(database, "SELECT ID, TransactionID FROM Splits WHERE ID IN ", records.Lines, [&](RecordSet& record) {
      known.push_back(record.FieldAt(0).Integer());
      written.insert(record.FieldAt(1).Text() + ';' + record.FieldAt(0).Text());
    });
    ExecuteForRows(database, "UPDATE Transactions SET Status = ? WHERE ID IN ", {status}, own);
    ExecuteForRows(database, "UPDATE Transactions SET Status2 = ? WHERE ID IN ", {status}, incoming);
    ExecuteForRows(database, "UPDATE Splits SET Status = ? WHERE ID IN ", {status}, known);
    change.Commit();
  } catch (const DatabaseException&) {
    written.clear();  // the user has seen the report, and nothing has changed
  }
  return written;
}

}  // namespace Data
