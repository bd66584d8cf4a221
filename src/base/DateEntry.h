// The three numbers of a date while the user types them, in the system's order. A day that the month doesn't have waits
// for the month that is typed next: from 9 February, 3 1 0 3 gives 31 March. Until then Value is the month's last day.
// Numbers that can't stand in the system's order tell the one that is meant: "2016-" at the start means year, month,
// day, "31." on an American system day, month, year, and "10/31/2016" on a British one month, day, year. Where the year
// comes first, one or two short numbers are the day, or month and day, of the year that stood there.
#pragma once

#include "base/Date.h"

class DateEntry {
 public:
  DateEntry();

  void Set(const Date& date);
  Date Value(const Date& time) const;  // with the time of day of another date
  QString Text() const;

  // The number that is being typed, and its place in the text.
  int PartStart() const;
  int PartLength() const { return static_cast<int>(TextOf(mPart).size()); }
  void GoTo(int position);  // in the text
  void GoFirst() { GoToPart(0); }
  void GoLast() { GoToPart(2); }
  void GoNext() { GoToPart(mPart + 1); }
  void GoPrevious() { GoToPart(mPart - 1); }

  bool IsTyping() const { return !mKeys.isEmpty(); }  // a date is begun and not yet complete
  void TypeDigit(int digit);                          // goes on to the next number when this one is complete
  void TypeMark();                                    // between two numbers
  void EraseDigit();                                  // the last one; from a number without digits it goes back
  void EraseNumber();
  void Step(int by);               // the date moves by so many days, months or years
  bool Read(const QString& text);  // a whole date; false for anything else

 private:
  enum Unit { Year, Month, Day };
  struct Part {
    Unit Is = Year;
    QString Before;       // what the system writes in front of the number
    bool Padded = false;  // 03 instead of 3
  };
  void GoToPart(int part);
  void GoOn();  // to the number that is typed next
  void TypeAs(const std::array<Unit, 3>& order);
  bool IsReordered() const { return mOrder != SystemsOrder; }
  int PartOf(Unit unit) const;
  static int64_t NumberOf(Unit unit, const QString& digits);
  static int LengthOf(Unit unit) { return unit == Year ? 4 : 2; }  // at most
  QString TextOf(int part) const;
  void SetTyped(const QString& typed);
  std::array<int64_t, 3> Meant() const;  // by unit

  std::array<Part, 3> mParts;
  QString mBehind;
  std::array<int64_t, 3> mValues = {};  // by unit
  int mPart = 0;
  std::optional<QString> mTyped;  // what stands in the part since the user changes it
  int64_t mErased = 0;            // what stood there before
  bool mBetween = false;          // two numbers, where marks have no work left
  QString mKeys;                  // all digits since the last whole date or move, a blank for each mark between them
  std::array<int64_t, 3> mBefore = {};  // the values when that began
  bool mFromFirst = true;               // it began with the first number

  static constexpr std::array<int, 3> SystemsOrder = {0, 1, 2};
  std::array<int, 3> mOrder = SystemsOrder;  // in which the parts are typed, wherever they stand
};
