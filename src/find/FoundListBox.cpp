/*
 * Shows search results as rows and keeps beside the texts the values that sorting needs.
 * Event_Open sets up the columns, then AddFound writes the cells and puts day, amount and
 * transaction ID into tags. Event_CompareRows sorts by those tags, while the colours and the order
 * within a day come from the text of the amount cell.
 */
#include "find/FoundListBox.h"

#include "base/Number.h"
#include "mainwindow/TransactionsChanged.h"
#include "prefs/Preferences.h"
#include "ui/Format.h"

FoundListBox::FoundListBox() {
  SetHasHeading(true);
  SetColumnsResizable(true);
  HasCustomHorizontalGridLines = HasCustomVerticalGridLines = true;
}

void FoundListBox::Event_Open() {
  CustomListBox::Event_Open();
  UI::ApplyListPreferences(*this);
  // In the order of the Column enum, as a heading's index is its column number.
  const char* const headings[] = {"Date", "#", "Payee", "Category", "Amount", "Memo", "Account"};
  SetColumnCount(std::ssize(headings));
  for (int64_t column = 0; column < ColumnCount(); ++column) SetHeading(column, headings[column]);
  // Dates and amounts are read whole, also in a larger text; large amounts need more than that.
  const QString whole = QString::number(UI::GetTextSizePreference() * 9);
  // With a text size of 12 this gives 108,*,*,*,108+,*,*.
  SetColumnWidths(QStringList{whole, "*", "*", "*", whole + '+', "*", "*"}.join(','));
}

void FoundListBox::AddFound(const Data::Transaction& transaction, const Data::Line& found, Data::Names& names) {
  const int64_t account = transaction.AccountID;
  const int64_t day = transaction.Day ? transaction.Day.DayNumber() : 0;
  // The date is formatted only for the first row of its day. Rows without a date share day 0 and
  // its empty text.
  const auto [date, isNew] = mDates.try_emplace(day);
  if (isNew && transaction.Day) date->second = UI::SafeShortDate(transaction.Day);
  const bool isWholeSplit = found.SplitID == 0 && found.CategoryID == 0 && transaction.IsSplit();

  const int64_t row = 0;
  InsertRow(row, date->second);
  SetCell(row, NumberColumn, transaction.Number);
  SetCell(row, PayeeColumn, names.GetPayeeName(transaction.PayeeID));
  SetCell(row, CategoryColumn,
          isWholeSplit ? QStringLiteral("Split") : names.GenerateAccountOrCategoryName(found.CategoryID));
  // With neither side set, the amount cell and its tag stay empty.
  if (found.Withdrawal || found.Deposit) {
    SetCell(row, AmountColumn, UI::FormatAccountAmount(found.Amount, account, names));
    SetCellTag(row, AmountColumn, found.Amount);
  }
  SetCell(row, MemoColumn, found.Memo);
  SetCell(row, AccountColumn, names.GenerateAccountName(account, false));
  SetRowTag(row, transaction.ID);
  SetCellTag(row, DateColumn, day);
}

void FoundListBox::Event_DoubleClick() {
  CustomListBox::Event_DoubleClick();
  OpenTransactionOfRow(*this);
}

bool FoundListBox::Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result) {
  if (column == DateColumn || column == AmountColumn) {
    result = Compare(CellTag(row1, column).Double(), CellTag(row2, column).Double());
    // Within a day a credit ranks below a debit.
    if (result == 0 && column == DateColumn) result = Compare(IsDebit(row1), IsDebit(row2));
    return true;
  }
  if (column != NumberColumn) return false;
  const QString number1 = Cell(row1, column), number2 = Cell(row2, column);
  // As numbers 9 comes before 10; as text it would come after. Unless both cells are numbers,
  // false leaves the comparison to the list.
  if (!IsNumber(number1) || !IsNumber(number2)) return false;
  result = Compare(ToNumber(number1), ToNumber(number2));
  return true;
}

QColor FoundListBox::CellTextColor(int64_t row, int64_t column) const {
  if (column == AmountColumn || (column == NumberColumn && IsNumber(Cell(row, column))))
    return UI::AmountColor(Cell(row, AmountColumn));
  return CustomListBox::CellTextColor(row, column);
}
