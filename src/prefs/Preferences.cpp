#include "prefs/Preferences.h"

#include "app/App.h"
#include "base/Replacement.h"
#include "base/Text.h"
#include "base/TextStream.h"
#include "data/Folders.h"
#include "framework/Window.h"

namespace Preferences {
namespace {

// The nine columns as the user ordered them
int64_t dateColumn = 0;
int64_t numberColumn = 1;
int64_t payeeColumn = 2;
int64_t amountColumn = 3;
int64_t categoryColumn = 4;
int64_t memoColumn = 5;
int64_t balanceColumn = 6;
int64_t clearedColumn = 7;
int64_t clearedBalanceColumn = 8;

int64_t ListColumn(int64_t position) {
  return amountColumn < position ? position + 1 : position;
}

struct Option {
  QByteArray Key;
  std::variant<int64_t*, bool*, QColor*, Date*, QString*> Value;
};

// All that the file holds, in its order.
std::vector<Option> Options() {
  std::vector<Option> options = {
      {"LastFile", &App().LastFile()},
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
      {"RegisterSortColumn", &RegisterSortColumn},
      {"RegisterSortDescending", &RegisterSortDescending},
      {"RegisterHideReconciled", &RegisterHideReconciled},
      {"RegisterTxRange", &RegisterTxRange},
      {"RegisterTxRangeStartDate", &RegisterTxRangeStartDate},
      {"RegisterTxRangeEndDate", &RegisterTxRangeEndDate},
      {"BudgetTxRange", &BudgetTxRange},
      {"BudgetTxRangeStartDate", &BudgetTxRangeStartDate},
      {"BudgetTxRangeEndDate", &BudgetTxRangeEndDate},
      {"DateColumnIndex2", &dateColumn},
      {"NumberColumnIndex2", &numberColumn},
      {"PayeeColumnIndex2", &payeeColumn},
      {"AmountColumnIndex2", &amountColumn},
      {"CategoryColumnIndex2", &categoryColumn},
      {"MemoColumnIndex2", &memoColumn},
      {"BalanceColumnIndex2", &balanceColumn},
      {"ClearedColumnIndex2", &clearedColumn},
      {"ClearedBalanceColumnIndex2", &clearedBalanceColumn},
      {"DateColumnWidth", &DateColumnWidth},
      {"NumberColumnWidth", &NumberColumnWidth},
      {"PayeeColumnWidth", &PayeeColumnWidth},
      {"CategoryColumnWidth", &CategoryColumnWidth},
      {"DebitColumnWidth", &DebitColumnWidth},
      {"CreditColumnWidth", &CreditColumnWidth},
      {"ClearedColumnWidth", &ClearedColumnWidth},
      {"MemoColumnWidth", &MemoColumnWidth},
      {"BalanceColumnWidth", &BalanceColumnWidth},
      {"ClearedBalanceColumnWidth", &ClearedBalanceColumnWidth},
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
  auto addBounds = [&options](const QByteArray& name, WindowBounds& bounds) {
    options.push_back({name + "Left", &bounds.Left});
    options.push_back({name + "Top", &bounds.Top});
    options.push_back({name + "Width", &bounds.Width});
    options.push_back({name + "Height", &bounds.Height});
    options.push_back({name + "Maximized", &bounds.Maximized});
  };
  addBounds("MainWindow", MainWindow);
  options.push_back({"MainWindowSplitterPos", &MainWindowSplitterPos});
  options.push_back({"RemindersSplitterPos", &RemindersSplitterPos});
  addBounds("SplitsWindow", SplitsWindow);
  addBounds("AccountsWindow", AccountsWindow);
  addBounds("PayeesWindow", PayeesWindow);
  addBounds("CategoriesWindow", CategoriesWindow);
  addBounds("ReconcileWindow", ReconcileWindow);
  addBounds("RemindersWindow", RemindersWindow);
  addBounds("BudgetWindow", BudgetWindow);
  addBounds("BudgetsWindow", BudgetsWindow);
  addBounds("CurrencyWindow", CurrencyWindow);
  addBounds("NotesWindow", NotesWindow);

  options.push_back({"CheckType", &CheckType});
  options.push_back({"ChecksFirstPage", &ChecksFirstPage});
  options.push_back({"CheckVouchers", &CheckVouchers});
  options.push_back({"CheckLandscape", &CheckLandscape});
  options.push_back({"CheckAddress", &CheckAddress});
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

// A text that doesn't fit the type leaves the value as it is.
void Read(int64_t& value, const QString& text) {
  bool fits = false;
  int64_t number = text.toLongLong(&fits);
  if (fits) value = number;
}
void Read(bool& value, const QString& text) {
  if (text.compare("True", Qt::CaseInsensitive) == 0) value = true;
  if (text.compare("False", Qt::CaseInsensitive) == 0) value = false;
}
void Read(QColor& value, const QString& text) {
  bool fits = false;
  const QRgb color = text.mid(1).toUInt(&fits, 16);
  if (fits && text.size() == 7 && text[0] == '#') value = QColor(color);
}
void Read(Date& value, const QString& text) {
  Date date = Date::FromSql(text);
  if (!date) return;
  date.SetMidnight();
  value = date;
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
  if (value.contains('\n') || value.contains('\r')) return {};
  return value;
}

FolderItem PreferencesFile() {
  FolderItem folder = Data::GetAppDataFolder();
  return folder ? folder.Child("Tallywicke Prefs") : folder;
}

// Each column needs a place of its own; else all return to their first order.
void CheckRegisterColumns() {
  int64_t* const columns[] = {&dateColumn, &numberColumn,  &payeeColumn,   &amountColumn,        &categoryColumn,
                              &memoColumn, &balanceColumn, &clearedColumn, &clearedBalanceColumn};
  std::set<int64_t> places;
  for (const int64_t* column : columns)
    if (*column >= 0 && *column < std::ssize(columns)) places.insert(*column);
  if (places.size() == std::size(columns)) return;
  int64_t place = 0;
  for (int64_t* column : columns) *column = place++;
}

// The next start opens the file that is open now, but for the demo file.
bool KeepsLastFile() {
  const QString name = FolderItem::FromPath(App().LastFile()).Name();
  return App().MainDatabase && !name.isEmpty() && !Equal(name, "Demo Database.qmd");
}

}  // namespace

void LoadOptions() {
  std::map<QByteArray, QString> stored;
  Ref<TextInputStream> stream = TextInputStream::Open(PreferencesFile());
  if (!stream) return;
  while (!stream->AtEnd()) {
    QByteArray line = stream->ReadLine();
    qsizetype mark = line.indexOf('=');
    if (mark >= 0) stored[line.left(mark)] = QString::fromUtf8(line.mid(mark + 1));
  }
  for (const Option& option : Options()) {
    auto found = stored.find(option.Key);
    if (found == stored.end()) continue;
    std::visit([&found](auto* value) { Read(*value, found->second); }, option.Value);
  }
  CheckRegisterColumns();
}

void SaveOptions() {
  QByteArray text;
  const bool keepsLastFile = KeepsLastFile();
  for (const Option& option : Options()) {
    if (option.Key == "LastFile" && !keepsLastFile) continue;
    const std::optional<QString> value = std::visit([](auto* value) { return Written(*value); }, option.Value);
    if (value) text += option.Key + '=' + value->toUtf8() + '\n';
  }
  Replacement file(PreferencesFile());
  int64_t error = file.Write(text);
  if (!error) error = file.Commit();
  if (error) throw FileException("Error writing preferences file", error);
}

int64_t DateColumnIndex() {
  return ListColumn(dateColumn);
}
int64_t NumberColumnIndex() {
  return ListColumn(numberColumn);
}
int64_t PayeeColumnIndex() {
  return ListColumn(payeeColumn);
}
int64_t AmountColumnIndex() {
  return amountColumn;
}
int64_t CategoryColumnIndex() {
  return ListColumn(categoryColumn);
}
int64_t MemoColumnIndex() {
  return ListColumn(memoColumn);
}
int64_t BalanceColumnIndex() {
  return ListColumn(balanceColumn);
}
int64_t ClearedColumnIndex() {
  return ListColumn(clearedColumn);
}
int64_t ClearedBalanceColumnIndex() {
  return ListColumn(clearedBalanceColumn);
}
void SetDateColumnIndex(int64_t position) {
  dateColumn = position;
}
void SetNumberColumnIndex(int64_t position) {
  numberColumn = position;
}
void SetPayeeColumnIndex(int64_t position) {
  payeeColumn = position;
}
void SetAmountColumnIndex(int64_t position) {
  amountColumn = position;
}
void SetCategoryColumnIndex(int64_t position) {
  categoryColumn = position;
}
void SetMemoColumnIndex(int64_t position) {
  memoColumn = position;
}
void SetBalanceColumnIndex(int64_t position) {
  balanceColumn = position;
}
void SetClearedColumnIndex(int64_t position) {
  clearedColumn = position;
}
void SetClearedBalanceColumnIndex(int64_t position) {
  clearedBalanceColumn = position;
}

void WindowBounds::ApplyTo(Window& window) const {
  if (Width != Unset) window.SetBounds({Left, Top, Width, Height});
  if (Maximized) window.Maximize();
}

void WindowBounds::KeepFrom(const Window& window) {
  Maximized = window.IsMaximized() && !window.IsMinimized();
  if (Maximized || window.IsMinimized() || window.FullScreen()) return;
  Left = window.Left();
  Top = window.Top();
  Width = window.Width();
  Height = window.Height();
}

}  // namespace Preferences
