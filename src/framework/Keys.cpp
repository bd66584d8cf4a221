/*
 * Turns Qt's key events into the short texts that KeyDown handlers compare with the constants in
 * Key. Named keys come first, then commands are dropped, then typed text passes, and what is left
 * gets a character made from its key code.
 */
#include "framework/Keys.h"

QString KeyText(const QKeyEvent& event) {
  switch (event.key()) {
    case Qt::Key_Return:
      return Key::Return;
    case Qt::Key_Enter:
      return Key::Enter;
    case Qt::Key_Tab:
    // Qt reports Shift+Tab as a key of its own.
    case Qt::Key_Backtab:
      return Key::Tab;
    case Qt::Key_Backspace:
      return Key::Backspace;
    case Qt::Key_Escape:
      return Key::Escape;
    case Qt::Key_Left:
      return Key::Left;
    case Qt::Key_Right:
      return Key::Right;
    case Qt::Key_Up:
      return Key::Up;
    case Qt::Key_Down:
      return Key::Down;
    case Qt::Key_Home:
      return Key::Home;
    case Qt::Key_End:
      return Key::End;
    case Qt::Key_PageUp:
      return Key::PageUp;
    case Qt::Key_PageDown:
      return Key::PageDown;
    case Qt::Key_Delete:
      return Key::Delete;
    // Without these cases a bare modifier could reach the last line and count as a typed
    // character.
    case Qt::Key_Shift:
    case Qt::Key_Control:
    case Qt::Key_Meta:
    case Qt::Key_Alt:
    case Qt::Key_AltGr:
    case Qt::Key_CapsLock:
    case Qt::Key_NumLock:
    case Qt::Key_ScrollLock:
    case Qt::Key_Super_L:
    case Qt::Key_Super_R:
      return {};
    default:
      break;
  }
  // Commands are no typed keys; Qt's text of Ctrl+C is even the character that here means Enter.
  if (event.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier)) return {};
  const QString text = event.text();
  if (!text.isEmpty() && text.at(0).unicode() >= 32) return text;
  // The unknown key has low bits too and would get a character below. F1 is 0x01000030, whose low
  // five bits are 0x10, so it becomes 0x90.
  if (event.key() == Qt::Key_unknown) return {};
  // Function keys and the like: one control character beyond ASCII for each.
  return QString(QChar(static_cast<char16_t>(0x80 + (event.key() & 0x1f))));
}

bool IsAccessKey(const QKeyEvent& event) {
  const QString text = event.text();
  // Control must be up: on Windows AltGr arrives as Control with Alt, and it types ordinary
  // characters.
  return (event.modifiers() & (Qt::AltModifier | Qt::ControlModifier)) == Qt::AltModifier && !text.isEmpty() &&
         text.at(0).isPrint();
}
