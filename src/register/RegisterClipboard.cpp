/*
 * Keeps snapshots of register transactions and adds changed copies of them to an account. Copy
 * remembers the account and its currency, which later tell which end of a transfer moves and
 * whether rates must be looked up anew. Paste asks Fits about each entry, lets Moved prepare the
 * copy and commits the additions together. OriginalsDeleted has to follow Copy, which makes
 * entries that aren't cut; a successful paste takes the mark off again.
 */
#include "register/RegisterClipboard.h"

#include "base/Number.h"
#include "data/Codes.h"
#include "data/Names.h"
#include "data/Recording.h"
#include "ui/Format.h"

namespace {

// Amounts in money with fewer decimals: the lines of a split first, then what they come to.
void Round(Data::Transaction& transaction, int64_t decimals) {
  // Rounds in place and also returns the result, which the loop below adds up.
  const auto round = [decimals](Data::Line& line) {
    return line.Amount = Currency::Rounded(line.Amount.ToDouble(), decimals);
  };
  round(transaction);
  if (transaction.Lines.empty()) return;
  // The total is built from the rounded lines so that they still add up. Two lines of 10.40
  // without decimals give 20, whereas 20.80 rounded by itself would give 21.
  transaction.Amount = 0;
  for (Data::Line& line : transaction.Lines) transaction.Amount += round(line);
}

}  // namespace

// The institution's mark of a downloaded transaction isn't copied: it tells that one alone.
void RegisterClipboard::Copy(Data::Database& database, int64_t accountId, const std::vector<int64_t>& transactionIds) {
  Data::Names names(database);
  mAccountID = accountId;
  mCurrencyID = names.GetAccountCurrencyId(accountId);
  std::unordered_map<int64_t, Entry> found;
  // Makes an empty entry for each wanted ID. The callback fills those it meets, and the rest keep
  // an ID of 0 and are left out below.
  for (const int64_t id : transactionIds) found[id];
  const int64_t only = transactionIds.size() == 1 ? transactionIds.front() : 0;  // found without reading the others
  Data::ForEachTransaction(database, {.AccountID = accountId, .ID = only}, [&](const Data::Transaction& transaction) {
    const auto entry = found.find(transaction.ID);
    if (entry == found.end()) return;
    entry->second = {transaction, TextOf(transaction, names)};
    entry->second.Transaction.FiTId.clear();
  });
  mEntries.clear();
  // Going through the given IDs keeps the caller's order, which the map doesn't have.
  for (const int64_t id : transactionIds)
    if (found[id].Transaction.ID != 0) mEntries.push_back(std::move(found[id]));
}

void RegisterClipboard::OriginalsDeleted() {
  for (Entry& entry : mEntries) entry.IsCut = true;
}

bool RegisterClipboard::Arrived(const Data::Transaction& transaction) const {
  // A transfer names the receiving account as its category. If that is the register copied from,
  // the register showed the receiving end.
  return transaction.CategoryID == mAccountID;
}

QString RegisterClipboard::TextOf(const Data::Transaction& transaction, Data::Names& names) const {
  const int64_t account = transaction.AccountID;
  QStringList parts = {
      UI::SafeShortDate(transaction.Day), names.GetPayeeName(transaction.PayeeID),
      names.GetInvestmentName(transaction.InvestmentID),
      names.GenerateAccountOrCategoryName(Arrived(transaction) ? account : transaction.CategoryID),
      UI::FormatAccountAmount(transaction.Withdrawal.value_or(transaction.Deposit.value_or(0)), account, names)};
  // A missing payee or security would otherwise leave a gap between the joined parts.
  parts.removeAll({});
  return parts.join("  ");
}

bool RegisterClipboard::Fits(const Data::Transaction& transaction, int64_t accountId, Data::Names& names) const {
  const bool arrived = Arrived(transaction);
  for (const Data::Line& line : transaction.Lines) {
    // The end that stays where it is. It must be neither the target, which would make a transfer
    // to itself, nor an account that is gone. A transfer from Checking copied in Savings therefore
    // doesn't fit into Checking.
    const int64_t other = arrived ? transaction.AccountID : line.CategoryID;
    if (line.IsTransfer && (other == accountId || !names.IsAccountId(other))) return false;
  }
  const int64_t security = transaction.InvestmentID;
  if (security > 0 && names.GetInvestmentName(security).isEmpty()) return false;
  // A purchase that the account only paid for is a payment like any other.
  const bool isInvestment = !arrived && transaction.IsInvestment;
  return accountId == mAccountID || isInvestment == (names.GetAccountType(accountId) == Data::AccountType::Investment);
}

Data::Transaction RegisterClipboard::Moved(const Entry& entry, int64_t accountId, Data::Names& names) const {
  Data::Transaction transaction = entry.Transaction;
  // Without lines, the steps below deal with the transaction's own amount, rate and status alone.
  if (!transaction.IsSplit()) transaction.Lines.clear();
  const bool arrived = Arrived(transaction);
  (arrived ? transaction.CategoryID : transaction.AccountID) = accountId;
  // A transfer keeps the rate at which it was made, but not between another pair of currencies.
  if (names.GetAccountCurrencyId(accountId) != mCurrencyID) {
    // Looks up the rate after the moved end was replaced above, so it is that of the new pair of
    // accounts.
    const auto setRate = [&](Data::Line& line) {
      line.Rate = names.GetTransferRate(transaction.AccountID, line.CategoryID);
    };
    setRate(transaction);
    std::ranges::for_each(transaction.Lines, setRate);
    const int64_t decimals = names.GetAccountDecimalPlaces(accountId);
    // The amount is in the giving account's money, so it needs rounding only if that end moved.
    // More decimals than before need none.
    if (!arrived && decimals < names.GetCurrencyDecimalPlaces(mCurrencyID)) Round(transaction, decimals);
  }
  // A check is written once.
  if (!entry.IsCut && IsNumber(transaction.Number)) transaction.Number.clear();
  // No statement has a copy, and none of another account has what was moved there.
  if (entry.IsCut && accountId == mAccountID) return transaction;
  // Status belongs to the giving end and Status2 to the receiving one; the end that moved starts
  // uncleared.
  if (accountId != mAccountID) (arrived ? transaction.Status2 : transaction.Status) = Data::ClearedStatus::Uncleared;
  // An end that was cleared but not reconciled keeps its mark here, unless it has just been reset.
  for (int64_t* status : {&transaction.Status, &transaction.Status2})
    if (*status == Data::ClearedStatus::Reconciled) *status = Data::ClearedStatus::Uncleared;
  for (Data::Line& line : transaction.Lines) line.Status2 = Data::ClearedStatus::Uncleared;
  return transaction;
}

RegisterClipboard::Result RegisterClipboard::Paste(Data::Database& database, int64_t accountId, const Date& date) {
  Data::Names names(database);
  Result result;
  // These point into mEntries, which must not grow or shrink until the marks are taken off below.
  std::vector<Entry*> pasted;
  Data::Change change(database);
  for (Entry& entry : mEntries) {
    if (!Fits(entry.Transaction, accountId, names)) {
      result.Left += entry.Text;
      continue;
    }
    pasted.push_back(&entry);
    Data::Transaction transaction = Moved(entry, accountId, names);
    if (date) transaction.Day = date;
    result.Pasted.insert(Data::AddTransaction(database, transaction));
  }
  change.Commit();
  // Later pastes are copies, which lose a check number. Entries that didn't fit stay cut and can
  // still be pasted elsewhere as moved.
  for (Entry* entry : pasted) entry->IsCut = false;
  return result;
}
