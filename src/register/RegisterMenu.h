// The menu of the right button in a register: what the Edit menu offers now, and what can be made from the selected
// transactions.
#pragma once

class RegisterListBox;

namespace UI {

// For the list's MouseDown: false when the press isn't one for the menu.
bool ShowRegisterMenu(RegisterListBox& list);

}  // namespace UI
