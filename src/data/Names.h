// Names, kinds and currencies of everything that a transaction refers to, by its identifier. A missing row gives "", 0
// or false. A Database answers single questions; whoever shows or sums many rows asks an object of its own, which reads
// each table once, when something in it is first asked for:
//
//   Data::Names names(*App().MainDatabase);
//   ...  names.GetPayeeName(payee), names.GenerateAccountOrCategoryName(category)
//
// Make a new one for each filling of a list: what is written to the file meanwhile doesn't show.
#pragma once

#include "base/SqlDatabase.h"

namespace Data {

class Database;

class Names {
 public:
  explicit Names(Database& database);
  Names(const Names&) = delete;
  Names& operator=(const Names&) = delete;

  // --- Accounts and categories share their table, and so their identifiers.
  QString GenerateAccountName(int64_t accountId, bool nameOnly);  // "Checking 1234", the name alone "Checking"
  QString GenerateCategoryName(int64_t categoryId);               // "Food:Groceries"
  QString GenerateAccountOrCategoryName(int64_t id);
  bool Exists(int64_t id);  // as an account or a category
  bool IsAccountId(int64_t id);
  int64_t GetAccountType(int64_t accountId);
  bool GetAccountClosed(int64_t accountId);
  int64_t GetParentCategory(int64_t categoryId);  // the category itself when it is a top-level one
  bool IsChildOfCategory(int64_t ancestorId, int64_t categoryId);
  // Whether an amount in a category, or a transfer, counts as an expense of the account.
  bool IsCategoryExpense(int64_t categoryId, Currency amount, int64_t accountId);
  bool IsTaxRelatedCategory(int64_t categoryId);

  // --- Currencies
  int64_t GetAccountCurrencyId(int64_t accountId);
  int64_t GetAccountDecimalPlaces(int64_t accountId);
  QString GetAccountPrefix(int64_t accountId);
  QString GetAccountSuffix(int64_t accountId);
  bool IsForeignAccount(int64_t accountId, int64_t otherAccountId);
  QString GetCurrencyCode(int64_t currencyId);
  int64_t GetCurrencyDecimalPlaces(int64_t currencyId);
  int64_t GetBaseCurrencyId();
  QString GetBaseCurrencyPrefix();
  QString GetBaseCurrencySuffix();
  // The factor between two currencies, by their codes; and an account's against the base currency. Never 0.
  double DetermineRate(const QString& firstCode, const QString& secondCode);
  bool HasRate(const QString& code);  // false while nothing is known of its worth against the others
  // Whether money can go from one account to another by itself: else only the user knows what arrives.
  bool HaveRates(int64_t accountId, int64_t categoryId);
  double GetCorrectRate(int64_t accountId);
  // What the Rate column of a new transfer holds: the present rate; none between equal currencies and for a category.
  std::optional<double> GetTransferRate(int64_t accountId, int64_t categoryId);

  // --- Payees and securities
  QString GetPayeeName(int64_t payeeId);
  QString GetInvestmentName(int64_t investmentId);
  QString GetInvestmentSymbol(int64_t investmentId);
  int64_t GetInvestmentCurrencyId(int64_t investmentId);

 protected:
  enum class Reading { WholeTables, SingleRows };
  Names(Database& database, Reading reading);

 private:
  // A row that doesn't exist is an empty one, with the ID 0.
  struct AccountRow {
    int64_t ID = 0;
    QString Name;
    int64_t Type = 0;
    QString LastFourDigits;
    int64_t ParentCategoryID = 0;
    int64_t CurrencyID = 0;
    bool Expense = false;
    bool TaxRelated = false;
    bool Closed = false;
  };
  struct CurrencyRow {
    int64_t ID = 0;
    QString Code;
    QString Prefix;
    QString Suffix;
    int64_t Decimals = 0;
    double Rate = 1;
    bool Base = false;
  };
  struct InvestmentRow {
    QString Name;
    QString Symbol;
    int64_t CurrencyID = 0;
  };
  template <class Content>
  struct Table {
    std::map<int64_t, Content> Rows;
    bool Complete = false;
  };

  template <class Content>
  const Content& Find(Table<Content>& table, int64_t id, const QString& select, Content (*read)(const Row&));
  const AccountRow& Account(int64_t id);
  std::vector<const AccountRow*> Lineage(int64_t categoryId);
  const std::map<int64_t, CurrencyRow>& AllCurrencies();
  const CurrencyRow& CurrencyWith(int64_t currencyId);
  const CurrencyRow& BaseCurrency();
  const CurrencyRow& CurrencyOf(int64_t accountId);
  const InvestmentRow& Investment(int64_t id);

  Database& mDatabase;
  Reading mReading;
  Table<AccountRow> mAccounts;
  Table<CurrencyRow> mCurrencies;
  Table<QString> mPayees;
  Table<InvestmentRow> mInvestments;
};

}  // namespace Data
