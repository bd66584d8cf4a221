#include "register/RegisterColumns.h"

#include "app/App.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "prefs/Preferences.h"
#include "ui/Format.h"

namespace UI {

namespace {

struct RegisterColumn {
  int64_t& Position;
  const char* Heading;
  const char* InvestmentHeading;
  int64_t& Width;
  int64_t Alignment = ListBox::AlignDefault;
  int64_t HeaderType = ListBox::SortableHeader;
};

constexpr int64_t Right = ListBox::AlignRight, Plain = ListBox::PlainHeader;

const RegisterColumn columns[] = {
    {Preferences::Columns.Date, "Date", "Date", Preferences::DateColumnWidth, Right},
    {Preferences::Columns.Number, "#", "Action", Preferences::NumberColumnWidth, Right},
    {Preferences::Columns.Payee, "Payee", "Investment", Preferences::PayeeColumnWidth},
    {Preferences::Columns.Category, "Category", "Xfer Account", Preferences::CategoryColumnWidth},
    {Preferences::Columns.Debit, "Debit", "Debit", Preferences::DebitColumnWidth, Right},
    {Preferences::Columns.Credit, "Credit", "Credit", Preferences::CreditColumnWidth, Right},
    {Preferences::Columns.Cleared, "C", "C", Preferences::ClearedColumnWidth},
    {Preferences::Columns.Memo, "Memo", "Memo", Preferences::MemoColumnWidth},
    {Preferences::Columns.Balance, "Balance", "Balance", Preferences::BalanceColumnWidth, Right, Plain},
    {Preferences::Columns.ClearedBalance, "Cleared Bal", "Cleared Bal", Preferences::ClearedBalanceColumnWidth, Right,
     Plain},
};

const RegisterColumn* ColumnAt(int64_t position) {
  const auto found = std::find_if(std::begin(columns), std::end(columns),
                                  [position](const RegisterColumn& column) { return column.Position == position; });
  return found == std::end(columns) ? nullptr : found;
}

}  // namespace

void SetUpRegisterList(CustomListBox& list, int64_t accountId) {
  const bool investments = App().MainDatabase->GetAccountType(accountId) == Data::AccountType::Investment;
  list.DeleteAllRows();
  list.SetColumnCount(std::size(columns));
  for (const RegisterColumn& column : columns) {
    const int64_t position = column.Position;
    list.SetColumnAlignment(position, column.Alignment);
    list.SetHeaderType(position, column.HeaderType);
    list.SetHeading(position, investments ? column.InvestmentHeading : column.Heading);
    list.SetColumnWidth(position, QString::number(column.Width));
  }
  ApplyListPreferences(list);
}

void KeepRegisterColumnWidth(const CustomListBox& list, int64_t column) {
  if (const RegisterColumn* found = ColumnAt(column)) found->Width = list.WidthActual(column);
}

bool RegisterSortsBy(int64_t column) {
  const RegisterColumn* found = ColumnAt(column);
  return found && found->HeaderType == ListBox::SortableHeader;
}

}  // namespace UI
