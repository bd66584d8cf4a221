#include "data/BulkChange.h"

#include "support/DataFile.h"
#include "support/Errors.h"

#include <gtest/gtest.h>

namespace {

QString Value(const DataFile& file, const QString& column, int64_t transaction) {
  return file->SQLSelectSafe("SELECT " + column + " FROM Transactions WHERE ID = ?", {transaction})->FieldAt(0).Text();
}

// The column of each transaction, those that changed to the value marked: "x-x".
QString Changed(const DataFile& file, const QString& column, const QString& value) {
  QString changed;
  for (const int64_t id : {file.Shopping, file.ToSavings, file.Weekend, file.Shares})
    changed += Value(file, column, id) == value ? 'x' : '-';
  return changed;
}

}  // namespace

TEST(BulkChange, LeavesAloneWhatTheValueDoesNotFit) {
  DataFile file;
  // An ordinary one, a transfer, a split by the tag of its line, and an investment
  const std::vector<Variant> chosen = {file.Shopping, file.ToSavings, QString::number(file.Weekend) + ";2",
                                       file.Shares};
  Data::SetBulkTransactionCategory(*file, file.Salary, chosen);
  EXPECT_EQ(Changed(file, "CategoryID", QString::number(file.Salary)), "xx--");
  Data::SetBulkTransactionPayee(*file, file.Employer, chosen);
  EXPECT_EQ(Changed(file, "PayeeID", QString::number(file.Employer)), "xxx-");
  Data::SetBulkTransactionNumber(*file, "O'Hara 5", chosen);
  EXPECT_EQ(Changed(file, "Number", "O'Hara 5"), "xxx-");
  Data::SetBulkTransactionMemo(*file, "it's \"new\"", chosen);
  EXPECT_EQ(Changed(file, "Memo", "it's \"new\""), "xx-x");
  EXPECT_EQ(file->SQLSelectSafe("SELECT ID FROM Splits WHERE Memo = ?", {"it's \"new\""})->FieldAt(0).Integer(), 2);
  EXPECT_EQ(file->GetAccountBalance(file.Checking), Currency(2895.65));
}

TEST(BulkChange, ATransferGetsItsRateAndNeverEndsWhereItBegins) {
  DataFile file;
  Data::SetBulkTransactionCategory(*file, file.Travel, {file.ToSavings});
  EXPECT_EQ(file->GetAccountBalance(file.Travel), Currency(80 + 300 * 0.8));
  file->SQLExecuteSafe("UPDATE Transactions SET Status2 = 1");
  Data::SetBulkTransactionCategory(*file, file.Visa, {file.ToSavings});
  EXPECT_EQ(file->GetAccountBalance(file.Visa), Currency(-45.5 + 300));
  EXPECT_EQ(Value(file, "Status2", file.ToSavings), "") << "no statement of that account has it";

  // The register of an account shows what others transferred to it, too.
  const Currency checking = file->GetAccountBalance(file.Checking);
  Data::SetBulkTransactionCategory(*file, file.Checking, {file.ToSavings});
  EXPECT_EQ(file->GetAccountBalance(file.Checking), checking);
  EXPECT_EQ(Value(file, "CategoryID", file.ToSavings), QString::number(file.Visa));

  // A transfer that goes there already arrived at the rate of its day.
  file->SQLExecuteSafe("UPDATE Currencies SET Rate = 0.5 WHERE ID = ?", {file.Euro});
  Data::SetBulkTransactionCategory(*file, file.Travel, {file.ToTravel});
  EXPECT_EQ(file->GetAccountBalance(file.Travel), Currency(80));
}

TEST(BulkChange, AllOrNone) {
  DataFile file;
  Errors errors;
  file->SQLExecuteSafe("CREATE TRIGGER Refuse BEFORE UPDATE ON Transactions WHEN OLD.ID = " +
                       QString::number(file.Dinner) + " BEGIN SELECT RAISE(ABORT, 'refused'); END");
  Data::SetBulkTransactionMemo(*file, "new", {file.Pay, file.Shopping, file.Dinner});
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Value(file, "Memo", file.Pay), "");
  EXPECT_FALSE(file->InTransaction());
}
