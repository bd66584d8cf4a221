/*
 * Answers questions about accounts, categories, currencies, payees and securities from rows kept
 * in memory. Accounts and categories share one table and are told apart by Type. Questions end in
 * Find or AllCurrencies, which read a whole table once and keep it, or read anew each time, as the
 * Reading mode says. What isn't found gives an empty row rather than an error, so the methods test
 * for ID 0 before they rely on an account or a currency.
 */
#include "data/Names.h"

#include "data/Codes.h"
#include "data/Rates.h"

namespace Data {

Names::Names(Database& database) : Names(database, Reading::WholeTables) {}

Names::Names(Database& database, Reading reading) : mDatabase(database), mReading(reading) {}

// The select must begin with the ID, which becomes the key when whole tables are read, and must
// have no WHERE of its own, since one is appended for single rows. The result refers to the
// table's own entry or to the shared None.
template <class Content>
const Content& Names::Find(Table<Content>& table, int64_t id, const QString& select, Content (*read)(const Row&)) {
  static const Content None{};
  if (id < 1) return None;
  if (mReading == Reading::SingleRows) {
    // Read anew for each question, but into the same place: an answer can take several steps that refer to it.
    Content& content = table.Rows[id];
    // Emptied first, so a row that was deleted since the last question reads as none.
    content = None;
    mDatabase.ForEachSafe(select + " WHERE ID = ?", {id}, [&](const Row& row) { content = read(row); });
    return content;
  }
  if (!table.Complete)
    mDatabase.ForEachSafe(select, {}, [&](const Row& row) { table.Rows.emplace(row.Integer(0), read(row)); });
  table.Complete = true;
  const auto found = table.Rows.find(id);
  return found == table.Rows.end() ? None : found->second;
}

const Names::AccountRow& Names::Account(int64_t id) {
  return Find<AccountRow>(
      mAccounts, id,
      "SELECT ID, Name, Type, LastFourDigits, ParentCategoryID, CurrencyID, Expense, TaxRelated, Closed FROM Accounts",
      [](const Row& row) {
        // Filled by position: the columns of the select and the members of AccountRow have to keep
        // the same order.
        return AccountRow{row.Integer(0), row.Text(1),         row.Integer(2),      row.Text(3),        row.Integer(4),
                          row.Integer(5), row.Integer(6) != 0, row.Integer(7) != 0, row.Integer(8) != 0};
      });
}

// The category, its parent and so on up to the top. A chain that runs in a circle ends before it would start again, one
// of thousands after as many as an import makes: the names of all of them would take minutes, and all memory.
std::vector<const Names::AccountRow*> Names::Lineage(int64_t categoryId) {
  constexpr size_t MostLevels = 50;
  std::vector<const AccountRow*> lineage;
  const AccountRow* row = &Account(categoryId);
  // Comparing pointers is enough, as Find keeps one place for each identifier in both modes. ID 0
  // is the empty row that a category without a parent leads to.
  while (row->ID != 0 && lineage.size() < MostLevels && std::ranges::find(lineage, row) == lineage.end()) {
    lineage.push_back(row);
    row = &Account(row->ParentCategoryID);
  }
  return lineage;
}

// Few and needed together, since an account without a currency counts in the base currency: always read as a whole.
const std::map<int64_t, Names::CurrencyRow>& Names::AllCurrencies() {
  if (mCurrencies.Complete) return mCurrencies.Rows;
  // This ends the life of the rows handed out before. When single rows are read it happens at each
  // call, so a reference to a currency then holds only until the next question about currencies.
  mCurrencies.Rows.clear();
  mDatabase.ForEachSafe(
      "SELECT ID, Code, Prefix, Suffix, Decimals, Rate, BaseCurrency FROM Currencies", {}, [&](const Row& row) {
        const bool base = row.Integer(6) != 0;
        // A stored rate of 0 becomes 1, because rates are divided by one another later. The base
        // currency gets its own mark in place of the stored number, unless that is null.
        const double rate = base && !row.IsNull(5) ? SameAsBase : row.Double(5) == 0 ? 1 : row.Double(5);
        mCurrencies.Rows[row.Integer(0)] = {row.Integer(0), row.Text(1), row.Text(2), row.Text(3),
                                            row.Integer(4), rate,        base};
      });
  // Stays false when single rows are read, so the next call reads the currencies again.
  mCurrencies.Complete = mReading == Reading::WholeTables;
  return mCurrencies.Rows;
}

const Names::CurrencyRow& Names::CurrencyWith(int64_t currencyId) {
  static const CurrencyRow None;
  const auto& currencies = AllCurrencies();
  const auto found = currencies.find(currencyId);
  return found == currencies.end() ? None : found->second;
}

const Names::CurrencyRow& Names::BaseCurrency() {
  static const CurrencyRow None;
  // The map is ordered by identifier, so if several rows are marked as base, the lowest one
  // counts.
  for (const auto& [id, currency] : AllCurrencies())
    if (currency.Base) return currency;
  return None;
}

const Names::CurrencyRow& Names::CurrencyOf(int64_t accountId) {
  static const CurrencyRow None;
  const AccountRow& account = Account(accountId);
  if (account.ID == 0) return None;
  const CurrencyRow& own = CurrencyWith(account.CurrencyID);
  // An account whose currency is missing falls back to the base currency; an account that doesn't
  // exist has returned above with none at all.
  return own.ID != 0 ? own : BaseCurrency();
}

QString Names::GenerateAccountName(int64_t accountId, bool nameOnly) {
  const AccountRow& account = Account(accountId);
  // "Savings" with the digits 1234 becomes "Savings 1234".
  return nameOnly || account.LastFourDigits.isEmpty() ? account.Name : account.Name + ' ' + account.LastFourDigits;
}

QString Names::GenerateCategoryName(int64_t categoryId) {
  QString name;
  // The lineage starts at the bottom, so each parent is put in front: "Fuel" becomes "Car:Fuel".
  for (const AccountRow* row : Lineage(categoryId)) name = name.isNull() ? row->Name : row->Name + ':' + name;
  return name;
}

QString Names::GenerateAccountOrCategoryName(int64_t id) {
  // An identifier without a row takes the category's way and gives an empty name.
  return IsAccountId(id) ? GenerateAccountName(id, false) : GenerateCategoryName(id);
}

bool Names::Exists(int64_t id) {
  return Account(id).ID != 0;
}

bool Names::IsAccountId(int64_t id) {
  const AccountRow& row = Account(id);
  return row.ID != 0 && row.Type != AccountType::Category;
}

int64_t Names::GetAccountType(int64_t accountId) {
  return Account(accountId).Type;
}

bool Names::GetAccountClosed(int64_t accountId) {
  return Account(accountId).Closed;
}

int64_t Names::GetParentCategory(int64_t categoryId) {
  // One level up, not to the top. The parent's own row is looked up, so a category whose parent is
  // gone counts as its own parent.
  const int64_t parent = Account(Account(categoryId).ParentCategoryID).ID;
  return parent != 0 ? parent : categoryId;
}

bool Names::IsChildOfCategory(int64_t ancestorId, int64_t categoryId) {
  const auto lineage = Lineage(categoryId);
  // A category isn't its own child, even when its chain runs in a circle.
  return std::any_of(lineage.begin(), lineage.end(),
                     [&](const AccountRow* row) { return row->ID == ancestorId && row->ID != categoryId; });
}

bool Names::IsCategoryExpense(int64_t categoryId, Currency amount, int64_t accountId) {
  const AccountRow& row = Account(categoryId);
  if (row.ID != 0 && row.Type == AccountType::Category) return row.Expense;
  // A transfer that is seen from its other end names the account itself, and its amount has the sign of this end.
  if (row.ID != 0 && row.ID == accountId) return amount > 0;
  // Without a category, or with another account, the sign decides: -20 is an expense, and so is 0.
  return amount <= 0;
}

bool Names::IsTaxRelatedCategory(int64_t categoryId) {
  return Account(categoryId).TaxRelated;
}

int64_t Names::GetAccountCurrencyId(int64_t accountId) {
  return CurrencyOf(accountId).ID;
}

int64_t Names::GetAccountDecimalPlaces(int64_t accountId) {
  return CurrencyOf(accountId).Decimals;
}

QString Names::GetAccountPrefix(int64_t accountId) {
  return CurrencyOf(accountId).Prefix;
}

QString Names::GetAccountSuffix(int64_t accountId) {
  return CurrencyOf(accountId).Suffix;
}

bool Names::IsForeignAccount(int64_t accountId, int64_t otherAccountId) {
  // Both have to be accounts: a category could fall back to the base currency in CurrencyOf and
  // would then look foreign to an account in another one.
  return IsAccountId(accountId) && IsAccountId(otherAccountId) &&
         GetAccountCurrencyId(accountId) != GetAccountCurrencyId(otherAccountId);
}

QString Names::GetCurrencyCode(int64_t currencyId) {
  return CurrencyWith(currencyId).Code;
}

int64_t Names::GetCurrencyDecimalPlaces(int64_t currencyId) {
  return CurrencyWith(currencyId).Decimals;
}

int64_t Names::GetBaseCurrencyId() {
  return BaseCurrency().ID;
}

QString Names::GetBaseCurrencyPrefix() {
  return BaseCurrency().Prefix;
}

QString Names::GetBaseCurrencySuffix() {
  return BaseCurrency().Suffix;
}

double Names::DetermineRate(const QString& firstCode, const QString& secondCode) {
  const auto rate = [&](const QString& code) {
    for (const auto& [id, currency] : AllCurrencies())
      if (currency.Code == code) return Worth(currency.Rate);
    // A code that no currency has counts as 1, so the division below still gives a number.
    return 1.0;
  };
  return rate(firstCode) / rate(secondCode);
}

bool Names::HasRate(const QString& code) {
  const auto& currencies = AllCurrencies();
  // A rate of exactly 1 counts as none, since AllCurrencies also puts 1 where 0 was stored.
  return std::any_of(currencies.begin(), currencies.end(),
                     [&](const auto& row) { return row.second.Code == code && row.second.Rate != 1; });
}

bool Names::HaveRates(int64_t accountId, int64_t categoryId) {
  const auto isRated = [this](int64_t account) { return HasRate(GetCurrencyCode(GetAccountCurrencyId(account))); };
  // Where no conversion is needed, which includes any category, the answer is true without a look
  // at the rates.
  return !IsForeignAccount(accountId, categoryId) || (isRated(accountId) && isRated(categoryId));
}

double Names::GetCorrectRate(int64_t accountId) {
  return Worth(CurrencyOf(accountId).Rate);
}

std::optional<double> Names::GetTransferRate(int64_t accountId, int64_t categoryId) {
  if (!IsForeignAccount(accountId, categoryId)) return {};
  // The other end's worth is divided by this one's: 2 there and 4 here give 0.5. A pair that needs
  // no conversion has returned nothing above, which a caller can tell from a rate of 1.
  return GetCorrectRate(categoryId) / GetCorrectRate(accountId);
}

QString Names::GetPayeeName(int64_t payeeId) {
  // Only the name is kept; the ID is selected because Find needs it as the key.
  return Find<QString>(mPayees, payeeId, "SELECT ID, Name FROM Payees", [](const Row& row) { return row.Text(1); });
}

const Names::InvestmentRow& Names::Investment(int64_t id) {
  return Find<InvestmentRow>(mInvestments, id, "SELECT ID, Name, Symbol, CurrencyID FROM Investments",
                             [](const Row& row) {
                               // The row doesn't keep its ID, so an unknown security looks the
                               // same as one with empty fields.
                               return InvestmentRow{row.Text(1), row.Text(2), row.Integer(3)};
                             });
}

QString Names::GetInvestmentName(int64_t investmentId) {
  return Investment(investmentId).Name;
}

QString Names::GetInvestmentSymbol(int64_t investmentId) {
  return Investment(investmentId).Symbol;
}

int64_t Names::GetInvestmentCurrencyId(int64_t investmentId) {
  return Investment(investmentId).CurrencyID;
}

}  // namespace Data
