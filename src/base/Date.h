// A calendar date with time of day. A new one is now. Values out of range carry over at once: day 0 is the last of the
// month before, month 14 the next year's February; so change several parts together with SetDay. A date can also be
// none, as a field without a date is; asking none for its parts raises NilObjectException.
#pragma once

class Date {
 public:
  Date();  // now
  Date(int64_t year, int64_t month, int64_t day);
  static Date None();
  // "2016-03-09" or "2016-03-09 14:30:00"; none for anything else.
  static Date FromSql(const QString& text);
  // "03/09/2016 02:30:00 PM", the time optional, as institutions write it whatever the system's order.
  static Date FromInstitution(const QString& text);

  bool IsNone() const { return mNone; }
  explicit operator bool() const { return !mNone; }

  int64_t Year() const;
  int64_t Month() const;
  int64_t Day() const;
  int64_t Hour() const;
  int64_t Minute() const;
  int64_t Second() const;
  void SetYear(int64_t year);
  void SetMonth(int64_t month);
  void SetDay(int64_t day);
  // All three at once; the time of day stays.
  void SetDay(int64_t year, int64_t month, int64_t day);
  Date AtMidnight() const;  // none stays none

  int64_t Weekday() const;    // 1 Sunday to 7 Saturday
  int64_t DayNumber() const;  // days since a fixed day: differences count days
  double Seconds() const;     // free of clock changes: two midnights differ by multiples of 86,400

  QString SqlText() const;      // "2016-03-09"
  QString SqlTimeText() const;  // "2016-03-09 14:30:00"
  QString ShortText() const;    // the system's short format, in numbers, with the whole year
  QString LongText() const;     // the system's long format, abbreviated
  QString TimeText() const;

  friend bool operator==(const Date& a, const Date& b) { return a.mNone == b.mNone && a.mMoment == b.mMoment; }
  friend std::strong_ordering operator<=>(const Date& a, const Date& b) { return a.mMoment <=> b.mMoment; }

 private:
  void Set(int64_t year, int64_t month, int64_t day, int64_t secondOfDay);
  void Check() const;

  int64_t mMoment = 0;  // seconds since 1 January of year 1, local time
  bool mNone = false;
};
