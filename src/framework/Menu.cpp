/*
 * Builds Qt menus from a tree of items and sends the chosen one to the application by name. Both
 * ways of showing a menu share Fill: a pop-up menu is filled once, waits and then dispatches,
 * while the bar makes just its top menus and fills each when it is about to open. The Qt actions
 * are made anew by each filling, so a changed item shows only after the next one.
 */
#include "framework/Menu.h"

#include "framework/Application.h"
#include "framework/Picture.h"

Ref<MenuItem> MenuItem::Copy() const {
  auto copy = Make<MenuItem>(Text, Tag);
  copy->Name = Name;
  copy->Icon = Icon;
  copy->KeyboardShortcut = KeyboardShortcut;
  copy->Enabled = Enabled;
  copy->Checked = Checked;
  copy->Visible = Visible;
  copy->AutoEnable = AutoEnable;
  for (const auto& item : mItems) copy->Append(item->Copy());
  return copy;
}

// Items have to form a tree: Copy, Lookup and Fill descend through submenus without looking for
// circles.
void MenuItem::Append(const Ref<MenuItem>& item) {
  mItems.push_back(item);
}

Ref<MenuItem> MenuItem::Item(int64_t position) const {
  if (position < 0 || position >= Count()) throw OutOfBoundsException();
  return mItems[static_cast<size_t>(position)];
}

// Searches an item's submenu before the item after it, so the first match in reading order wins.
// The item it is called on isn't tested.
Ref<MenuItem> MenuItem::Lookup(const QString& name) const {
  for (const auto& item : mItems) {
    if (item->Name == name) return item;
    if (auto found = item->Lookup(name)) return found;
  }
  return {};
}

void MenuItem::Fill(QMenu* menu, const std::function<void(const Ref<MenuItem>&)>& chosen) const {
  menu->clear();
  // Clearing removes the actions but not the submenus, which are children of the menu and would
  // pile up with each filling.
  qDeleteAll(menu->findChildren<QMenu*>(QString(), Qt::FindDirectChildrenOnly));
  for (const auto& item : mItems) {
    if (!item->Visible) continue;
    if (item->Text == QLatin1String("-")) {
      menu->addSeparator();
      continue;
    }
    if (item->Count() > 0) {
      auto* submenu = menu->addMenu(item->Text);
      submenu->setEnabled(item->Enabled);
      item->Fill(submenu, chosen);
      continue;
    }
    // As text: the keys are matched by the application, after an enabling pass.
    const QString keys =
        item->KeyboardShortcut.isEmpty()
            ? QString()
            : QLatin1Char('\t') + QKeySequence(item->KeyboardShortcut).toString(QKeySequence::NativeText);
    QString text = item->Text;
    // Qt would stop at the access key of an item that can't be chosen, although another one has it too.
    if (!item->Enabled) text.remove(QRegularExpression("(?<!&)&(?!&)"));
    QAction* action = menu->addAction(text + keys);
    action->setEnabled(item->Enabled);
    // An unchecked item isn't checkable at all; Qt heeds the checked state only on a checkable
    // action, hence the order.
    action->setCheckable(item->Checked);
    action->setChecked(item->Checked);
    if (item->Icon) action->setIcon(QPixmap::fromImage(item->Icon->Image()));
    QObject::connect(action, &QAction::triggered, menu, [chosen, item] { chosen(item); });
  }
}

Ref<MenuItem> MenuItem::PopUp() {
  return PopUp(Application::MouseX(), Application::MouseY());
}

Ref<MenuItem> MenuItem::PopUp(int64_t x, int64_t y) {
  Ref<MenuItem> choice;
  QMenu menu;
  Fill(&menu, [&](const Ref<MenuItem>& item) { choice = item; });
  if (menu.isEmpty()) return choice;
  menu.exec(QPoint(static_cast<int>(x), static_cast<int>(y)));
  if (choice) Application::Instance().Dispatch(choice->Name);
  return choice;
}

void MenuBar::Synchronize(QMenuBar* bar) {
  bar->clear();
  qDeleteAll(bar->findChildren<QMenu*>(QString(), Qt::FindDirectChildrenOnly));
  for (int64_t position = 0; position < Count(); ++position) {
    const Ref<MenuItem> item = Item(position);
    if (!item->Visible) continue;
    QMenu* menu = bar->addMenu(item->Text);
    QObject::connect(menu, &QMenu::aboutToShow, menu, [item, menu] {
      // Has to run before Fill, which copies each item's Enabled into its action.
      Application::Instance().Guarded([] { Application::Instance().EnableMenuItems(); });
      item->Fill(menu, [](const Ref<MenuItem>& chosen) {
        // The menu closes first: what the command opens stands alone.
        Application::Instance().Later([chosen] { Application::Instance().Dispatch(chosen->Name); });
      });
    });
  }
}
