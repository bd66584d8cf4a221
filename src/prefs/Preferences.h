// The user's options and the layout of the windows. They live for the whole run, are loaded once at start-up and are
// written as a whole by SaveOptions; whoever changes one in between only sets it.
//
//   g.SetForeColor(Preferences::DebitColor);
#pragma once

#include "base/Date.h"

class Window;

namespace Preferences {

// Replaces every option that the preferences file has; the others keep their values.
void LoadOptions();
// Raises FileException when the file can't be written.
void SaveOptions();

// Colours, texts, habits
inline QColor TextColor = QColor(0x00, 0x00, 0x00);
inline QColor BackColor = QColor(0xFF, 0xFF, 0xFF);
inline QColor BackColor2 = QColor(0xF1, 0xF4, 0xF7);
inline QColor CreditColor = QColor(0x00, 0x80, 0x00);
inline QColor DebitColor = QColor(0x80, 0x00, 0x00);
inline int64_t TextSize = 0;  // 0 normal, 1 large, 2 larger
inline int64_t PrintFontSize = 9;
inline bool UseTransactionForm = false;
inline bool DontRememberLastTransactionDate = false;
inline bool ClearNewTransaction = false;
inline bool DontClearImportedTransaction = false;
inline QString BackupFolder;  // set at start-up
inline QString LastUpdateCheck = QStringLiteral("1990-01-01");
inline QString Untold;           // what was told when nobody was there: the next start tells it
inline QString PrinterSettings;  // never stored

// Register and budget. What they show of the time:
enum TxRange : int64_t { AllDates, ThisMonth, ThisYear, CustomDates, ThisWeek, LastMonth, LastSixMonths };
inline int64_t RegisterSortColumn = 0;  // a column of the list, see below
inline bool RegisterSortDescending = true;
inline bool RegisterHideReconciled = false;
inline int64_t RegisterTxRange = AllDates;
inline Date RegisterTxRangeStartDate = Date::None();
inline Date RegisterTxRangeEndDate = Date::None();
inline int64_t BudgetTxRange = ThisMonth;
inline Date BudgetTxRangeStartDate = Date::None();
inline Date BudgetTxRangeEndDate = Date::None();

// A number for each column of the register list.
struct RegisterColumns {
  int64_t Date, Number, Payee, Debit, Credit, Category, Memo, Balance, Cleared, ClearedBalance;
};
// Where it stands. The user orders the columns, but credit always follows debit.
constexpr RegisterColumns DefaultColumns{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
inline RegisterColumns Columns = DefaultColumns;
// How wide it is with text of normal size: a new window shows all but the last. A width that the user never changed
// grows with the text.
constexpr RegisterColumns DefaultColumnWidths{120, 85, 114, 88, 88, 122, 80, 88, 32, 88};
inline RegisterColumns ColumnWidths = DefaultColumnWidths;

// Folders of the side list
inline bool BankExpanded = true;
inline bool CreditCardsExpanded = true;
inline bool CashExpanded = true;
inline bool LoansExpanded = true;
inline bool InvestmentsExpanded = true;
inline bool OtherAssetsExpanded = true;
inline bool OtherLiabilitiesExpanded = true;
inline bool ReportsExpanded = true;
inline bool ClosedExpanded = true;

// Never stored so far
constexpr int64_t Unset = -999999999;

// Where a window stood when it was closed. A window that remembers its place calls ApplyTo in Event_Open and KeepFrom
// in Event_Close.
struct WindowBounds {
  int64_t Left = Unset;
  int64_t Top = Unset;
  int64_t Width = Unset;
  int64_t Height = Unset;
  bool Maximized = false;

  void ApplyTo(Window& window) const;
  void KeepFrom(const Window& window);
};
// The same, kept in the file under the window's name.
struct StoredBounds : WindowBounds {
  explicit StoredBounds(const char* name) { All.emplace_back(name, this); }
  using WindowBounds::operator=;

  static inline std::vector<std::pair<const char*, WindowBounds*>> All;
};
inline StoredBounds MainWindow("MainWindow");
inline int64_t MainWindowSplitterPos = Unset;
inline int64_t RemindersSplitterPos = Unset;
inline StoredBounds SplitsWindow("SplitsWindow");
inline StoredBounds AccountsWindow("AccountsWindow");
inline StoredBounds PayeesWindow("PayeesWindow");
inline StoredBounds CategoriesWindow("CategoriesWindow");
inline StoredBounds ReconcileWindow("ReconcileWindow");
inline StoredBounds RemindersWindow("RemindersWindow");
inline StoredBounds BudgetWindow("BudgetWindow");
inline StoredBounds BudgetsWindow("BudgetsWindow");
inline StoredBounds CurrencyWindow("CurrencyWindow");
inline StoredBounds NotesWindow("NotesWindow");

// Check printing
inline int64_t CheckType = 0;  // 0 wallet, 1 standard
inline int64_t ChecksFirstPage = 1;
inline int64_t CheckVouchers = 0;
inline bool CheckLandscape = false;
inline bool CheckAddress = false;

// Where each field stands on a check.
struct CheckPositions {
  int64_t DateLeft, DateTop;
  int64_t PayeeLeft, PayeeTop;
  int64_t AmountLeft, AmountTop;
  int64_t AmountTextLeft, AmountTextTop;
  int64_t MemoLeft, MemoTop;
  int64_t BottomMargin;
  int64_t PayeeAddressLeft, PayeeAddressTop;
};
constexpr CheckPositions DefaultWalletCheck{342, 73, 89, 111, 486, 113, 51, 144, 70, 221, 63, 89, 181};
constexpr CheckPositions DefaultStandardCheck{700, 96, 121, 144, 700, 146, 56, 177, 90, 293, 58, 121, 224};
inline CheckPositions WalletCheck = DefaultWalletCheck;
inline CheckPositions StandardCheck = DefaultStandardCheck;

}  // namespace Preferences
