// One month as a wall calendar shows it: a row for each week, and in each day its events as bars. What is cut short
// there can be read in full when the pointer is over it, also the events that their day has no room for.
//
//   Calendar->SetEvents({{Date(2016, 3, 1), "Rent", "$ -800.00", Qt::white, Qt::red, 12}});
//   Calendar->SetDisplayDate(Date(2016, 3, 1));
//   Calendar->DoubleClick = [this](const CalendarEvent& event) { Open(event.ID); };
//
// The arrows beside the month's name, the wheel, Page Up and Page Down turn the pages. The arrow keys go from event to
// event, and Return stands for a double-click.
#pragma once

#include "base/Date.h"
#include "framework/Control.h"
#include "framework/Graphics.h"

struct CalendarEvent {
  Date StartDate;
  QString Title;
  QString Location;  // for the tooltip only
  QColor EventColor = Qt::white;
  QColor MarkColor = Qt::gray;  // of the stripe in front of the title
  int64_t ID = 0;               // the owner's; several events can have the same
};

class CalendarView : public Control {
 public:
  CalendarView();

  const std::vector<CalendarEvent>& Events() const { return mEvents; }
  void SetEvents(std::vector<CalendarEvent> events);  // those of one day are shown in this order

  Date DisplayDate() const { return mMonth; }  // the first of the month
  void SetDisplayDate(const Date& date);
  void Scroll(int64_t months);

  Event<void(const CalendarEvent& event)> DoubleClick;

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;
  void PlaceChanged() override { Changed(); }
  void FontChanged() override { Changed(); }

 private:
  struct DayCell {
    Date Day;
    QRect Place;
  };
  // One event, or all those that the day has no room for.
  struct Bar {
    QRect Place;
    std::vector<size_t> Events;
    bool InMonth;
    bool IsDot;  // which stands for all events of a day that is too small for bars
    bool IsSingle() const { return Events.size() == 1; }
  };

  void Changed();
  void Arrange();
  void ArrangeDay(const DayCell& cell, const std::vector<size_t>& events);
  const Bar* BarAt(QPoint point);
  QRect Arrow(bool next) const;

  void Paint(Graphics& g);
  void PaintMonth(Graphics& g) const;
  void PaintWeekdays(Graphics& g) const;
  void PaintDay(Graphics& g, const DayCell& cell) const;
  void PaintBar(Graphics& g, const Bar& bar) const;

  void Press(const QMouseEvent& press);
  bool Key(int key);
  void SelectBeside(int step);
  void Open(size_t event);
  void ShowTip(QPoint point);
  void HideTip();

  std::vector<CalendarEvent> mEvents;
  Date mMonth;
  std::optional<size_t> mSelected;
  QString mTip;    // as long as it is shown
  int mWheel = 0;  // less than a notch

  // Where everything stands, found out when it is next needed.
  bool mArranged = false;
  QFont mFont;  // smaller than that of the control where numbers would not fit into their days
  int mTitleHeight = 0, mLineHeight = 0;
  std::vector<DayCell> mDays;
  std::vector<Bar> mBars;
};
