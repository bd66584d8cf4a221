/*
 * Shows progress as a bar or a turning wheel, and offers a pair of arrows that raise Up and Down.
 * The wheel and the arrows are bare widgets: their QtEvent catches the paint events and draws
 * them, and a timer that belongs to the widget sends its ticks to the same place. A tick changes
 * the state and asks for a repaint, so both need a running event loop.
 */
#include "framework/Indicators.h"

#include <QProgressBar>
#include <QStyleOptionButton>
#include <QStylePainter>

ProgressBar::ProgressBar() : Control(new QProgressBar) {
  auto* bar = static_cast<QProgressBar*>(Widget());
  bar->setTextVisible(false);
  // A new QProgressBar stands at -1, which Value() would otherwise return.
  bar->setValue(0);
}

int64_t ProgressBar::Value() const {
  return static_cast<QProgressBar*>(Widget())->value();
}

void ProgressBar::SetValue(int64_t value) {
  auto* bar = static_cast<QProgressBar*>(Widget());
  // Qt ignores a value outside its range, so without the clamp 120 would leave the bar where it
  // was.
  bar->setValue(static_cast<int>(std::clamp<int64_t>(value, 0, bar->maximum())));
}

namespace {
constexpr int Spokes = 12;
}

ProgressWheel::ProgressWheel() : Control(new QWidget) {}

void ProgressWheel::Paint() {
  QPainter painter(Widget());
  painter.setRenderHint(QPainter::Antialiasing);
  const double size = std::min(Widget()->width(), Widget()->height());
  painter.translate(Widget()->width() / 2.0, Widget()->height() / 2.0);
  QColor color = Widget()->palette().color(QPalette::WindowText);
  for (int spoke = 0; spoke < Spokes; ++spoke) {
    // The spoke at mStep has age 0 and is opaque; the one just ahead of it has age 11 and an
    // opacity of 0.15. Adding Spokes keeps the difference from turning negative: step 2 and spoke
    // 5 give 9.
    const int age = (mStep - spoke + Spokes) % Spokes;
    color.setAlphaF(1.0 - 0.85 * age / (Spokes - 1));
    painter.setPen(QPen(color, size / 11, Qt::SolidLine, Qt::RoundCap));
    painter.save();
    painter.rotate(360.0 * spoke / Spokes);
    painter.drawLine(QPointF(0, -size * 0.26), QPointF(0, -size * 0.44));
    painter.restore();
  }
}

bool ProgressWheel::QtEvent(QObject* target, QEvent* event) {
  switch (event->type()) {
    case QEvent::Show:
      mTimer.start(80, Widget());
      break;
    case QEvent::Hide:
      mTimer.stop();
      break;
    case QEvent::Timer:
      mStep = (mStep + 1) % Spokes;
      Widget()->update();
      return true;
    case QEvent::Paint:
      Paint();
      return true;
    default:
      break;
  }
  return Control::QtEvent(target, event);
}

UpDownArrows::UpDownArrows() : Control(new QWidget) {}

void UpDownArrows::Paint() {
  QStylePainter painter(Widget());
  QStyleOptionButton panel;
  panel.initFrom(Widget());
  panel.state |= QStyle::State_Raised;
  painter.drawPrimitive(QStyle::PE_PanelButtonCommand, panel);

  const QRect all = Widget()->rect().adjusted(1, 1, -1, -1);
  const int half = all.height() / 2;
  for (int way : {1, -1}) {
    // At an odd height the middle row belongs to neither half: of 15 rows, 0 to 6 are up and 8 to
    // 14 down.
    const QRect part(all.left(), way > 0 ? all.top() : all.bottom() + 1 - half, all.width(), half);
    if (mPressed == way) painter.fillRect(part, panel.palette.mid());
    QStyleOption arrow = panel;
    arrow.rect = QRect(0, 0, 7, 7);
    arrow.rect.moveCenter(part.center());
    painter.drawPrimitive(way > 0 ? QStyle::PE_IndicatorArrowUp : QStyle::PE_IndicatorArrowDown, arrow);
  }
}

void UpDownArrows::Press() {
  Widget()->update();
  if (mPressed > 0) Up();
  if (mPressed < 0) Down();
}

bool UpDownArrows::QtEvent(QObject* target, QEvent* event) {
  if (Control::QtEvent(target, event)) return true;
  switch (event->type()) {
    case QEvent::Paint:
      Paint();
      return true;
    case QEvent::MouseButtonPress:
    // Qt sends a double click in place of the second press, so without this case quick clicking
    // would lose steps.
    case QEvent::MouseButtonDblClick: {
      const auto& mouse = static_cast<const QMouseEvent&>(*event);
      if (mouse.button() != Qt::LeftButton) return false;
      mPressed = mouse.position().y() < Widget()->height() / 2.0 ? 1 : -1;
      // The first repeat comes after 400 ms; its tick restarts the timer with 60 ms for the
      // following ones.
      mTimer.start(400, Widget());
      Press();
      return true;
    }
    case QEvent::Timer:
      mTimer.start(60, Widget());
      Press();
      return true;
    case QEvent::MouseButtonRelease:
    case QEvent::Hide:
    // A hidden or disabled control may not get the release, and the steps would go on.
    case QEvent::EnabledChange:
      mTimer.stop();
      mPressed = 0;
      Widget()->update();
      return false;
    default:
      return false;
  }
}
