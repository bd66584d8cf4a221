// Moving in and out by QIF, through the assistants as the user does.
#include "app/App.h"
#include "data/Balances.h"
#include "data/DataFile.h"
#include "data/Holdings.h"
#include "data/InvestmentActions.h"
#include "data/Recording.h"
#include "exchange/ExportQifWindow.h"
#include "exchange/ImportQifWindow.h"
#include "exchange/SelectAccountWindow.h"

#include "support/Errors.h"
#include "support/FullDisk.h"
#include "support/ImportTest.h"

#include <gtest/gtest.h>

#include <QFileDialog>
#include <QLineEdit>

namespace {

class Qif : public ImportTest {
 protected:
  // What the windows that may come up on the way are answered; none: they aren't expected.
  struct Answers {
    bool FromBank = false;
    QString Account{};  // of a file that names none
    QString DateOrder = "(mm/dd/yy)";
    bool Comes = true;  // else nothing does, and the assistant says so
  };
  static void Import(const FolderItem& file, const Answers& answers) {
    Drive::WhenModal<ImportQifWindow>([&](ImportQifWindow& window) {
      Drive::Type(file.AbsolutePath());
      Drive::Click(answers.FromBank ? window.BankRadio : window.PackageRadio);
      if (!answers.Account.isEmpty())
        Drive::WhenModal<SelectQifAccountWindow>([&](SelectQifAccountWindow& choice) {
          Drive::Choose(choice.AccountPopup, answers.Account);
          Drive::Click(choice.OKButton);
        });
      if (answers.DateOrder != "none") ChooseOrder(answers.DateOrder);
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
      EXPECT_EQ(window.StatusText->Text(), answers.Comes ? "Finished" : "Nothing was imported");
      Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
    });
    App().Dispatch("FileImportQIF");
  }
  static void Export(const FolderItem& file) {
    App().Dispatch("FileExportQIF");
    Drive::WhenDialog([&](QDialog& dialog) {
      dialog.findChild<QLineEdit*>("fileNameEdit")->setText(file.AbsolutePath());
      dialog.accept();
    });
    const Ref<Window> window = App().FrontWindow();
    Drive::Click(window.As<ExportQifWindow>()->BrowseButton);
    EXPECT_TRUE(window->IsClosed());
  }

  void DeleteEverything() {
    for (const char* table : {"Accounts", "Payees", "Transactions", "Splits", "Investments"})
      program.File->SQLExecuteSafe(QString("DELETE FROM ") + table);
    program.Window->RefreshWindowContents(true, true);
  }
};

// What must be the same on both sides, as sorted texts.
QStringList Contents(Data::Database& database) {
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
  std::map<QString, Currency> categories;
  std::set<QString> payees;
  Data::ForEachTransaction(database, {}, [&](const Data::Transaction& transaction) {
    payees.insert("payee " + names.GetPayeeName(transaction.PayeeID));
    for (const Data::Line& line : transaction.Lines)
      if (!line.IsTransfer) categories[names.GenerateCategoryName(line.CategoryID)] += line.Amount;
  });
  for (const QString& payee : payees) contents += payee;
  contents.sort();
  return contents;
}

}  // namespace

// Of the data file only rates have no place in the format, and of the investments the shares that were sold short.
TEST_F(Qif, WhatGoesOutComesInAgain) {
  using namespace Data::InvestmentAction;
  Data::Database& database = *program.File;
  database.SQLExecuteSafe("UPDATE Transactions SET Rate = NULL");
  for (int64_t action = Buy; action <= SharesOut; ++action)
    for (const bool hasTransfer : {false, true}) {
      Data::Transaction transaction;
      transaction.AccountID = program.File.Broker;
      transaction.Day = Date(2016, 4, action + 1);
      transaction.IsInvestment = true;
      transaction.InvestmentAction = action;
      transaction.InvestmentID = program.File.Acme;
      transaction.CategoryID = hasTransfer ? program.File.Checking : 0;
      transaction.Quantity = action == ShortSell || action == CoverShort ? 0 : 100 + action;
      transaction.Amount = 10.1234 + action;
      if (Data::TotalIsWithdrawal(action, hasTransfer)) transaction.Amount = -transaction.Amount;
      Data::AddTransaction(database, transaction);
    }
  program.File.Add("Transactions", {{"AccountID", program.File.Savings},
                                    {"CategoryID", program.File.Broker},
                                    {"TransactionDate", Date(2016, 4, 1)},
                                    {"Withdrawal", 500.0}});
  database.SQLExecuteSafe("UPDATE Transactions SET Memo = ? WHERE ID = ?", {"Two\n^\nlines", program.File.Dinner});

  const FolderItem demo = program.File.Folder.Child("Demo.qmd");
  FolderItem::ProgramFolder().Child("Tallywicke 2016 Resources").Child("Demo Database.qmd").CopyTo(demo);
  for (const QString& name : {QString(), demo.AbsolutePath()}) {
    if (!name.isEmpty()) {
      App().MainDatabase->Close();
      App().MainDatabase = Data::OpenDatabaseFile(name);
      program.File->SQLExecuteSafe("UPDATE Transactions SET Rate = NULL");
    }
    const QStringList before = Contents(*program.File);
    const FolderItem file = program.File.Folder.Child(name.isEmpty() ? "Household.qif" : "Demo.qif");
    Export(file);
    DeleteEverything();
    Import(file, {});
    EXPECT_EQ(Contents(*program.File).join('\n').toStdString(), before.join('\n').toStdString());
  }
}

TEST_F(Qif, FilesAreReadAsOtherProgramsWriteThem) {
  // Sections in any order, unknown codes, every line end, no line end behind the last record
  const QByteArray files[] = {
      "!Option:AutoSwitch\n!Account\nNGiro\nTBank\n^\n!Type:Bank\nD1/"
      "31'16\nT-1,234.50\nPM\xC3\xBCller\nLHaus:Miete\nX9\n^\n"
      "!Account\nNKarte\nTCCard\n^\n!Type:CCard\nD 2/ 1/16\nT-5.00\nPBar\nSFood\nEDinner "
      "2016\n$-3.00\nSHaus:Miete\n$-2.00\n^",
      "!account\r\nNGiro\r\ntbank\r\n^\r\n!type:bank\r\nd01/31/2016\r\nt-1.234,50\r\npM\xFCller\r\nlHaus:Miete\r\n^\r\n"
      "!Account\r\nNKarte\r\nTCCard\r\n^\r\n!Type:CCard\r\nD02/01/2016\r\nT-5,00\r\nPBar\r\nSFood\r\nEDinner 2016\r\n"
      "$-3,00\r\nSHaus:Miete\r\n$-2,00\r\n^\r\n!Type:Cat\r\nNFood\r\nE\r\n^\r\n",
      "\xEF\xBB\xBF!Account\rNGiro\rTBank\r^\r!Type:Bank\rD1-31-16\rT$-1,234.50\rPM\xC3\xBCller\rLHaus:Miete\r^\r"
      "!Account\rNKarte\rTCCard\r^\r!Type:CCard\rD2-1-16\rT-5\rPBar\rSFood\rEDinner "
      "2016\r$-3.00\rSHaus:Miete\r$-2.00\r^\r",
  };
  for (const QByteArray& text : files) {
    DeleteEverything();
    Import(Write(text), {});
    EXPECT_EQ(Register("Giro"), QStringList("2016-01-31 -1234.5 Müller Haus:Miete"));
    EXPECT_EQ(Register("Karte"), QStringList("2016-02-01 -5 Bar -3 Food Dinner 2016 -2 Haus:Miete"));
    EXPECT_EQ(program.Rows().filter("Giro"), QStringList("Giro $ -1,234.50"));
  }
}

TEST_F(Qif, TransactionsComeInWhateverTypeTheirAccountHas) {
  DeleteEverything();
  Import(Write("!Account\nNPlan\nTPension\n^\nNGiro\nTBank\n^\n"
               "!Account\nNGiro\nTBank\n^\n!Type:Cash\nD1/31/16\nT5.00\n^\n"
               "!Account\nNVisa\n^\n!Type:CCard\nD1/31/16\nT-6.00\n^\n"
               "!Account\nNPlan\nTPension\n^\n!Type:Invst\nD1/31/16\nNBuy\nYACME\nI2\nQ5\nT10.00\n^\n"),
         {});
  EXPECT_EQ(program.Rows().filter(QRegularExpression("Giro|Visa|Plan|Investments")),
            QStringList({"Giro $ 5.00", "Visa $ -6.00", "Investments $ -10.00", "Plan $ -10.00"}));
  Import(Write("!Type:Bank\nD1/31/16\nT7.00\n^\n!Account\nNGiro\nTBank\n^\n"), {.Account = "Giro"});
  EXPECT_EQ(program.Rows().filter("Giro"), QStringList("Giro $ 12.00"));
}

TEST_F(Qif, ABanksFileGoesToTheChosenAccountFromTheChosenDay) {
  program.File.Add(
      "ImportFilters",
      {{"SearchText", "corner mkt"}, {"PayeeID", program.File.Grocer}, {"CategoryID", program.File.Groceries}});
  const FolderItem file = Write(
      "!Type:Cat\nNOther\n^\n!Type:Bank\nD01.02.2016\nT-12.50\nPPOS 12 CORNER MKT\nLWhatever\n^\n"
      "D02.02.2016\nT-50.00\nPTransfer\nL[Savings]\n^\nD31.12.2015\nT1.00\nPToo early\n^\n");
  Drive::WhenModal<ImportQifWindow>([&](ImportQifWindow& window) {
    Drive::WhenMessage("OK");
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    EXPECT_EQ(Drive::LastMessage(), "Please specify the file you want to import.");
    Drive::WhenDialog([&](QDialog& dialog) {
      dialog.findChild<QLineEdit*>("fileNameEdit")->setText(file.AbsolutePath());
      dialog.accept();
    });
    Drive::Click(window.BrowseButton);
    Drive::WhenMessage("OK");
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    Drive::Click(window.BankRadio);
    Drive::WhenModal<SelectQifAccountWindow>([&](SelectQifAccountWindow& choice) {
      Drive::Choose(choice.AccountPopup, "Visa");
      EXPECT_FALSE(choice.CustomDateControl1->Enabled());
      Drive::Click(choice.DateCheck);
      choice.CustomDateControl1->SetDateValue(Date(2016, 2, 1));
      Drive::Click(choice.OKButton);
    });
    Drive::WhenModal<WebImportDateWindow>([](WebImportDateWindow& dates) {
      EXPECT_EQ(dates.DatePopup->ListCount(), 4);
      EXPECT_EQ(dates.AccountText->Text(), "Account:  Visa");
      EXPECT_EQ(dates.DatePopup->ListIndex(), 1);  // the only order in which each date is one
      Drive::Click(dates.OKButton);
    });
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
  });
  App().Dispatch("FileImportQIF");
  EXPECT_EQ(Register("Visa").mid(1),
            QStringList({"2016-02-01 -12.5 Green Grocer Food:Groceries", "2016-02-02 -50 Transfer Savings"}));
  EXPECT_EQ(program.File->GetAccountBalance(program.File.Savings), Currency(5370));
}

TEST_F(Qif, ATransferIsRecordedOnceWhereverItsHalvesStand) {
  DeleteEverything();
  Import(Write("!Account\nNA\nTBank\n^\n!Type:Bank\nD1/1/16\nT-1250\nL[B]\n^\nD1/2/"
               "16\nT-30.00\nSFood\n$-10.00\nS[B]\n$-20.00\n^\n"
               "D1/3/16\nT-7.00\nL[Card:Gold]\n^\nD1/4/16\nT5.00\nL[B]\n^\n"
               "!Account\nNB\nTBank\n^\n!Type:Bank\nD1/1/16\nT1,250.00\nL[A]\n^\nD1/2/16\nT20.00\nL[A]\n^\nD1/4/"
               "16\nT-9.00\nSFood\n$-4.00\nS[A]\n$-5.00\n^\n"
               "!Account\nNBroker\nTInvst\n^\n!Type:Invst\nD1/5/16\nNBuyX\nYACME\nI10\nQ5\nT50.00\nL[A]\n^\nD1/6/"
               "16\nNStkSplit\nYACME\nQ2\n^\n"
               // As much on the same day as went to the card, but to another account
               "!Account\nNPurse\nTCash\n^\n!Type:Cash\nD1/3/16\nT7.00\nL[A]\n^\n"),
         {});
  EXPECT_EQ(program.Rows().filter("A $"), QStringList("A $ -1,339.00"));
  EXPECT_EQ(program.Rows().filter("B $"), QStringList("B $ 1,261.00"));
  EXPECT_EQ(program.Rows().filter("Card:Gold"), QStringList("Card:Gold $ 7.00"));
  EXPECT_EQ(program.Rows().filter("Purse"), QStringList("Purse $ 7.00"));
  EXPECT_EQ(Count("Transactions"), 7);
}

TEST_F(Qif, ATransferInTheFilesOfBothItsAccountsIsRecordedOnce) {
  const auto balance = [&](int64_t account) { return program.File->GetAccountBalance(account); };
  const Currency checking = balance(program.File.Checking), savings = balance(program.File.Savings),
                 broker = balance(program.File.Broker);
  Import(Write("!Type:Bank\nD1/31/16\nT-500.00\nL[Savings]\n^\nD1/31/16\nT-500.00\nL[Savings]\n^\n"
               "D2/1/16\nT90.00\nSSalary\n$100.00\nS[Savings]\n$-10.00\n^\nD2/2/16\nT-50.00\nL[Broker]\n^\n"),
         {.Account = "Checking 1234"});
  Import(Write("!Type:Bank\nD1/31/16\nT500.00\nL[Checking 1234]\n^\nD1/31/16\nT500.00\nL[Checking 1234]\n^\n"
               "D1/31/16\nT500.00\nL[Checking 1234]\n^\nD2/1/16\nT10.00\nL[Checking 1234]\n^\n"),
         {.Account = "Savings"});
  Import(Write("!Type:Invst\nD2/2/16\nNBuyX\nYACME\nI10\nQ5\nT50.00\nL[Checking 1234]\n^\n"), {.Account = "Broker"});
  // The third transfer of that day stood in one file only.
  EXPECT_EQ(balance(program.File.Checking), checking - 1000 - 500 + 90 - 50);
  EXPECT_EQ(balance(program.File.Savings), savings + 1500 + 10);
  EXPECT_EQ(balance(program.File.Broker), broker);
  EXPECT_EQ(Register("Broker").last(), "2016-02-02 -50");
}

TEST_F(Qif, WhatCannotBeReadWhollyChangesNothing) {
  const QByteArray good = "!Account\nNNew\nTBank\n^\n!Type:Bank\nD1/1/16\nT5.00\nPNew\nLNew\n^\n";
  const auto rows = [&] { return Count("Transactions") + Count("Accounts") + Count("Payees"); };
  const int64_t before = rows();
  Errors errors;
  Import(Write(good + "D1/2/16\nT99999999999999999999\n^\n"), {.DateOrder = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "The file has an amount that is too large: 99999999999999999999");
  Import(Write(QByteArray("\x89PNG\r\n\0\0\0\rIHDR\n^\n", 17)), {.DateOrder = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "This is not a QIF file.");
  Import(program.File.Folder, {.DateOrder = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "Error opening QIF file.");
  Import(Write(good), {.DateOrder = "", .Comes = false});  // cancelled
  {
    const FullDisk disk(1000);
    Import(Write(good), {.Comes = false});
    EXPECT_FALSE(errors.Take().isEmpty());
  }
  EXPECT_EQ(rows(), before);

  Import(Write(good + "D1/2/16\nT6.0"), {});  // it breaks off
  EXPECT_EQ(Register("New"), QStringList("2016-01-01 5 New New"));
  Import(Write(good), {});  // and the same again
  EXPECT_EQ(program.Rows().filter("New"), QStringList("New $ 10.00"));
}

TEST_F(Qif, ACategoryOfThousandsOfLevelsIsCutShort) {
  const QByteArray path = QByteArray("a:").repeated(10000) + "end";
  const int64_t before = Count("Accounts");
  Import(Write("!Type:Bank\nD3/9/2016\nT-5.00\nPShop\nL" + path + "\n^\n"), {.Account = "Checking 1234"});
  EXPECT_LT(Count("Accounts") - before, 100);
}

TEST_F(Qif, AnExportThatFailsOrIsRefusedLeavesTheOldFile) {
  const FolderItem file = Write("mine", "Export.qif");
  App().Dispatch("FileExportQIF");
  const auto window = App().FrontWindow().As<ExportQifWindow>();
  const auto replace = [&](const QString& answer) {
    Drive::WhenDialog([&](QDialog& dialog) {
      dialog.findChild<QLineEdit*>("fileNameEdit")->setText(program.File.Folder.Child("Export").AbsolutePath());
      Drive::WhenMessage(answer);
      dialog.accept();
      if (answer == "No") dialog.reject();
    });
    Drive::Click(window->BrowseButton);
    EXPECT_EQ(file.Length(), 4);
  };
  replace("No");
  EXPECT_FALSE(window->IsClosed());
  const FullDisk disk(100);
  replace("Yes");
  EXPECT_TRUE(window->IsClosed());
  EXPECT_EQ(Drive::TakeErrors().size(), 1);
}
