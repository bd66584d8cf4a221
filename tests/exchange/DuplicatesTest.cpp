// What an import has brought twice, and the window that removes it.

#include "exchange/DuplicateTransactionsWindow.h"
#include "support/Errors.h"
#include "support/Program.h"
#include "transactions/Entry.h"

namespace {

class Duplicates : public testing::Test {
 protected:
  int64_t Enter(int64_t account, const Date& day, double amount, const QString& number = {},
                DataFile::Columns more = {}) {
    more.insert(more.end(), {{"AccountID", account},
                             {"TransactionDate", day},
                             {"Number", number},
                             {amount > 0 ? "Deposit" : "Withdrawal", std::abs(amount)}});
    return file.Add("Transactions", more);
  }
  QString Read(int64_t id, const QString& columns) { return Entry::Read(*file, "Transactions", id, columns); }

  Program program;
  DataFile& file = program.File;
};

}  // namespace

TEST_F(Duplicates, HaveTheAmountAndTheNumberOrADayOfTheWeekBefore) {
  const struct {
    const char* Case;
    Date Day;
    double Amount;
    const char *Number, *ImportedNumber;
    double ImportedAmount;
    bool Found;
  } cases[] = {
      {"first day", {2016, 3, 3}, -50, "", "", -50, true},
      {"last day", {2016, 3, 10}, -50, "456", "123", -50, true},
      {"too early", {2016, 3, 2}, -50, "", "", -50, false},
      {"too late", {2016, 3, 11}, -50, "", "", -50, false},
      {"other sign", {2016, 3, 9}, 50, "", "", -50, false},
      {"number a year before", {2015, 3, 9}, -50, "00123", "123", -50, true},
      {"number, other amount", {2015, 3, 9}, -51, "123", "123", -50, false},
      {"kinds are no numbers", {2015, 3, 9}, -50, "DEBIT", "DEBIT", -50, false},
      {"nor is 0", {2015, 3, 9}, -50, "0", "000", -50, false},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.Case);
    const int64_t account = file.Add("Accounts", {{"Name", one.Case}, {"Type", 0}});
    const int64_t original = Enter(account, one.Day, one.Amount, one.Number);
    const std::vector<int64_t> imported = {
        Enter(account, {2016, 3, 10}, one.ImportedAmount, one.ImportedNumber),
        Enter(account, {2016, 3, 10}, one.ImportedAmount, one.ImportedNumber)};  // not of each other
    const auto found = Data::FindDuplicates(*file, account, imported);
    ASSERT_EQ(found.size(), one.Found ? 2 : 0);
    for (const auto& pair : found) EXPECT_EQ(pair.Original.ID, original);
  }
}

TEST_F(Duplicates, AreTransfersThatTheOtherAccountHas) {
  const int64_t day = Enter(file.Savings, {2016, 3, 8}, 300), other = Enter(file.Savings, {2016, 3, 8}, -300);
  const auto found = Data::FindDuplicates(*file, file.Savings, {other, day});
  ASSERT_EQ(found.size(), 1);
  EXPECT_EQ(found[0].Imported.ID, day);
  EXPECT_EQ(found[0].Original.ID, file.ToSavings);
  // As the bank of that account writes it: in its money.
  const int64_t euros = Enter(file.Travel, {2016, 3, 9}, 80);
  EXPECT_EQ(Data::FindDuplicates(*file, file.Travel, {euros}).size(), 1);
}

TEST_F(Duplicates, EachHaveAnOriginalOfTheirOwn) {
  const auto ticket = [&](int day, DataFile::Columns more = {}) {
    return Enter(file.Checking, {2016, 4, day}, -2.5, {}, std::move(more));
  };
  const int64_t fromBank = ticket(1, {{"FiTId", "A1"}}), out = ticket(2), back = ticket(2);
  const auto found = Data::FindDuplicates(*file, file.Checking, {ticket(3), ticket(3), ticket(3)});
  ASSERT_EQ(found.size(), 3);
  EXPECT_EQ(found[0].Original.ID, out);
  EXPECT_EQ(found[1].Original.ID, back);
  EXPECT_EQ(found[2].Original.ID, fromBank) << "Banks may change their names for transactions";
}

TEST_F(Duplicates, GoWhenTheyAreTicked) {
  const int64_t meal = Enter(file.Checking, {2016, 4, 1}, -20),
                move = Enter(file.Checking, {2016, 4, 1}, -30, {}, {{"CategoryID", file.Savings}});
  const int64_t sameMeal = Enter(file.Checking, {2016, 4, 2}, -20, {}, {{"FiTId", "A1"}, {"Status", 1}}),
                sameMove = Enter(file.Checking, {2016, 4, 2}, -30, {}, {{"FiTId", "A2"}}),
                otherMove = Enter(file.Checking, {2016, 4, 3}, -30, {}, {{"FiTId", "A3"}});
  const std::vector<int64_t> imported{sameMeal, sameMove, otherMove};
  Drive::WhenModal<DuplicateTransactionsWindow>([&](DuplicateTransactionsWindow& window) {
    ASSERT_EQ(window.TxList->ListCount(), 3);
    EXPECT_EQ(window.TxList->Cell(0, 3), "-20.00");
    Drive::Press(Qt::Key_Down);
    Drive::Press(Qt::Key_Space);
    EXPECT_TRUE(window.TxList->CellCheck(0, 0));
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
    Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
    Drive::ClickCell(window.TxList, 0);
    Drive::ClickCell(window.TxList, 1);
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
  DuplicateTransactionsWindow::Offer(file.Checking, imported);
  EXPECT_EQ(Read(sameMeal, "ID") + Read(sameMove, "ID") + Read(otherMove, "FiTId"), "gonegoneA3");
  EXPECT_EQ(Read(meal, "Status, Status2, FiTId"), "1 - A1");
  EXPECT_EQ(Read(move, "Status, Status2, FiTId"), "1 1 A2");
  Drive::WhenModal<DuplicateTransactionsWindow>([](DuplicateTransactionsWindow&) { Drive::Press(Qt::Key_Return); });
  DuplicateTransactionsWindow::Offer(file.Checking, {otherMove});
  EXPECT_EQ(Read(otherMove, "FiTId"), "A3") << "Return alone deletes nothing";
  DuplicateTransactionsWindow::Offer(file.Checking, {Enter(file.Checking, {2016, 4, 3}, 99)});  // no window
}
