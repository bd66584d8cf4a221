/*
 * Turns the word in a QIF investment transaction into an action code and gives its amount the
 * matching sign. The word is looked up in a table; cash is what remains when it isn't found, and
 * the sign then tells the direction.
 */
#include "exchange/QifActions.h"

#include "base/Text.h"
#include "data/InvestmentActions.h"

namespace ImportExport {

namespace {

using namespace Data::InvestmentAction;

struct Action {
  int64_t Code;
  std::initializer_list<const char*> Words;
};

// Some programs write them in German. An "X" at the end only says that another account takes part.
const Action Actions[] = {
    {Buy, {"Buy", "BuyX", "Kauf", "KaufX"}},
    {Sell, {"Sell", "SellX", "Verkauf", "VerkaufX"}},
    {Dividend,
     {"Div",    "DivX",    "CGLong", "CGLongX", "CGMid",  "CGMidX",  "CGShort", "CGShortX", "K.gewsp", "K.gewspX",
      "Kapgew", "KapgewX", "Int",    "IntX",    "IntInc", "IntIncX", "MiscInc", "MiscIncX", "RtrnCap", "RtrnCapX"}},
    {ReinvestDividend, {"ReinvDiv", "ReinvLG", "ReinvInt", "ReinvMd", "ReinvSh", "ReinvSG", "Reinvzin"}},
    {ShortSell, {"ShtSell", "ShtSellX"}},
    {CoverShort, {"CvrShrt", "CvrShrtX"}},
    {Withdrawal, {"MargInt", "MargIntX", "MiscExp", "MiscExpX", "XOut", "WithDrwX"}},
    {Deposit, {"XIn", "ContribX"}},
    {SharesIn, {"ShrsIn", "Aktzu"}},
    {SharesOut, {"ShrsOut", "Aktab"}},
};

bool IsOneOf(const QString& word, std::initializer_list<const char*> words) {
  return std::any_of(words.begin(), words.end(), [&](const char* each) { return Equal(word, each); });
}

// None: cash that comes or goes.
std::optional<int64_t> ActionOf(const QString& word, bool hasTransfer) {
  // Has to come before the table, which lists the same words as a plain withdrawal.
  if (hasTransfer && IsOneOf(word, {"MargInt", "MargIntX", "MiscExp", "MiscExpX"})) return MiscExpense;
  for (const Action& action : Actions)
    if (IsOneOf(word, action.Words)) return action.Code;
  return {};
}

}  // namespace

std::optional<int64_t> TakeAction(QifTransaction& transaction) {
  // Left to the lookup, a split of shares would be taken for unknown cash and, with an amount of
  // zero, recorded as a withdrawal.
  if (IsOneOf(transaction.Number, {"StkSplit", "AktSplit"})) return {};
  const bool hasTransfer = !transaction.Category.isEmpty();
  const std::optional<int64_t> action = ActionOf(transaction.Number, hasTransfer);
  Currency& amount = transaction.Amount;
  // The amount keeps its sign here: 50 is a deposit, -50 a withdrawal.
  if (!action) return amount > 0 ? Deposit : Withdrawal;
  // Files may write a purchase as 500 or -500; both become 500 before the next line decides on the
  // sign.
  if (*action != Dividend) amount = amount.Abs();  // a dividend that was taken back is below zero
  if (Data::TotalIsWithdrawal(*action, hasTransfer)) amount = -amount;
  return action;
}

}  // namespace ImportExport
