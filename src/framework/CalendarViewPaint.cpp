// How a calendar looks.
#include "framework/CalendarView.h"

namespace {

const QColor textColor(0, 0, 0), softColor(119, 119, 119), faintColor(179, 179, 179), accentColor(5, 80, 207);
const QColor gridColor(224, 224, 244), edgeColor(200, 206, 224), weekendColor(250, 250, 253);

bool IsWeekend(const Date& day) {
  // Weekday has 1 for Sunday, Qt has 1 for Monday: 1 becomes 7, and 2 becomes 1. Which days make
  // the weekend depends on the locale.
  const int64_t weekday = (day.Weekday() + 5) % 7 + 1;  // 1 Monday to 7 Sunday
  return !QLocale().weekdays().contains(static_cast<Qt::DayOfWeek>(weekday));
}

// One line, in the middle of its height, and shortened to its width.
void DrawLine(Graphics& g, const QString& text, const QRect& place, bool centred = true) {
  const double room = place.width();
  // A text too wide for its place starts at the left edge, not before it: in 50 pixels, one of 30
  // starts at 10 and one of 80 at 0.
  const double x = centred ? (room - std::min(g.StringWidth(text), room)) / 2 : 0;
  // This is the baseline: a place 18 high and a text 15 high with an ascent of 12 give 2 + 12 =
  // 14.
  const int64_t y = (place.height() - g.TextHeight() + 1) / 2 + g.TextAscent();
  g.DrawString(text, place.x() + x, static_cast<double>(place.y() + y), room, true);
}

// The first of the texts that fits, else the last.
QString Fitting(const Graphics& g, double width, const QStringList& texts) {
  // The texts go from long to short, and there must be at least one. If even the last is too wide,
  // DrawLine shortens it.
  for (const QString& text : texts)
    if (g.StringWidth(text) <= width) return text;
  return texts.last();
}

}  // namespace

void CalendarView::Paint(Graphics& g) {
  // Has to come first, because the methods called below are const and only read the fonts, days
  // and bars it leaves. Days are painted before bars, or the background of a weekend would cover
  // its events.
  Arrange();
  g.SetForeColor(Qt::white);
  g.FillRect(0, 0, g.Width(), g.Height());
  PaintMonth(g);
  g.SetFont(mFont);
  PaintWeekdays(g);
  for (const DayCell& cell : mDays) PaintDay(g, cell);
  for (const Bar& bar : mBars) PaintBar(g, bar);
  g.SetForeColor(gridColor);
  g.FillRect(0, g.Height() - 1, g.Width(), 1);
}

void CalendarView::PaintMonth(Graphics& g) const {
  QFont font = mFont;
  font.setPixelSize(font.pixelSize() * 6 / 5);
  font.setBold(true);
  g.SetFont(font);
  g.SetForeColor(HasFocus() ? accentColor : textColor);
  const QRect place(Arrow(false).right() + 1, 0, Widget()->width() - 2 * Arrow(false).width(), mTitleHeight);
  const auto name = [this](QLocale::FormatType format) {
    return QLocale().standaloneMonthName(static_cast<int>(mMonth.Month()), format) + ' ' +
           QString::number(mMonth.Year());
  };
  DrawLine(g, Fitting(g, place.width(), {name(QLocale::LongFormat), name(QLocale::ShortFormat)}), place);

  QPainter& painter = *g.Painter();
  // Later drawing goes through the same painter, so pen, brush and smoothing must be put back.
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(faintColor);
  for (const bool next : {false, true}) {
    // A negative tip mirrors the triangle. Its point is 4.5 pixels from the middle, its base as
    // far on the other side and 12 high.
    const QPointF middle = QRectF(Arrow(next)).center(), tip(next ? 4.5 : -4.5, 0), corner(0, 6);
    painter.drawPolygon(QPolygonF({middle + tip, middle - tip + corner, middle - tip - corner}));
  }
  painter.restore();
}

// All names in the longest form that has room for every one of them.
void CalendarView::PaintWeekdays(Graphics& g) const {
  const QLocale locale;
  g.SetForeColor(softColor);
  QStringList names;
  for (const auto format : {QLocale::LongFormat, QLocale::ShortFormat, QLocale::NarrowFormat}) {
    names.clear();
    // With Sunday, 7, as the first day, i = 1 gives 7 % 7 + 1 = 1, Monday. If no form fits, the
    // narrow names remain from the last round.
    for (int i = 0; i < 7; ++i)
      names.append(locale.standaloneDayName((locale.firstDayOfWeek() + i - 1) % 7 + 1, format));
    const auto fits = [&](const QString& name) { return g.StringWidth(name) + 6 <= Widget()->width() / 7; };
    if (std::all_of(names.begin(), names.end(), fits)) break;
  }
  for (int i = 0; i < 7; ++i) {
    const QRect& day = mDays[static_cast<size_t>(i)].Place;
    DrawLine(g, names[i], QRect(day.x(), mTitleHeight, day.width(), mLineHeight));
  }
}

void CalendarView::PaintDay(Graphics& g, const DayCell& cell) const {
  const QRect& place = cell.Place;
  if (IsWeekend(cell.Day)) {
    g.SetForeColor(weekendColor);
    g.FillRect(place.x(), place.y(), place.width(), place.height());
  }
  g.SetForeColor(gridColor);
  g.FillRect(place.x(), place.y(), place.width(), 1);
  // A day draws its upper and right lines only; the last column has the control's border there
  // instead.
  if (place.right() < Widget()->width() - 1) g.FillRect(place.right(), place.y(), 1, place.height());

  const QString number = QString::number(cell.Day.Day());
  const bool isToday = cell.Day.DayNumber() == Date().DayNumber();
  // At least as wide as a line is high, so that today's mark stays round behind a single digit and
  // grows only for wider numbers.
  const int width = std::max(mLineHeight, static_cast<int>(std::ceil(g.StringWidth(number))) + 6);
  const QRect mark(place.x() + 1, place.y() + 2, std::min(width, place.width() - 2), mLineHeight - 1);
  if (isToday) {
    g.SetForeColor(accentColor);
    g.FillRoundRect(mark.x(), mark.y(), mark.width(), mark.height(), mark.height(), mark.height());
  }
  g.SetForeColor(isToday ? Qt::white : cell.Day.Month() == mMonth.Month() ? softColor : faintColor);
  DrawLine(g, number, mark);
}

void CalendarView::PaintBar(Graphics& g, const Bar& bar) const {
  const QRect& place = bar.Place;
  // Has to be tested before IsSingle, since a dot may stand for just one event.
  if (bar.IsDot) {
    g.SetForeColor(accentColor);
    return g.FillRoundRect(place.center().x() - 2, place.bottom() - 7, 5, 5, 5, 5);
  }
  const QRect text = place.adjusted(bar.IsSingle() ? 7 : 3, 0, -2, 0);
  if (!bar.IsSingle()) {
    const QString count = '+' + QString::number(bar.Events.size());
    g.SetForeColor(softColor);
    return DrawLine(g, Fitting(g, text.width(), {count + " more", count}), text, false);
  }
  const CalendarEvent& event = mEvents[bar.Events.front()];
  // Without the focus the selection is kept, but not shown.
  const bool isSelected = HasFocus() && mSelected == bar.Events.front();
  // This fills the whole bar. Unless it is selected, the event's own colour then covers all but
  // one pixel on each side, which leaves an outline.
  g.SetForeColor(isSelected ? accentColor : edgeColor);
  g.FillRoundRect(place.x(), place.y(), place.width(), place.height(), 6, 6);
  if (!isSelected) {
    g.SetForeColor(event.EventColor);
    g.FillRoundRect(place.x() + 1, place.y() + 1, place.width() - 2, place.height() - 2, 5, 5);
    g.SetForeColor(event.MarkColor);
    g.FillRect(place.x() + 2, place.y() + 3, 3, place.height() - 6);
  }
  g.SetForeColor(isSelected ? Qt::white : bar.InMonth ? textColor : softColor);
  DrawLine(g, event.Title, text, false);
}
