/*
 * Wraps a line editor and turns two kinds of input into Search: Return or Enter passes the current
 * text, and a user's edit that leaves nothing passes an empty one. Text set by code takes a
 * separate path through setText and starts no search.
 */
#include "framework/SearchControl.h"

#include <QAction>

#include "framework/LineEdit.h"
#include "framework/TextRules.h"

namespace {
// A magnifying glass in the colour of a placeholder.
QIcon Glass(const QColor& color) {
  QIcon icon;
  // The same 16-unit drawing is made at 16, 32 and 48 pixels, so that the icon stays sharp on
  // finer screens.
  for (int scale : {1, 2, 3}) {
    QPixmap picture(16 * scale, 16 * scale);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(scale, scale);
    painter.setPen(QPen(color, 1.5, Qt::SolidLine, Qt::RoundCap));
    painter.drawEllipse(QPointF(6.75, 6.75), 4, 4);
    painter.drawLine(QPointF(10, 10), QPointF(13.25, 13.25));
    painter.end();
    icon.addPixmap(picture);
  }
  return icon;
}
}  // namespace

SearchControl::SearchControl() : Control(new LineEdit) {
  Edit()->setValidator(new TextRules(Edit()));
  Edit()->setClearButtonEnabled(true);
  Edit()->addAction(Glass(Edit()->palette().color(QPalette::PlaceholderText)), QLineEdit::LeadingPosition);
  // Qt emits textEdited for the user's changes but not for setText, which is what keeps SetText
  // silent.
  QObject::connect(Edit(), &QLineEdit::textEdited, Context(), [this](const QString& text) {
    if (text.isEmpty()) Guarded([this] { Search({}); });
  });
}

QLineEdit* SearchControl::Edit() const {
  return static_cast<QLineEdit*>(Widget());
}

QString SearchControl::Text() const {
  return Edit()->text();
}

void SearchControl::SetText(const QString& text) {
  Edit()->setText(text);
}

bool SearchControl::QtEvent(QObject* target, QEvent* event) {
  // The base goes first; a key it has consumed starts no search.
  if (Control::QtEvent(target, event)) return true;
  if (event->type() != QEvent::KeyPress) return false;
  const int key = static_cast<QKeyEvent*>(event)->key();
  if (key != Qt::Key_Return && key != Qt::Key_Enter) return false;
  Search(Text());  // and no default button is pressed
  return true;
}
