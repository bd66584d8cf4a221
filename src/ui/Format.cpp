/*
 * Turns amounts, dates and preferences into what fields and lists show. The amount functions come
 * down to FormatAmount, which builds a number pattern from the decimals and the grouping. For
 * entry fields, TakeMoney sets up the decimals and the rewriting on leaving, WriteOut does that
 * rewriting, and ShowAmount spreads a signed amount over the debit and the credit field. What goes
 * into fields is written without grouping, so that it can be read back.
 */
#include "ui/Format.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomListBox.h"
#include "data/Database.h"
#include "prefs/Preferences.h"

namespace UI {

QString FormatAmount(Currency amount, bool noGrouping, int64_t decimals, const QString& prefix, const QString& suffix) {
  constexpr int64_t MostDecimals = 10;  // a damaged file may ask for billions
  // Has to come before the clamp, which would turn the -1 of BaseDecimals into 0 decimals.
  if (decimals == BaseDecimals) decimals = App().BaseDecimalPlaces();
  decimals = std::clamp<int64_t>(decimals, 0, MostDecimals);
  QString pattern;
  pattern.reserve(16);
  pattern += noGrouping ? u"-#" : u"-#,";
  // Prices and numbers of shares, the texts with four decimals, have no digit before the mark below 1.
  if (decimals != 4) pattern += '0';
  if (decimals > 0) pattern += '.';
  // With grouping and two decimals the pattern is now "-#,0.00"; with four and no grouping it is
  // "-#.0000", which shows 0.5 as ".5000".
  pattern.resize(pattern.size() + decimals, '0');
  const QString number = Format(amount.ToDouble(), pattern);
  return prefix.isEmpty() && suffix.isEmpty() ? number : Trim(prefix + ' ' + number + ' ' + suffix);
}

QString FormatBaseAmount(Currency amount, Data::Names& names) {
  return FormatAmount(amount, false, BaseDecimals, names.GetBaseCurrencyPrefix(), names.GetBaseCurrencySuffix());
}

QString FormatAccountAmount(Currency amount, int64_t accountId, Data::Names& names) {
  return FormatAmount(amount, false, names.GetAccountDecimalPlaces(accountId), names.GetAccountPrefix(accountId),
                      names.GetAccountSuffix(accountId));
}

QColor AmountColor(const QString& amount) {
  // The minus is looked for anywhere in the text, since a currency prefix can stand before it.
  // Zero gets the credit colour.
  return amount.contains('-') ? Preferences::DebitColor : Preferences::CreditColor;
}

int64_t FieldDecimals(int64_t accountId) {
  // With 2 decimals in the base currency and 0 in the account's, the field shows 2.
  return std::max(App().BaseDecimalPlaces(), App().MainDatabase->GetAccountDecimalPlaces(accountId));
}

int64_t TypedDecimals(int64_t accountId) {
  Data::Database& database = *App().MainDatabase;
  return database.IsAccountId(accountId) ? database.GetAccountDecimalPlaces(accountId) : App().BaseDecimalPlaces();
}

void TakeMoney(CustomAmountField& field, std::function<int64_t()> decimals) {
  // Kept as a function and asked at each writing, so the decimals can follow a change of account.
  field.Decimals = std::move(decimals);
  field.LostFocus = [&field] {
    if (field.IsEdited()) WriteOut(field);
  };
}

void WriteOut(CustomAmountField& field) {
  const int64_t decimals = field.Decimals();
  // Doesn't ask whether the field was edited; the handler in TakeMoney does. So a caller can also
  // fit an untouched amount to another account's decimals.
  if (decimals != AnyDecimals && field.Value()) field.SetText(FormatAmount(field.Amount(), true, decimals));
}

void ShowAmount(Currency amount, CustomAmountField& debit, CustomAmountField& credit, int64_t decimals) {
  // Zero counts as a debit: it shows there as "0.00" with two decimals, and the credit field is
  // empty. -12.5 gives "12.50" in the debit field.
  const bool comesIn = amount > Currency();
  const QString text = FormatAmount(amount.Abs(), true, decimals);
  debit.SetText(comesIn ? QString() : text);
  credit.SetText(comesIn ? text : QString());
}

QString GetThousandsSeparator() {
  return SystemGroupSeparator();
}
QString GetDecimalPoint() {
  return SystemDecimalPoint();
}

int64_t GetTextSizePreference() {
  switch (Preferences::TextSize) {
    case 0:
      return 10;
    case 1:
      return 12;
    case 2:
      return 14;
    default:
      return 0;
  }
}

int64_t GetTextSizePreferenceRowHeight() {
  // Two and a half times the text size, multiplied first because the division drops fractions: 10,
  // 12 and 14 give 25, 30 and 35. An unknown preference gives 0 for both.
  return GetTextSizePreference() * 5 / 2;
}

void ApplyListColors(CustomListBox& list) {
  list.CustomBgColor = Preferences::BackColor;
  list.CustomBgColor2 = Preferences::BackColor2;
  list.CustomTextColor = Preferences::TextColor;
}

void ApplyListPreferences(CustomListBox& list) {
  ApplyListColors(list);
  list.CustomTextSize = GetTextSizePreference();
  list.SetDefaultRowHeight(GetTextSizePreferenceRowHeight());
}

QString SafeShortDate(const Date& date) {
  return date.ShortText();
}

QString SafeSQLDate(const Date& date) {
  return date.SqlText();
}

namespace {
// Whether the system's short date has one part before another; never where it names the month.
bool Precedes(QChar first, QChar second) {
  // Compares where the letters first occur: in "dd.MM.yyyy" the d is at 0 and the M at 3, so the
  // day comes first; in "M/d/yy" it doesn't.
  const QString pattern = QLocale().dateFormat(QLocale::ShortFormat);
  return !pattern.contains("MMM") && pattern.indexOf(first) < pattern.indexOf(second);
}
}  // namespace

bool EuroDateFormat() {
  return Precedes('d', 'M');
}

bool SQLDateFormat() {
  return Precedes('y', 'M');
}

QString GetMonthName(int64_t month) {
  static const char* const names[] = {"",     "January", "February",  "March",   "April",    "May",     "June",
                                      "July", "August",  "September", "October", "November", "December"};
  // Month 0 is let through and gives an empty name; anything else outside 1 to 12 throws before
  // the array is read.
  if (month < 0 || month > 12) throw OutOfBoundsException();
  return QString::fromLatin1(names[month]);
}

}  // namespace UI
