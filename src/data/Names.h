// Names, kinds and currencies of everything that a transaction refers to, for whoever shows or sums many rows: each
// table is read once, when something in it is first asked for, and not once for each row. The questions are those of
// Database, and so are the answers.
//
//   Data::Names names(*App().MainDatabase);
//   ...  names.GetPayeeName(payee), names.GenerateAccountOrCategoryName(category)
//
// Make a new one for each filling of a list: what is written to the file meanwhile doesn't show.
#pragma once

#include "data/Database.h"

namespace Data {

class Names {
 public:
  enum class Reading {
    WholeTables,
    SingleRows  // for a single question
  };
  explicit Names(Database& database, Reading reading = Reading::WholeTables);

  QString GenerateAccountName(int64_t accountId, bool nameOnly);
  QString GenerateCategoryName(int64_t categoryId);
  QString GenerateAccountOrCategoryName(int64_t id);
  bool Exists(int64_t id);  // as an account or a category
  bool IsAccountId(int64_t id);
  int64_t GetAccountType(int64_t accountId);
  bool GetAccountClosed(int64_t accountId);
  int64_t GetParentCategory(int64_t categoryId);
  bool IsChildOfCategory(int64_t ancestorId, int64_t categoryId);
  bool IsCategoryExpense(int64_t categoryId, Currency amount, int64_t accountId);
  bool IsTaxRelatedCategory(int64_t categoryId);

  int64_t GetAccountCurrencyId(int64_t accountId);
  int64_t GetAccountDecimalPlaces(int64_t accountId);
  QString GetAccountPrefix(int64_t accountId);
  QString GetAccountSuffix(int64_t accountId);
  bool IsForeignAccount(int64_t accountId, int64_t otherAccountId);
  double DetermineRate(const QString& firstCode, const QString& secondCode);
  double GetCorrectRate(int64_t accountId);
  // What the Rate column of a new transfer holds: the present rate; none between equal currencies and for a category.
  Variant GetTransferRate(int64_t accountId, int64_t categoryId);

  QString GetPayeeName(int64_t payeeId);
  QString GetInvestmentName(int64_t investmentId);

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
  template <class Content>
  struct Table {
    std::map<int64_t, Content> Rows;
    bool Complete = false;
  };

  template <class Content>
  const Content& Find(Table<Content>& table, int64_t id, const QString& select, Content (*read)(const Row&));
  const AccountRow& Account(int64_t id);
  std::vector<const AccountRow*> Lineage(int64_t categoryId);
  const std::map<int64_t, CurrencyRow>& Currencies();
  const CurrencyRow& CurrencyOf(int64_t accountId);

  Ref<Database> database_;
  Reading reading_;
  Table<AccountRow> accounts_;
  Table<CurrencyRow> currencies_;
  Table<QString> payees_;
  Table<QString> investments_;
};

}  // namespace Data
