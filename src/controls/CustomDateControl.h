// The field for dates. Opens on today; "+" and "-" go a day on or back, "t" is today, "m" and "h" the first and last
// day of this month, "y" and "r" those of this year. Within a date that is being typed "-" is a mark: 15-3-2016.
#pragma once

#include "framework/DateControl.h"

class CustomDateControl : public DateControl {
 public:
  // Midnight of the shown day, a year typed short taken as one after 2000: what is read on saving.
  Date SafeDateValue();
  void SetSafeDateValue(const Date& date) { SetDateValue(date); }

 protected:
  void Event_Open() override;
  bool Event_KeyDown(const QString& key) override;
};
