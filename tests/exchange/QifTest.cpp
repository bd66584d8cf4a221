// The files of banks and other programs, through the assistant as the user does.
#include "support/QifTest.h"
#include "support/Errors.h"
#include "support/FullDisk.h"

#include <QFileDialog>
#include <QLineEdit>

// Feeds QIF text to the import window and compares what the database holds afterwards, for files
// of banks and other programs and for broken ones. The usual path is Write, which puts the bytes
// into a file, then Import, which takes that file through the assistant with the options given.
// Results are read back as texts or as counts and balances. Several tests on transfers import the
// same records in one file and in several, because a second half can meet the first in the same
// file or already in the database.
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
  // The three texts tell of the same two transactions, so one set of expectations serves for all:
  // 1/31'16, 01/31/2016 and 1-31-16 are one day, and -1,234.50 and -1.234,50 one amount. The ü
  // comes as two bytes of UTF-8 in the first and third text and as the single byte FC in the
  // second.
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
  // The header of the records disagrees with the account, or the account has no type: cash records
  // for a bank account, card records for Visa without a T line, investments for a pension. The
  // account named last takes the records, and Plan pays 5 times 2, which is 10.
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

TEST_F(Qif, FilesOfOtherProgramsComeInToTheCent) {
  const QByteArray bank = "!Type:Bank\n", savings = "!Account\nNSavings\nTBank\n^\n",
                   checking = "!Account\nNChecking\nTBank\n^\n", broker = "!Account\nNBroker\nTInvst\n^\n!Type:Invst\n";
  // In an entry the figure behind the category is 1 where the record carries CX, kept apart for
  // both halves of a transfer, and "of" gives the total of a split. Where both halves lie in
  // splits, the split read later comes apart: Checking gets -4 and -5 as entries of their own,
  // while Savings keeps 2 and 5 of 7. A short sale of 5 at 2 with a fee of 1 brings 9, and a price
  // of 10 1/2 is read as 10.5, so that 4 shares cost 42.
  const struct {
    const char* Name;
    std::vector<QByteArray> Files;
    QString Account;  // of files that name none
    QStringList Entries;
    bool FromBank = false;
  } cases[] = {
      {"a file for each account, which it names",
       {savings + bank + "D1/31/16\nT500.00\nCX\nL[Checking]\n^\n",
        checking + bank + "D1/31/16\nT-500.00\nL[Savings]\n^\n"},
       "",
       {"Checking 1234 2016-01-31 -500 [Savings] 0", "Savings 2016-01-31 500 [Checking 1234] 1"},
       true},
      {"an opening balance names the file's own account",
       {bank + "D1/31/16\nT5.00\nPOpening Balance\nL[My Giro]\n^\n"},
       "Savings",
       {"Savings 2016-01-31 5 0 Opening Balance"}},
      {"shares don't become money",
       {bank + "D1/31/16\nT5.00\n^\n!Type:Invst\n!Option:MDY\nD1/31/16\nNBuy\nYACME\nI2\nQ5\nT10.00\n^\n"},
       "Savings",
       {"Savings 2016-01-31 5 0"}},
      {"money comes to an investment account",
       {bank + "D1/31/16\nT5.00\n^\n!Type:Invst\nD1/31/16\nNBuy\nYACME\nI10 1/2\nQ4\nT42.00\n^\n"},
       "Broker",
       {"Broker 2016-01-31 -42 0 4 ACME for 10.5 fee 0", "Broker 2016-01-31 5 0"}},
      {"a list of accounts with digits in it",
       {"!Account\nNSavings\nDsince 1/1998\nTBank\n^\nNBroker\nD1/1998\nTInvst\n^\n" + bank + "D1/31/16\nT5.00\n^\n"},
       "Savings",
       {"Savings 2016-01-31 5 0"}},
      {"unknown headers and switches",
       {savings +
        "!Option:AutoSwitch\n!Type:Giro\n!Clear:AutoSwitch\nD1/31/16\nT5.00\n^\n!Option:MDY\nD2/1/16\nT6.00\n"},
       "",
       {"Savings 2016-01-31 5 0", "Savings 2016-02-01 6 0"}},
      {"sold short, and the interest for it",
       {broker +
        "D1/31/16\nNShtSellX\nYACME\nI2\nQ5\nO1\nT9.00\nL[Savings]\n^\nD2/1/16\nNMargIntX\nT3.00\nL[Savings]\n^\n"},
       "",
       {"Broker 2016-01-31 -9 [Savings] 0 -5 ACME for 2 fee 1", "Broker 2016-02-01 3 [Savings] 0",
        "Savings 2016-01-31 9 [Broker] 0", "Savings 2016-02-01 -3 [Broker] 0"}},
      {"a split whose other account stands first",
       {savings + bank + "D1/31/16\nT230.00\nCX\nL[Checking]\n^\n" + checking + bank +
        "D1/31/16\nT-250.00\nSInterest\n$-20.00\nS[Savings]\n$-230.00\n^\n"},
       "",
       {"Checking 1234 2016-01-31 -20 Interest 0 of -250", "Checking 1234 2016-01-31 -230 [Savings] 0 of -250",
        "Savings 2016-01-31 230 [Checking 1234] 1"}},
      {"a transfer between two splits",
       {savings + bank + "D1/31/16\nT7.00\nSInterest\n$2.00\nS[Checking]\n$5.00\n^\n" + checking + bank +
        "D1/31/16\nCX\nT-9.00\nSInterest\n$-4.00\nS[Savings]\n$-5.00\n^\n"},
       "",
       {"Checking 1234 2016-01-31 -4 Interest 1", "Checking 1234 2016-01-31 -5 [Savings] 1",
        "Savings 2016-01-31 2 Interest 0 of 7", "Savings 2016-01-31 5 [Checking 1234] 0 of 7"}},
      {"whole amounts, and shares with decimals",
       {broker + "D1/31/16\nNBuy\nYACME\nI1,250\nQ1,200\nT1,500\n^\n"},
       "",
       {"Broker 2016-01-31 -1500 0 1.2 ACME for 1.25 fee 0"}},
  };
  for (const auto& [name, files, account, entries, fromBank] : cases) {
    SCOPED_TRACE(name);
    DeleteEverything();
    program.File.Add("Accounts", {{"Name", "Checking"}, {"LastFourDigits", "1234"}, {"Type", 0}});
    program.File.Add("Accounts", {{"Name", "Savings"}, {"Type", 0}});
    program.File.Add("Accounts", {{"Name", "Broker"}, {"Type", 6}});
    for (const QByteArray& text : files) Import(Write(text), {.FromBank = fromBank, .Account = account});
    EXPECT_EQ(Entries(*program.File).join('\n').toStdString(), entries.join('\n').toStdString());
    // Type 10 marks the categories, so this counts the three accounts added above. A bracketed
    // name such as [Checking] must find "Checking 1234", and the [My Giro] of an opening balance
    // must not become a fourth account.
    EXPECT_EQ(Count("Accounts WHERE Type <> 10"), 3);
  }
}

TEST_F(Qif, ABanksFileGoesToTheChosenAccountFromTheChosenDay) {
  // The filter finds its text inside the payee whatever the case of the letters: POS 12 CORNER MKT
  // becomes Green Grocer in Food:Groceries, and the category Whatever from the file gives way.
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
    // Both windows open during the click on OK further down, so their handlers have to be waiting
    // before it. The account is asked for first, then the order of the dates: 31.12.2015 rules out
    // the orders that begin with the month.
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
  // A ends at -1,339: 1250, 30 and 7 go out, 5 comes in from B's split, 50 pays for the shares and
  // 7 goes to the purse. B gets 1250 and 20 and gives 9, which makes 1,261. A transfer recorded
  // twice would shift the balances of both its accounts.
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
  // The six are the transfer of 1250, the split of 30, the card, B's split of 9, the shares and
  // the purse; the stock split adds no row.
  EXPECT_EQ(Count("Transactions"), 6);
}

TEST_F(Qif, ATransferInTheFilesOfBothItsAccountsIsRecordedOnce) {
  const auto balance = [&](int64_t account) { return program.File->GetAccountBalance(account); };
  const Currency checking = balance(program.File.Checking), savings = balance(program.File.Savings),
                 broker = balance(program.File.Broker), travel = balance(program.File.Travel);
  // The other halves come in later imports, so they have to be matched against transactions
  // already in the database. The first two transfers of 500 are alike in all their lines, so each
  // may be used up by one half in the next file; the third one there finds no partner left and is
  // added.
  Import(Write("!Type:Bank\nD1/31/16\nT-500.00\nL[Savings]\n^\nD1/31/16\nT-500.00\nL[Savings]\n^\n"
               "D2/1/16\nT90.00\nSSalary\n$100.00\nS[Savings]\n$-10.00\n^\nD2/2/16\nT-50.00\nL[Broker]\n^\n"
               "D2/3/16\nT-100.00\nL[Travel]\n^\n"),
         {.Account = "Checking 1234"});
  Import(Write("!Type:Bank\nD1/31/16\nT500.00\nL[Checking 1234]\n^\nD1/31/16\nT500.00\nL[Checking 1234]\n^\n"
               "D1/31/16\nT500.00\nL[Checking 1234]\n^\nD2/1/16\nT10.00\nL[Checking 1234]\n^\n"),
         {.Account = "Savings"});
  Import(Write("!Account\nNTravel\nTCash\n^\n!Type:Cash\nD2/3/16\nT78.50\nL[Checking]\n^\nD2/4/16\nT-40.00\nL[Checking]"
               "\n^\n!Account\nNChecking\nTBank\n^\n!Type:Bank\nD2/4/16\nT49.00\nL[Travel]\n^\n"),
         {});
  Import(Write("!Type:Invst\nD2/2/16\nNBuyX\nYACME\nI10\nQ5\nT50.00\nL[Checking 1234]\n^\n"), {.Account = "Broker"});
  // The third transfer of that day stood in one file only.
  EXPECT_EQ(balance(program.File.Checking), checking - 1000 - 500 + 90 - 50 - 100 + 49);
  EXPECT_EQ(balance(program.File.Travel), travel + 78.5 - 40) << "The banks had rates of their own";
  EXPECT_EQ(balance(program.File.Savings), savings + 1500 + 10);
  EXPECT_EQ(balance(program.File.Broker), broker);
  EXPECT_EQ(Register("Broker").last(), "2016-02-02 -50");
}

// Nobody tells what money an account has that comes with a file.
TEST_F(Qif, TransfersThatWereExchangedAreRecordedOnce) {
  const QByteArray giro =
      "!Account\nNGiro\nTBank\n^\n!Type:Bank\nD1/1/16\nT-100.00\nCR\nL[Reise]\n^\nD1/1/16\nT-10.00\nL[Reise]\n^\n"
      "D1/2/16\nT50.00\nL[Reise]\n^\nD1/3/16\nT-5.00\nL[Reise]\n^\n";
  const QByteArray travel =
      "!Account\nNReise\nTCash\n^\n!Type:Cash\nD1/1/16\nT7.90\nL[Giro]\n^\nD1/1/16\nT80.00\nL[Giro]\n^\n"
      "D1/2/16\nT-40.00\nL[Giro]\n^\nD1/3/16\nT5.00\nL[Giro]\n^\n";
  const auto addAccounts = [&](int64_t currency) {
    program.File.Add("Accounts", {{"Name", "Giro"}, {"InitialBalance", 0}, {"CurrencyID", program.File.Dollar}});
    program.File.Add("Accounts", {{"Name", "Reise"}, {"InitialBalance", 0}, {"CurrencyID", currency}});
    program.File->SQLExecuteSafe("UPDATE Accounts SET Type = 0");
  };
  // Without addAccounts the import opens Reise in dollars, and the two amounts of a transfer still
  // have to be paired. Giro ends at -100 - 10 + 50 - 5 = -65 and Reise at 7.90 + 80 - 40 + 5 =
  // 52.90, with four transactions for the eight records.
  for (const bool isKnown : {false, true})
    for (const std::vector<QByteArray>& files : {std::vector{giro + travel}, {giro, travel}, {travel, giro}}) {
      DeleteEverything();
      if (isKnown) addAccounts(program.File.Euro);
      for (const QByteArray& text : files) Import(Write(text), {});
      EXPECT_EQ(program.Rows().filter(QRegularExpression("Giro|Reise")),
                QStringList({"Giro $ -65.00", isKnown ? "Reise € 52.90" : "Reise $ 52.90"}));
      EXPECT_EQ(Count("Transactions"), 4);
    }
  // Between accounts that the user keeps in one currency, other amounts are other transfers.
  DeleteEverything();
  addAccounts(program.File.Dollar);
  Import(Write(giro + travel), {});
  // With dollars on both sides, -5 and 5 are still one transfer, but the six other records find no
  // equal amount and stand alone: 6 and 1 make 7.
  EXPECT_EQ(Count("Transactions"), 7);
}

TEST_F(Qif, TransfersOfOneDayStayApartWhereEachIsWrittenOnce) {
  const QByteArray giro =
      "!Account\nNGiro\nTBank\n^\n!Type:Bank\nD1/1/16\nT-100.00\nL[Reise]\n^\nD1/2/16\nT-20.00\nL[Reise]\n^\n"
      "D1/3/16\nT-3.00\nL[Reise]\n^\n";
  const QByteArray travel =
      "!Account\nNReise\nTCash\n^\n!Type:Cash\nD1/1/16\nT30.00\nL[Giro]\n^\nD1/4/16\nT4.00\nL[Giro]\n^\n"
      "D1/5/16\nT-50.00\nL[Giro]\n^\n";
  // January 1 is the one day with a record in both texts; the other four days have a record on one
  // side. So the 30 is a transfer of its own beside the 100, not its other half: Giro ends at -100
  // - 20 - 3 - 30 - 4 + 50 = -107, and Reise at the same with the sign turned.
  for (const std::vector<QByteArray>& files : {std::vector{giro + travel}, {giro, travel}, {travel, giro}}) {
    DeleteEverything();
    for (const QByteArray& text : files) Import(Write(text), {});
    EXPECT_EQ(program.Rows().filter(QRegularExpression("Giro|Reise")),
              QStringList({"Giro $ -107.00", "Reise $ 107.00"}));
    EXPECT_EQ(Count("Transactions"), 6);
  }
}

// Some programs write a split into the files of all its accounts, each time as that account sees it.
TEST_F(Qif, ASplitInTheFilesOfAllItsAccountsIsRecordedOnce) {
  // The pay of 3300 is one split seen from three sides: Fund gets 3300 - 2500 - 300 = 500, Giro
  // 3300 - 300 - 500 = 2500 and Savings 3300 - 2500 - 500 = 300.
  std::vector<QByteArray> files = {
      "!Account\nNFund\nTBank\n^\n!Type:Bank\nD1/29/16\nT500.00\nSPay\n$3300.00\nS[Giro]\n$-2500.00\n"
      "S[Savings]\n$-300.00\n^\n",
      "!Account\nNGiro\nTBank\n^\n!Type:Bank\nD1/29/16\nT2500.00\nSPay\n$3300.00\nS[Savings]\n$-300.00\n"
      "S[Fund]\n$-500.00\n^\nD1/29/16\nT-300.00\nL[Savings]\n^\n"
      "D1/30/16\nT-100.00\nSFood\n$-20.00\nS[Savings]\n$-80.00\n^\n"
      "D1/30/16\nT-100.00\nL[Savings]\n^\n",  // each as much as a transfer in the splits, but another one
      "!Account\nNSavings\nTBank\n^\n!Type:Bank\nD1/29/16\nT300.00\nSPay\n$3300.00\nS[Giro]\n$-2500.00\n"
      "S[Fund]\n$-500.00\n^\nD1/29/16\nT300.00\nL[Giro]\n^\nD1/30/16\nT80.00\nSFood\n$-20.00\nS[Giro]\n$100.00\n^\n"
      "D1/30/16\nT100.00\nL[Giro]\n^\n"};
  // The loop ends when next_permutation has passed the last sorted order, so the texts have to
  // start in ascending order, as Fund, Giro and Savings do, for all six orders to be tried.
  do {
    for (const std::vector<QByteArray>& each : {files, {files[0] + files[1] + files[2]}}) {
      DeleteEverything();
      for (const QByteArray& text : each) Import(Write(text), {});
      EXPECT_EQ(program.Rows().filter(QRegularExpression("Fund|Giro|Savings")),
                QStringList({"Fund $ 500.00", "Giro $ 2,000.00", "Savings $ 780.00"}));
      EXPECT_EQ(Entries(*program.File).filter(QRegularExpression(" 3300 Pay| -20 Food")).size(), 2);
      EXPECT_EQ(Count("Transactions"), 4);
    }
  } while (std::ranges::next_permutation(files).found);
}

TEST_F(Qif, WhatCannotBeReadWhollyChangesNothing) {
  const QByteArray good = "!Account\nNNew\nTBank\n^\n!Type:Bank\nD1/1/16\nT5.00\nPNew\nLNew\n^\n";
  const auto rows = [&] { return Count("Transactions") + Count("Accounts") + Count("Payees"); };
  const int64_t before = rows();
  Errors errors;
  // The good record in front must not stay when a later one fails; the message shows 40 of the 100
  // digits.
  Import(Write(good + "D1/2/16\nT" + QByteArray(100, '9') + "\n^\n"), {.DateOrder = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "The file has an amount that is too large: " + QString(40, u'9'));
  Import(Write("Date,Amount\n1/1/16,5.00\n"), {.Account = "Savings", .DateOrder = "message", .Comes = false});
  // The length is given because the bytes contain zeros, at which a C string would end.
  Import(Write(QByteArray("\x89PNG\r\n\0\0\0\rIHDR\n^\n", 17)), {.DateOrder = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "This is not a text file.");
  Import(program.File.Folder, {.DateOrder = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "Error opening QIF file.");
  Import(Write(good), {.DateOrder = "", .Comes = false});  // cancelled
  {
    // The block ends the life of the full disk, so that the imports after it can write again.
    const FullDisk disk(1000);
    Import(Write(good), {.Comes = false});
    EXPECT_FALSE(errors.Take().isEmpty());
  }
  EXPECT_EQ(rows(), before);

  Import(Write(good + "D1/2/16\nPNew"), {});  // it breaks off
  EXPECT_EQ(Register("New"), QStringList("2016-01-01 5 New New"));
  Import(Write(good), {});  // and the same again
  EXPECT_EQ(program.Rows().filter("New"), QStringList("New $ 10.00"));
}

TEST_F(Qif, ACategoryOfThousandsOfLevelsIsCutShort) {
  // Categories are rows of Accounts, so a path of 10,001 levels taken whole would add about as
  // many rows; fewer than 100 may come.
  const QByteArray path = QByteArray("a:").repeated(10000) + "end";
  const int64_t before = Count("Accounts");
  Import(Write("!Type:Bank\nD3/9/2016\nT-5.00\nPShop\nL" + path + "\n^\n"), {.Account = "Checking 1234"});
  EXPECT_LT(Count("Accounts") - before, 100);
}
