/*
 * Checks the questions asked about accounts, categories, payees, currencies and check numbers,
 * including missing rows, circular parents and unusable rates. CheckNames puts the same questions
 * to the database itself and to Data::Names, so the two ways of answering can't drift apart. The
 * other tests change rows with plain SQL first and then ask the database directly.
 */
#include "data/Names.h"
#include "support/DataFile.h"

#include <gtest/gtest.h>

namespace {

// One question at a time and for many rows: the answers are the same.
template <class Asked>
void CheckNames(const DataFile& file, Asked&& asked) {
  // With true the number is left off. Savings comes back as the bare name even with false.
  EXPECT_EQ(asked.GenerateAccountName(file.Checking, false), "Checking 1234");
  EXPECT_EQ(asked.GenerateAccountName(file.Checking, true), "Checking");
  EXPECT_EQ(asked.GenerateAccountName(file.Savings, false), "Savings");
  EXPECT_EQ(asked.GenerateAccountOrCategoryName(file.Checking), "Checking 1234");
  EXPECT_EQ(asked.GenerateAccountOrCategoryName(file.Groceries), "Food:Groceries");
  EXPECT_EQ(asked.GenerateCategoryName(file.Food), "Food");
  EXPECT_EQ(asked.GetPayeeName(file.Mueller), "Müller");
  EXPECT_EQ(asked.GetInvestmentName(file.Acme), "Acme Inc");

  EXPECT_TRUE(asked.IsAccountId(file.Checking));
  EXPECT_FALSE(asked.IsAccountId(file.Food));
  EXPECT_EQ(asked.GetParentCategory(file.Groceries), file.Food);
  // A category at the top is its own parent, yet it doesn't count as its own child below.
  EXPECT_EQ(asked.GetParentCategory(file.Food), file.Food);
  EXPECT_TRUE(asked.IsChildOfCategory(file.Food, file.Groceries));
  EXPECT_FALSE(asked.IsChildOfCategory(file.Groceries, file.Food));
  EXPECT_FALSE(asked.IsChildOfCategory(file.Food, file.Food));

  // Without a category, and for a transfer, the sign tells; for a category its kind.
  for (const int64_t category : {int64_t{0}, int64_t{-1}, file.Savings, int64_t{9999}}) {
    EXPECT_TRUE(asked.IsCategoryExpense(category, -10, file.Checking));
    // Zero counts as an expense here, on the same side as a negative amount.
    EXPECT_TRUE(asked.IsCategoryExpense(category, 0, file.Checking));
    EXPECT_FALSE(asked.IsCategoryExpense(category, 10, file.Checking));
  }
  // When the category is the very account that is looked at, the sign is read the other way round:
  // 10 is an expense and 0 is not.
  EXPECT_TRUE(asked.IsCategoryExpense(file.Checking, 10, file.Checking));
  EXPECT_FALSE(asked.IsCategoryExpense(file.Checking, 0, file.Checking));
  // For a real category the amount plays no part: Food is an expense at +10, and Salary is none at
  // -10.
  EXPECT_TRUE(asked.IsCategoryExpense(file.Food, 10, file.Checking));
  EXPECT_FALSE(asked.IsCategoryExpense(file.Salary, -10, file.Checking));

  EXPECT_TRUE(asked.IsForeignAccount(file.Checking, file.Travel));
  EXPECT_FALSE(asked.IsForeignAccount(file.Checking, file.Savings));
  // A category is never foreign to an account here, even one in euros, and neither is a missing
  // account.
  EXPECT_FALSE(asked.IsForeignAccount(file.Travel, file.Food));
  EXPECT_FALSE(asked.IsForeignAccount(0, file.Travel));
  EXPECT_EQ(asked.GetAccountCurrencyId(file.Travel), file.Euro);
  EXPECT_EQ(asked.GetAccountDecimalPlaces(file.Checking), 2);
  EXPECT_EQ(asked.GetAccountPrefix(file.Checking), "$");

  // A row that isn't there
  EXPECT_EQ(asked.GetPayeeName(9999), "");
  EXPECT_EQ(asked.GenerateAccountOrCategoryName(0), "");
  EXPECT_EQ(asked.GetAccountType(-1), 0);
  EXPECT_EQ(asked.GetAccountPrefix(-1), "");
  // A rate of 1 leaves an amount as it is, whether it is multiplied or divided.
  EXPECT_EQ(asked.GetCorrectRate(-1), 1);
}

}  // namespace

TEST(Lookups, NamesAndKinds) {
  DataFile file;
  CheckNames(file, *file);
  // The temporary Names lives until the call returns, which is long enough for all the questions.
  CheckNames(file, Data::Names(*file));
}

TEST(Lookups, CategoriesInACircleEnd) {
  DataFile file;
  // Groceries already lies under Food, so now each is the other's parent. The name must list both
  // just once, and a search for Salary, which is not in the circle, must still come to an end.
  file->SQLExecuteSafe("UPDATE Accounts SET ParentCategoryID = ? WHERE ID = ?", {file.Groceries, file.Food});
  EXPECT_EQ(file->GenerateCategoryName(file.Food), "Groceries:Food");
  EXPECT_FALSE(file->IsChildOfCategory(file.Salary, file.Food));
}

TEST(Lookups, AChainOfThousandsOfCategoriesIsCutShort) {
  DataFile file;
  // Makes 4001 categories with IDs 1000 to 5000, each named after its ID and placed under the one
  // before.
  file->SQLExecuteSafe(
      "INSERT INTO Accounts (ID, Name, Type, ParentCategoryID) WITH RECURSIVE Chain(i) AS "
      "(SELECT 1000 UNION ALL SELECT i + 1 FROM Chain WHERE i < 5000) SELECT i, i, 10, i - 1 FROM Chain");
  // In full the name would have 4001 × 4 digits and 4000 colons, 20004 characters. The cut has to
  // drop the far ancestors and keep the end nearest to the category asked about.
  const QString name = file->GenerateCategoryName(5000);
  EXPECT_TRUE(name.endsWith("4998:4999:5000"));
  EXPECT_LT(name.size(), 1000);
}

TEST(Lookups, RatesAreNeverZero) {
  DataFile file;
  EXPECT_EQ(file->GetCorrectRate(file.Travel), 0.8);
  EXPECT_EQ(file->DetermineRate("EUR", "USD"), 0.8);
  // The rate is that of the first currency divided by that of the second: 1 / 0.8 = 1.25, and the
  // other way 0.8 / 1 = 0.8.
  EXPECT_EQ(file->DetermineRate("USD", "EUR"), 1.25);
  // The base currency counts as 1 whatever it stores.
  file->SQLExecuteSafe("UPDATE Currencies SET Rate = 7 WHERE BaseCurrency = 1");
  EXPECT_EQ(file->GetCorrectRate(file.Checking), 1);
  // Had the stored 7 been used, this would be 0.8 / 7.
  EXPECT_EQ(file->DetermineRate("EUR", "USD"), 0.8);
  for (const char* nothing : {"0", "NULL"}) {
    file->SQLExecuteSafe("UPDATE Currencies SET Rate = " + QString(nothing) + " WHERE Code = 'EUR'");
    EXPECT_EQ(file->GetCorrectRate(file.Travel), 1);
    // A stored zero would otherwise be the divisor here.
    EXPECT_EQ(file->DetermineRate("USD", "EUR"), 1);
  }
  // An account whose currency is gone counts in the base currency.
  file->SQLExecuteSafe("DELETE FROM Currencies WHERE Code = 'EUR'");
  EXPECT_EQ(file->GetAccountPrefix(file.Travel), "$");
  EXPECT_FALSE(file->IsForeignAccount(file.Checking, file.Travel));
}

TEST(Lookups, FindNamesInAnyLetterCase) {
  DataFile file;
  EXPECT_EQ(file->GetPayeeID("GREEN grocer"), file.Grocer);
  // SQLite's own case folding covers ASCII letters only, so Ü and ü have to be matched by other
  // means.
  EXPECT_EQ(file->GetPayeeID("MÜLLER"), file.Mueller);
  // The whole name has to match, so the start of "Green grocer" finds nothing.
  EXPECT_EQ(file->GetPayeeID("Green"), -1);
  // Both kinds of quote would end a string early if the name were pasted into the SQL text.
  const int64_t irish = file->AddPayeeToDB("O'Hara's \"Pub\"");
  EXPECT_EQ(file->GetPayeeID("o'hara's \"pub\""), irish);
  EXPECT_EQ(file->GetInvestmentId("acme INC"), file.Acme);
  EXPECT_EQ(file->GetInvestmentIdFromSymbol("acme"), file.Acme);

  EXPECT_EQ(file->GetLastPayeeCategoryId(irish), -1);
  file->SaveLastPayeeCategoryToDB(irish, file.DiningOut);
  EXPECT_EQ(file->GetLastPayeeCategoryId(irish), file.DiningOut);
}

TEST(Lookups, NextCheckNumberFollowsTheNewest) {
  DataFile file;
  // Empties the table, then dates the numbers from 1 March in the order given, so the last in the
  // list is the newest.
  const auto next = [&](std::initializer_list<const char*> numbers) {
    file->SQLExecuteSafe("DELETE FROM Transactions");
    int64_t day = 0;
    for (const char* number : numbers)
      file.Add("Transactions",
               {{"AccountID", file.Visa}, {"Number", number}, {"TransactionDate", Date(2016, 3, ++day)}});
    return file->GetNextCheckNum(file.Visa);
  };
  EXPECT_EQ(next({}), 1);
  // Text and empty numbers are passed over, which leaves 105 + 1.
  EXPECT_EQ(next({"104", "ATM", "105", "Print Check", ""}), 106);
  EXPECT_EQ(next({"0", "0"}), 1);
  // These 21 digits don't fit into 64 bits, so the entry is ignored and counting starts at 1.
  EXPECT_EQ(next({"201603091234567890123"}), 1);
  // 5000 is the highest but also the oldest, and must not lead the count: 110 + 1 = 111.
  EXPECT_EQ(next({"5000", "101", "102", "103", "104", "105", "106", "107", "108", "109", "110"}), 111);
  // The oldest was printed again
  EXPECT_EQ(next({"13", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12"}), 14);
  // Twelve checks written on one day
  file->SQLExecuteSafe("UPDATE Transactions SET TransactionDate = '2016-03-01 00:00:00', Number = ID + 200");
  EXPECT_EQ(file->GetNextCheckNum(file.Visa), file->LastRowID() + 201);
}

TEST(Lookups, ClearedStateBelongsToTheAccountThatIsSeen) {
  DataFile file;
  // A transfer is one row seen from two accounts. Status belongs to Checking's side and Status2 to
  // Savings', so setting one must leave the other alone.
  const auto states = [&] {
    const auto row = file->SQLSelectSafe("SELECT Status, Status2 FROM Transactions WHERE ID = ?", {file.ToSavings});
    return std::pair(row->Field("Status").Integer(), row->Field("Status2").Integer());
  };
  const QString key = QString::number(file.ToSavings);
  file->SetTransactionStatus(key, file.Checking, 2);
  EXPECT_EQ(states(), std::pair(int64_t{2}, int64_t{0}));
  file->SetTransactionStatus(key, file.Savings, 1);
  EXPECT_EQ(states(), std::pair(int64_t{2}, int64_t{1}));

  const int64_t line = file->SQLSelectSafe("SELECT MAX(ID) FROM Splits")->FieldAt(0).Integer();
  // A split is addressed as the transaction's ID, a semicolon and the split's ID, and the state is
  // then stored in the split's own row.
  file->SetTransactionStatus(QString::number(file.Weekend) + ';' + QString::number(line), file.Savings, 1);
  EXPECT_EQ(file->SQLSelectSafe("SELECT Status FROM Splits WHERE ID = ?", {line})->FieldAt(0).Integer(), 1);
}
