// The list of an account's register: amounts in the debit and credit colours, and the order of dates, numbers and
// amounts. It finds its columns through the column order that the user chose.
#pragma once

#include "controls/CustomListBox.h"

class RegisterListBox : public CustomListBox {
 protected:
  QColor CellTextColor(int64_t row, int64_t column) const override;
  bool Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result) override;
};
