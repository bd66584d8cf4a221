// What a report counts: the lines of transactions that move money between chosen accounts and chosen payees and
// categories, in the base currency. Lists, charts and the transactions behind a sum all ask here, so they agree.
//
//   const Reporting::Totals totals = Reporting::GetTotals(database, selection);
//   for (const auto& [key, sum] : totals.Sums)
//     labels.append(Reporting::KeyName(names, selection.By, key) + ": " + UI::FormatAmount(sum));
#pragma once

#include "data/Transactions.h"

namespace Reporting {

// Both days are included.
struct Period {
  Date First = Date::None(), Last = Date::None();
};

// What the sums are told apart by: the key is the identifier of a category or a payee. Saved reports hold the numbers.
enum Subtotal : int64_t { ByCategory, ByParentCategory, ByPayee };

// Records of one kind, by their identifiers.
struct Choice {
  bool All = false;  // whatever the file has, deleted records too; of the accounts all but investments
  std::vector<int64_t> IDs;
};

struct Selection {
  std::vector<Period> Periods;  // without gaps, the newest first
  Subtotal By = ByCategory;
  Choice Accounts, Payees;
  Choice Categories;           // transfers count when their other account is among these
  int64_t ParentCategory = 0;  // if given, of the categories only this one and those right below it
  bool TaxRelatedOnly = false;
  bool AsBudget = false;  // what has no payee counts too, but only what CountsInBudget

  Date Start() const { return Periods.back().First; }
  Date End() const { return Periods.front().Last; }
};

struct CountedLine {
  const Data::Transaction& Transaction;
  const Data::Line& Line;
  int64_t Key;
  Currency Amount;  // below 0 for money that was spent
  bool IsExpense;   // by its category: so is the refund of an expense
};
// No deposit without a category, which may be a salary, and no money that goes to a broker or comes back: it was
// neither spent nor earned, and seen from there it would be an expense below 0.
bool CountsInBudget(const Data::Transaction& transaction, const Data::Line& line, Data::Names& names);
// In the order of the transactions' IDs. The function must not write.
void ForEachLine(Data::Database& database, Data::Names& names, const Selection& selection,
                 const std::function<void(const CountedLine&)>& use);

struct Totals {
  std::map<int64_t, Currency> Sums;  // by key
  Currency Income, Expenses;         // expenses are below 0, so the difference is Income + Expenses
};
// Of all periods together. The sums are those of expenses alone if asked for; both totals are whole in any case.
Totals GetTotals(Data::Database& database, const Selection& selection, bool expensesOnly = false);

// The name of Data::NoCategory: what banks send without a category can be ticked and read like any other.
inline const QString WithoutCategory = QStringLiteral("<No category>");
QString KeyName(Data::Names& names, Subtotal by, int64_t key);
// The transactions behind the sum of a key, by category.
Selection Behind(const Selection& selection, int64_t key);

}  // namespace Reporting
