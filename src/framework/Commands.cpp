// Menu commands: which can be chosen now, which key means which, and who answers them.
#include <QClipboard>

#include "framework/Application.h"
#include "framework/Window.h"

namespace {
// Cut, Copy, Paste, Delete and Select All belong to the text that has the focus. Tells whether the text can follow the
// command now, and has it followed when asked to.
template <class Edit>
bool FollowTextCommand(Edit* edit, const QString& name, bool hasSelection, bool isEmpty, bool isSecret, bool run) {
  // Read-only text can still be copied and selected, so only the commands that change it ask for
  // this.
  const bool writable = !edit->isReadOnly();
  if (name == QLatin1String("EditCut")) {
    if (!writable || !hasSelection || isSecret) return false;
    if (run) edit->cut();
  } else if (name == QLatin1String("EditCopy")) {
    if (!hasSelection || isSecret) return false;
    if (run) edit->copy();
  } else if (name == QLatin1String("EditPaste")) {
    if (!writable || QApplication::clipboard()->text().isEmpty()) return false;
    if (run) edit->paste();
  } else if (name == QLatin1String("EditClear")) {
    if (!writable || !hasSelection) return false;
    if (run) {
      if constexpr (std::same_as<Edit, QLineEdit>) {
        edit->del();
      } else {
        edit->textCursor().removeSelectedText();
      }
    }
  } else {
    // Whatever is none of the four names above is taken as Select All, so callers must pass only
    // names that IsTextCommand knows.
    if (isEmpty) return false;
    if (run) edit->selectAll();
  }
  return true;
}

bool IsTextCommand(const QString& name) {
  static const QStringList names{"EditCut", "EditCopy", "EditPaste", "EditClear", "EditSelectAll"};
  return names.contains(name);
}

bool IsText(const QWidget* widget) {
  return qobject_cast<const QLineEdit*>(widget) || qobject_cast<const QPlainTextEdit*>(widget);
}

// A line whose echo mode isn't Normal counts as secret: it refuses Cut and Copy but still takes
// Paste. A widget that is neither kind of text, or null, gives false.
bool TextCommand(QWidget* widget, const QString& name, bool run) {
  if (auto* line = qobject_cast<QLineEdit*>(widget)) {
    return FollowTextCommand(line, name, line->hasSelectedText(), line->text().isEmpty(),
                             line->echoMode() != QLineEdit::Normal, run);
  }
  auto* area = qobject_cast<QPlainTextEdit*>(widget);
  return area &&
         FollowTextCommand(area, name, area->textCursor().hasSelection(), area->document()->isEmpty(), false, run);
}

// Searches depth first, and the first match wins. An invisible item hides its whole submenu from
// the search, while a disabled one is still found; PressShortcut checks Enabled later.
Ref<MenuItem> FindShortcut(const MenuItem& menu, const QKeySequence& keys) {
  for (int64_t position = 0; position < menu.Count(); ++position) {
    const Ref<MenuItem> item = menu.Item(position);
    if (!item->Visible) continue;
    if (!item->KeyboardShortcut.isEmpty() && QKeySequence(item->KeyboardShortcut) == keys) return item;
    if (auto found = FindShortcut(*item, keys)) return found;
  }
  return {};
}

void StartPass(const MenuItem& menu) {
  for (int64_t position = 0; position < menu.Count(); ++position) {
    const Ref<MenuItem> item = menu.Item(position);
    item->Enabled = item->AutoEnable;
    StartPass(*item);
  }
}
}  // namespace

void Application::AddMenuHandler(const QString& itemName, MenuHandler handler) {
  mMenuHandlers.emplace_back(itemName, std::move(handler));
}

QWidget* Application::FocusedWidget() const {
  const Ref<Window> front = FrontWindow();
  if (!front) return nullptr;
  // An open menu bar has the focus itself; the command is for what had it before.
  QWidget* widget = front->Widget()->focusWidget();
  if (!Control::Of(widget) || qobject_cast<QMenuBar*>(widget)) widget = mFocused;
  // mFocused may lie in another window than the front one; then no widget counts as focused.
  return widget && widget->window() == front->Widget() ? widget : nullptr;
}

// Must ask the same places as Dispatch, or an item would be enabled that nobody answers. The walk
// goes from the focused control out through its owners and stops at the front window, which is
// asked separately, before the application.
bool Application::IsAnswered(const QString& itemName) const {
  const auto answers = [&](const MenuHandlers& handlers) {
    return std::any_of(handlers.begin(), handlers.end(), [&](const auto& entry) { return entry.first == itemName; });
  };
  const Ref<Window> front = FrontWindow();
  for (Control* control = Control::Of(FocusedWidget()); control && control != front.Get(); control = control->mOwner)
    if (answers(control->mMenuHandlers)) return true;
  return (front && answers(front->mMenuHandlers)) || answers(mMenuHandlers);
}

// Only items without a submenu are judged; a parent item keeps the state it had. Nothing is
// enabled here, so what a handler has disabled stays disabled.
void Application::DisableUnanswered(const MenuItem& menu) {
  for (int64_t position = 0; position < menu.Count(); ++position) {
    const Ref<MenuItem> item = menu.Item(position);
    if (item->Count() > 0) {
      DisableUnanswered(*item);
    } else if (item->Enabled && !IsAnswered(item->Name)) {
      item->Enabled = false;
    }
  }
}

// The order matters. StartPass puts each item back to its AutoEnable, then the application and the
// front window may change that, then items without a handler are switched off. Text commands come
// last, because a focused text answers them without any handler and its state overrides what was
// decided before.
void Application::EnableMenuItems() {
  if (!MainMenu) return;
  StartPass(*MainMenu);
  Event_EnableMenuItems();
  if (const Ref<Window> front = FrontWindow()) front->Event_EnableMenuItems();
  DisableUnanswered(*MainMenu);
  QWidget* focused = FocusedWidget();
  if (!IsText(focused)) return;
  for (const char* name : {"EditCut", "EditCopy", "EditPaste", "EditClear", "EditSelectAll"}) {
    if (const Ref<MenuItem> item = MainMenu->Lookup(name)) item->Enabled = TextCommand(focused, name, false);
  }
}

// Offers the command from the focused control outwards until a handler returns true; false passes
// it on. A focused text takes its commands for itself: they count as answered even when it can't
// follow them now, and no handler hears of them.
bool Application::Dispatch(const QString& itemName) {
  QWidget* focused = FocusedWidget();
  if (IsTextCommand(itemName) && IsText(focused)) {
    TextCommand(focused, itemName, true);
    return true;
  }
  const auto offer = [&](const MenuHandlers& handlers) {
    // A handler may add further handlers, which can move the vector's entries while they are being
    // run through, so the walk uses a copy.
    const MenuHandlers copy = handlers;
    return std::any_of(copy.begin(), copy.end(),
                       [&](const auto& entry) { return entry.first == itemName && entry.second(); });
  };
  const Ref<Window> front = FrontWindow();
  Control* control = Control::Of(focused);
  if (control) {
    // A handler may close the window or drop the control and still return false. The walk then
    // reads mOwner, so control and window must live until it ends.
    auto alive = control->Hold();
    for (; control && control != front.Get(); control = control->mOwner) {
      if (offer(control->mMenuHandlers)) return true;
    }
  }
  return (front && offer(front->mMenuHandlers)) || offer(mMenuHandlers);
}

// Without Ctrl, Alt or Meta a printable character is typing, so Shift+A is left to the text while
// F5, which has no printable text, is looked up. The keypad flag is dropped so that keypad keys
// match the same shortcuts. True means that the key is used up.
bool Application::PressShortcut(const QKeyEvent& key) {
  const bool isCharacter = !key.text().isEmpty() && key.text().at(0).isPrint();
  const Qt::KeyboardModifiers modifiers = key.modifiers() & ~Qt::KeypadModifier;
  if (isCharacter && !(modifiers & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier))) return false;
  const Ref<Window> front = FrontWindow();
  if (!front || !MainMenu) return false;
  const Ref<MenuItem> item =
      FindShortcut(*MainMenu, QKeySequence(QKeyCombination(modifiers, static_cast<Qt::Key>(key.key()))));
  // Copy and its siblings belong to what has the focus, in a window without a menu bar too.
  if (!item || (IsTextCommand(item->Name) ? IsText(FocusedWidget()) : !front->HasMenuBar())) return false;
  try {
    // Enabled may date from an earlier focus or selection, so it is worked out afresh before it is
    // trusted.
    EnableMenuItems();
    if (!item->Enabled) return false;
    // A held key is still consumed on each repeat, but the command runs only for the first press.
    if (!key.isAutoRepeat()) Dispatch(item->Name);
  } catch (...) {
    HandleException();
  }
  return true;
}
