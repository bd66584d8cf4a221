// The tables of banks and other programs, read alone and through the assistant as the user does.
#include "controls/PopupRows.h"
#include "exchange/CsvFile.h"
#include "exchange/DuplicateTransactionsWindow.h"
#include "exchange/ImportCsvWindow.h"
#include "exchange/ImportedFile.h"
#include "exchange/PreviewCsvWindow.h"
#include "exchange/SelectAccountWindow.h"
#include "support/Errors.h"
#include "support/FullDisk.h"
#include "support/ImportTest.h"

#include <QFile>
#include <QStringEncoder>

using ImportExport::CsvFile;
using ImportExport::CsvFormat;

namespace {

// Takes files through the CSV assistant from the menu command to the closing of its window. A test
// says in Answers just what differs from a plain table in column order, and Import turns that into
// clicks and queued answers. What came in is then read from the register.
class Csv : public ImportTest {
 protected:
  // What the assistant is told; its columns count from 1, 0 ignores a field.
  struct Answers {
    bool FromBank = false;
    QString Delimiter = ",", StartingRow = "1";
    // Debit and Credit name the same column where one signed amount serves for both. They differ
    // where a table has a column for each.
    int64_t Date = 1, Number = 2, Debit = 3, Credit = 3, Payee = 4, Memo = 5, Category = 6;
    // The word in the number column that marks a credit. Left empty, the sign of the amount
    // decides.
    QString CreditMarker{};
    QString Account = "Visa";  // empty: cancelled; "none": it isn't asked for; "message": a message comes instead
    QString DateOrder = "(mm/dd/yy)";
    bool Comes = true;                        // else nothing does, and the assistant says so
    std::function<void()> Meanwhile = [] {};  // happens while it asks for the account
    bool LeavesOut = false;                   // a message tells what
  };
  // Fills in both pages of the assistant but doesn't start the import. The first OK has to come
  // before the column popups are set, as it turns from the file to the columns; the caller clicks
  // the second one.
  static void Answer(ImportCsvWindow& window, const FolderItem& file, const Answers& answers) {
    Drive::Type(file.AbsolutePath());
    Drive::Click(answers.FromBank ? window.BankRadio : window.PackageRadio);
    Drive::Choose(window.DelimiterPopup, answers.Delimiter);
    window.StartingRowCombo->SetText(answers.StartingRow);
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    window.DatePopup->SetListIndex(answers.Date);
    window.NumberPopup->SetListIndex(answers.Number);
    window.WithdrawalPopup->SetListIndex(answers.Debit);
    window.DepositPopup->SetListIndex(answers.Credit);
    window.PayeePopup->SetListIndex(answers.Payee);
    window.MemoPopup->SetListIndex(answers.Memo);
    window.CategoryPopup->SetListIndex(answers.Category);
    if (answers.CreditMarker.isEmpty()) return;
    Drive::Click(window.AmountCheck);
    // Typed without a click into the field, so ticking the box has to move the focus there.
    Drive::Type(answers.CreditMarker);
  }
  // The handlers run within the Dispatch at the end, so they can hold the file and the answers by
  // reference. Inside, whatever the final OK will bring up is queued first, in the order account,
  // date order, left-out rows; after that the status text tells whether anything came in.
  static void Import(const FolderItem& file, const Answers& answers) {
    Drive::WhenModal<ImportCsvWindow>([&](ImportCsvWindow& window) {
      Answer(window, file, answers);
      if (answers.Account == "message") {
        Drive::WhenMessage("OK");
      } else if (answers.Account != "none") {
        Drive::WhenModal<SelectCsvAccountWindow>([&](SelectCsvAccountWindow& choice) {
          // Runs after the assistant has accepted the columns and before an account is chosen. It
          // can therefore change the file under the assistant, or queue an answer for a window
          // that comes up later.
          answers.Meanwhile();
          if (answers.Account.isEmpty()) return Drive::Click(choice.CancelButton);
          Drive::Choose(choice.AccountPopup, answers.Account);
          Drive::Click(choice.OKButton);
        });
        // With the account cancelled, the date order isn't asked for, and a queued answer would be
        // left waiting.
        if (!answers.Account.isEmpty()) ChooseOrder(answers.DateOrder);
        if (answers.LeavesOut) Drive::WhenMessage("OK");
      }
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
      EXPECT_EQ(window.StatusText->Text(), answers.Comes ? "Finished" : "Nothing was imported");
      // The assistant stays open after an import, so it is closed here, whether or not anything
      // came in.
      Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
    });
    App().Dispatch("FileImportCSV");
  }
};

}  // namespace

TEST_F(Csv, RowsAreReadAsAnybodyWritesThem) {
  constexpr char unit = '|';
  // Date, number, amount, payee, memo
  const CsvFormat signedAmounts{.Columns = {1, 2, 3, 3, 4, 5, 6}}, twoColumns{.Columns = {1, 0, 2, 3, 4, 0, 0}};
  // Takes the format by value, so the shared ones keep their own delimiter, first row and marker.
  const auto with = [](CsvFormat format, char delimiter, int64_t startingRow = 1, const char* marker = "") {
    format.Delimiter = delimiter;
    format.StartingRow = startingRow;
    format.CreditMarker = marker;
    return format;
  };
  // Quotes only group: "Joe ""Ace"" Miller, Inc." gives Joe Ace Miller, Inc., and one that is
  // never closed ends with its field. A line end inside quotes becomes a blank. The starting row
  // counts empty lines as well: after an account line, an empty line and a heading, the table
  // starts at 4.
  const struct {
    const char* Name;
    QByteArray Text;
    CsvFormat Format;
    QStringList Rows;  // date|number|amount|payee|memo|category
  } cases[] = {
      {"quoted delimiters and doubled quotes",
       R"(1/5/2016,7,-25.00,"Joe ""Ace"" Miller, Inc.","a, b",Auto:Fuel)",
       signedAmounts,
       {"1/5/2016|7|-25|Joe Ace Miller, Inc.|a, b|Auto:Fuel"}},
      {"a lone quote",
       "1/5/2016,,-25,5\" pipe,x\n1/6/2016,,-1,\"open,x\n1/7/2016,,-2,\"Joe\",x",
       signedAmounts,
       {"1/5/2016||-25|5 pipe|x|", "1/6/2016||-1|open|x|", "1/7/2016||-2|Joe|x|"}},
      {"line ends inside quotes",
       "1/5/2016,,-25,\"Joe\r\nMiller\r\n\",\"\"\"a\"\"\nb\"\r\n1/6/2016,,1,\"Ann\",",
       signedAmounts,
       {"1/5/2016||-25|Joe Miller|a b|", "1/6/2016||1|Ann||"}},
      {"a heading that was taken along, empty rows, no last line end",
       "Date,No.,Amount\r\r  \r,,,,\r1/5/2016,,3,A,B\r",
       signedAmounts,
       {"1/5/2016||3|A|B|"}},
      {"rows above the first one",
       "Account 1/2/2016\n\nDate,No.,Amount\n1/5/2016,,3",
       with(signedAmounts, ',', 4),
       {"1/5/2016||3|||"}},
      {"a starting row behind the end", "1/5/2016,,3", with(signedAmounts, ',', 20160105), {}},
      {"nothing", "", signedAmounts, {}},
      {"one column for each sign, either full of zeros",
       "1/5/2016,25.00,0.00,A\n1/6/2016,0.00,100.00,B\n1/7/2016,-3,,C\n1/8/2016,4,5,D",
       twoColumns,
       {"1/5/2016||-25|A||", "1/6/2016||100|B||", "1/7/2016||-3|C||", "1/8/2016||-4|D||"}},
      {"a card's purchases without a sign, its payments with one, and a total",
       "1/5/2016,12.34,,A\n1/6/2016,-500.00,,Payment\n1/7/2016,7,,B\nBalance,-480.66,,\nPayments,-500.00,,",
       with({.Columns = {1, 0, 2, 0, 4, 0, 0}}, ','),
       {"1/5/2016||-12.34|A||", "1/6/2016||500|Payment||", "1/7/2016||-7|B||", "Balance||480.66|||",
        "Payments||500|||"}},
      {"a card with a column for payments, which have a sign",
       "1/5/2016,12.34,,A\n1/6/2016,,-500.00,Payment",
       twoColumns,
       {"1/5/2016||-12.34|A||", "1/6/2016||500|Payment||"}},
      {"an opening balance, and texts that a spreadsheet mustn't change",
       "1/1/2016,,,,Opening balance as of 1/1/2016,\n=\"1/5/2016\",=\"0012\",=\"-7.00\",=\"A\",,",
       signedAmounts,
       {"1/5/2016|0012|-7|A||"}},
      {"a void check", "1/5/2016,0013,,VOID", signedAmounts, {"1/5/2016|0013|0|VOID||"}},
      {"debits alone, most with a sign",
       "1/5/2016,-12.34,,A\n1/6/2016,-5,,B\n1/7/2016,7,,C",
       with({.Columns = {1, 0, 2, 0, 4, 0, 0}}, ','),
       {"1/5/2016||-12.34|A||", "1/6/2016||-5|B||", "1/7/2016||-7|C||"}},
      {"no signs, but a word",
       "1/5/2016,DEBIT,25.00,A\n1/6/2016,credit,3.00,B",
       with(signedAmounts, ',', 1, "Credit"),
       {"1/5/2016|DEBIT|-25|A||", "1/6/2016|credit|3|B||"}},
      {"decimal commas",
       "1.2.2016;;-1.234,56 EUR;M\xFCller\n2.2.2016;;1.500;B\xC3\xA4r",
       with(signedAmounts, ';'),
       {"1.2.2016||-1234.56|Müller||", "2.2.2016||1500|Bär||"}},
      {"tabs, with an empty first column", "\xEF\xBB\xBF\t1\t2.50\tA", with(signedAmounts, '\t'), {"|1|2.5|A||"}},
      {"blanks", "  1/5/2016 7 -2 A ", with(signedAmounts, ' '), {"1/5/2016|7|-2|A||"}},
      {"bars", "1/5/2016|7|25.00-|A", with(signedAmounts, '|'), {"1/5/2016|7|-25|A||"}},
  };
  // The expected signs follow from the whole table. With columns for each sign, 25.00 as a debit
  // gives -25 and a zero beside it is ignored; if both are filled (4 and 5), the debit wins with
  // -4. With a debit column alone, 12.34 next to a payment of -500.00 gives -12.34 and 500, but
  // where most amounts have a minus, -12.34 stays and 7 becomes -7.
  for (const auto& [name, text, format, rows] : cases) {
    QStringList read;
    CsvFile(TextInputStream::Open(Write(text)), format).ForEachRow([&](const CsvFile::Row& row) {
      // Amounts are written without needless zeros, so -25.00 is compared as -25, and "-1.234,56
      // EUR" as -1234.56.
      read += QStringList{row.Date, row.Number, ToPlainText(row.Amount), row.Payee, row.Memo, row.Category}.join(unit);
      return true;
    });
    EXPECT_EQ(read.join('\n').toStdString(), rows.join('\n').toStdString()) << name;
  }
}

TEST_F(Csv, ATableOfAnotherProgramKeepsItsCategories) {
  // In UTF-16, as some spreadsheets save it
  QStringEncoder encode(QStringEncoder::Utf16LE, QStringEncoder::Flag::WriteBom);
  const QByteArray text =
      encode(QString("Date,Type,Amount,Payee,Memo,Category\n01/31/16,Debit,\"1,250\",Green Grocer,x,food:groceries\n"
                     "02/01/16,Credit,20.50,New One,,Gifts:Family\n02/02/16,Debit,3,NEW ONE,,\n"));
  // The marker is found whatever its case: "Credit" makes 20.50 positive, and any other word
  // leaves the amount a debit. The type column serves as the number, so the word shows up in the
  // register too.
  Import(Write(text), {.CreditMarker = "credit"});
  // The first row is one that the account already has, so it is skipped here and in the tests
  // below. Names are matched without regard to case: "food:groceries" finds the existing category,
  // and "NEW ONE" the payee made by the row before.
  EXPECT_EQ(Register("Visa").mid(1),
            QStringList({"2016-01-31 -1250 Debit Green Grocer Food:Groceries x",
                         "2016-02-01 20.5 Credit New One Gifts:Family", "2016-02-02 -3 Debit New One"}));
  // -1250 + 20.50 - 3 makes -1232.50; the other -45.50 is what the account had before.
  EXPECT_EQ(program.Rows().filter("Visa"), QStringList("Visa $ -1,278.00"));  // the window shows it at once
}

TEST_F(Csv, OnlyWhatHasADateIsATransaction) {
  const QByteArray text =
      "Buchung;Betrag;Text\n28 Jan 2016;-1.500;Miete\nKontostand;2.265;\n;-1.500;Summe\nPage 1 of 1;1;\n"
      "Total as on 30 Apr 2016;-1.500;\n1,23,501.78;-1.500;Balance\n";
  Answers answers{.Delimiter = ";", .Number = 0, .Debit = 2, .Credit = 2, .Payee = 3, .Memo = 0, .Category = 0};
  Import(Write(text), answers);
  // A balance, a sum, a page number and a total have no date of their own, even where one stands
  // inside the text, as in "Total as on 30 Apr 2016".
  EXPECT_EQ(Register("Visa").mid(1), QStringList("2016-01-28 -1500 Miete"));
  answers.DateOrder = "today's date instead";
  Import(Write(text), answers);
  // With today's date for all, the six rows that have an amount come in, the heading doesn't: 1
  // from before, 1 from the first import and 6 make 8.
  EXPECT_EQ(Register("Visa").size(), 8);
}

TEST_F(Csv, RowsWhoseMonthIsUnknownAreNamed) {
  const QByteArray text = "28 Jan 2016,-1,Rent\n05 FEV 2016,-2,Boulanger\nTotal,-3,\n";
  // "05 FEV 2016" is built like a date but has no month that is known, so a message names it.
  // "Total" isn't like a date and is dropped without a word.
  Import(Write(text), {.Number = 0, .Debit = 2, .Credit = 2, .Payee = 3, .Memo = 0, .Category = 0, .LeavesOut = true});
  EXPECT_EQ(Drive::LastMessage(), "Rows with these dates were left out, since their month isn't known:\n\n05 FEV 2016");
  EXPECT_EQ(Register("Visa").mid(1), QStringList("2016-01-28 -1 Rent"));
}

TEST_F(Csv, ABankOfTheUsersCountryWritesItsCodePage) {
  // The default locale belongs to the whole process, so it is put back however the test ends.
  const auto restore = qScopeGuard([] { QLocale::setDefault(QLocale("en_US")); });
  // Bytes that aren't UTF-8 are read by the country's code page where the words suit it: the same
  // K?szegi byte gives ő under hu_HU and õ under en_US. Foreign words keep their western letters
  // even there, as KØBMAND does under pl_PL, and lines in UTF-8 can stand beside lines that
  // aren't.
  const struct {
    const char* Country;
    QByteArray Payees;
    QString Read;
  } cases[] = {{"pl_PL", "\xAF\x41\x42KA\nSP\xD3\xA3KA", "ŻABKA SPÓŁKA"},
               {"pl_PL", "SP\xD3\xA3KA", "SPÓŁKA"},
               {"pl_PL", "SPÓŁKA\nŻABKA", "SPÓŁKA ŻABKA"},
               {"pl_PL", "K\xD8\x42MAND\nCash \xA3\x32\x30", "KØBMAND Cash £20"},
               {"pl_PL", "ALIEXPRESS 淘宝\nPrezent 🎁", "ALIEXPRESS 淘宝 Prezent 🎁"},
               {"pl_PL", "SPÓŁKA\nŁÓDŹ\n\xAF\x41\x42KA", "SPÓŁKA ŁÓDŹ ŻABKA"},
               {"cs_CZ", "Pl\xE1\x9A\x9D", "Plášť"},
               {"cs_CZ", "P\xF8\xEDjem", "Příjem"},
               {"cs_CZ", "Caff\xE8 K\xF8\x62mand", "Caffè Købmand"},
               {"ro_RO", "Bucure\xBAti", "Bucureşti"},
               {"ro_RO", "N\xBA 5 Espa\xF1ol", "Nº 5 Español"},
               {"cs_CZ", "Dvo\xF8\xE1k\nTr\x9Ei\x9At\xEC", "Dvořák Tržiště"},
               {"hu_HU", "K\xF5szegi", "Kőszegi"},
               {"tr_TR", "\xDE\x65ker", "Şeker"},
               {"ru_RU", "\xCF\xFF\xF2\xB8\xF0\xEE\xF7\xEA\xE0", "Пятёрочка"},
               {"ru_RU", "M\xFCller", "Müller"},
               {"uk_UA", "\xD2\xB2\xCD\xB2", "ТІНІ"},
               {"ru_RU", "רב קו\nפז\nთბილისი", "רב קו פז თბილისი"},
               {"pl_PL", "عرب\nճաշ\nदिल्ली", "عرب ճաշ दिल्ली"},
               {"en_US", "K\xF5szegi", "Kõszegi"}};
  for (const auto& [country, payees, read] : cases) {
    // Set before the file is opened, since both opening and decoding may depend on the country.
    QLocale::setDefault(QLocale(QLatin1String(country)));
    const Ref<TextInputStream> stream = ImportExport::OpenText(Write(payees));
    QStringList lines;
    while (!stream->AtEnd()) lines += ImportExport::DecodeLine(stream->ReadLine());
    EXPECT_EQ(lines.join(' ').toStdString(), read.toStdString()) << country;
  }
}

TEST_F(Csv, ABanksTableGoesThroughTheImportFilters) {
  // The filter's text is found inside the bank's, whatever its case: "POS 12 CORNER MKT" becomes
  // the grocer, with the category of groceries.
  program.File.Add(
      "ImportFilters",
      {{"SearchText", "corner mkt"}, {"PayeeID", program.File.Grocer}, {"CategoryID", program.File.Groceries}});
  const FolderItem file = Write("01.01.2016;Early;-1,00;Early\n01.02.2016;POS 12 CORNER MKT;-12,50\n");
  Drive::WhenModal<ImportCsvWindow>([&](ImportCsvWindow& window) {
    Answer(window, file, {.FromBank = true, .Delimiter = ";", .Number = 0, .Payee = 2, .Memo = 0, .Category = 4});
    Drive::WhenModal<SelectCsvAccountWindow>([](SelectCsvAccountWindow& choice) {
      // This account isn't among those offered, so looking for it gives -1.
      EXPECT_EQ(UI::GetPopupRowFromText(*choice.AccountPopup, "Broker"), -1);
      Drive::Choose(choice.AccountPopup, "Travel");
      // Leaves out what is dated before February 1, 2016, which is the row of January 1.
      Drive::Click(choice.DateCheck);
      choice.CustomDateControl1->SetDateValue(Date(2016, 2, 1));
      Drive::Click(choice.OKButton);
    });
    Drive::WhenModal<WebImportDateWindow>([](WebImportDateWindow& dates) {
      EXPECT_EQ(dates.PayeeText->Text(), "Payee:  POS 12 CORNER MKT");  // the date that can be read in two ways
      EXPECT_EQ(dates.AccountText->Text(), "Account:  Travel");
      // The second choice reads the day first, so 01.02.2016 is February 1 and falls on the first
      // day that is let in.
      dates.DatePopup->SetListIndex(1);
      Drive::Click(dates.OKButton);
    });
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
  });
  App().Dispatch("FileImportCSV");
  EXPECT_EQ(Register("Travel"), QStringList("2016-02-01 -12.5 Green Grocer Food:Groceries"));
  // A row that is left out must not create its category either.
  EXPECT_EQ(Count("Accounts WHERE Name = 'Early'"), 0);
}

TEST_F(Csv, EveryLineOfABanksTableComesInOnce) {
  const Answers bank{.FromBank = true, .Number = 0, .Payee = 2, .Memo = 0, .Category = 0};
  // Two equal lines on one day are two purchases. Reading the file again must therefore count
  // them, not just look whether there is one like them.
  const QByteArray march = "3/1/2016,Ann,-10\n3/1/2016,Ann,-10\n3/1/2016,Bob,-10\n";
  QStringList expected{"2016-03-01 -10 Ann", "2016-03-01 -10 Ann", "2016-03-01 -10 Bob"};
  Import(Write(march), bank);
  EXPECT_EQ(Register("Visa").mid(1), expected);
  // The payee is another one by now, and no window asks about the fee of the next day.
  program.File.Add("ImportFilters", {{"SearchText", "Ann"}, {"PayeeID", program.File.Grocer}, {"CategoryID", -1}});
  Import(Write(march + "3/2/2016,Ann,-10\n"), bank);
  // The << adds to expected itself, so each later check includes the rows of those before.
  EXPECT_EQ(Register("Visa").mid(1), expected << "2016-03-02 -10 Green Grocer");

  // A check that the user wrote three weeks before, under a number without the bank's zeros.
  Answers checks{.FromBank = true, .Payee = 4, .Memo = 0, .Category = 0};
  const FolderItem april = Write("4/22/2016,0000106,-80,Rent\n");
  Import(april, checks);
  // Makes the check look like one entered by hand: April 1 is 21 days before the bank's date, and
  // 106 stands for 0000106. The amount and the number still have to identify it.
  program.File->SQLExecuteSafe(
      "UPDATE Transactions SET TransactionDate = '2016-04-01', Number = '106' WHERE Withdrawal = 80");
  checks.Comes = false;
  Import(april, checks);
  EXPECT_EQ(Register("Visa").mid(1), expected << "2016-04-01 -80 106 Rent");

  // Alone, the first line doesn't tell that the file is Czech.
  const auto restore = qScopeGuard([] { QLocale::setDefault(QLocale("en_US")); });
  QLocale::setDefault(QLocale("cs_CZ"));
  const QByteArray june = "6/1/2016,Brn\xECnec,-4\n";
  Answers czech = bank;
  // The second line is what shows the code page, so the first one's name is stored in its Czech
  // reading. Imported alone it may be read differently, and must still be known as the same line.
  Import(Write(june + "6/2/2016,Tr\x9Ei\x9At\xEC,-5\n"), czech);
  czech.Comes = false;
  Import(Write(june), czech);
  // 1 from before, 4 for March, 1 check and 2 for June.
  EXPECT_EQ(Register("Visa").size(), 8);

  // Two shops whose names have nothing but full-width letters: whether they are one is the user's to say.
  Answers asked = bank;
  // The handler is queued while the account is being asked for, since the window for duplicates
  // comes after that. Return there brings the new transaction in, so both shops end up in the
  // register.
  asked.Meanwhile = [] {
    Drive::WhenModal<DuplicateTransactionsWindow>([](DuplicateTransactionsWindow&) { Drive::Press(Qt::Key_Return); });
  };
  Import(Write("7/1/2016,ＡＢＣ,-4\n"), bank);
  Import(Write("7/1/2016,ＸＹＺ,-4\n"), asked);
  EXPECT_EQ(Register("Visa").mid(8), QStringList({"2016-07-01 -4 ＡＢＣ", "2016-07-01 -4 ＸＹＺ"}));
}

// Such lines end a table, and have another day and text once they are booked.
TEST_F(Csv, WhatWaitedAtTheBankIsOfferedOnceItIsBooked) {
  Answers bank{.FromBank = true, .Number = 0, .Payee = 2, .Memo = 0, .Category = 0};
  const QByteArray start = "3/1/2016,Ann,-10\n3/2/2016,Ann,-5\n3/3/2016,Ann,-6\n3/4/2016,Ann,-7\n";
  Import(Write(start + "3/4/2016,Pending: Shop,-20\n3/5/2016,Pending: Shop,-30\n"), bank);
  // The two waiting lines come back with later days and another payee but the same amounts, -20
  // and -30. The new waiting line of -30 is a purchase of its own.
  const QByteArray next = start + "3/7/2016,SHOP 17,-20\n3/8/2016,SHOP 17,-30\n3/9/2016,Pending: Shop,-30\n";
  bank.Meanwhile = [] {
    Drive::WhenModal<DuplicateTransactionsWindow>([](DuplicateTransactionsWindow& window) {
      // The booked lines are offered as possible duplicates; the one that is waiting now is not.
      EXPECT_EQ(window.TxList->ListCount(), 2);
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
      Drive::Click(window.OKButton);
    });
  };
  Import(Write(next), bank);
  // Both booked lines were confirmed as known, so they add nothing, and just the new waiting line
  // joins the register.
  QStringList once{"2016-03-04 -20 Pending: Shop", "2016-03-05 -30 Pending: Shop", "2016-03-09 -30 Pending: Shop"};
  EXPECT_EQ(Register("Visa").mid(5), once);
  // No answer is queued this time: what was confirmed once must not be asked about again, though
  // the register still has the earlier text.
  bank.Meanwhile = [] {};
  Import(Write(next + "3/10/2016,Ann,-30\n"), bank);
  EXPECT_EQ(Register("Visa").mid(5), once << "2016-03-10 -30 Ann");
}

TEST_F(Csv, ShortTablesOfACardCanHoldMorePaymentsThanPurchases) {
  // Only a debit column is named, so the meaning of a minus has to be worked out from the table.
  const Answers debits{.FromBank = true, .Number = 0, .Credit = 0, .Payee = 2, .Memo = 0, .Category = 0};
  // With two rows, both with a minus, they are taken for money that came in: -20 gives 20 and -100
  // gives 100.
  const QByteArray start = "3/1/2016,Refund,-20\n3/2/2016,Payment,-100\n";
  QStringList expected{"2016-03-01 20 Refund", "2016-03-02 100 Payment"};
  Import(Write(start), debits);
  EXPECT_EQ(Register("Visa").mid(1), expected);
  // Two amounts without a sign now stand against two with one, so 7 and 8 are the purchases. The
  // first two rows keep the sign they were stored with, and so are recognised.
  Import(Write(start + "3/3/2016,Ann,7\n3/4/2016,Ann,8\n"), debits);
  expected += {"2016-03-03 -7 Ann", "2016-03-04 -8 Ann"};
  EXPECT_EQ(Register("Visa").mid(1), expected);
  // Where a longer one has little else, the minus is that of purchases.
  Import(Write("4/1/2016,Bob,-1\n4/2/2016,Bob,-2\n4/3/2016,Bob,-3\n"), debits);
  EXPECT_EQ(Register("Visa").mid(5), QStringList({"2016-04-01 -1 Bob", "2016-04-02 -2 Bob", "2016-04-03 -3 Bob"}));
}

TEST_F(Csv, PurchasesWithASecondCardDidNotWait) {
  const Answers bank{.FromBank = true, .Number = 0, .Payee = 2, .Memo = 0, .Category = 0};
  const QByteArray first = "3/1/2016,Ann,-1\n3/2/2016,Ann,-2\n3/3/2016,Ann,-3\n3/4/2016,Ann,-4\n";
  Import(Write(first), bank);
  // Another card's purchases in the same account. They are missing from the next table of the
  // first card, just as waiting lines would be once they are booked.
  Import(Write("3/2/2016,Bob,-11\n3/3/2016,Bob,-12\n3/4/2016,Bob,-13\n3/5/2016,Bob,-5\n"), bank);
  // The last line has the amount of Bob's -5 two days before, yet it comes in without a question.
  Import(Write(first + "3/6/2016,Ann,-6\n3/7/2016,Ann,-5\n"), bank);  // and no window asks about Bob's
  // 1 from before, then 4, 4 and 2 new ones.
  EXPECT_EQ(Register("Visa").size(), 11);
}

TEST_F(Csv, TheAssistantTellsWhatIsWrongWithTheColumns) {
  // One row with six columns, which fits the preset choices, so each case below fails for just
  // what it changes.
  const FolderItem file = Write("1/5/2016,7,-25.00,A,B,C");
  // Columns are checked in a fixed order, and the first clash is the one reported: with Number and
  // Credit both on the date's column, the message is about the number. A credit marker is looked
  // for in the number column, so it can't be used when that is ignored, and a blank marker is
  // refused.
  const struct {
    Answers Columns;
    const char* Message;
  } cases[] = {
      {{.Date = 0}, "The date field cannot be set to 'Ignore'."},
      {{.Debit = 0, .Credit = 0}, "The amount fields cannot be set to 'Ignore'."},
      {{.Number = 1, .Credit = 1}, "The number field cannot be set to the same column as the date field."},
      {{.Credit = 2}, "The amount fields cannot be set to the same column as the number field."},
      {{.Credit = 7, .Memo = 7}, "The memo field cannot be set to the same column as the amount fields."},
      {{.Memo = 6}, "The category field cannot be set to the same column as the memo field."},
      {{.Number = 0, .CreditMarker = "Credit"},
       "The number field cannot be set to 'Ignore' with the options you have selected."},
      {{.CreditMarker = " "}, "The Number column field cannot be blank with the options you have selected."},
  };
  for (const auto& [columns, message] : cases) {
    Drive::WhenModal<ImportCsvWindow>([&](ImportCsvWindow& window) {
      // The choices of the case before were refused and cancelled, so the popups have to show
      // their presets again.
      EXPECT_EQ(window.DatePopup->Text() + window.CategoryPopup->Text(), "Column 1Column 6");  // nothing is remembered
      Answer(window, file, columns);
      Drive::WhenMessage("OK");
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
      EXPECT_EQ(Drive::LastMessage(), message);
      Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
    });
    App().Dispatch("FileImportCSV");
  }
  EXPECT_EQ(Register("Visa").size(), 1);
}

TEST_F(Csv, WhatCannotBeReadWhollyChangesNothing) {
  // Accounts and payees are counted too, since an import creates the ones it doesn't know; "New"
  // in the rows below would be both.
  const auto rows = [&] { return Count("Transactions") + Count("Accounts") + Count("Payees"); };
  const int64_t before = rows();
  const QByteArray good = "1/5/2016,7,-25.00,New,Memo,New\n";
  Errors errors;
  // The first row is fine, but the amount in the second doesn't fit. The file is refused as a
  // whole, before an account is asked for.
  Import(Write(good + "1/6/2016,8,DE89370400440532013000,New,,"), {.Account = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "The file has an amount that is too large: DE89370400440532013000");
  // This has an oversized number as well, but control characters are noticed first, so the message
  // is about the kind of file.
  Import(Write("\x1F\x8B\x08\x01\x02\x1A\x03,99999999999999999999"), {.Account = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "This is not a text file.");
  Import(program.File.Folder, {.Account = "none", .Comes = false});
  EXPECT_EQ(errors.Take(), "Error opening CSV file.");
  // None of these gives a usable row: one is empty, one is a web page, and one isn't split at all
  // by the comma. A message says so in place of the account question.
  for (const QByteArray& text : {QByteArray(), QByteArray("<html>\n<title>Sign in, please</title>\n"),
                                 QByteArray("1/5/2016;7;-25,00;the delimiter is another\n")}) {
    Import(Write(text), {.Account = "message", .Comes = false});
  }
  Import(Write(good), {.Account = "", .Comes = false});  // cancelled
  Import(Write(good), {.DateOrder = "", .Comes = false});
  const FolderItem file = Write(good);
  // The file was fine when its columns were accepted and is emptied before an account is chosen,
  // so what was seen earlier can't be relied on.
  Import(file, {.Comes = false, .Meanwhile = [&] { QFile::resize(file.AbsolutePath(), 0); }});
  {
    // The data can't be written in full, so whatever was already stored has to be taken back.
    const FullDisk disk(1000);
    Import(Write(good), {.Comes = false});
    // Take() also empties the list, so the last check sees just errors that nobody expected.
    EXPECT_FALSE(errors.Take().isEmpty());
  }
  EXPECT_EQ(rows(), before);
  EXPECT_EQ(errors.Take(), "");
}

TEST_F(Csv, TheStartingRowIsANumber) {
  Drive::WhenModal<ImportCsvWindow>([](ImportCsvWindow& window) {
    for (const auto& [typed, kept] :
         {std::pair("0", "1"), {"-2", "1"}, {"abc", "1"}, {"", "1"}, {"3", "3"}, {"25", "25"}, {"2.5", "2.5"}}) {
      // The entry is corrected when the focus leaves the box, so it has to be there first and then
      // move to the file name. Numbers below 1 and text that isn't a number become 1; "2.5" is
      // left as it was typed.
      window.StartingRowCombo->SetFocus();
      window.StartingRowCombo->SetText(typed);
      window.FilenameField->SetFocus();
      EXPECT_EQ(window.StartingRowCombo->Text(), kept) << typed;
    }
    Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
  });
  App().Dispatch("FileImportCSV");
}

TEST_F(Csv, ThePreviewShowsTheFileAsItStands) {
  const FolderItem file = Write("a,\"b\"\r\nM\xFCller\rend");
  Errors errors;
  Drive::WhenModal<ImportCsvWindow>([&](ImportCsvWindow& window) {
    // No file has been chosen yet, which brings a message; a file that isn't there is reported as
    // an error instead. Neither closes the assistant.
    Drive::WhenMessage("OK");
    Drive::Click(window.PushButton1);
    EXPECT_EQ(Drive::LastMessage(), "Please select a CSV file");
    window.FilenameField->SetText(file.AbsolutePath() + ".missing");
    Drive::Click(window.PushButton1);
    EXPECT_EQ(errors.Take(), "Error opening CSV file.");
    window.FilenameField->SetText(file.AbsolutePath());
    Drive::Click(window.PushButton1);
    const Ref<Window> preview = App().FrontWindow();
    // Quotes and commas stay, as nothing is split here. Both kinds of line end become \n, and the
    // single byte for ü is decoded as in an import.
    EXPECT_EQ(preview.As<PreviewCsvWindow>()->CsvField->Text(), "a,\"b\"\nMüller\nend");
    Drive::CloseByUser(*preview);
    Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
  });
  App().Dispatch("FileImportCSV");
}
