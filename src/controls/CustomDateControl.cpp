/*
 * Shows today on opening and turns single keys into dates, reckoned from today or, for "+" and
 * "-", from the shown day.
 */
#include "controls/CustomDateControl.h"

#include "base/Text.h"

void CustomDateControl::Event_Open() {
  SetDateValue(Date());
  DateControl::Event_Open();
}

Date CustomDateControl::SafeDateValue() {
  Date date = DateValue();
  // A typed 16 is read as 2016; years from 1000 on stay.
  if (date.Year() < 1000) date.SetYear(date.Year() + 2000);
  return date.AtMidnight();
}

bool CustomDateControl::Event_KeyDown(const QString& key) {
  if (DateControl::Event_KeyDown(key)) return true;
  if (key == "-" && IsTyping()) return false;

  Date date;
  if (key == "+" || key == "-") {
    date = SafeDateValue();
    date.SetDay(date.Day() + (key == "+" ? 1 : -1));
  } else if (Equal(key, "m")) {
    date.SetDay(1);
  } else if (Equal(key, "h")) {
    // Day 0 of the next month is the last of this one: from February 2016, day 0 of March is the
    // 29th.
    date.SetDay(date.Year(), date.Month() + 1, 0);
  } else if (Equal(key, "y")) {
    date.SetDay(date.Year(), 1, 1);
  } else if (Equal(key, "r")) {
    date.SetDay(date.Year(), 12, 31);
  } else if (!Equal(key, "t")) {
    return false;
  }
  SetDateValue(date);
  return true;
}
