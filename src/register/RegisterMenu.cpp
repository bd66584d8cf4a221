/*
 * Builds the menu for a right click in a register and shows it where the user clicked a row. The
 * row is settled first, because the items depend on the selection. Items are tied to their
 * commands by name, so a name here must match the one under which the page registers its handler.
 */
#include "register/RegisterMenu.h"

#include "app/App.h"
#include "register/RegisterListBox.h"
#include "reminders/ReminderSource.h"

namespace UI {

bool ShowRegisterMenu(RegisterListBox& list, int64_t x, int64_t y) {
  if (!list.ContextClick()) return false;
  const int64_t row = list.RowAt(x, y);
  // A click into an existing selection leaves it whole, so the menu can serve several rows.
  if (row >= 0 && !list.Selected(row)) list.SetListIndex(row);
  if (list.ListIndex() < 0) return false;
  list.SetFocus();  // the commands go to who has it
  App().EnableMenuItems();

  const auto menu = Make<MenuItem>();
  const auto addCopies = [&menu](std::initializer_list<const char*> names) {
    // Disabled items are left out instead of shown grey, so EnableMenuItems must have run before.
    for (const char* name : names)
      if (const Ref<MenuItem> item = App().MainMenu->Lookup(name); item->Enabled) menu->Append(item->Copy());
  };
  const auto add = [&menu](const char* name, const char* text, bool enabled = true) {
    const auto item = Make<MenuItem>(text);
    item->Name = name;
    item->Enabled = enabled;
    menu->Append(item);
  };
  const auto addSeparator = [&menu] {
    // No line at the top or after another line, as when none of the Edit items was enabled.
    if (menu->Count() > 0 && menu->Item(menu->Count() - 1)->Text != u"-") menu->Append(Make<MenuItem>("-"));
  };
  addCopies({"EditCut", "EditCopy", "EditPaste", "EditClear"});
  addSeparator();
  const int64_t transaction = list.RowTag(list.ListIndex()).Integer();
  add("CreateReminderFromTransaction", "Create reminder from transaction...", ReminderSource(transaction).has_value());
  addSeparator();
  add("DuplicateTransaction", "Duplicate Transaction");
  add("DuplicateAndUseTodaysDate", "Duplicate and Use Today's Date");
  addSeparator();
  addCopies({"EditFind"});
  addSeparator();
  addCopies({"EditSelectAll"});
  menu->PopUp();
  return true;
}

}  // namespace UI
