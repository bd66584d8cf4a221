// The menu of the right button in a register: what the Edit menu offers now, and what can be made from the selected
// transactions.
#pragma once

class RegisterListBox;

namespace UI {

// For the list's MouseDown: false when the press isn't one for the menu. A row that isn't selected is selected first.
bool ShowRegisterMenu(RegisterListBox& list, int64_t x, int64_t y);

}  // namespace UI
