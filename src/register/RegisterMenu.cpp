#include "register/RegisterMenu.h"

#include "app/App.h"
#include "register/RegisterListBox.h"

namespace UI {

bool ShowRegisterMenu(RegisterListBox& list) {
  if (!list.ContextClick() || list.ListIndex() < 0) return false;
  list.SetFocus();  // the commands go to who has it
  App().EnableMenuItems();

  const auto menu = Make<MenuItem>();
  const auto addCopies = [&menu](std::initializer_list<const char*> names) {
    for (const char* name : names)
      if (const Ref<MenuItem> item = App().MainMenu->Lookup(name); item->Enabled) menu->Append(item->Copy());
  };
  const auto add = [&menu](const char* name, const char* text) {
    const auto item = Make<MenuItem>(text);
    item->Name = name;
    menu->Append(item);
  };
  const auto addSeparator = [&menu] {
    if (menu->Count() > 0 && menu->Item(menu->Count() - 1)->Text != u"-") menu->Append(Make<MenuItem>("-"));
  };
  addCopies({"EditCut", "EditCopy", "EditPaste", "EditClear"});
  addSeparator();
  add("CreateReminderFromTransaction", "Create reminder from transaction...");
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
