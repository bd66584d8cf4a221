// Menus and their items. A chosen item goes by its name to the focused control, then to the front window, then to the
// application; the first handler that returns true ends it. Before a menu shows and before a shortcut is matched, an
// enabling pass runs: items whose AutoEnable is off start disabled, all others enabled, then the application and the
// front window enable theirs. An item that nobody answers can't be chosen.
#pragma once

#include "base/Event.h"
#include "base/Object.h"
#include "base/Variant.h"

class Picture;
class Window;

class MenuItem : public Object {
 public:
  MenuItem() = default;  // the base of a pop-up menu, not a row of it
  explicit MenuItem(const QString& text, const Variant& tag = {}) : Text(text), Tag(tag) {}
  // A copy keeps the name and so the handlers; its submenu is copied too.
  Ref<MenuItem> Copy() const;

  QString Name;
  QString Text;  // "&" marks the access key; "-" is a separator
  Variant Tag;
  Ref<Picture> Icon;
  QString KeyboardShortcut;  // "Ctrl+N"
  bool Enabled = true;
  bool Checked = false;
  bool Visible = true;
  bool AutoEnable = true;

  void Append(const Ref<MenuItem>& item);
  int64_t Count() const { return static_cast<int64_t>(mItems.size()); }
  Ref<MenuItem> Item(int64_t position) const;
  Ref<MenuItem> Lookup(const QString& name) const;  // anywhere in the tree; empty when there is none

  // Shows the items as a menu at the pointer or at a point of the screen and waits. Gives the chosen item or none; an
  // item whose name has a handler was dispatched by then.
  Ref<MenuItem> PopUp();
  Ref<MenuItem> PopUp(int64_t x, int64_t y);

 protected:
  void Fill(QMenu* menu, const std::function<void(const Ref<MenuItem>&)>& chosen) const;

 private:
  friend class Application;
  friend class MenuBar;
  std::vector<Ref<MenuItem>> mItems;
};

// The one menu bar of the program: its items are the menus. It can stand in several windows at once.
class MenuBar : public MenuItem {
 public:
  // Makes the menus of a window anew. What stands in them is filled in each time a menu is opened.
  void Synchronize(QMenuBar* bar);
};
