/*
 * Keeps the options in a text file of Key=Value lines. Options() pairs each key with a pointer to
 * the variable behind it, and loading and saving both walk that table: LoadOptions hands the text
 * found for a key to the Read for that type, SaveOptions asks the matching Written for a text. The
 * register's columns take a detour through storedColumns, whose places Options() works out on each
 * call and TakeRegisterColumns turns back into Columns after loading. WindowBounds carries places
 * between the windows and these options.
 */
#include "prefs/Preferences.h"

#include "app/App.h"
#include "base/Replacement.h"
#include "base/TextStream.h"
#include "data/Folders.h"
#include "framework/Window.h"

namespace Preferences {
namespace {

// The file counts the columns of the register without credit.
struct StoredColumn {
  QByteArray Key;
  int64_t& Column;
  // From 0 to 8, as credit is left out. Only Options() brings it up to date with Column, so
  // between calls it can lag behind.
  int64_t Position = 0;
};
StoredColumn storedColumns[] = {
    {"DateColumnIndex2", Columns.Date},
    {"NumberColumnIndex2", Columns.Number},
    {"PayeeColumnIndex2", Columns.Payee},
    {"AmountColumnIndex2", Columns.Debit},
    {"CategoryColumnIndex2", Columns.Category},
    {"MemoColumnIndex2", Columns.Memo},
    {"BalanceColumnIndex2", Columns.Balance},
    {"ClearedColumnIndex2", Columns.Cleared},
    {"ClearedBalanceColumnIndex2", Columns.ClearedBalance},
};

struct Option {
  QByteArray Key;
  // The pointers must lead to objects that outlive the table, as the globals do. A further type
  // here needs its own Read and Written.
  std::variant<int64_t*, bool*, QColor*, Date*, QString*> Value;
};

// All that the file holds, in its order.
std::vector<Option> Options() {
  std::vector<Option> options = {
      {"LastFile", &App().NextFile()},
      {"TextColor", &TextColor},
      {"BackColor", &BackColor},
      {"BackColor2", &BackColor2},
      {"CreditColor", &CreditColor},
      {"DebitColor", &DebitColor},
      {"TextSize", &TextSize},
      {"PrintFontSize", &PrintFontSize},
      {"UseTransactionForm", &UseTransactionForm},
      {"DontRememberLastTransactionDate", &DontRememberLastTransactionDate},
      {"ClearNewTransaction", &ClearNewTransaction},
      {"DontClearImportedTransaction", &DontClearImportedTransaction},
      {"BackupFolder", &BackupFolder},
      {"LastUpdateCheck", &LastUpdateCheck},
      {"Untold", &Untold},
      {"RegisterSortColumn", &RegisterSortColumn},
      {"RegisterSortDescending", &RegisterSortDescending},
      {"RegisterHideReconciled", &RegisterHideReconciled},
      {"RegisterTxRange", &RegisterTxRange},
      {"RegisterTxRangeStartDate", &RegisterTxRangeStartDate},
      {"RegisterTxRangeEndDate", &RegisterTxRangeEndDate},
      {"BudgetTxRange", &BudgetTxRange},
      {"BudgetTxRangeStartDate", &BudgetTxRangeStartDate},
      {"BudgetTxRangeEndDate", &BudgetTxRangeEndDate},
      {"DateColumnWidth", &ColumnWidths.Date},
      {"NumberColumnWidth", &ColumnWidths.Number},
      {"PayeeColumnWidth", &ColumnWidths.Payee},
      {"CategoryColumnWidth", &ColumnWidths.Category},
      {"DebitColumnWidth", &ColumnWidths.Debit},
      {"CreditColumnWidth", &ColumnWidths.Credit},
      {"ClearedColumnWidth", &ColumnWidths.Cleared},
      {"MemoColumnWidth", &ColumnWidths.Memo},
      {"BalanceColumnWidth", &ColumnWidths.Balance},
      {"ClearedBalanceColumnWidth", &ColumnWidths.ClearedBalance},
      {"BankExpanded", &BankExpanded},
      {"CreditCardsExpanded", &CreditCardsExpanded},
      {"CashExpanded", &CashExpanded},
      {"LoansExpanded", &LoansExpanded},
      {"InvestmentsExpanded", &InvestmentsExpanded},
      {"OtherAssetsExpanded", &OtherAssetsExpanded},
      {"OtherLiabilitiesExpanded", &OtherLiabilitiesExpanded},
      {"ReportsExpanded", &ReportsExpanded},
      {"ClosedExpanded", &ClosedExpanded},
  };
  for (StoredColumn& column : storedColumns) {
    // In the first order debit stands at 3: Date 0 stays 0, Category 5 becomes 4, ClearedBalance 9
    // becomes 8. Loading needs this too, so that a column without a line in the file keeps its
    // present place.
    column.Position = column.Column - (column.Column > Columns.Debit ? 1 : 0);
    options.push_back({column.Key, &column.Position});
  }
  // Each StoredBounds enters itself in All when it is constructed, so a new one gets its five keys
  // here without further work, such as MainWindowLeft to MainWindowMaximized.
  for (const auto& [window, bounds] : StoredBounds::All) {
    const QByteArray name = window;
    options.push_back({name + "Left", &bounds->Left});
    options.push_back({name + "Top", &bounds->Top});
    options.push_back({name + "Width", &bounds->Width});
    options.push_back({name + "Height", &bounds->Height});
    options.push_back({name + "Maximized", &bounds->Maximized});
  }
  options.push_back({"MainWindowSplitterPos", &MainWindowSplitterPos});
  options.push_back({"RemindersSplitterPos", &RemindersSplitterPos});

  options.push_back({"CheckType", &CheckType});
  options.push_back({"ChecksFirstPage", &ChecksFirstPage});
  options.push_back({"CheckVouchers", &CheckVouchers});
  options.push_back({"CheckLandscape", &CheckLandscape});
  options.push_back({"CheckAddress", &CheckAddress});
  // One name makes two keys: DateLeft gives WalletCheckDateLeft and StandardCheckDateLeft.
  auto addCheckPosition = [&options](const QByteArray& name, int64_t CheckPositions::*position) {
    options.push_back({"WalletCheck" + name, &(WalletCheck.*position)});
    options.push_back({"StandardCheck" + name, &(StandardCheck.*position)});
  };
  addCheckPosition("DateLeft", &CheckPositions::DateLeft);
  addCheckPosition("DateTop", &CheckPositions::DateTop);
  addCheckPosition("PayeeLeft", &CheckPositions::PayeeLeft);
  addCheckPosition("PayeeTop", &CheckPositions::PayeeTop);
  addCheckPosition("AmountLeft", &CheckPositions::AmountLeft);
  addCheckPosition("AmountTop", &CheckPositions::AmountTop);
  addCheckPosition("AmountTextLeft", &CheckPositions::AmountTextLeft);
  addCheckPosition("AmountTextTop", &CheckPositions::AmountTextTop);
  addCheckPosition("MemoLeft", &CheckPositions::MemoLeft);
  addCheckPosition("MemoTop", &CheckPositions::MemoTop);
  addCheckPosition("BottomMargin", &CheckPositions::BottomMargin);
  addCheckPosition("PayeeAddressLeft", &CheckPositions::PayeeAddressLeft);
  addCheckPosition("PayeeAddressTop", &CheckPositions::PayeeAddressTop);
  return options;
}

// A text that doesn't fit the type leaves the value as it is, as does a number that no screen can have.
void Read(int64_t& value, const QString& text) {
  bool fits = false;
  int64_t number = text.toLongLong(&fits);
  // Unset lies far outside the range but has to be accepted, since SaveOptions writes it for a
  // window that has no place yet.
  if (fits && ((number >= -32000 && number <= 32000) || number == Unset)) value = number;
}
void Read(bool& value, const QString& text) {
  if (text.compare("True", Qt::CaseInsensitive) == 0) value = true;
  if (text.compare("False", Qt::CaseInsensitive) == 0) value = false;
}
void Read(QColor& value, const QString& text) {
  bool fits = false;
  const QRgb color = text.mid(1).toUInt(&fits, 16);
  // Takes the form that Written gives, such as #F1F4F7. The length is tested before text[0], which
  // an empty text doesn't have.
  if (fits && text.size() == 7 && text[0] == '#') value = QColor(color);
}
void Read(Date& value, const QString& text) {
  if (const Date date = Date::FromSql(text)) value = date.AtMidnight();
}
void Read(QString& value, const QString& text) {
  value = text;
}

// Nothing when the value has no line in the file.
std::optional<QString> Written(int64_t value) {
  return QString::number(value);
}
std::optional<QString> Written(bool value) {
  return value ? "True" : "False";
}
std::optional<QString> Written(const QColor& value) {
  return value.name().toUpper();
}
std::optional<QString> Written(const Date& value) {
  if (!value) return {};
  return value.SqlText();
}
std::optional<QString> Written(const QString& value) {
  // A line break would split the value, and its rest would be read as a line of its own. Left out,
  // the option has its default again at the next start.
  if (value.contains('\n') || value.contains('\r')) return {};
  return value;
}

FolderItem PreferencesFile() {
  return Data::GetAppDataFolder().Child("Tallywicke Prefs");
}

// Each column needs a place of its own; else all return to their first order.
void TakeRegisterColumns() {
  std::set<int64_t> positions;
  for (const StoredColumn& column : storedColumns) positions.insert(column.Position);
  constexpr int64_t count = std::size(storedColumns);
  // Nine different numbers from 0 to 8 can only be a complete order. If the file puts Date at 3
  // and the others keep their first places, Date meets Debit there, the set holds just eight, and
  // the defaults return.
  if (std::ssize(positions) != count || *positions.begin() != 0 || *positions.rbegin() != count - 1) {
    Columns = DefaultColumns;
    return;
  }
  // Two passes, because the second compares with Columns.Debit, which must have its new value by
  // then. With Amount stored at 0 and Date at 1, Debit becomes 0, Date moves on from 1 to 2, and
  // credit takes the 1 between them.
  for (const StoredColumn& column : storedColumns) column.Column = column.Position;
  for (const StoredColumn& column : storedColumns)
    if (column.Position > Columns.Debit) ++column.Column;
  Columns.Credit = Columns.Debit + 1;
}

}  // namespace

void LoadOptions() {
  std::map<QByteArray, QString> stored;
  Ref<TextInputStream> stream = TextInputStream::Open(PreferencesFile());
  if (!stream) return;
  while (!stream->AtEnd()) {
    QByteArray line = stream->ReadLine();
    qsizetype mark = line.indexOf('=');
    // Only the first = divides, so a value may contain others. Of two lines with the same key the
    // later one counts.
    if (mark >= 0) stored[line.left(mark)] = QString::fromUtf8(line.mid(mark + 1));
  }
  // Goes by the table, not by the file: an unknown key is passed over, and the next SaveOptions
  // drops its line.
  for (const Option& option : Options()) {
    auto found = stored.find(option.Key);
    if (found == stored.end()) continue;
    std::visit([&found](auto* value) { Read(*value, found->second); }, option.Value);
  }
  TakeRegisterColumns();
}

void SaveOptions() {
  QByteArray text;
  for (const Option& option : Options()) {
    const std::optional<QString> value = std::visit([](auto* value) { return Written(*value); }, option.Value);
    if (value) text += option.Key + '=' + value->toUtf8() + '\n';
  }
  Replacement file(PreferencesFile());
  int64_t error = file.Write(text);
  // Commit follows only a Write without error, so the exception carries the first failure.
  if (!error) error = file.Commit();
  if (error) throw FileException("Error writing preferences file", error);
}

void WindowBounds::ApplyTo(Window& window) const {
  // An Unset width means that no place was ever kept, and the window stays where it is. Maximizing
  // comes after the normal bounds are set.
  if (Width != Unset) window.ReturnTo({Left, Top, Width, Height});
  if (Maximized) window.Maximize();
}

void WindowBounds::KeepFrom(const Window& window) {
  Maximized = window.IsMaximized() && !window.IsMinimized();
  // Left to Height then still hold the last normal place, which ApplyTo sets before it maximizes.
  // A minimized window is kept as not maximized.
  if (Maximized || window.IsMinimized() || window.FullScreen()) return;
  Left = window.Left();
  Top = window.Top();
  Width = window.Width();
  Height = window.Height();
}

}  // namespace Preferences
