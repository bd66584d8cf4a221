// The list of an account's register: amounts in the debit and credit colours, and the order of dates, numbers and
// amounts. It finds its columns through the column order that the user chose.
#pragma once

#include "controls/CustomListBox.h"

class RegisterListBox : public CustomListBox {
 public:
  RegisterListBox();
  // After the colour of amounts was chosen; the owner may change it once more.
  Event<void(Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y)> CellTextPaint;

 private:
  bool Event_CellTextPaint(Graphics& g, int64_t row, int64_t column, int64_t x, int64_t y);
  bool Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result);
};
