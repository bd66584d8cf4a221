// A date that the user types in the system's order, with a calendar to drop down. Never empty. A typed year 16 stays
// the year 16.
#pragma once

#include "base/DateEntry.h"
#include "framework/Control.h"

class DateControl : public Control {
 public:
  DateControl();
  // The control's own date, not a copy: callers may set its hour in place. Each edit of the user makes a new one.
  Date& DateValue() { return mValue; }
  void SetDateValue(const Date& date);
  Event<void()> DateChange;
  bool IsTyping() const { return mEntry.IsTyping(); }  // a mark typed now stands between two numbers

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;
  QWidget* FocusWidget() const override;

 private:
  void Show();
  void TextEdited();
  void Edited();  // by the user: takes the entry's date
  bool Key(const QKeyEvent& key);
  void OpenCalendar();
  bool CalendarKey(QKeyEvent& key);

  QLineEdit* mEdit;
  DateEntry mEntry;
  Date mValue;
  QPointer<QWidget> mCalendar;
};
