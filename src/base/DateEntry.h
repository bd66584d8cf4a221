// A date while the user types it. Kept are the date that stood there, the number where he began, and what he typed
// since as a text; after each key Now() reads this text anew. Backspace shortens it. One number is the one where he
// stands, or the day where the year comes first. Two with a mark between them are day and month, three a whole date: in
// the system's order, or in the one that they alone allow. Digits without marks go on from number to number; where they
// give no year, as 150327 typed in the year, marks are thought between them. A day that the month doesn't have waits
// for the month that is typed next: from 9 February, 3 1 0 3 gives 31 March. Until then Value is the month's last day.
#pragma once

#include "base/Date.h"

class DateEntry {
 public:
  DateEntry();

  void Set(const Date& date);
  Date Value(const Date& time) const;  // with the time of day of another date
  QString Text() const { return Now().Text; }

  // The number that is being typed, and its place in the text.
  int PartStart() const { return Now().Start; }
  int PartLength() const { return Now().Length; }
  void GoTo(int position);  // in the text
  void GoFirst() { GoToPart(0); }
  void GoLast() { GoToPart(2); }
  void GoNext() { GoToPart(Now().Part + 1); }
  void GoPrevious();

  bool IsTyping() const { return mTyped && !mTyped->isEmpty() && !Now().IsWhole; }  // a date is begun, but not complete
  void Type(QChar key);  // a digit, or any mark between two numbers
  void EraseDigit();     // the last one; from a number without digits it goes back
  void EraseNumber();
  void Step(int by);               // the date moves by so many days, months or years
  bool Read(const QString& text);  // a whole date; false for anything else

 private:
  using Numbers = std::map<char, int64_t>;  // by 'Y', 'M' and 'D'
  struct Reading {
    Numbers Date;
    int Part = 0;                     // that is typed next
    std::optional<QString> Number{};  // as far as it is typed there
    bool IsFull = false;              // another digit begins a new text
    bool IsWhole = false;             // all three numbers are typed
    QString Text{};                   // as the field shows it
    int Start = 0, Length = 0;        // of the part in the text
  };
  Reading Now() const;
  void ReadTyped(Reading& now) const;
  QString WithMarks() const;
  std::string Order(const QString& typed) const;
  bool MayBeDate() const { return !mLeft || (*mLeft == 0 && mTyped->size() > 2); }  // not just the number erased before
  bool IsMarked() const { return mTyped->trimmed().contains(u' '); }
  void MakeRoomFor(const QString& digit);
  void GoToPart(int part);

  // How the system writes dates.
  std::string mOrder;  // "MDY"
  QStringList mMarks;  // before, between and behind the numbers
  Numbers mWidths;     // 2 for 03 instead of 3

  Numbers mDate;                  // that stood there
  int mPart = 0;                  // where the typing began
  std::optional<QString> mTyped;  // digits, and a blank for each mark; none before the first key
  // It began with Backspace or Delete, which left so many digits, or he came back to this number: 25 is a year then.
  std::optional<int> mLeft;
};
