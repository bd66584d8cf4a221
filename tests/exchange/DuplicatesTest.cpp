// What an import has brought twice, and the window that removes it.

#include "exchange/DuplicateTransactionsWindow.h"
#include "support/Errors.h"
#include "support/Program.h"
#include "transactions/Entry.h"

namespace {

// Checks how freshly imported transactions are paired with ones the file already holds, and what
// happens when the pairs are removed. The tests write rows straight into Transactions, put the ids
// that count as imported into an ImportRun and pass it to Data::FindDuplicates; rows the run
// doesn't list are what they are compared with. The pairs then go to Data::RemoveDuplicates, or
// the run goes to the window that offers them. A test works on one file throughout, so rows it
// leaves behind can be partners in a later search.
class Duplicates : public testing::Test {
 protected:
  int64_t Enter(int64_t account, const Date& day, double amount, const QString& number = {},
                DataFile::Columns more = {}) {
    // The sign only picks the column, and the amount is stored without it: -50 becomes a
    // Withdrawal of 50.
    more.insert(more.end(), {{"AccountID", account},
                             {"TransactionDate", day},
                             {"Number", number},
                             {amount > 0 ? "Deposit" : "Withdrawal", std::abs(amount)}});
    return file.Add("Transactions", more);
  }
  Data::ImportRun Run(const std::vector<int64_t>& added) {
    Data::ImportRun run(*file);
    run.Added = added;
    return run;
  }
  QString Read(int64_t id, const QString& columns) { return Entry::Read(*file, "Transactions", id, columns); }

  Program program;
  DataFile& file = program.File;
};

}  // namespace

// Against a line of 10 March the window runs from 3 to 13 March, seven days back and three ahead.
// A shared number reaches further, even a year, but only with the same amount; leading zeros don't
// count, so 00123 is 123, while DEBIT and 0 are no numbers. Different numbers within the window
// don't part a pair. Different names do unless the day is the same, and a name such as "Table 1 x"
// doesn't part one either.
TEST_F(Duplicates, HaveTheAmountAndTheNumberOrCloseDays) {
  struct Row {
    Date Day;
    double Amount;
    const char *Number = "", *Name = "";
  };
  const struct {
    const char* Case;
    Row Original, Imported;
    bool Found;
  } cases[] = {
      {"first day", {{2016, 3, 3}, -50}, {{2016, 3, 10}, -50}, true},
      {"last day", {{2016, 3, 13}, -50, "456"}, {{2016, 3, 10}, -50, "123"}, true},
      {"too early", {{2016, 3, 2}, -50}, {{2016, 3, 10}, -50}, false},
      {"too late", {{2016, 3, 14}, -50}, {{2016, 3, 10}, -50}, false},
      {"other sign", {{2016, 3, 9}, 50}, {{2016, 3, 10}, -50}, false},
      {"number a year before", {{2015, 3, 9}, -50, "00123"}, {{2016, 3, 10}, -50, "123"}, true},
      {"number, other amount", {{2015, 3, 9}, -51, "123"}, {{2016, 3, 10}, -50, "123"}, false},
      {"kinds are no numbers", {{2015, 3, 9}, -50, "DEBIT"}, {{2016, 3, 10}, -50, "DEBIT"}, false},
      {"nor is 0", {{2015, 3, 9}, -50, "0"}, {{2016, 3, 10}, -50, "000"}, false},
      {"two names", {{2016, 3, 9}, -50, "", "A"}, {{2016, 3, 10}, -50, "", "B"}, false},
      {"a new name on the same day", {{2016, 3, 10}, -50, "", "A"}, {{2016, 3, 10}, -50, "", "B"}, true},
      {"from a table and a statement", {{2016, 3, 9}, -50, "", "Table 1 x"}, {{2016, 3, 10}, -50, "", "B"}, true},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.Case);
    // Each case has an account of its own, so that the rows of earlier cases can't become
    // partners.
    const int64_t account = file.Add("Accounts", {{"Name", one.Case}, {"Type", 0}});
    const auto enter = [&](const Row& row) {
      return Enter(account, row.Day, row.Amount, row.Number, {{"FiTId", row.Name}});
    };
    const int64_t original = enter(one.Original), imported = enter(one.Imported);
    const auto found = Data::FindDuplicates(*file, account, Run({imported}));
    // The flag is compared as 0 or 1, so a case that is found must give exactly one pair.
    ASSERT_EQ(found.size(), one.Found);
    for (const auto& pair : found) EXPECT_EQ(pair.Original.ID, original);
  }
}

TEST_F(Duplicates, AreThePairsThatAreMostAlike) {
  const auto pay = [&](int day, const QString& number = {}, DataFile::Columns more = {}) {
    return Enter(file.Checking, {2016, 4, day}, -20, number, std::move(more));
  };
  const int64_t bank = file->AddPayeeToDB("POS 17 GREEN GROCER");
  // Seven days before the 10th is the 3rd, so the check of the 1st is out of reach by date and can
  // be found by its number alone.
  const int64_t third = pay(3), tenth = pay(10), check = pay(1, "77"), grocer = pay(6, {}, {{"PayeeID", file.Grocer}}),
                named = pay(9, {}, {{"FiTId", "A1"}});
  const auto partners = [&](const std::vector<int64_t>& imported) {
    std::vector<int64_t> ids;
    // The expected lists rely on the pairs coming in the order of the imported ids.
    for (const auto& pair : Data::FindDuplicates(*file, file.Checking, Run(imported))) ids.push_back(pair.Original.ID);
    return ids;
  };
  const int64_t purchase = pay(10, {}, {{"PayeeID", bank}}), cashed = pay(10, "0077"), plain = pay(10), other = pay(9);
  // The purchase takes the grocer's entry of the 6th though one of its own day is there, as the
  // payees are alike; 0077 finds check 77. The line of the 9th gets the entry of the 3rd, and the
  // one named A1 is left until another line of the 9th asks for it.
  EXPECT_EQ(partners({purchase, cashed, plain, other}), std::vector({grocer, check, tenth, third}));
  EXPECT_EQ(partners({purchase, cashed, plain, other, pay(9)}), std::vector({grocer, check, tenth, third, named}));
  // Seven lines meet exactly seven entries in reach: third, tenth, grocer, named, and purchase,
  // cashed and the extra line of the 9th from above, which this run no longer lists. A line that
  // took an entry without regard to the others could leave one of them with none.
  EXPECT_EQ(partners({plain, other, pay(9), pay(9), pay(9), pay(9), pay(9)}).size(), 7) << "Each has one of its own";
}

TEST_F(Duplicates, AreTransfersThatTheOtherAccountHas) {
  const auto found = [&](int64_t account, const Date& day, double amount, int64_t category = -1) {
    const int64_t id = Enter(account, day, amount, {}, {{"CategoryID", category}});
    const auto pairs = Data::FindDuplicates(*file, account, Run({id}));
    // The row goes again after each search, or the next call could find it as an original.
    file->SQLExecuteSafe("DELETE FROM Transactions WHERE ID = ?", {id});
    return pairs.empty() ? 0 : pairs[0].Original.ID;
  };
  EXPECT_EQ(found(file.Savings, {2016, 3, 8}, 300), file.ToSavings);
  EXPECT_EQ(found(file.Savings, {2016, 2, 29}, 300), file.ToSavings) << "The banks book it in either order";
  // The transfer brings money into Savings, so a line that takes the same sum out is not its other
  // end.
  EXPECT_EQ(found(file.Savings, {2016, 3, 8}, -300), 0);
  EXPECT_EQ(found(file.Savings, {2016, 3, 6}, 20), file.Weekend) << "by a line of a split";
  // As the bank of that account writes it: in its money, at its rate.
  EXPECT_EQ(found(file.Travel, {2016, 3, 9}, 80), file.ToTravel);
  // 83.9 is about 4.9 percent above 80 and still passes; 85 is 6.25 percent above and doesn't.
  EXPECT_EQ(found(file.Travel, {2016, 3, 9}, 83.9), file.ToTravel);
  EXPECT_EQ(found(file.Travel, {2016, 3, 9}, 85), 0);
  file->SQLExecuteSafe("UPDATE Transactions SET Status2 = 2 WHERE ID = ?", {file.ToTravel});
  EXPECT_EQ(found(file.Travel, {2016, 3, 9}, 83.9), 0) << "What is reconciled keeps its amount";
  // Where the amount can't tell, a like payee tells more than the day.
  const int64_t move = Enter(file.Checking, {2016, 6, 1}, -100, {},
                             {{"CategoryID", file.Travel}, {"Rate", 0.8}, {"PayeeID", file.Employer}}),
                gift = Enter(file.Travel, {2016, 6, 1}, 81, {}, {{"PayeeID", file.Grocer}}),
                arrived = Enter(file.Travel, {2016, 6, 3}, 79, {}, {{"PayeeID", file.Employer}});
  const auto pairs = Data::FindDuplicates(*file, file.Travel, Run({gift, arrived}));
  ASSERT_EQ(pairs.size(), 1);
  EXPECT_EQ(pairs[0].Imported.ID, arrived);
  EXPECT_EQ(pairs[0].Original.ID, move);
  // The card's statement came first.
  const int64_t payment = Enter(file.Visa, {2016, 4, 4}, 200);
  EXPECT_EQ(found(file.Checking, {2016, 4, 3}, -200, file.Visa), payment);
  // The same line under a category that isn't the card is an ordinary expense and leaves the
  // payment alone.
  EXPECT_EQ(found(file.Checking, {2016, 4, 3}, -200, file.Food), 0);
  // Two banks can give their lines the same number.
  Enter(file.Visa, {2016, 5, 4}, -70, {}, {{"FiTId", "18"}, {"PayeeID", file.Grocer}});
  // Within an account a shared FiTId can join different amounts, as the tip in
  // LeaveWhatTheBankKnowsBetter shows. Between accounts it must not: 60 here and 70 on the card
  // stay apart, even though the bill in the same run is a transfer to that card.
  const int64_t purchase = Enter(file.Checking, {2016, 5, 3}, -60, {}, {{"FiTId", "18"}, {"PayeeID", file.Grocer}}),
                bill = Enter(file.Checking, {2016, 5, 3}, -500, {}, {{"CategoryID", file.Visa}});
  EXPECT_EQ(Data::FindDuplicates(*file, file.Checking, Run({purchase, bill})).size(), 0);
}

TEST_F(Duplicates, AmongInvestmentsHaveTheSharesOrTheMoney) {
  // The payer goes into CategoryID, which makes the trade a transfer from that account; without
  // one the column is left empty.
  const auto trade = [&](int64_t action, int64_t security, double shares, double total, const Variant& payer = {}) {
    return Enter(file.Broker, {2016, 4, 4}, total, {},
                 {{"InvestmentTransaction", true},
                  {"CategoryID", payer},
                  {"InvestmentAction", action},
                  {"InvestmentID", security},
                  {"InvestmentQuantity", shares}});
  };
  constexpr int64_t Buy = 0, Sell = 1, Reinvest = 3, Withdrawal = 6, SharesIn = 10;
  const int64_t other = file.Add("Investments", {{"Name", "Other"}}), typed = trade(Reinvest, file.Acme, 2.5, -10);
  trade(Withdrawal, 0, 0, -500);
  Data::ImportRun run(*file);
  // Only the third line pairs: same action, security and shares, with the money off by 0.01. The
  // first has another security, the second another action and quantity, and the purchase for 500
  // must not take the withdrawal of 500.
  run.Added = {trade(Reinvest, other, 2.5, -10.01), trade(SharesIn, file.Acme, 3, 0),
               trade(Reinvest, file.Acme, 2.5, -10.01), trade(Buy, file.Acme, 10, -500)};
  const auto found = Data::FindDuplicates(*file, file.Broker, run);
  ASSERT_EQ(found.size(), 1);
  EXPECT_EQ(found[0].Original.ID, typed);

  trade(Sell, file.Acme, 4, 200);
  Enter(file.Travel, {2016, 4, 4}, 240, {}, {{"CategoryID", file.Broker}, {"Rate", 1.25}});  // takes 300 from here
  const int64_t paid = trade(Buy, file.Acme, 4, 300, file.Checking);
  // The purchase pairs with the one that Checking paid, although that is stored as a deposit of
  // 300 and the statement takes 300 out. The sale has the same shares as the typed one but 220
  // instead of 200, and the last purchase differs in both shares and money.
  run.Added = {trade(Sell, file.Acme, 4, 220), trade(Buy, file.Acme, 4, -300), trade(Buy, file.Acme, 5, -303)};
  const auto trades = Data::FindDuplicates(*file, file.Broker, run);
  ASSERT_EQ(trades.size(), 1);
  EXPECT_EQ(trades[0].Original.ID, paid);

  const int64_t unknown = file.Add("Investments", {{"Name", "DE0001"}});
  // No other trade has this security, so the pair that is found must join two different ones.
  run.Added = {trade(Reinvest, unknown, 2.5, -10.01)};
  const auto renamed = Data::FindDuplicates(*file, file.Broker, run);
  ASSERT_EQ(renamed.size(), 1);
  EXPECT_EQ(Data::FindDuplicates(*file, file.Broker, Run(run.Added)).size(), 1) << "It can be an earlier import's";
  // This run was built before the security was added, and removing the pair takes the security
  // away too.
  Data::RemoveDuplicates(*file, renamed, true, run);
  EXPECT_EQ(file->GetInvestmentId("DE0001"), -1) << "It came for the duplicate alone";
}

TEST_F(Duplicates, GoWhenTheyAreTicked) {
  const int64_t meal = Enter(file.Checking, {2016, 4, 1}, -20),
                move = Enter(file.Checking, {2016, 4, 1}, -30, {}, {{"CategoryID", file.Savings}});
  Enter(file.Checking, {2016, 4, 3}, -30);
  const int64_t landlord = file->AddPayeeToDB("Landlord");  // whom only a reminder names
  const int64_t sameMeal = Enter(file.Checking, {2016, 4, 2}, -20, {},
                                 {{"FiTId", "A1"}, {"Status", 1}, {"PayeeID", landlord}}),
                sameMove = Enter(file.Checking, {2016, 4, 2}, -30, {}, {{"FiTId", "A2"}}),
                otherMove = Enter(file.Checking, {2016, 4, 3}, -30, {}, {{"FiTId", "A3"}});
  const std::vector<int64_t> imported{sameMeal, sameMove, otherMove};
  // The handler has to be set before Offer is called, since it works the window while that call is
  // open.
  Drive::WhenModal<DuplicateTransactionsWindow>([&](DuplicateTransactionsWindow& window) {
    ASSERT_EQ(window.TxList->ListCount(), 3);
    EXPECT_EQ(window.TxList->Cell(0, 3), "-20.00");
    window.TxList->SetSortDirection(2, ListBox::Descending);  // the third comes first
    window.TxList->PressHeader(2);
    Drive::Press(Qt::Key_Down);
    Drive::Press(Qt::Key_Space);
    EXPECT_TRUE(window.TxList->CellCheck(0, 0));
    // These two buttons leave the window open. Afterwards the row ticked by the keyboard is
    // unticked again, which is why otherMove survives, and the two clicks below tick the other
    // rows.
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
    Drive::ClickCell(window.TxList, 1);
    Drive::ClickCell(window.TxList, 2);
    // With every delete aborted, the removal fails halfway. The meal must then show nothing of its
    // duplicate, and the window must stay open, so that Return can try again once the trigger is
    // dropped.
    file->SQLExecuteSafe("CREATE TRIGGER Stuck BEFORE DELETE ON Transactions BEGIN SELECT RAISE(ABORT, 'no'); END");
    {
      Errors errors;
      Drive::Click(window.OKButton);
      EXPECT_TRUE(errors.Take().contains("DELETE"));
      EXPECT_EQ(Read(meal, "Status, FiTId"), "- -");
    }
    file->SQLExecuteSafe("DROP TRIGGER Stuck");
    Drive::Press(Qt::Key_Return);
  });
  DuplicateTransactionsWindow::Offer(file.Checking, Run(imported));
  // Read gives "gone" for a row that no longer exists.
  EXPECT_EQ(Read(sameMeal, "ID") + Read(sameMove, "ID") + Read(otherMove, "FiTId"), "gonegoneA3");
  EXPECT_EQ(file->GetPayeeID("Landlord"), landlord);
  EXPECT_EQ(Read(meal, "Status, Status2, FiTId"), "1 - A1");
  // A transfer is marked at both ends, while the meal above has no other end and keeps Status2
  // unset.
  EXPECT_EQ(Read(move, "Status, Status2, FiTId"), "1 1 A2");
  Drive::WhenModal<DuplicateTransactionsWindow>([](DuplicateTransactionsWindow&) { Drive::Press(Qt::Key_Return); });
  DuplicateTransactionsWindow::Offer(file.Checking, Run({otherMove}));
  EXPECT_EQ(Read(otherMove, "FiTId"), "A3") << "Return alone deletes nothing";
  DuplicateTransactionsWindow::Offer(file.Checking, Run({Enter(file.Checking, {2016, 4, 3}, 99)}));  // no window
}

TEST_F(Duplicates, LeaveWhatTheBankKnowsBetter) {
  const auto import = [&](int64_t account, const Date& day, double amount, DataFile::Columns more = {},
                          const QString& number = {}) {
    // The run is built before the payee is added. In GoWhenTheyAreTicked the payee is older than
    // the run, and there it stays.
    Data::ImportRun run(*file);
    if (more.empty()) more = {{"FiTId", "B1"}, {"PayeeID", file->AddPayeeToDB("POS GREEN GROCER 17")}};
    const int64_t id = Enter(account, day, amount, number, std::move(more));
    run.Added = {id};
    const auto pairs = Data::FindDuplicates(*file, account, run);
    // A failure here leaves only this lambda; the test goes on with its next line.
    ASSERT_EQ(pairs.size(), 1);
    Data::RemoveDuplicates(*file, pairs, true, run);
    EXPECT_EQ(file->GetPayeeID("POS GREEN GROCER 17"), -1) << "It came for the duplicate alone";
  };
  const QString row = "DATE(TransactionDate), Number, Withdrawal, Status, Status2, FiTId";
  // Gives every line of a split as amount/status, with deposits negative: 20.0/1 is a withdrawal
  // of 20 with status 1.
  const QString line =
      "(SELECT GROUP_CONCAT(COALESCE(Withdrawal, -Deposit) || '/' || COALESCE(Status, 0)) FROM Splits WHERE "
      "TransactionID = Transactions.ID)";

  const int64_t check = Enter(file.Checking, {2016, 4, 4}, -70, "Print Check", {{"FiTId", "Table 1"}});
  import(file.Checking, {2016, 4, 2}, -70, {}, "106");
  // Day, number and FiTId are now the bank's: the 4th, "Print Check" and "Table 1" have given way
  // to the 2nd, 106 and B1.
  EXPECT_EQ(Read(check, row), "2016-04-02 106 70 1 - B1");
  const int64_t move =
      Enter(file.Checking, {2016, 4, 4}, -71, {}, {{"CategoryID", file.Savings}, {"Status", 0}, {"Status2", 2}});
  import(file.Savings, {2016, 4, 2}, 71);
  // The line is from the far account, so its FiTId isn't taken over. Status rises from 0 to 1, and
  // the 2 at the other end isn't lowered.
  EXPECT_EQ(Read(move, row), "2016-04-04  71 1 2 -") << "A reconciled transfer keeps its day";

  import(file.Savings, {2016, 3, 6}, 20);
  // Only the split line that goes to Savings is marked; the entry itself and its other lines keep
  // their 0.
  EXPECT_EQ(Read(file.Weekend, "Status, " + line), "0 70.0/0,30.0/0,20.0/1");
  import(file.Travel, {2016, 3, 9}, 79.5);
  // The 100 that left Checking stays, and the rate gives way: 79.5 / 100 = 0.795.
  EXPECT_EQ(Read(file.ToTravel, "Withdrawal, Rate"), "100 0.795");
  EXPECT_EQ(file->GetAccountBalance(file.Travel), Currency(79.5));

  // The card's statement came first, and is reconciled.
  const int64_t payment = Enter(file.Visa, {2016, 4, 5}, 200, {}, {{"Status", 2}});
  const Currency owed = file->GetAccountBalance(file.Visa);
  import(file.Checking, {2016, 4, 3}, -200, {{"CategoryID", file.Visa}, { "FiTId", "B2" }});
  EXPECT_EQ(Read(payment, "ID"), "gone");
  // Here the imported row stays, being the one that knows both accounts; its id follows the
  // payment's. It takes over the payment's day and its status 2, now as Status2, because the card
  // is the far end.
  EXPECT_EQ(Read(payment + 1, row), "2016-04-05  200 1 2 B2");
  EXPECT_EQ(file->GetAccountBalance(file.Visa), owed);

  // A tip came on top.
  file->SQLExecuteSafe("UPDATE Transactions SET FiTId = 'B3', PayeeID = ? WHERE ID = ?", {file.Grocer, file.Weekend});
  import(file.Checking, {2016, 3, 8}, -132, {{"FiTId", "b3"}, { "PayeeID", file.Grocer }});
  // B3 and b3 count as the same. The lines made 70 + 30 + 20 = 120, and the 12 that are missing to
  // 132 go to the first one, which becomes 82.
  EXPECT_EQ(Read(file.Weekend, row + ", " + line), "2016-03-08  132 1 0 b3 82.0/0,30.0/0,20.0/1");
}
