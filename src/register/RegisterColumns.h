// The ten columns of a register list, in the order and with the widths that the user chose.
#pragma once

#include "controls/CustomListBox.h"

namespace UI {

// Empties the list and gives it the columns, colours and text size of a register. Investment accounts call some of the
// columns differently.
void SetUpRegisterList(CustomListBox& list, int64_t accountId);
void KeepRegisterColumnWidth(const CustomListBox& list, int64_t column);  // as the user's choice
bool RegisterSortsBy(int64_t column);                                     // the balances can't be sorted

}  // namespace UI
