#include "ui/Format.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "controls/CustomListBox.h"
#include "data/Database.h"
#include "prefs/Preferences.h"

namespace UI {

QString FormatAmount(Currency amount, bool noGrouping, int64_t decimals, const QString& prefix, const QString& suffix) {
  if (decimals == BaseDecimals) decimals = App().BaseDecimalPlaces();
  QString pattern = noGrouping ? QStringLiteral("-#") : QStringLiteral("-#,");
  // Prices and numbers of shares, the texts with four decimals, have no digit before the mark below 1.
  if (decimals != 4) pattern += '0';
  if (decimals > 0) pattern += '.' + QString(decimals, '0');
  const QString number = Format(amount.ToDouble(), pattern);
  return prefix.isEmpty() && suffix.isEmpty() ? number : Trim(prefix + ' ' + number + ' ' + suffix);
}

int64_t FieldDecimals(int64_t accountId) {
  return std::max(App().BaseDecimalPlaces(), App().MainDatabase->GetAccountDecimalPlaces(accountId));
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
  return GetTextSizePreference() * 5 / 2;
}

void ApplyListPreferences(CustomListBox& list) {
  list.CustomBgColor = Preferences::BackColor;
  list.CustomBgColor2 = Preferences::BackColor2;
  list.CustomTextColor = Preferences::TextColor;
  list.CustomTextSize = GetTextSizePreference();
  list.SetDefaultRowHeight(GetTextSizePreferenceRowHeight());
}

QString SafeShortDate(const Date& date) {
  // 1996 is a leap year, so it has every day.
  const QString probe = Date(1996, date.Month(), date.Day()).ShortText();
  return probe.contains("1996") ? date.ShortText() : ReplaceFirst(probe, "96", QString::number(date.Year()));
}

QString SafeSQLDate(const Date& date) {
  return date.SqlText();
}

namespace {

// Where day, month and year stand in the system's short date; 0 for one that is not written in digits.
struct DateOrder {
  int64_t Day, Month, Year;
};

DateOrder SystemDateOrder() {
  QString text = Date(2006, 12, 31).ShortText();
  text = ReplaceFirst(ReplaceFirst(text, "2006", "YYYY"), "06", "YY");
  text = ReplaceFirst(ReplaceFirst(text, "12", "MM"), "31", "DD");
  return {Find(text, "DD"), Find(text, "MM"), Find(text, "YY")};
}

}  // namespace

bool EuroDateFormat() {
  const DateOrder order = SystemDateOrder();
  return order.Day < order.Month;
}

bool SQLDateFormat() {
  const DateOrder order = SystemDateOrder();
  return order.Year < order.Month;
}

QString GetMonthName(int64_t month) {
  static const char* const names[] = {"",     "January", "February",  "March",   "April",    "May",     "June",
                                      "July", "August",  "September", "October", "November", "December"};
  if (month < 0 || month > 12) throw OutOfBoundsException();
  return QString::fromLatin1(names[month]);
}

}  // namespace UI
