#include "exchange/QifActions.h"

#include "base/Text.h"
#include "data/Codes.h"

namespace ImportExport {

namespace {

using namespace Data::InvestmentAction;

enum class Sign { AsWritten, Negative, Positive };

struct Action {
  int64_t Code;
  Sign Amount;
  bool TurnsWithTransfer;
  std::initializer_list<const char*> Words;
};

// Some programs write them in German. An "X" at the end only says that another account takes part.
const Action Actions[] = {
    {Buy, Sign::Negative, true, {"Buy", "BuyX", "Kauf", "KaufX"}},
    {Sell, Sign::Positive, true, {"Sell", "SellX", "Verkauf", "VerkaufX"}},
    {Dividend, Sign::AsWritten, true, {"Div",      "DivX",    "CGLong",   "CGLongX",  "CGMid",   "CGMidX",  "CGShort",
                                       "CGShortX", "K.gewsp", "K.gewspX", "Kapgew",   "KapgewX", "Int",     "IntX",
                                       "IntInc",   "IntIncX", "MiscInc",  "MiscIncX", "RtrnCap", "RtrnCapX"}},
    {ReinvestDividend,
     Sign::Negative,
     true,
     {"ReinvDiv", "ReinvLG", "ReinvInt", "ReinvMd", "ReinvSh", "ReinvSG", "Reinvzin"}},
    {ShortSell, Sign::Positive, true, {"ShtSell", "ShtSellX"}},
    {CoverShort, Sign::Negative, true, {"CvrShrt", "CvrShrtX"}},
    {Withdrawal, Sign::Negative, false, {"MargInt", "MargIntX", "MiscExp", "MiscExpX", "XOut", "WithDrwX"}},
    {Deposit, Sign::Positive, false, {"XIn", "ContribX"}},
    {SharesIn, Sign::Negative, true, {"ShrsIn", "Aktzu"}},
    {SharesOut, Sign::Positive, true, {"ShrsOut", "Aktab"}},
};

bool IsOneOf(const QString& word, std::initializer_list<const char*> words) {
  return std::any_of(words.begin(), words.end(), [&](const char* each) { return Equal(word, each); });
}

const Action& ActionOf(const QString& word, bool hasTransfer) {
  static const Action Cash{Deposit, Sign::AsWritten, false, {}};
  static const Action PaidExpense{MiscExpense, Sign::Negative, true, {}};
  if (hasTransfer && IsOneOf(word, {"MargInt", "MargIntX", "MiscExp", "MiscExpX"})) return PaidExpense;
  for (const Action& action : Actions)
    if (IsOneOf(word, action.Words)) return action;
  return Cash;
}

}  // namespace

std::optional<int64_t> TakeAction(QifTransaction& transaction) {
  if (IsOneOf(transaction.Number, {"StkSplit", "AktSplit"})) return {};
  const bool hasTransfer = !transaction.Category.isEmpty();
  const Action& action = ActionOf(transaction.Number, hasTransfer);
  Currency& amount = transaction.Amount;
  if (action.Amount != Sign::AsWritten) amount = action.Amount == Sign::Negative ? -amount.Abs() : amount.Abs();
  if (hasTransfer && action.TurnsWithTransfer) amount = -amount;
  return action.Code == Deposit && amount <= 0 ? Withdrawal : action.Code;
}

}  // namespace ImportExport
