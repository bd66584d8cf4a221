// The portfolio and what is opened from it: the editor of a security and the stock split.
#include <gtest/gtest.h>

#include "investments/InvestmentManagerWindow.h"
#include "investments/InvestmentWindow.h"
#include "investments/StockSplitWindow.h"
#include "register/RegisterPage.h"
#include "support/Errors.h"
#include "support/Program.h"
#include "support/Quotes.h"
#include "transactions/Entry.h"

using Entry::Read;
using Entry::Rows;

namespace {

// A new fixture, and with it a new DataFile, is built for each test, so tests may change prices
// and entries freely. They prepare rows with the helpers, drive a window as a user would, and read
// the result from its list or from the table.
class Portfolio : public testing::Test {
 protected:
  // A fixed past day dates Acme's price of 52.5, so a price of another day has something to file:
  // 2016-03-11=52.5.
  void SetUp() override {
    file->SQLExecuteSafe("UPDATE Investments SET PriceDate = '2016-03-11 00:00:00' WHERE ID = ?", {file.Acme});
  }
  // The default locale belongs to the whole process; a test that switches it would otherwise
  // change how later tests read and show numbers.
  void TearDown() override { QLocale::setDefault(QLocale::system()); }

  // The extra columns go behind the defaults, so one may appear twice. The later value has to win:
  // HELD passes a price of 6 and is listed at 6.0000, not at 8.
  int64_t AddSecurity(const QString& symbol, const DataFile::Columns& more = {}) {
    DataFile::Columns row{{"Name", symbol + " Fund"}, {"Symbol", symbol}, {"CurrencyID", file.Dollar}, {"Price", 8}};
    row.insert(row.end(), more.begin(), more.end());
    return file.Add("Investments", row);
  }
  int64_t AddTransaction(int64_t security, int64_t action, double quantity, const QString& column, double amount,
                         const Variant& category = {}) {
    return file.Add("Transactions", {{"AccountID", file.Broker},
                                     {"TransactionDate", Date(2016, 4, 1)},
                                     {"InvestmentTransaction", true},
                                     {"InvestmentID", security},
                                     {"InvestmentAction", action},
                                     {"InvestmentQuantity", quantity},
                                     {column, amount},
                                     {"CategoryID", category}});
  }
  // Presses a button of the portfolio with the row of a security selected.
  static void Push(InvestmentManagerWindow& window, int64_t security, PushButton* button) {
    // Rows are found by the ID in the tag of column 1, since their order depends on what is
    // listed. Without a match the old selection stays and the button is pressed all the same.
    for (int64_t row = 0; row < window.InvestmentList->ListCount(); ++row)
      if (window.InvestmentList->CellTag(row, 1) == Variant(security)) window.InvestmentList->SetListIndex(row);
    Drive::Click(button);
  }
  static Ref<InvestmentManagerWindow> Show() {
    const auto window = Make<InvestmentManagerWindow>();
    window->Show();
    return window;
  }
  // A column that is null reads as a dash, so "8 - -" means neither a date nor a history.
  QString Security(int64_t id) { return Read(*file, "Investments", id, "Price, DATE(PriceDate), PriceHistory"); }

  DataFile file;
  const QString today = Date().SqlText();
};

}  // namespace

// HELD ends with 10 - 4 + 1200 - 200 + 1 + 1 - 1 = 1007 shares, worth 6042 at 6. Shares bought or
// taken in cost 50 + 1000, those sold or given out brought 30 + 100, so 920 is still invested and
// the gain is 5122. The dividend and its reinvestment, 7 each, add nothing between them.
TEST_F(Portfolio, TellsWhatIsHeldAndWhatItGained) {
  using namespace Data::InvestmentAction;
  const int64_t held = AddSecurity("HELD", {{"Price", 6}}), shorted = AddSecurity("LENT");
  AddTransaction(held, Buy, 10, "Withdrawal", 50);
  AddTransaction(held, Sell, 4, "Deposit", 30);
  AddTransaction(held, Dividend, 0, "Deposit", 7);
  AddTransaction(held, SharesIn, 1200, "Deposit", 1000, file.Checking);  // another account pays
  AddTransaction(held, SharesOut, 200, "Withdrawal", 100, file.Checking);
  AddTransaction(held, ReinvestDividend, 1, "Withdrawal", 7);                       // nobody's cash
  // Three thirds make up the one share sold next, although 1/3 has no exact binary form; the
  // quantity must still show as 1007.0000.
  for (int i = 0; i < 3; ++i) AddTransaction(held, Buy, 1.0 / 3, "Withdrawal", 0);  // after an uneven split
  AddTransaction(held, Sell, 1, "Deposit", 0);
  // Five sold short less two bought back leaves -3 shares, worth -24 at 8. With 50 - 15 = 35 in
  // cash, the gain is 11.
  AddTransaction(shorted, ShortSell, 5, "Deposit", 50);
  AddTransaction(shorted, CoverShort, 2, "Withdrawal", 15);
  AddSecurity("idle");

  const auto window = Show();
  const QStringList traded = {"ACME Acme Inc 52.5000 10.0000 525.0000 20.0000",
                              "HELD HELD Fund 6.0000 1007.0000 6042.0000 5122.0000",
                              "LENT LENT Fund 8.0000 -3.0000 -24.0000 11.0000"};
  EXPECT_EQ(Drive::Rows(*window->InvestmentList), traded);
  // A security without transactions appears only in the entire list. The lower-case idle stands
  // between HELD and LENT, so sorting has to ignore case.
  Drive::Choose(window->ShowPopup, "Entire List");
  EXPECT_EQ(Drive::Rows(*window->InvestmentList).size(), 4);
  EXPECT_EQ(Drive::Rows(*window->InvestmentList)[2], "idle idle Fund 8.0000 0.0000 0.0000 0.0000");
  window->Close();
}

TEST_F(Portfolio, ADownloadFilesThePriceOfAnotherDay) {
  // XYZ is asked for but gets no quote, NEW has a price without a date, and OTHER has a quote but
  // is not selected.
  const int64_t unknown = AddSecurity("XYZ", {{"PriceDate", Date(2016, 1, 4)}});
  const int64_t undated = AddSecurity("NEW", {{"PriceHistory", "2015-12-31=7,5"}});
  const int64_t other = AddSecurity("OTHER");
  file->SQLExecuteSafe("UPDATE Investments SET PriceHistory = '2016-01-04=50' WHERE ID = ?", {file.Acme});
  const auto window = Show();
  Drive::Choose(window->ShowPopup, "Entire List");
  const auto download = [&](const Quotes::Numbers& numbers) {
    const Quotes quotes(numbers);
    for (int64_t row = 0; row < window->InvestmentList->ListCount(); ++row)
      window->InvestmentList->SetSelected(row, window->InvestmentList->CellTag(row, 1) != Variant(other));
    Drive::Click(window->DownloadButton);
  };
  download({{"ACME", "53.123456"}, {"NEW", "9"}, {"OTHER", "1"}});
  // The new price is rounded to four places and the old one is added behind the existing history.
  // NEW, on the next line, had no date to file its 8 under, so its history stays as it was.
  EXPECT_EQ(Security(file.Acme), "53.1235 " + today + " 2016-01-04=50;2016-03-11=52.5;");
  EXPECT_EQ(Security(undated), "9 " + today + " 2015-12-31=7,5");
  EXPECT_EQ(Security(unknown), "8 2016-01-04 -");
  EXPECT_EQ(Security(other), "8 - -");

  // The price on file is already today's, so 54 replaces it and 53.1235 must not turn up in the
  // history.
  download({{"ACME", "54"}});  // again on the same day
  EXPECT_EQ(Security(file.Acme), "54 " + today + " 2016-01-04=50;2016-03-11=52.5;");
  window->Close();
}

TEST_F(Portfolio, ABadAnswerChangesNoPrice) {
  const auto window = Show();
  const QStringList before = Rows(*file, "Investments");
  // These lack a price, give one that is zero, negative, not finite or far too large, have text
  // behind the number, name another symbol, or are no quote at all. Comparing whole rows also
  // catches a changed date or history.
  for (const QByteArray answer : {"", "\"ACME\"", "\"ACME\",", "\"ACME\",N/A,N/A", "\"ACME\",0", "\"ACME\",-5",
                                  "\"ACME\",nan", "\"ACME\",inf", "\"ACME\",1e300", "\"ACME\",5'; DROP TABLE Accounts",
                                  "\"ACMEX\",5", "<html>Please log in, 404, sorry</html>"}) {
    const Quotes quotes([&](const QByteArray&) { return HttpServer::Page(answer); });
    Push(*window, file.Acme, window->DownloadButton);
    EXPECT_EQ(Rows(*file, "Investments"), before) << answer.constData();
  }
  Push(*window, file.Acme, window->DownloadButton);  // nobody answers
  EXPECT_EQ(Rows(*file, "Investments"), before);
  window->Close();
}

TEST_F(Portfolio, ASilentServiceIsGivenUpAndWhatWasNotAskedIsTold) {
  for (const char* symbol : {"BBB", "CCC", "DDD", "EEE"}) AddSecurity(symbol);
  const auto window = Show();
  Drive::Choose(window->ShowPopup, "Entire List");
  for (int64_t row = 0; row < 5; ++row) window->InvestmentList->SetSelected(row, true);
  // Only BBB gets a page. ACME, CCC and DDD stay unanswered, after which the window gives up, so
  // EEE alone is listed as not asked and keeps its price of 8.
  const HttpServer service([](const QByteArray& path) { return path.contains("BBB") ? HttpServer::Page("BBB,9") : ""; },
                           false);
  qputenv("TALLYWICKE_QUOTES_HOST", service.Host().toLatin1());
  Drive::WhenMessage("OK");
  Drive::Click(window->DownloadButton);
  // The environment outlasts the test, so later downloads must not be sent to a service that ends
  // here.
  qputenv("TALLYWICKE_QUOTES_HOST", "127.0.0.1:9");
  EXPECT_TRUE(Drive::LastMessage().endsWith(": EEE.")) << Drive::LastMessage().toStdString();
  const auto price = [&](const char* symbol) {
    return Read(*file, "Investments", file->GetInvestmentIdFromSymbol(symbol), "Price");
  };
  EXPECT_EQ(price("BBB"), "9") << "one silence keeps no other back";
  EXPECT_EQ(price("EEE"), "8");
  window->Close();
}

TEST_F(Portfolio, ASecurityInUseKeepsAllThatWereToGo) {
  // AAA sorts before ACME and ZZZ after it. Deleting row by row up to the one in use would already
  // have removed AAA.
  const int64_t first = AddSecurity("AAA"), last = AddSecurity("ZZZ");
  AddTransaction(file.Acme, 11, 10, "Deposit", 600);  // all of them
  const auto window = Show();
  Drive::Choose(window->ShowPopup, "Entire List");
  const auto select = [&](bool all) {
    for (int64_t row = 0; row < 3; ++row)
      window->InvestmentList->SetSelected(row, all || window->InvestmentList->Cell(row, 0) != "ACME");
  };
  select(true);
  // The first answer confirms the deletion, the second closes the refusal; both are queued before
  // the click that brings the messages up.
  Drive::WhenMessage("Yes");
  Drive::WhenMessage("OK");
  Drive::Click(window->DeleteButton);
  EXPECT_TRUE(Drive::LastMessage().startsWith("The investment 'Acme Inc' is in use and cannot be deleted."));
  EXPECT_EQ(Rows(*file, "Investments").size(), 3);

  select(false);
  Drive::WhenMessage("Yes");
  Drive::Click(window->DeleteButton);
  EXPECT_EQ(Read(*file, "Investments", first, "ID") + ' ' + Read(*file, "Investments", last, "ID"), "gone gone");
  EXPECT_EQ(Drive::Rows(*window->InvestmentList).size(), 1);
  window->Close();
}

TEST_F(Portfolio, ASplitRestatesSharesAndPricesForTheSameMoney) {
  const int64_t other = AddSecurity("OTHER"), bought = AddTransaction(other, 0, 3, "Withdrawal", 9);
  const Currency balance = file->GetAccountBalance(file.Broker);
  const auto window = Show();
  // The keys fill in the new shares, then after a Tab the old ones, and Return confirms. The
  // handler is set first, because the dialog opens while the button is being pushed.
  const auto split = [&](const QString& keys) {
    Drive::WhenModal<StockSplitWindow>([&](StockSplitWindow&) { Drive::Type(keys); });
    Push(*window, file.Acme, window->SplitButton);
    return Read(*file, "Transactions", file.Shares, "InvestmentQuantity, InvestmentPrice, Withdrawal, InvestmentFee");
  };
  // Each split works on the result of the one before. From 10 shares at 50, three for one makes 30
  // at 500 / 30, one for three leads back to 10 at 50, and two for one makes 20 at 25. The 505
  // paid and the fee of 5 stay.
  EXPECT_EQ(split("3\t1\r"), "30 16.666666666666668 505 5");
  EXPECT_EQ(split("1\t3\r"), "10 50 505 5");
  EXPECT_EQ(split("7\t7\r"), "10 50 505 5");
  EXPECT_EQ(split("2\t1\r"), "20 25 505 5");
  EXPECT_EQ(split("2\t1\t\t\r"), "20 25 505 5") << "cancelled";
  // Only the entries are restated, not the security's own price: 20 shares at 52.5 are worth 1050,
  // which is 545 more than the 505 paid.
  EXPECT_EQ(Drive::Rows(*window->InvestmentList)[0], "ACME Acme Inc 52.5000 20.0000 1050.0000 545.0000");
  EXPECT_EQ(Read(*file, "Transactions", bought, "InvestmentQuantity"), "3");
  EXPECT_EQ(file->GetAccountBalance(file.Broker), balance);

  // A ratio of zeros is refused and the dialog stays open, so the test has to close it itself.
  Drive::WhenModal<StockSplitWindow>([](StockSplitWindow& dialog) {
    Drive::WhenMessage("OK");
    Drive::Type("0\t0\r");
    EXPECT_EQ(Drive::LastMessage(), "Please enter the ratio of new shares.");
    EXPECT_TRUE(dialog.NewSharesField->HasFocus());
    dialog.Close();
  });
  Push(*window, file.Acme, window->SplitButton);
  window->Close();
}

// --- The editor of a security

TEST_F(Portfolio, ANewSecurityIsTypedWithEitherMark) {
  // A single comma or point is the decimal mark in either locale, so 12,5 is twelve and a half in
  // en_US too. Where both occur, the one that groups thousands is dropped. The field then shows
  // four places with the locale's mark and no leading zero: 0,5 becomes ,5000.
  const struct {
    const char *System, *Typed;
    double Price;
    QString Shown;
  } cases[] = {{"en_US", "12.5", 12.5, "12.5000"},
               {"en_US", "12,5", 12.5, "12.5000"},
               {"de_DE", "12,3456", 12.3456, "12,3456"},
               {"de_DE", "12.5", 12.5, "12,5000"},
               {"en_US", "1,250.5", 1250.5, "1250.5000"},
               {"de_DE", "1.250,5", 1250.5, "1250,5000"},
               {"de_DE", "0,5", 0.5, ",5000"},
               {"en_US", "", 0, ""}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.System + std::string(" ") + c.Typed);
    QLocale::setDefault(QLocale(QLatin1String(c.System)));
    Drive::WhenModal<InvestmentWindow>([&](InvestmentWindow& editor) {
      EXPECT_EQ(editor.Title(), "Add Investment");
      EXPECT_FALSE(editor.ClearHistoryButton->Enabled());
      // The index of the case gives each security a symbol of its own, new0 to new7. The last Tab
      // leaves the price field, which puts the typed number into its shown form before it is
      // checked.
      Drive::Type(QString(" New One \tnew%1\t\t%2\t").arg(&c - cases).arg(c.Typed));
      EXPECT_EQ(editor.PriceField->Text(), c.Shown);
      Drive::Press(Qt::Key_Return);
    });
    const auto window = Show();
    Drive::Click(window->AddButton);
    const int64_t id = file->GetInvestmentIdFromSymbol("NEW" + QString::number(&c - cases));
    const int64_t row = window->InvestmentList->ListIndex();
    // Without a selection an empty value is compared, which fails the check instead of asking for
    // the tag of row -1.
    EXPECT_EQ(row < 0 ? Variant() : window->InvestmentList->CellTag(row, 1), Variant(id)) << "the user sees it";
    window->Close();
    EXPECT_EQ(Read(*file, "Investments", id,
                   "Name, CurrencyID = " + QString::number(file.Dollar) + ", DATE(PriceDate), PriceHistory"),
              "New One 1 " + today + " -");
    EXPECT_EQ(file->SQLSelectSafe("SELECT Price FROM Investments WHERE ID = ?", {id})->Field("Price").Double(),
              c.Price);
  }
}

TEST_F(Portfolio, SavedUnchangedASecurityKeepsEveryByte) {
  // Each case holds something that a round trip through the fields could alter, such as more
  // decimals than the four shown, a history without a closing semicolon, or a note ending in a
  // blank.
  for (const DataFile::Columns& more : std::vector<DataFile::Columns>{
           {{"Price", 1.23456789}, {"PriceDate", Date(2016, 1, 4)}, {"PriceHistory", "2015-12-31=7,5;2015-12-01=3"}},
           {{"CurrencyID", 9999}, {"Notes", "Two\nlines "}, {"PriceDate", Date(2016, 1, 4)}},
           {{"CurrencyID", file.Euro}, {"PriceDate", Date()}}}) {
    // From the second pass on, ODD is there more than once and saving still works: only a new
    // security needs a symbol of its own.
    const int64_t id = AddSecurity("ODD", more);
    const QStringList before = Rows(*file, "Investments");
    for (const char* system : {"en_US", "de_DE"}) {
      QLocale::setDefault(QLocale(QLatin1String(system)));
      const auto editor = Make<InvestmentWindow>(id);
      editor->Show();
      for (int i = 0; i < 12; ++i) Drive::Press(Qt::Key_Tab);
      Drive::Click(editor->OKButton);
      EXPECT_TRUE(editor->IsClosed());
      EXPECT_EQ(Rows(*file, "Investments"), before);
    }
  }
}

TEST_F(Portfolio, AnotherPriceDateFilesThePriceBefore) {
  // Each call edits what the call before has saved, so the expected rows build on one another.
  const auto edit = [&](const std::function<void(InvestmentWindow&)>& act) {
    const auto editor = Make<InvestmentWindow>(file.Acme);
    editor->Show();
    act(*editor);
    Drive::Click(editor->OKButton);
    EXPECT_TRUE(editor->IsClosed());
    return Security(file.Acme);
  };
  // With the date unchanged, 53 simply corrects 52.5 and nothing is filed.
  EXPECT_EQ(edit([](auto& editor) { editor.PriceField->SetText("53"); }), "53 2016-03-11 -");
  EXPECT_EQ(edit([](auto& editor) {
              editor.PriceField->SetText("54.5");
              editor.PriceDate->SetSafeDateValue(Date(2016, 3, 14));
            }),
            "54.5 2016-03-14 2016-03-11=53;");
  QLocale::setDefault(QLocale("de_DE"));
  // Moving the date alone, even backwards, files the price as well. It is written with the
  // locale's mark, here 54,5, and the list opened under en_US below has to read that as 54.5000.
  EXPECT_EQ(edit([](auto& editor) { editor.PriceDate->SetSafeDateValue(Date(2016, 3, 10)); }),
            "54.5 2016-03-10 2016-03-11=53;2016-03-14=54,5;");
  QLocale::setDefault(QLocale("en_US"));
  // Clearing leaves an empty text instead of null, so the result ends in a blank and not in a
  // dash.
  EXPECT_EQ(edit([](auto& editor) {
              ASSERT_EQ(editor.PriceHistoryList->ListCount(), 2);
              EXPECT_EQ(editor.PriceHistoryList->Cell(0, 1), "53.0000");
              EXPECT_EQ(editor.PriceHistoryList->Cell(1, 1), "54.5000");
              Drive::WhenMessage("Yes");
              Drive::Click(editor.ClearHistoryButton);
              EXPECT_EQ(editor.PriceHistoryList->ListCount(), 0);
            }),
            "54.5 2016-03-10 ");
}

TEST_F(Portfolio, ASecurityNeedsANameAndANewOneASymbolOfItsOwn) {
  const auto editor = Make<InvestmentWindow>();
  editor->Show();
  const auto save = [&] {
    Drive::WhenMessage("OK");
    Drive::Click(editor->OKButton);
    return Drive::LastMessage();
  };
  editor->NameField->SetText("  ");
  EXPECT_EQ(save(), "Please enter a name.");
  EXPECT_TRUE(editor->NameField->HasFocus());
  Drive::Type("Acme Two\tacme");
  EXPECT_EQ(save(), "An investment with this symbol already exists.");
  EXPECT_TRUE(editor->SymbolField->HasFocus());
  // The caret stands between AC and ME. If putting the text in capitals sent it to the end, the y
  // would land there and give ACXMEY.
  editor->SymbolField->SetSelStart(2);
  Drive::Type("x");  // the caret stays where it is typed
  Drive::Type("y");
  EXPECT_EQ(editor->SymbolField->Text(), "ACXYME");
  editor->Close();
  EXPECT_EQ(Rows(*file, "Investments").size(), 1);

  // Two securities without a symbol do not collide, so the second one can be saved too.
  for (const char* name : {"House", "Coins"}) {  // without a symbol
    const auto another = Make<InvestmentWindow>();
    another->NameField->SetText(name);
    another->OKButton->Push();
    EXPECT_TRUE(another->IsClosed()) << name;
  }
}

TEST(PortfolioInTheProgram, TheRegisterShowsANewNameAndAnotherFileClosesAll) {
  Program program;
  program.Choose("Broker");
  // Each handler is set before the click that opens its window, and the inner one inside the
  // outer, because a click returns only when its modal window has closed.
  Drive::WhenModal<InvestmentManagerWindow>([](InvestmentManagerWindow& window) {
    window.InvestmentList->SetListIndex(0);
    Drive::WhenModal<InvestmentWindow>([](InvestmentWindow& security) {
      security.NameField->SetText("Acme & Sons");
      Drive::Click(security.OKButton);
    });
    Drive::Click(window.EditButton);
    window.Close();
  });
  Drive::Click(program.Window->RegisterView->PortfolioButton);
  EXPECT_EQ(program.Window->RegisterView->RegisterList->Cell(0, Preferences::Columns.Payee), "Acme & Sons");

  Drive::WhenModal<InvestmentManagerWindow>([](InvestmentManagerWindow& window) {
    window.InvestmentList->SetListIndex(0);
    // The reset comes while the portfolio and the editor are both open and has to close the two of
    // them; the portfolio is already closed when the click on its Edit button returns.
    Drive::WhenModal<InvestmentWindow>([&](InvestmentWindow&) { EXPECT_TRUE(App().ResetApp()); });
    Drive::Click(window.EditButton);
    EXPECT_TRUE(window.IsClosed());
  });
  Drive::Click(program.Window->RegisterView->PortfolioButton);
  Drive::Settle(50);
}
