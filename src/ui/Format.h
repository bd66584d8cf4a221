// Amounts, dates and lists as the user wants to see them.
#pragma once

#include "base/Currency.h"
#include "base/Date.h"

class CustomAmountField;
class CustomListBox;
namespace Data {
class Names;
}

namespace UI {

static constexpr int64_t BaseDecimals = -1;  // as many as the base currency has

// "-1,234.56", or "$ -1,234.56". Without grouping the text reads back as a number.
QString FormatAmount(Currency amount, bool noGrouping = false, int64_t decimals = BaseDecimals,
                     const QString& prefix = {}, const QString& suffix = {});
// With its sign, and as many decimals as it has: in the base currency, and in that of an account.
QString FormatBaseAmount(Currency amount, Data::Names& names);
QString FormatAccountAmount(Currency amount, int64_t accountId, Data::Names& names);
QColor AmountColor(const QString& amount);  // shows at a glance which way the money went
// For fields that are filled from a stored amount and read back on saving: the larger of the base currency's decimals
// and the account's, so that nothing of the amount is lost.
int64_t FieldDecimals(int64_t accountId);
int64_t TypedDecimals(int64_t accountId);  // for what is typed: those of the account's money
// The field takes money with so many decimals, and is written out when the user leaves it. An amount that he didn't
// change keeps its own.
void TakeMoney(CustomAmountField& field, std::function<int64_t()> decimals);
// The amount in the field with its decimals. What is no amount stays as it was typed.
void WriteOut(CustomAmountField& field);
// Without its sign, in the field of its side; the other one is empty.
void ShowAmount(Currency amount, CustomAmountField& debit, CustomAmountField& credit, int64_t decimals);

QString GetThousandsSeparator();
QString GetDecimalPoint();
int64_t GetTextSizePreference();           // of lists, in points
int64_t GetTextSizePreferenceRowHeight();  // in pixels
void ApplyListColors(CustomListBox& list);
void ApplyListPreferences(CustomListBox& list);  // colours, text size and row height

QString SafeShortDate(const Date& date);  // the system's short date, always with the full year
QString SafeSQLDate(const Date& date);
bool EuroDateFormat();                // the system writes the day before the month
bool SQLDateFormat();                 // the year before the month
QString GetMonthName(int64_t month);  // in English, 1 to 12

}  // namespace UI
