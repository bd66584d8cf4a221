#include "base/Number.h"
#include "data/Balances.h"
#include "data/Folders.h"
#include "data/Holdings.h"
#include "data/InvestmentActions.h"
#include "prefs/Preferences.h"
#include "support/DataFile.h"
#include "support/Errors.h"

#include <gtest/gtest.h>

namespace {

QString Column(Data::Database& database, const QString& statement) {
  QStringList values;
  database.ForEachSafe(statement, {}, [&](const Row& row) { values.append(row.Text(0)); });
  return values.join(' ');
}

Ref<Data::Database> Open(const FolderItem& file, const QString& key = {}) {
  const auto database = Make<Data::Database>();
  database->DatabaseFile = file;
  database->EncryptionKey = key;
  return database->Connect() ? database : nullptr;
}

QString Days(Data::Database& database) {
  return Column(database, "SELECT strftime('%d', TransactionDate) FROM Transactions ORDER BY TransactionDate, ID");
}

constexpr const char* Shares =
    "SELECT InvestmentQuantity || ' on ' || DATE(TransactionDate) FROM Transactions WHERE InvestmentID > 0 ORDER BY ID";

}  // namespace

TEST(Archive, TakesTheOldTransactionsAndLeavesEveryBalance) {
  DataFile file;
  const int64_t reminder = file.Add("Reminders", {{"Description", "Rent"}});
  file.Add("Splits", {{"ReminderID", reminder}, {"Withdrawal", 5}});
  const Data::Balances balances = Data::GetAllAccountBalances(*file);
  const QString days = Days(*file);
  const FolderItem target = file.Folder.Child("Old.qmd");
  QFile older(target.AbsolutePath());
  ASSERT_TRUE(older.open(QIODevice::WriteOnly) && older.write("an older archive"));
  older.close();

  const QTemporaryDir folder;
  Preferences::BackupFolder = folder.path();
  const auto backups = [] { return Data::GetBackupFolder().Children(); };

  // A day's own transactions are old, those of the next day aren't.
  file->ArchiveAccounts(target, Date(2016, 3, 7), false);
  {
    const auto archive = Open(target);
    ASSERT_TRUE(archive);
    EXPECT_EQ(Days(*archive), "01 02 05 07");
    EXPECT_EQ(archive->GetAccountBalance(file.Checking), Currency(2995.65));
    EXPECT_EQ(Column(*archive, "SELECT COUNT(*) FROM Reminders"), "0");
    EXPECT_EQ(Column(*archive, "SELECT COUNT(*) FROM Splits"), "3");
  }
  EXPECT_EQ(Days(*file), days);
  EXPECT_TRUE(backups().empty());

  file->ArchiveAccounts(target, Date(2016, 3, 7), true);
  ASSERT_EQ(backups().size(), 1u);
  EXPECT_EQ(Days(*Open(backups()[0])), days);
  Preferences::BackupFolder.clear();
  EXPECT_EQ(Days(*file), "09 10 11");
  EXPECT_EQ(Data::GetAllAccountBalances(*file), balances);
  EXPECT_EQ(Column(*file, "SELECT COUNT(*) FROM Reminders"), "1");
  EXPECT_EQ(Column(*file, "SELECT COUNT(*) FROM Splits"), "1");
  EXPECT_EQ(file.Folder.Children().size(), 2u);
}

TEST(Archive, LeavesTheChecksThatWaitForTheirPrinter) {
  DataFile file;
  file->SQLExecuteSafe("UPDATE Transactions SET Number = 'print check' WHERE ID IN (?, ?)", {file.Pay, file.Weekend});
  const Data::Balances balances = Data::GetAllAccountBalances(*file);
  const FolderItem target = file.Folder.Child("Old.qmd");
  file->ArchiveAccounts(target, Date(2016, 3, 7), true);
  EXPECT_EQ(Days(*file), "05 09 10 11");
  EXPECT_EQ(Column(*file, "SELECT COUNT(*) FROM Splits"), "3");
  EXPECT_EQ(Data::GetAllAccountBalances(*file), balances);
  EXPECT_EQ(Days(*Open(target)), "01 02 05 07");
}

TEST(Archive, CarriesSharesOverWithWhatTheyCost) {
  DataFile file;
  int64_t account = file.Broker;
  const auto move = [&](int64_t security, int64_t action, double quantity, const Date& date, double total = 0) {
    file.Add("Transactions", {{"AccountID", account},
                              {"InvestmentTransaction", true},
                              {"InvestmentID", security},
                              {"InvestmentAction", action},
                              {"InvestmentQuantity", quantity},
                              {Data::TotalIsWithdrawal(action, false) ? "Withdrawal" : "Deposit", total},
                              {"TransactionDate", date}});
  };
  const auto held = [&] {
    QStringList lines;
    for (const auto& [security, holding] : Data::GetHoldings(*file))
      if (holding.Shares != 0) lines += ToPlainText(holding.Shares) + " for " + ToPlainText(holding.Cost);
    return lines.join(", ");
  };
  const Date year(2016, 12, 31);
  const int64_t sold = file.Add("Investments", {{"Name", "Sold"}});
  const int64_t mShort = file.Add("Investments", {{"Name", "Short"}});
  move(file.Acme, 1, 4, year, 250);
  move(file.Acme, 3, 0.12345, year);
  move(file.Acme, 2, 99, year);
  for (int i = 0; i < 3; ++i) move(sold, 0, 0.33333, year);
  move(sold, 11, 0.99999, year);
  move(mShort, 4, 7, year, 70);
  move(file.Acme, 11, 6.12345, year, 300);
  account = file.Add("Accounts", {{"Name", "Other Broker"}, {"Type", 6}, {"InitialBalance", 0}});
  move(file.Acme, 10, 6.12345, year, 300);
  EXPECT_EQ(held(), "6.1235 for 255, -7 for -70");
  const Data::Balances balances = Data::GetAllAccountBalances(*file);

  file->ArchiveAccounts(file.Folder.Child("Old.qmd"), year, true);
  EXPECT_EQ(Column(*file, Shares), "-7.0 on 2017-01-01 6.12345 on 2017-01-01");
  EXPECT_EQ(held(), "6.1235 for 255, -7 for -70");
  EXPECT_EQ(Data::GetAllAccountBalances(*file), balances);
  file->ArchiveAccounts(file.Folder.Child("Older.qmd"), Date(2017, 6, 30), true);
  EXPECT_EQ(Column(*file, Shares), "-7.0 on 2017-07-01 6.12345 on 2017-07-01");
  EXPECT_EQ(held(), "6.1235 for 255, -7 for -70");
}

// The opening balance is what was lent and the charges on top.
TEST(Archive, PaysOffALoansChargesWithTheLoan) {
  DataFile file;
  const int64_t loan =
      file.Add("Accounts", {{"Name", "Car"}, {"Type", 3}, {"InitialBalance", -1100}, {"Interest", 100}});
  const auto archive = [&](double paid, int year) {
    file.Add("Transactions", {{"AccountID", loan}, {"Deposit", paid}, {"TransactionDate", Date(year, 6, 1)}});
    file->ArchiveAccounts(file.Folder.Child("Old.qmd"), Date(year, 12, 31), true);
    return Column(*file,
                  "SELECT CAST(-InitialBalance AS INTEGER) || ' with ' || CAST(Interest AS INTEGER) "
                  "FROM Accounts WHERE Name = 'Car'");
  };
  EXPECT_EQ(archive(900, 2016), "200 with 100");
  EXPECT_EQ(archive(160, 2017), "40 with 40");
  EXPECT_EQ(archive(50, 2018), "-10 with 0");
}

TEST(Archive, KeepsThePassword) {
  DataFile file;
  ASSERT_TRUE(file->Encrypt("secret"));
  const FolderItem target = file.Folder.Child("Old.qmd");
  file->ArchiveAccounts(target, Date(2016, 3, 7), false);
  EXPECT_FALSE(Open(target));
  EXPECT_TRUE(Open(target, "secret"));
}

TEST(Archive, AFailureLeavesTheOpenFileAndAnOlderArchive) {
  DataFile file;
  Errors errors;
  const FolderItem target = file.Folder.Child("Old.qmd");
  file->ArchiveAccounts(target, Date(2016, 3, 1), false);
  const QString days = Days(*file);

  Preferences::BackupFolder = file.File.AbsolutePath();  // nothing can be kept there
  file->ArchiveAccounts(target, Date(2016, 3, 7), true);
  Preferences::BackupFolder.clear();
  EXPECT_EQ(errors.Take(), "Error copying database file");
  EXPECT_EQ(Days(*file), days);
  EXPECT_EQ(Days(*Open(target)), "01");

  // Only the trimming of the open file deletes the first transaction, only that of the archive the last.
  file->SQLExecuteSafe("CREATE TRIGGER Refuse BEFORE DELETE ON Transactions WHEN OLD.ID = " +
                       QString::number(file.Pay) + " BEGIN SELECT RAISE(ABORT, 'refused'); END");
  file->ArchiveAccounts(target, Date(2016, 3, 7), true);
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Days(*file), days);
  EXPECT_EQ(Days(*Open(target)), "01 02 05 07");

  file->SQLExecuteSafe("CREATE TRIGGER Refuse2 BEFORE DELETE ON Reminders BEGIN SELECT RAISE(ABORT, 'refused'); END");
  file.Add("Reminders", {{"Description", "Rent"}});
  size_t filesMeanwhile = 0;  // a kill would leave them
  App().ErrorHandler = [&](const QString& message, int64_t, const QString&) {
    errors.Messages.append(message);
    filesMeanwhile = file.Folder.Children().size();
  };
  file->ArchiveAccounts(target, Date(2016, 3, 9), true);
  EXPECT_EQ(filesMeanwhile, 2u);
  file->ArchiveAccounts(file.Folder.Child("none").Child("Old.qmd"), Date(2016, 3, 9), true);
  EXPECT_EQ(errors.Messages.size(), 3);
  EXPECT_EQ(errors.Messages.last(), "Error copying database file");
  EXPECT_EQ(Days(*Open(target)), "01 02 05 07");
  EXPECT_EQ(Days(*file), days);
  EXPECT_EQ(file.Folder.Children().size(), 2u);
}
