#include "framework/CalendarView.h"

#include <QToolTip>

namespace {

constexpr int gap = 2, leastPixels = 8, mostTipLines = 25;

}  // namespace

CalendarView::CalendarView() : Control(new QWidget) {
  Widget()->setFocusPolicy(Qt::StrongFocus);
  Widget()->setAttribute(Qt::WA_OpaquePaintEvent);
  SetDisplayDate(Date());
}

void CalendarView::SetEvents(std::vector<CalendarEvent> events) {
  events_ = std::move(events);
  selected_.reset();
  Changed();
}

void CalendarView::SetDisplayDate(const Date& date) {
  month_ = Date(date.Year(), date.Month(), 1);
  selected_.reset();
  Changed();
}

void CalendarView::Scroll(int64_t months) {
  SetDisplayDate(Date(month_.Year(), month_.Month() + months, 1));
}

// --- Places

void CalendarView::Changed() {
  arranged_ = false;
  if (!Widget()) return;
  HideTip();
  Widget()->update();
}

QRect CalendarView::Arrow(bool next) const {
  const int width = std::min(Widget()->width() / 5, 36);
  return {next ? Widget()->width() - width : 0, 0, width, titleHeight_};
}

void CalendarView::Arrange() {
  if (std::exchange(arranged_, true)) return;
  font_ = Widget()->font();
  while (font_.pixelSize() > leastPixels && QFontMetrics(font_).horizontalAdvance("30") + 4 > Widget()->width() / 7)
    font_.setPixelSize(font_.pixelSize() - 1);
  lineHeight_ = QFontMetrics(font_).height() + 2;
  titleHeight_ = lineHeight_ * 2 + 2;
  days_.clear();
  bars_.clear();

  // Weekdays are counted from Sunday, the locale's first one from Monday.
  const int64_t before = (month_.Weekday() - 1 - QLocale().firstDayOfWeek() + 14) % 7;
  const int64_t inMonth = Date(month_.Year(), month_.Month() + 1, 0).Day();
  const int weeks = static_cast<int>((before + inMonth + 6) / 7), count = weeks * 7;
  const int top = titleHeight_ + lineHeight_ + 2, width = Widget()->width(), height = Widget()->height() - top;
  Date day = month_;
  day.SetDay(1 - before);
  const int64_t first = day.DayNumber();
  for (int i = 0; i < count; ++i) {
    const int left = width * (i % 7) / 7, right = width * (i % 7 + 1) / 7;
    const int upper = height * (i / 7) / weeks, lower = height * (i / 7 + 1) / weeks;
    days_.push_back({day, QRect(left, top + upper, right - left, lower - upper)});
    day.SetDay(day.Day() + 1);
  }

  std::vector<std::vector<size_t>> byDay(days_.size());
  for (size_t i = 0; i < events_.size(); ++i) {
    const int64_t at = events_[i].StartDate.DayNumber() - first;
    if (at >= 0 && at < count) byDay[static_cast<size_t>(at)].push_back(i);
  }
  for (size_t i = 0; i < days_.size(); ++i)
    if (!byDay[i].empty()) ArrangeDay(days_[i], byDay[i]);
}

void CalendarView::ArrangeDay(const DayCell& cell, const std::vector<size_t>& events) {
  const bool inMonth = cell.Day.Month() == month_.Month();
  const QRect room = cell.Place.adjusted(gap, lineHeight_ + gap, -gap - 1, -gap);
  const auto lines = static_cast<size_t>(std::max(room.height() / (lineHeight_ + gap), 0));
  if (lines == 0 || room.width() < 2 * lineHeight_) return bars_.push_back({cell.Place, events, inMonth, true});

  const size_t shown = events.size() <= lines ? events.size() : lines - 1;
  QRect place(room.x(), room.y(), room.width(), lineHeight_);
  for (size_t i = 0; i < shown; ++i, place.translate(0, lineHeight_ + gap))
    bars_.push_back({place, {events[i]}, inMonth, false});
  if (shown < events.size())
    bars_.push_back({place, {events.begin() + static_cast<ptrdiff_t>(shown), events.end()}, inMonth, false});
}

const CalendarView::Bar* CalendarView::BarAt(QPoint point) {
  Arrange();
  const auto bar =
      std::find_if(bars_.begin(), bars_.end(), [&](const Bar& each) { return each.Place.contains(point); });
  return bar == bars_.end() ? nullptr : &*bar;
}

const CalendarEvent* CalendarView::EventAt(int64_t x, int64_t y) {
  const Bar* bar = BarAt(QPoint(static_cast<int>(x), static_cast<int>(y)));
  return bar && bar->IsSingle() ? &events_[bar->Events.front()] : nullptr;
}

// --- Mouse and keys

bool CalendarView::QtEvent(QObject* target, QEvent* event) {
  if (Control::QtEvent(target, event)) return true;
  switch (event->type()) {
    case QEvent::Paint: {
      QPainter painter(Widget());
      Graphics g(&painter, Width(), Height());
      Paint(g);
      return true;
    }
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
      Press(static_cast<QMouseEvent&>(*event));
      return true;
    case QEvent::MouseMove:
      ShowTip(static_cast<QMouseEvent*>(event)->position().toPoint());
      return true;
    case QEvent::Leave:
      HideTip();
      return false;
    case QEvent::Wheel: {
      wheel_ += static_cast<QWheelEvent*>(event)->angleDelta().y();
      const int notches = wheel_ / QWheelEvent::DefaultDeltasPerStep;
      wheel_ %= QWheelEvent::DefaultDeltasPerStep;
      if (notches != 0) Scroll(-notches);
      return true;
    }
    case QEvent::KeyPress:
      return Key(static_cast<QKeyEvent*>(event)->key());
    case QEvent::FocusIn:
    case QEvent::FocusOut:
      Widget()->update();
      return false;
    default:
      return false;
  }
}

void CalendarView::Press(const QMouseEvent& press) {
  if (press.button() != Qt::LeftButton) return;
  const QPoint point = press.position().toPoint();
  for (const bool next : {false, true})
    if (Arrow(next).contains(point)) return Scroll(next ? 1 : -1);

  const Bar* bar = BarAt(point);
  selected_.reset();
  if (bar && bar->IsSingle()) selected_ = bar->Events.front();
  Widget()->update();
  if (press.type() == QEvent::MouseButtonDblClick && selected_) Open(*selected_);
}

bool CalendarView::Key(int key) {
  switch (key) {
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
      Scroll(key == Qt::Key_PageUp ? -1 : 1);
      return true;
    case Qt::Key_Left:
    case Qt::Key_Up:
      SelectBeside(-1);
      return true;
    case Qt::Key_Right:
    case Qt::Key_Down:
      SelectBeside(1);
      return true;
    case Qt::Key_Return:
    case Qt::Key_Enter:
      if (selected_) Open(*selected_);
      return selected_.has_value();
    default:
      return false;
  }
}

void CalendarView::SelectBeside(int step) {
  Arrange();
  std::vector<size_t> shown;
  for (const Bar& bar : bars_)
    if (bar.IsSingle() && !bar.IsDot) shown.push_back(bar.Events.front());
  if (shown.empty()) return;
  const auto at = selected_ ? std::find(shown.begin(), shown.end(), *selected_) : shown.end();
  if (at == shown.end()) {
    selected_ = step > 0 ? shown.front() : shown.back();
  } else if (step > 0 ? at + 1 != shown.end() : at != shown.begin()) {
    selected_ = *(at + step);
  }
  Widget()->update();
}

void CalendarView::Open(size_t event) {
  const CalendarEvent opened = events_[event];  // the owner may put others in its place
  HideTip();
  DoubleClick(opened);
}

// --- Tooltip

void CalendarView::ShowTip(QPoint point) {
  const Bar* bar = BarAt(point);
  if (!bar) return HideTip();
  QStringList lines;
  for (const size_t index : bar->Events) {
    const CalendarEvent& event = events_[index];
    lines.append(event.Location.isEmpty() ? event.Title : event.Title + ": " + event.Location);
    if (lines.size() == mostTipLines && bar->Events.size() > mostTipLines) {
      lines.last() = "...";
      break;
    }
  }
  const QString text = lines.join('\n');
  if (text == tip_) return;
  tip_ = text;
  // Qt would take some texts for mark-up.
  QToolTip::showText(Widget()->mapToGlobal(point), "<p style='white-space:pre'>" + text.toHtmlEscaped() + "</p>",
                     Widget());
}

void CalendarView::HideTip() {
  if (tip_.isEmpty()) return;
  tip_.clear();
  QToolTip::hideText();
}
