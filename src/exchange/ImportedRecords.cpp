/*
 * Resolves names to row identifiers through maps that are filled once from the database, and
 * inserts a record where a name is new. The maps have folded names as keys, and what is added goes
 * into them at once, so that the next mention of a name finds it. AddTransaction is the last step:
 * it settles payee, category or share amounts first, then the transfer rates and statuses that
 * depend on them, and notes the written row in the run. The names helper is built on demand and
 * dropped whenever an account is added.
 */
#include "exchange/ImportedRecords.h"

#include "base/Text.h"
#include "data/Codes.h"
#include "exchange/ImportedText.h"
#include "framework/Dialogs.h"
#include "ui/Popups.h"

namespace ImportExport {

ImportedRecords::ImportedRecords(Data::Database& database, Data::ImportRun& run)
    : mDatabase(database), mRun(run), mFilters(database) {
  const auto index = [](Ids& ids, const UI::Choices& names) {
    // The first of two names that fold to the same text keeps its place, so the order of the
    // source decides between them.
    for (const auto& [name, id] : names) ids.try_emplace(Fold(name), id);
  };
  UI::Choices accounts, categories;
  UI::PopulateAccountPopup(nullptr, &accounts, {.Investments = true});
  UI::PopulateCategoryPopup(nullptr, false, &categories);
  index(mAccounts, accounts);
  // This walks the account map, so it has to follow the line that fills it.
  AddBareNames();
  index(mCategories, categories);
  database.ForEachSafe("SELECT ID, Name, LastCategoryID FROM Payees ORDER BY ID", {}, [this](const Row& row) {
    // Of payees with the same folded name the lowest identifier wins, but the last category is
    // kept for each of them.
    mPayees.try_emplace(Fold(row.Text(1)), row.Integer(0));
    mLastCategories[row.Integer(0)] = row.Integer(2);
  });
}

void ImportedRecords::AddBareNames() {
  // The short names are gathered apart, since an insertion into the account map could upset the
  // loop over it. "Checking 1234" and "Checking 5678" both shorten to "Checking", which then has
  // two identifiers and is left out as ambiguous. A full name that is there already isn't replaced
  // by a short one.
  std::unordered_map<QString, std::vector<int64_t>> bare;
  for (const auto& [name, id] : mAccounts) bare[Fold(Names().GenerateAccountName(id, true))].push_back(id);
  for (const auto& [name, ids] : bare)
    if (ids.size() == 1) mAccounts.try_emplace(name, ids.front());
}

int64_t ImportedRecords::Find(const Ids& ids, const QString& name) {
  const auto found = ids.find(Fold(name));
  return found == ids.end() ? -1 : found->second;
}

// Don't keep the reference across a call of AddAccount, which destroys the object behind it.
Data::Names& ImportedRecords::Names() {
  if (!mNames) mNames = std::make_unique<Data::Names>(mDatabase);
  return *mNames;
}

int64_t ImportedRecords::GetAccountID(const QString& name) const {
  return Find(mAccounts, name);
}

int64_t ImportedRecords::AddAccount(const QString& name, int64_t type, const QString& notes) {
  const int64_t known = GetAccountID(name);
  if (known != -1 || name.isEmpty()) return known;
  DatabaseRecord record;
  record.Set("Name", name);
  record.Set("Type", type);
  record.Set("Notes", notes);
  record.Set("CurrencyID", Names().GetBaseCurrencyId());
  mDatabase.InsertRecordSafe("Accounts", record);
  // The names loaded so far lack the new account; the next call of Names() loads them again.
  mNames = nullptr;
  return mAccounts[Fold(name)] = mDatabase.LastRowID();
}

// Walks the path from the top and inserts the levels that are missing. With "Food" known as 3,
// "Food:Groceries" isn't found as a whole, the first round finds 3, and the second inserts
// "Groceries" with 3 as its parent. New parents get the same expense flag as the category itself.
int64_t ImportedRecords::AddCategory(const QString& path, bool expense) {
  constexpr qsizetype MostLevels = 50;  // each holds the names of all above it: thousands would take all memory
  int64_t id = Find(mCategories, path);
  if (id != -1) return id;
  QStringList levels = Split(path, ":");
  // "Food::Groceries" has two levels, not three; a path of nothing but colons has none and gives
  // -1.
  levels.removeIf([](const QString& level) { return Trim(level).isEmpty(); });
  levels.resize(std::min(levels.size(), MostLevels));
  QString name;
  for (qsizetype i = 0; i < levels.size(); ++i) {
    // In the first round this is the -1 of the failed search above, which makes a category without
    // a parent.
    const int64_t parent = id;
    const QString level = i + 1 < levels.size() ? Trim(levels[i]) : levels[i];
    name += name.isEmpty() ? level : ':' + level;
    id = Find(mCategories, name);
    if (id != -1) continue;
    DatabaseRecord record;
    record.Set("Type", Data::AccountType::Category);
    record.Set("Name", level);
    record.Set("ParentCategoryID", parent == -1 ? Variant() : Variant(parent));
    record.Set("Expense", expense);
    mDatabase.InsertRecordSafe("Accounts", record);
    id = mCategories[Fold(name)] = mDatabase.LastRowID();
  }
  return id;
}

int64_t ImportedRecords::AddCategoryOrAccount(const QString& text) {
  // "[Savings]" names an account, which becomes a bank account if it is new; other texts become
  // expense categories.
  const std::optional<QString> account = AccountIn(text);
  return account ? AddAccount(*account, Data::AccountType::Bank, {}) : AddCategory(text, true);
}

int64_t ImportedRecords::AddSecurity(const QString& name, const QString& symbol) {
  // A symbol decides alone when there is one: a security with that symbol is taken even if its
  // name differs.
  int64_t id = symbol.isEmpty() ? mDatabase.GetInvestmentId(name) : mDatabase.GetInvestmentIdFromSymbol(symbol);
  if (id == -1) {
    DatabaseRecord record;
    record.Set("Name", name.isEmpty() ? symbol : name);
    record.Set("Symbol", symbol);
    record.Set("PriceDate", Date().AtMidnight());
    record.Set("Price", 0.0);
    record.Set("CurrencyID", Names().GetBaseCurrencyId());
    mDatabase.InsertRecordSafe("Investments", record);
    id = mDatabase.LastRowID();
  }
  // Noted under the file's name even when the database had the security, so that transactions
  // which give this name find it.
  return mSecurities[Fold(name)] = id;
}

// Looks among the securities of this import, then in the database by name. AddSecurity still tries
// the text as a symbol before it makes a new record.
int64_t ImportedRecords::AddTradedSecurity(const QString& text) {
  if (text.isEmpty()) return -1;
  int64_t id = Find(mSecurities, text);
  if (id == -1) id = mDatabase.GetInvestmentId(text);
  return id != -1 ? mSecurities[Fold(text)] = id : AddSecurityOrTell(text, text);
}

int64_t ImportedRecords::AddListedSecurity(const QString& symbol, const QString& institutionsName) {
  if (symbol.isEmpty()) return AddTradedSecurity(institutionsName);
  const int64_t known = Find(mSecurities, symbol);
  // The symbol is passed as the name too, because AddSecurity files the result under the name and
  // the search above goes by symbol.
  return known != -1 ? known : AddSecurityOrTell(symbol, symbol);
}

int64_t ImportedRecords::AddSecurityOrTell(const QString& name, const QString& symbol) {
  try {
    return AddSecurity(name, symbol);
  } catch (const Data::DatabaseException&) {
    MessageBox("The investment '" + name + "' could not be added (error: " + mDatabase.ErrorMessage() +
               ")\n\nYou must manually add this investment in the Portfolio window before you can import transactions "
               "for it.");
    // The failure has to reach the caller, or the import would go on without the security.
    throw;
  }
}

int64_t ImportedRecords::AddPayee(const QString& name) {
  const int64_t known = Find(mPayees, name);
  if (known != -1) return known;
  const int64_t id = mDatabase.AddPayeeToDB(name);
  if (id == -1) throw Data::DatabaseException(mDatabase, name);  // the user has seen why
  return mPayees[Fold(name)] = id;
}

// The filters know what a bank's description means, and replace a category that the file names. A transfer stays one:
// its other half may stand in the same file.
void ImportedRecords::SetPayeeAndCategory(ImportedTransaction& transaction) {
  // Tries the filters first, then the name, then the payee's last category. A payee that is added
  // here has no last category yet, so its transaction can stay without one.
  transaction.PayeeID = -1;
  if (FromBank) {
    const auto [payee, category] = mFilters.Find(transaction.Payee, transaction.Memo);
    // The map holds every payee that was read at the start, so this also drops a filter's payee
    // that no longer exists.
    if (mLastCategories.contains(payee)) transaction.PayeeID = payee;
    if (!Names().IsAccountId(transaction.CategoryID)) transaction.CategoryID = Names().Exists(category) ? category : -1;
  }
  if (transaction.PayeeID == -1) transaction.PayeeID = AddPayee(transaction.Payee);
  if (transaction.CategoryID > 0) return;
  const auto last = mLastCategories.find(transaction.PayeeID);
  if (last != mLastCategories.end() && Names().Exists(last->second)) transaction.CategoryID = last->second;
}

// A line that points back at its own account is no transfer and loses its category. This must come
// before the rate, which depends on the category; a rate that is already set stays.
void ImportedRecords::FinishLine(Data::Line& line, const ImportedTransaction& transaction) {
  if (line.CategoryID == transaction.AccountID) line.CategoryID = -1;
  if (!line.Rate) line.Rate = Names().GetTransferRate(transaction.AccountID, line.CategoryID);
}

// Gives the row the amounts that the same entry has when it is typed: files name none for shares that only move to
// another broker, and a single one for a dividend and what it bought.
void ImportedRecords::FinishShares(ImportedTransaction& transaction) {
  using namespace Data::InvestmentAction;
  const int64_t action = transaction.InvestmentAction;
  const bool isMoved = action == SharesIn || action == SharesOut;
  if (action == ReinvestDividend) transaction.Dividend = transaction.Amount.Abs().ToDouble();
  if (isMoved && Names().GetAccountType(transaction.CategoryID) == Data::AccountType::Investment) {
    transaction.CategoryID = -1;  // the other broker gets the shares, by his own entry, and no money
    transaction.Amount = -transaction.Amount;
  }
  // Only an amount that is still missing is worked out: if Shares() gives 10 and the price is
  // 25.50, it becomes -255.00. An amount from the file is left as it is.
  if (isMoved && transaction.Amount == 0 && transaction.CategoryID <= 0)
    transaction.Amount = Currency::Rounded(-transaction.Shares() * transaction.Price,
                                           Names().GetAccountDecimalPlaces(transaction.AccountID));
}

void ImportedRecords::AddTransaction(ImportedTransaction transaction) {
  if (IsTooEarly(transaction.Day)) return;
  if (transaction.CategoryID == transaction.AccountID) transaction.CategoryID = -1;
  if (transaction.IsInvestment) {
    FinishShares(transaction);
  } else {
    // Kept to tell the file's own category from one that the filters or the payee's last entry
    // brought in.
    const int64_t named = transaction.CategoryID;
    SetPayeeAndCategory(transaction);
    // Only the user knows what arrives in money that never had a rate. What the file itself calls a transfer stays one.
    if (transaction.CategoryID != named && !Names().HaveRates(transaction.AccountID, transaction.CategoryID))
      transaction.CategoryID = -1;
  }
  // The transaction is itself a line and is finished like its split lines, once its category is
  // settled.
  FinishLine(transaction, transaction);
  for (Data::Line& line : transaction.Lines) FinishLine(line, transaction);
  // This has to precede the status of the other account, which is derived from it: a reconciled
  // transaction gives the other side no more than cleared.
  if (transaction.IsCleared) transaction.Status = Data::ClearedStatus::Cleared;
  // Nobody has reconciled the other account with a transfer that its own file doesn't tell of.
  if (Names().IsAccountId(transaction.CategoryID))
    transaction.Status2 = transaction.OtherStatus.value_or(std::min(transaction.Status, Data::ClearedStatus::Cleared));
  mRun.Added.push_back(Data::AddTransaction(mDatabase, transaction));
}

}  // namespace ImportExport
