// Moving out by QIF, and in again.
#include "data/Balances.h"
#include "data/DataFile.h"
#include "data/Holdings.h"
#include "data/InvestmentActions.h"
#include "data/Recording.h"
#include "exchange/ExportQifWindow.h"
#include "support/FullDisk.h"
#include "support/QifTest.h"

#include <QFileDialog>
#include <QLineEdit>

namespace {

// Sends the open data file through the export window into the given QIF file, the first half of
// the round trips below. The handler for the file dialog has to be set up before the click on
// BrowseButton, because the dialog is modal and holds the click until it is answered. The window
// closes after a failed export too, as the last test shows, so this check alone does not prove
// that the file was written.
void Export(const FolderItem& file) {
  App().Dispatch("FileExportQIF");
  Drive::WhenDialog([&](QDialog& dialog) {
    dialog.findChild<QLineEdit*>("fileNameEdit")->setText(file.AbsolutePath());
    dialog.accept();
  });
  const Ref<Window> window = App().FrontWindow();
  Drive::Click(window.As<ExportQifWindow>()->BrowseButton);
  EXPECT_TRUE(window->IsClosed());
}

// What must be the same on both sides, as sorted texts.
QStringList Contents(Data::Database& database, const QStringList& entries) {
  // IDs are turned into names here, because deleting and importing gives accounts and securities
  // new rows, whose IDs need not agree with the old ones.
  Data::Names names(database);
  QStringList contents;
  for (const auto& [account, balance] : Data::GetAllAccountBalances(database))
    contents += "account " + names.GenerateAccountName(account, false) + ' ' + ToPlainText(balance);
  for (const auto& [security, holding] : Data::GetHoldings(database))
    contents += "holding " + names.GetInvestmentSymbol(security) + ' ' + ToPlainText(holding.Shares);
  database.ForEachSafe("SELECT ID FROM Accounts WHERE Type = 10", {}, [&](const Row& row) {
    contents += "category " + names.GenerateCategoryName(row.Integer(0)) +
                (names.IsCategoryExpense(row.Integer(0), 0, 0) ? " expense" : " income");
  });
  for (const QString& entry : entries)
    if (!entry.contains(" 1969-01-01 ")) contents += entry;
  contents.sort();
  return contents;
}

}  // namespace

TEST_F(Qif, WhatGoesOutComesInAgain) {
  using namespace Data::InvestmentAction;
  Data::Database& database = *program.File;
  // Every action from Buy to SharesOut is recorded twice, without and with another account, and
  // its number goes into day, quantity and amount so that a mix-up shows: action 3 falls on April
  // 4 with 103 shares and 13.1234.
  for (int64_t action = Buy; action <= SharesOut; ++action)
    for (const bool hasTransfer : {false, true}) {
      Data::Transaction transaction;
      transaction.AccountID = program.File.Broker;
      transaction.Day = Date(2016, 4, action + 1);
      transaction.IsInvestment = true;
      transaction.InvestmentAction = action;
      transaction.InvestmentID = program.File.Acme;
      transaction.CategoryID = hasTransfer ? program.File.Checking : 0;
      transaction.Quantity = 100 + action;
      transaction.Amount = 10.1234 + action;
      if (Data::TotalIsWithdrawal(action, hasTransfer)) transaction.Amount = -transaction.Amount;
      Data::AddTransaction(database, transaction);
    }
  program.File.Add("Transactions", {{"AccountID", program.File.Savings},
                                    {"CategoryID", program.File.Broker},
                                    {"TransactionDate", Date(2016, 4, 1)},
                                    {"Withdrawal", 500.0}});
  // A line with nothing but ^ ends a record in QIF, so this memo would cut its own record in two
  // if it were written as it stands.
  database.SQLExecuteSafe("UPDATE Transactions SET Memo = ? WHERE ID = ?", {"Two\n^\nlines", program.File.Dinner});

  const FolderItem demo = program.File.Folder.Child("Demo.qmd");
  FolderItem::ProgramFolder().Child("Tallywicke 2016 Resources").Child("Demo Database.qmd").CopyTo(demo);
  for (const QString& name : {QString(), demo.AbsolutePath()}) {
    if (!name.isEmpty()) {
      App().MainDatabase->Close();
      App().MainDatabase = Data::OpenDatabaseFile(name);
      program.File->SQLExecuteSafe("UPDATE Transactions SET Withdrawal = InvestmentDividend WHERE InvestmentAction = ?",
                                   {ReinvestDividend});  // typed, it has no total
    }
    // The line breaks of memos are not expected to survive: the three lines above must come back
    // as "Two ^ lines", so the expected side is changed in the same way.
    const QStringList before = Contents(*program.File, Entries(*program.File)).replaceInStrings("\n", " ");
    const FolderItem file = program.File.Folder.Child(name.isEmpty() ? "Household.qif" : "Demo.qif");
    Export(file);
    DeleteEverything();
    Import(file, {});
    EXPECT_EQ(Contents(*program.File, Entries(*program.File)).join('\n').toStdString(),
              before.join('\n').toStdString());
  }
}

// A typed reinvestment has no total of its own, and other programs write none for shares from another broker.
TEST_F(Qif, SharesThatNobodyPaidForKeepTheirWorth) {
  // Two shares at 12 are worth 24, though 25 and 1 are recorded here; after the round trip both
  // the dividend and the withdrawal must read 24.
  program.File.Add("Transactions", {{"AccountID", program.File.Broker},
                                    {"TransactionDate", Date(2016, 4, 1)},
                                    {"InvestmentTransaction", true},
                                    {"InvestmentAction", Data::InvestmentAction::ReinvestDividend},
                                    {"InvestmentID", program.File.Acme},
                                    {"InvestmentQuantity", 2},
                                    {"InvestmentPrice", 12},
                                    {"InvestmentDividend", 25},
                                    {"Withdrawal", 1}});
  const FolderItem file = program.File.Folder.Child("Household.qif");
  Export(file);
  DeleteEverything();
  Import(file, {});
  // This record has no T line, so its worth has to come from 1.5 shares at 3.35, which is 5.025
  // and rounds to 5.03.
  Import(Write("!Account\nNBroker\nTInvst\n^\n!Type:Invst\nD4/13/16\nNShrsIn\nYACME\nQ1.5\nI3.35\n^\n"), {});
  // Shares that go to another broker take no money there.
  Import(Write("!Account\nNOther Broker\nTInvst\n^\n!Account\nNBroker\nTInvst\n^\n!Type:Invst\n"
               "D4/14/16\nNShrsOut\nYACME\nQ1\nI12\nT12\nL[Other Broker]\n^\n"),
         {});
  const auto other = program.File->SQLSelectSafe("SELECT ID FROM Accounts WHERE Name = 'Other Broker'");
  EXPECT_EQ(program.File->GetAccountBalance(other->Field("ID").Integer()), Currency());
  QStringList rows;
  program.File->ForEachSafe(
      "SELECT InvestmentQuantity || ' ' || InvestmentPrice || ' ' || InvestmentDividend || ' ' || Withdrawal "
      "FROM Transactions WHERE InvestmentAction IN (3, 10) ORDER BY TransactionDate",
      {}, [&](const Row& row) { rows += row.Text(0); });
  EXPECT_EQ(rows, QStringList({"2.0 12.0 24.0 24.0", "1.5 3.35 0.0 5.03"}));
}

TEST_F(Qif, AnExportThatFailsOrIsRefusedLeavesTheOldFile) {
  const FolderItem file = Write("mine", "Export.qif");
  App().Dispatch("FileExportQIF");
  const auto window = App().FrontWindow().As<ExportQifWindow>();
  const auto replace = [&](const QString& answer) {
    Drive::WhenDialog([&](QDialog& dialog) {
      // The dialog is given the name without its ending, and the question about replacing shows
      // that .qif is added before the program looks for an existing file.
      dialog.findChild<QLineEdit*>("fileNameEdit")->setText(program.File.Folder.Child("Export").AbsolutePath());
      Drive::WhenMessage(answer);
      dialog.accept();
      // A refusal keeps the dialog open, so it has to be dismissed, or the click on BrowseButton
      // would not return.
      if (answer == "No") dialog.reject();
    });
    Drive::Click(window->BrowseButton);
    EXPECT_EQ(file.Length(), 4);
  };
  replace("No");
  EXPECT_FALSE(window->IsClosed());
  // The disk is limited only now, so that the export fails after the user has agreed to replace;
  // the four bytes of "mine" must still be there.
  const FullDisk disk(100);
  replace("Yes");
  EXPECT_TRUE(window->IsClosed());
  EXPECT_EQ(Drive::TakeErrors().size(), 1);
}
