/*
 * Builds a small database on disk with known records and makes it the application's MainDatabase,
 * where the program's own code finds it. The constructor fills the file through one connection,
 * closes that and opens the file again through Data::OpenDatabaseFile. From then on each access
 * goes through App().MainDatabase, so the object follows along when SaveAndReopen replaces it.
 * Since that state belongs to the whole application, two such objects must not live at the same
 * time; the destructor resets it for the next test.
 */
#include "support/DataFile.h"

#include "app/App.h"
#include "data/DataFile.h"
#include "framework/Window.h"

namespace {

// The identifier is that of the connection's latest insert, so nothing else may be inserted
// between the two calls.
int64_t Insert(Data::Database& database, const QString& table, const DataFile::Columns& row) {
  DatabaseRecord record;
  for (const auto& [column, value] : row) record.Set(column, value);
  database.InsertRecordSafe(table, record);
  return database.LastRowID();
}

}  // namespace

// The initialisers build on each other, which works because the class declares mFolder, Folder and
// File in this order.
DataFile::DataFile(const QString& name) : Folder(FolderItem::FromPath(mFolder.path())), File(Folder.Child(name)) {
  const Ref<Data::Database> database = Data::Database::CreateNewDatabase(File);
  Data::Change change(*database);
  Fill(*database);
  // The rows are committed before the connection closes, so that the one opened next finds them.
  change.Commit();
  database->Close();
  App().MainDatabase = Data::OpenDatabaseFile(File.AbsolutePath());
}

DataFile::~DataFile() {
  for (const Ref<Window>& window : App().Windows()) window->Close();  // they show records of this file
  if (App().MainDatabase) App().MainDatabase->Close();
  // The application outlives this object: without these resets the next test would start with a
  // closed database, the path of a deleted file and an account that isn't there.
  App().MainDatabase = nullptr;
  App().LastFile().clear();
  App().CurrentAccountID = -1;
}

// The copy back needs the database still open, so it comes before Close. References to the old
// database are stale afterwards, while the identifiers in this object still hold, being stored in
// the rows.
void DataFile::SaveAndReopen() {
  Data::CopyRemoteFileBack(**this);
  App().MainDatabase->Close();
  App().MainDatabase = Data::OpenDatabaseFile(App().LastFile());
}

Data::Database& DataFile::operator*() const {
  return *App().MainDatabase;
}

int64_t DataFile::Add(const QString& table, const Columns& row) {
  return Insert(**this, table, row);
}

// The order follows the references: currencies before accounts, parent categories before their
// children, and all of these before the transactions that name them.
void DataFile::Fill(Data::Database& database) {
  // Only looks the currency up: CreateNewDatabase must already have put the code into the table.
  const auto currency = [&](const QString& code) {
    return database.SQLSelectSafe("SELECT ID FROM Currencies WHERE Code = ?", {code})->Field("ID").Integer();
  };
  Dollar = currency("USD");
  Euro = currency("EUR");
  database.SQLExecuteSafe("UPDATE Currencies SET Rate = 0.8 WHERE ID = ?", {Euro});

  const auto account = [&](const QString& name, int64_t type, double balance, int64_t currencyId) {
    return Insert(database, "Accounts",
                  {{"Name", name},
                   {"Type", type},
                   {"InitialBalance", balance},
                   {"CurrencyID", currencyId},
                   {"LastFourDigits", name == "Checking" ? "1234" : ""},
                   {"IncludeInCashFlow", type == 0 || type == 2}});
  };
  Checking = account("Checking", 0, 1000, Dollar);
  Savings = account("Savings", 0, 5000, Dollar);
  Visa = account("Visa", 1, 0, Dollar);
  Travel = account("Travel", 2, 0, Euro);
  Broker = account("Broker", 6, 2000, Dollar);

  const auto category = [&](const QString& name, int64_t parent, bool expense) {
    // The new category's identifier is read from the connection, so LastRowID has to follow at
    // once. A parent of -1 makes a top-level category.
    database.AddCategoryToDB(name, parent, expense, false);
    return database.LastRowID();
  };
  Food = category("Food", -1, true);
  Groceries = category("Groceries", Food, true);
  DiningOut = category("Dining Out", Food, true);
  Salary = category("Salary", -1, false);

  Grocer = database.AddPayeeToDB("Green Grocer");
  Mueller = database.AddPayeeToDB("Müller");
  Employer = database.AddPayeeToDB("Acme Works");
  Acme = Insert(database, "Investments",
                {{"Name", "Acme Inc"}, {"Symbol", "ACME"}, {"CurrencyID", Dollar}, {"Price", 52.5}});

  // The sign of the amount picks the column, and the value stored is positive: -84.35 becomes a
  // Withdrawal of 84.35. Zero would count as a Deposit.
  const auto transaction = [&](int64_t day, int64_t accountId, const Variant& payee, const Variant& category,
                               double amount, std::initializer_list<std::pair<QString, Variant>> more = {}) {
    const int64_t id = Insert(database, "Transactions",
                              {{"AccountID", accountId},
                               {"TransactionDate", Date(2016, 3, day)},
                               {"PayeeID", payee},
                               {"CategoryID", category},
                               {amount < 0 ? "Withdrawal" : "Deposit", std::abs(amount)},
                               {"Number", ""},
                               {"Memo", ""},
                               {"Status", 0},
                               {"Status2", 0}});
    // Extra columns are written in a second step because some of them, such as Status and Memo,
    // already have a default in the insert above.
    for (const auto& [column, value] : more)
      database.SQLExecuteSafe("UPDATE Transactions SET " + column + " = ? WHERE ID = ?", {value, id});
    return id;
  };
  Pay = transaction(1, Checking, Employer, Salary, 2500, {{"Status", 2}});
  Shopping = transaction(2, Checking, Grocer, Groceries, -84.35, {{"Status", 1}, {"Number", "105"}});
  Weekend = transaction(5, Checking, Mueller, nullptr, -120, {{"Memo", "Family visit"}});
  // The lines add up to the 120 of their transaction. The last one names an account instead of a
  // category, which makes it a transfer: with the 300 below it takes Savings from 5000 to 5320.
  for (const auto& [categoryId, amount] : {std::pair{Groceries, 70.0}, {DiningOut, 30.0}, {Savings, 20.0}})
    Insert(
        database, "Splits",
        {{"TransactionID", Weekend}, {"CategoryID", categoryId}, {"Withdrawal", amount}, {"Memo", ""}, {"Status", 0}});
  ToSavings = transaction(7, Checking, nullptr, Savings, -300);
  ToTravel = transaction(9, Checking, nullptr, Travel, -100, {{"Rate", 0.8}});
  Dinner = transaction(10, Visa, Mueller, DiningOut, -45.5);
  // Ten shares at 50 and the fee of 5 make the 505 withdrawn, which leaves 1495 of the 2000 in
  // Broker.
  Shares = transaction(11, Broker, nullptr, nullptr, -505,
                       {{"InvestmentTransaction", true},
                        {"InvestmentID", Acme},
                        {"InvestmentAction", 0},
                        {"InvestmentQuantity", 10.0},
                        {"InvestmentPrice", 50.0},
                        {"InvestmentDividend", 0.0},
                        {"InvestmentFee", 5.0}});
}
