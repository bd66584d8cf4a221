// Puts what an import reads into the open data file: names become its accounts, categories, payees and securities, or
// new ones, and transactions refer to them. One object serves one import, inside the caller's change, so that a failure
// leaves nothing behind:
//
//   Data::Change change(database);
//   ImportExport::ImportedRecords records(database, run);
//   ImportExport::ImportedTransaction purchase;
//   purchase.AccountID = checking;
//   purchase.Payee = "Corner Shop";
//   purchase.CategoryID = records.AddCategory("Food:Groceries", true);
//   records.AddTransaction(purchase);
//   change.Commit();
#pragma once

#include "data/ImportRun.h"
#include "data/Recording.h"
#include "exchange/ImportFilters.h"

namespace ImportExport {

struct ImportedTransaction : Data::Transaction {
  QString Payee;  // by name, in place of an identifier
  bool IsCleared = false;
  std::optional<int64_t> OtherStatus;  // in the other account of a transfer, when it isn't the same there
};

class ImportedRecords {
 public:
  // Every transaction that is written is noted in the run.
  ImportedRecords(Data::Database& database, Data::ImportRun& run);

  Date StartDate = Date::None();  // what lies before it is passed over
  bool IsTooEarly(const Date& day) const { return StartDate && day < StartDate; }
  bool FromBank = false;  // the import filters say what a description means

  // "Checking 1234", or "Checking" when no other account is called so. -1: none
  int64_t GetAccountID(const QString& name) const;

  // The one that has the name already, else a new one.
  int64_t AddAccount(const QString& name, int64_t type, const QString& notes);
  int64_t AddCategory(const QString& path, bool expense);  // with its parents; -1 for an empty path
  int64_t AddCategoryOrAccount(const QString& text);
  int64_t AddSecurity(const QString& name, const QString& symbol);
  int64_t AddTradedSecurity(const QString& text);  // transactions give its name or its symbol
  // Without a symbol it gets the institution's name for it as its own, and is found again after the user renames it.
  int64_t AddListedSecurity(const QString& symbol, const QString& institutionsName);

  void AddTransaction(ImportedTransaction transaction);

 private:
  using Ids = std::unordered_map<QString, int64_t>;  // by folded name
  static int64_t Find(const Ids& ids, const QString& name);
  Data::Names& Names();
  void AddBareNames();
  void SetPayeeAndCategory(ImportedTransaction& transaction);
  void FinishShares(ImportedTransaction& transaction);
  int64_t AddSecurityOrTell(const QString& name, const QString& symbol);
  int64_t AddPayee(const QString& name);
  void FinishLine(Data::Line& line, const ImportedTransaction& transaction);

  Data::Database& mDatabase;
  Data::ImportRun& mRun;
  const ImportFilters mFilters;
  Ids mAccounts, mCategories, mPayees, mSecurities;
  std::unordered_map<int64_t, int64_t> mLastCategories;  // by payee
  std::unique_ptr<Data::Names> mNames;                   // made anew when an account is added
};

}  // namespace ImportExport
