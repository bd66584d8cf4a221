/*
 * Decides which transaction lines a selection counts, under which key and with what amount.
 * ForEachLine does the filtering and converting and hands the lines one by one to a callback;
 * GetTotals adds them up that way. Behind turns a key of such sums into a narrower selection that
 * can go through ForEachLine again.
 */
#include "reports/Reporting.h"

#include <unordered_set>

#include "data/Codes.h"
#include "data/Database.h"

namespace Reporting {

namespace {

class ChosenIDs {
 public:
  explicit ChosenIDs(const Choice& choice) : mAll(choice.All), mIDs(choice.IDs.begin(), choice.IDs.end()) {}
  // 0 means no record, so it is refused even when All is set.
  bool Has(int64_t id) const { return id != 0 && (mAll || mIDs.contains(id)); }
  // "All" leaves investments out.
  bool HasAccountOrCategory(int64_t id, Data::Names& names) const {
    // One check serves both kinds because a transfer has its other account in CategoryID. An
    // investment account ticked by its ID does count.
    return Has(id) && (!mAll || names.GetAccountType(id) != Data::AccountType::Investment);
  }

 private:
  bool mAll;
  std::unordered_set<int64_t> mIDs;
};

}  // namespace

bool CountsInBudget(const Data::Transaction& transaction, const Data::Line& line, Data::Names& names) {
  const auto isBroker = [&](int64_t id) { return names.GetAccountType(id) == Data::AccountType::Investment; };
  if (line.IsTransfer) return !isBroker(transaction.AccountID) && !isBroker(line.CategoryID);
  // Without a category, -50 counts and 50 doesn't.
  return line.CategoryID != Data::NoCategory || line.Amount <= 0;
}

void ForEachLine(Data::Database& database, Data::Names& names, const Selection& selection,
                 const std::function<void(const CountedLine&)>& use) {
  const ChosenIDs accounts(selection.Accounts), payees(selection.Payees), categories(selection.Categories);
  const auto isCounted = [&](int64_t category) {
    return categories.HasAccountOrCategory(category, names) &&
           (selection.ParentCategory == 0 || names.GetParentCategory(category) == selection.ParentCategory) &&
           (!selection.TaxRelatedOnly || names.IsTaxRelatedCategory(category));
  };
  const auto keyOf = [&](const Data::Transaction& transaction, int64_t category) {
    if (selection.By == ByPayee) return transaction.PayeeID;
    return selection.By == ByParentCategory ? names.GetParentCategory(category) : category;
  };

  Data::ForEachTransaction(
      database, {.Start = selection.Start(), .End = selection.End()}, [&](const Data::Transaction& transaction) {
        const int64_t account = transaction.AccountID;
        // Payee 0 can't be ticked, so transactions without a payee count for budgets alone.
        const bool hasPayee = transaction.PayeeID == 0 ? selection.AsBudget : payees.Has(transaction.PayeeID);
        if (!hasPayee || !accounts.HasAccountOrCategory(account, names)) return;
        // Lines are judged singly, so a split transaction may count in part.
        for (const Data::Line& line : transaction.Lines) {
          if (!isCounted(line.CategoryID) || (selection.AsBudget && !CountsInBudget(transaction, line, names)))
            continue;
          // The rate is that of the account, in its currency for one unit of the base: -110 at 1.1
          // becomes -100.
          const Currency amount = line.Amount / names.GetCorrectRate(account);
          use({transaction, line, keyOf(transaction, line.CategoryID), amount,
               names.IsCategoryExpense(line.CategoryID, amount, account)});
        }
      });
}

Totals GetTotals(Data::Database& database, const Selection& selection, bool expensesOnly) {
  Data::Names names(database);
  Totals totals;
  ForEachLine(database, names, selection, [&](const CountedLine& line) {
    (line.IsExpense ? totals.Expenses : totals.Income) += line.Amount;
    // The key gets an entry with its first line, so keys without counted lines are missing from
    // the sums.
    if (line.IsExpense || !expensesOnly) totals.Sums[line.Key] += line.Amount;
  });
  return totals;
}

QString KeyName(Data::Names& names, Subtotal by, int64_t key) {
  if (by == ByPayee) return names.GetPayeeName(key);
  return key == Data::NoCategory ? WithoutCategory : names.GenerateCategoryName(key);
}

Selection Behind(const Selection& selection, int64_t key) {
  Selection behind = selection;
  if (selection.By == ByCategory) behind.Categories = {.IDs = {key}};
  // The ticked categories stay in force beside the parent, so children that weren't ticked remain
  // out.
  if (selection.By == ByParentCategory) behind.ParentCategory = key;
  if (selection.By == ByPayee) behind.Payees = {.IDs = {key}};
  behind.By = ByCategory;
  behind.TaxRelatedOnly = false;
  return behind;
}

}  // namespace Reporting
