/*
 * Turns the user's column preferences into the layout of a register list and takes changed widths
 * back. One table describes the columns, and a member pointer in each entry picks the same field
 * from the positions, the widths and the default widths. SetUpRegisterList writes widths in a form
 * that KeepRegisterColumnWidth reads again, so the two must agree on it.
 */
#include "register/RegisterColumns.h"

#include "app/App.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "prefs/Preferences.h"
#include "ui/Format.h"

namespace UI {

namespace {

struct RegisterColumn {
  // Selects the field, not a value, so position and width are read afresh whenever they are asked
  // for.
  int64_t Preferences::RegisterColumns::*Number;
  const char* Heading;
  const char* InvestmentHeading;
  int64_t Alignment = ListBox::AlignDefault;
  int64_t HeaderType = ListBox::SortableHeader;

  int64_t Position() const { return Preferences::Columns.*Number; }
  bool HasDefaultWidth() const { return Preferences::ColumnWidths.*Number == Preferences::DefaultColumnWidths.*Number; }
  // A default width follows the text size, a chosen one is taken as it is. A default of 60 at text
  // size 12 gives 60 * 12 / 10 = 72; dividing first would lose the fraction and give 60.
  int64_t Width() const {
    const int64_t width = Preferences::ColumnWidths.*Number;
    return HasDefaultWidth() ? width * GetTextSizePreference() / 10 : width;
  }
  // Names and memos take the room that a wide window has left, until the user chooses their width.
  bool Grows() const {
    return HasDefaultWidth() &&
           (Number == &Preferences::RegisterColumns::Payee || Number == &Preferences::RegisterColumns::Category ||
            Number == &Preferences::RegisterColumns::Memo);
  }
};

constexpr int64_t Right = ListBox::AlignRight, Plain = ListBox::PlainHeader;

// The order here has no effect on the screen, as each column is placed by its Position.
const RegisterColumn ColumnTable[] = {
    {&Preferences::RegisterColumns::Date, "Date", "Date", Right},
    {&Preferences::RegisterColumns::Number, "#", "Action", Right},
    {&Preferences::RegisterColumns::Payee, "Payee", "Investment"},
    {&Preferences::RegisterColumns::Category, "Category", "Xfer Account"},
    {&Preferences::RegisterColumns::Debit, "Debit", "Debit", Right},
    {&Preferences::RegisterColumns::Credit, "Credit", "Credit", Right},
    {&Preferences::RegisterColumns::Cleared, "C", "C"},
    {&Preferences::RegisterColumns::Memo, "Memo", "Memo"},
    {&Preferences::RegisterColumns::Balance, "Balance", "Balance", Right, Plain},
    {&Preferences::RegisterColumns::ClearedBalance, "Cleared Bal", "Cleared Bal", Right, Plain},
};

// Null if no column has that position.
const RegisterColumn* ColumnAt(int64_t position) {
  const auto found = std::find_if(std::begin(ColumnTable), std::end(ColumnTable),
                                  [position](const RegisterColumn& column) { return column.Position() == position; });
  return found == std::end(ColumnTable) ? nullptr : found;
}

}  // namespace

void SetUpRegisterList(CustomListBox& list, int64_t accountId) {
  const bool investments = App().MainDatabase->GetAccountType(accountId) == Data::AccountType::Investment;
  // The old rows go first, since their cells were placed by positions that may have changed.
  list.DeleteAllRows();
  list.SetColumnCount(std::size(ColumnTable));
  for (const RegisterColumn& column : ColumnTable) {
    const int64_t position = column.Position();
    list.SetColumnAlignment(position, column.Alignment);
    list.SetHeaderType(position, column.HeaderType);
    list.SetHeading(position, investments ? column.InvestmentHeading : column.Heading);
    // The plus sign marks a column that grows with the window, as in "72+".
    list.SetColumnWidth(position, QString::number(column.Width()) + (column.Grows() ? "+" : ""));
  }
  ApplyListPreferences(list);
}

void KeepRegisterColumnWidth(const CustomListBox& list, int64_t column) {
  const RegisterColumn* found = ColumnAt(column);
  const int64_t width = list.WidthActual(column);
  // Storing such a width would make it the user's choice, and the column would stop growing.
  if (list.ColumnWidths().section(',', column, column).endsWith('+')) return;  // it grew with the window
  // Compares with the scaled width. A default of 60 shown as 72 isn't stored, or it would count as
  // chosen and no longer follow the text size.
  if (found && width != found->Width()) Preferences::ColumnWidths.*found->Number = width;
}

bool RegisterSortsBy(int64_t column) {
  const RegisterColumn* found = ColumnAt(column);
  return found && found->HeaderType == ListBox::SortableHeader;
}

}  // namespace UI
