// A date that the user types in the system's order, with a calendar to drop down. Never empty. A typed year 16 stays
// the year 16.
#pragma once

#include "framework/Control.h"
#include "framework/Date.h"

class DateControl : public Control {
 public:
  DateControl();
  // The control's own date, not a copy: callers may set its hour in place. Each edit of the user makes a new one.
  Date& DateValue();
  void SetDateValue(const Date& date);
  Event<void()> DateChange;

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;
  void PlaceChanged() override;

 private:
  void Edited(const QDate& date);
  Date value_;
};
