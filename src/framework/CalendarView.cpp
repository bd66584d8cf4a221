/*
 * Lays out one month as a grid of weeks, puts the events into it as bars and turns mouse and keys
 * into paging, selecting, opening and tooltips. A change of events, month, place or font only
 * marks the layout as stale and asks for a repaint; Arrange rebuilds it when painting, a hit test
 * or an arrow key next needs it. Bars and the selection hold indices into mEvents, so they are
 * good only for the events they were made from. A double-click or Return ends in Open, which hands
 * the owner a copy.
 */
#include "framework/CalendarView.h"

#include <QToolTip>

namespace {

constexpr int Gap = 2, LeastPixels = 8, MostTipLines = 25;

}  // namespace

CalendarView::CalendarView() : Control(new QWidget) {
  Widget()->setFocusPolicy(Qt::StrongFocus);
  // Paint fills the whole area itself, so Qt need not clear it before.
  Widget()->setAttribute(Qt::WA_OpaquePaintEvent);
  SetDisplayDate(Date());
}

void CalendarView::SetEvents(std::vector<CalendarEvent> events) {
  mEvents = std::move(events);
  mSelected.reset();
  Changed();
}

void CalendarView::SetDisplayDate(const Date& date) {
  mMonth = Date(date.Year(), date.Month(), 1);
  mSelected.reset();
  Changed();
}

void CalendarView::Scroll(int64_t months) {
  // Relies on Date to carry months over: December 2016 and 1 gives month 13, which is January
  // 2017.
  SetDisplayDate(Date(mMonth.Year(), mMonth.Month() + months, 1));
}

// --- Places

void CalendarView::Changed() {
  mArranged = false;
  if (!Widget()) return;
  HideTip();
  Widget()->update();
}

QRect CalendarView::Arrow(bool next) const {
  const int width = std::min(Widget()->width() / 5, 36);
  return {next ? Widget()->width() - width : 0, 0, width, mTitleHeight};
}

void CalendarView::Arrange() {
  if (std::exchange(mArranged, true)) return;
  mFont = Widget()->font();
  // At a width of 140 a day has 20 pixels, of which the number may take 16. At LeastPixels the
  // shrinking stops, whether it fits or not.
  while (mFont.pixelSize() > LeastPixels && QFontMetrics(mFont).horizontalAdvance("30") + 4 > Widget()->width() / 7)
    mFont.setPixelSize(mFont.pixelSize() - 1);
  mLineHeight = QFontMetrics(mFont).height() + 2;
  mTitleHeight = mLineHeight * 2 + 2;
  mDays.clear();
  mBars.clear();

  // Weekdays are counted from Sunday, the locale's first one from Monday.
  const int64_t before = (mMonth.Weekday() - 1 - QLocale().firstDayOfWeek() + 14) % 7;
  // Day 0 of the next month is the last of this one. March 2016, in weeks from Monday, has 1 day
  // before it: (1 + 31 + 6) / 7 makes 5 weeks.
  const int64_t inMonth = Date(mMonth.Year(), mMonth.Month() + 1, 0).Day();
  const int weeks = static_cast<int>((before + inMonth + 6) / 7), count = weeks * 7;
  const int top = mTitleHeight + mLineHeight + 2, width = Widget()->width(), height = Widget()->height() - top;
  Date day = mMonth;
  day.SetDay(1 - before);
  const int64_t first = day.DayNumber();
  for (int i = 0; i < count; ++i) {
    // Each edge comes from the whole width, so rounding leaves no gaps and the last day ends at
    // the border: 100 pixels give 0, 14, 28, 42, 57, 71, 85, 100.
    const int left = width * (i % 7) / 7, right = width * (i % 7 + 1) / 7;
    const int upper = height * (i / 7) / weeks, lower = height * (i / 7 + 1) / weeks;
    mDays.push_back({day, QRect(left, top + upper, right - left, lower - upper)});
    day.SetDay(day.Day() + 1);
  }

  std::vector<std::vector<size_t>> byDay(mDays.size());
  for (size_t i = 0; i < mEvents.size(); ++i) {
    // Days of the neighbouring months that fill up the grid get their events too; those outside
    // the grid are skipped.
    const int64_t at = mEvents[i].StartDate.DayNumber() - first;
    if (at >= 0 && at < count) byDay[static_cast<size_t>(at)].push_back(i);
  }
  for (size_t i = 0; i < mDays.size(); ++i)
    if (!byDay[i].empty()) ArrangeDay(mDays[i], byDay[i]);
}

void CalendarView::ArrangeDay(const DayCell& cell, const std::vector<size_t>& events) {
  const bool inMonth = cell.Day.Month() == mMonth.Month();
  const QRect room = cell.Place.adjusted(Gap, mLineHeight + Gap, -Gap - 1, -Gap);
  const auto lines = static_cast<size_t>(std::max(room.height() / (mLineHeight + Gap), 0));
  if (lines == 0 || room.width() < 2 * mLineHeight) return mBars.push_back({cell.Place, events, inMonth, true});

  // If not all fit, the last line stands for the rest: 3 events on 2 lines give 1 bar of its own
  // and one for 2. Such a bar has at least two events, so it is never single; a dot can be.
  const size_t shown = events.size() <= lines ? events.size() : lines - 1;
  QRect place(room.x(), room.y(), room.width(), mLineHeight);
  for (size_t i = 0; i < shown; ++i, place.translate(0, mLineHeight + Gap))
    mBars.push_back({place, {events[i]}, inMonth, false});
  if (shown < events.size())
    mBars.push_back({place, {events.begin() + static_cast<ptrdiff_t>(shown), events.end()}, inMonth, false});
}

const CalendarView::Bar* CalendarView::BarAt(QPoint point) {
  Arrange();
  const auto bar =
      std::find_if(mBars.begin(), mBars.end(), [&](const Bar& each) { return each.Place.contains(point); });
  return bar == mBars.end() ? nullptr : &*bar;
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
      // Parts of a notch add up: three turns of 50 make 150, which is one notch of 120, and 30
      // stay for the next. A positive sum goes back in time.
      mWheel += static_cast<QWheelEvent*>(event)->angleDelta().y();
      const int notches = mWheel / QWheelEvent::DefaultDeltasPerStep;
      mWheel %= QWheelEvent::DefaultDeltasPerStep;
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
  // The arrows also take the second press of a double-click, so fast clicking turns a page each
  // time.
  for (const bool next : {false, true})
    if (Arrow(next).contains(point)) return Scroll(next ? 1 : -1);

  const Bar* bar = BarAt(point);
  mSelected.reset();
  if (bar && bar->IsSingle()) mSelected = bar->Events.front();
  Widget()->update();
  if (press.type() == QEvent::MouseButtonDblClick && mSelected) Open(*mSelected);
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
      if (mSelected) Open(*mSelected);
      return mSelected.has_value();
    default:
      return false;
  }
}

void CalendarView::SelectBeside(int step) {
  Arrange();
  std::vector<size_t> shown;
  for (const Bar& bar : mBars)
    if (bar.IsSingle() && !bar.IsDot) shown.push_back(bar.Events.front());
  if (shown.empty()) return;
  // The bars stand in the order of the days. If the selection is not among them, the walk starts
  // at the first or last one; at either end it stays put.
  const auto at = mSelected ? std::find(shown.begin(), shown.end(), *mSelected) : shown.end();
  if (at == shown.end()) {
    mSelected = step > 0 ? shown.front() : shown.back();
  } else if (step > 0 ? at + 1 != shown.end() : at != shown.begin()) {
    mSelected = *(at + step);
  }
  Widget()->update();
}

void CalendarView::Open(size_t event) {
  const CalendarEvent opened = mEvents[event];  // the owner may put others in its place
  HideTip();
  DoubleClick(opened);
}

// --- Tooltip

void CalendarView::ShowTip(QPoint point) {
  const Bar* bar = BarAt(point);
  if (!bar) return HideTip();
  QStringList lines;
  for (const size_t index : bar->Events) {
    const CalendarEvent& event = mEvents[index];
    lines.append(event.Location.isEmpty() ? event.Title : event.Title + ": " + event.Location);
    // Of 26 events, 24 are listed and the dots take the 25th line; 25 events are listed in full.
    if (lines.size() == MostTipLines && bar->Events.size() > MostTipLines) {
      lines.last() = "...";
      break;
    }
  }
  const QString text = lines.join('\n');
  if (text == mTip) return;
  mTip = text;
  // Qt would take some texts for mark-up.
  QToolTip::showText(Widget()->mapToGlobal(point), "<p style='white-space:pre'>" + text.toHtmlEscaped() + "</p>",
                     Widget());
}

void CalendarView::HideTip() {
  // Qt has one tooltip for the whole program, so without this check another control's could be
  // hidden.
  if (mTip.isEmpty()) return;
  mTip.clear();
  QToolTip::hideText();
}
