/*
 * Checks how a date control turns keys, clicks and pasted text into a date under different system
 * locales. Every window starts at 9 February 2016, so parts of an expected date that were not
 * typed come from there. Locale is constructed before the window and lives longer than it, and the
 * keys then go to the line edit that has the focus. The tests read both the value and, where it
 * matters, the text shown, because the two can differ while a date is incomplete.
 */
#include "framework/DateControl.h"

#include <gtest/gtest.h>

#include <QClipboard>

#include "support/Drive.h"

namespace {

class DateWindow : public Window {
 public:
  void Layout() override { SetSize(300, 300); }
  void CreateControls() override {
    Day = Add<DateControl>({20, 20, 200, 23});
    Day->SetDateValue(Date(2016, 2, 9));
  }
  // Call it only while the window is shown and the focus is in the date control: the cast is not
  // checked and takes the focus widget to be a line edit.
  QString Shown() const { return static_cast<QLineEdit*>(QApplication::focusWidget())->text(); }
  DateControl* Day = nullptr;
};

// Changes the default locale of the whole process for the length of a scope. The destructor goes
// back to the system's locale and not to the one before, so these objects are not meant to be
// nested.
struct Locale {
  explicit Locale(const char* name) { QLocale::setDefault(QLocale(QLatin1String(name))); }
  ~Locale() { QLocale::setDefault(QLocale::system()); }
};

struct Typing {
  const char* System;
  const char* Keys;  // "<" and ">" are arrow keys, "^" is up, "h" Home, "a" Ctrl+A, "b" Backspace, "d" Delete
  // The value as year-month-day. A year typed with two digits stays as it is, so "7.8.16" is the
  // year 0016, but 00 stands for 2000.
  const char* Date;
  // The text in the field, which may run ahead of the value: "31" in en_GB shows 31/02/2016 while
  // the value is held at 29 February. An emptied part shows as nothing while the value keeps its
  // old number.
  const char* Shown;
};

}  // namespace

TEST(DateControlTest, DatesAreTypedInTheSystemsOrder) {
  // The rows differ in where typing starts and in what the numbers allow. In en_US "31.10.2017"
  // begins with 31, which is no month, so it becomes the day. In sv_SE a lone "15" is the day,
  // while "2017" is the year. After Backspace a digit continues the number: "b7" cuts 2016 to 201
  // and makes 2017, whereas "b2025" replaces the year. A complete date can be followed by another:
  // "31.1.20175.4.2018" ends as 5 April 2018. In ">>1312" the second number overwrites the first,
  // leaving day 12.
  for (const Typing& typing : {Typing{"en_US", "03152017", "2017-03-15", "3/15/2017"},
                               {"en_US", "4/5/2017", "2017-04-05", "4/5/2017"},
                               {"en_GB", "31032017", "2017-03-31", "31/03/2017"},  // 31 waits for a month that has it
                               {"en_GB", "31", "2016-02-29", "31/02/2016"},
                               {"de_DE", "7.8.16", "0016-08-07", "07.08.16"},
                               {"de_DE", "7.8.00", "2000-08-07", "07.08.00"},
                               {"sv_SE", "20170405", "2017-04-05", "2017-04-05"},
                               {"de_DE", "2017-04-05", "2017-04-05", "05.04.2017"},
                               {"en_US", "2017/12/5", "2017-12-05", "12/5/2017"},
                               {"de_DE", "1503.2017", "2017-03-15", "15.03.2017"},
                               {"en_US", "31.10.2017", "2017-10-31", "10/31/2017"},  // in another country's order
                               {"en_US", "31.10.", "2016-10-31", "10/31/2016"},
                               {"en_US", "13/1/17", "0017-01-13", "1/13/17"},
                               {"en_US", "12/13/2017", "2017-12-13", "12/13/2017"},
                               {"en_GB", "10/31/2017", "2017-10-31", "31/10/2017"},
                               {"en_GB", "1/13/17", "0017-01-13", "13/01/17"},
                               {"en_CA", "15/3/2017", "2017-03-15", "2017-03-15"},
                               {"en_CA", "12/15/2017", "2017-12-15", "2017-12-15"},
                               {"sv_SE", "15d2017-04-05", "2017-04-05", "2017-04-05"},
                               {"sv_SE", "2017", "2017-02-09", "2017-02-09"},
                               {"sv_SE", "3/15<", "2016-03-15", "2016-03-15"},
                               {"sv_SE", "15", "2016-02-15", "2016-02-15"},
                               {"sv_SE", "b7", "2017-02-09", "2017-02-09"},
                               {"sv_SE", "12-24b5", "2016-12-25", "2016-12-25"},
                               {"sk_SK", "5. 3. 2017", "2017-03-05", "5. 3. 2017"},
                               {"hu_HU", "2017. 03. 15.", "2017-03-15", "2017. 03. 15."},
                               {"ar_EG", "15/3/2017", "2017-03-15", "15/3/2017"},
                               {"de_DE", ">>31.1.2017", "2017-01-31", "31.01.2017"},  // a whole date, begun anywhere
                               {"en_US", ">1/15/17", "0017-01-15", "1/15/17"},
                               {"en_US", ">>3/5", "2016-03-05", "3/5/2016"},
                               {"en_GB", "25/12b1", "2016-11-25", "25/11/2016"},
                               {"sv_SE", ">>2017-04-05", "2017-04-05", "2017-04-05"},
                               {"de_DE", ">2017-04-05", "2017-04-05", "05.04.2017"},
                               {"de_DE", "31.1.20175.4.2018", "2018-04-05", "05.04.2018"},
                               {"de_DE", ">3.2017", "2017-03-09", "09.03.2017"},
                               {"de_DE", ">>20172018", "2018-02-09", "09.02.2018"},
                               {"de_DE", ">>bb17", "2017-02-09", "09.02.2017"},
                               {"de_DE", ">>bbbb", "2016-02-09", "09.02."},
                               {"en_GB", "3b", "2016-02-09", "/02/2016"},
                               {"de_DE", ">>bbbbbbbbbb31.3.2017", "2017-03-31", "31.03.2017"},
                               {"de_DE", ">ddd31.3.2017", "2017-03-31", "31.03.2017"},
                               {"en_US", "3b4/5/2017", "2017-04-05", "4/5/2017"},
                               {"en_US", "4/5/2018b7", "2017-04-05", "4/5/2017"},
                               {"de_DE", "150317.", "0017-03-15", "15.03.17"},
                               {"en_US", "031/2017", "2017-03-01", "3/1/2017"},
                               {"en_GB", ">^^", "2016-04-09", "09/04/2016"},
                               {"en_GB", "><^", "2016-02-10", "10/02/2016"},
                               {"en_GB", ">>b2025", "2025-02-09", "09/02/2025"},  // a selected number, typed anew
                               {"sv_SE", "b2025", "2025-02-09", "2025-02-09"},
                               {"en_GB", "b15/3", "2016-03-15", "15/03/2016"},
                               {"en_US", "3/15/2025b2026", "2026-03-15", "3/15/2026"},
                               {"en_GB", ">>ab15/3/2017", "2017-03-15", "15/03/2017"},
                               {"sv_SE", "ad15", "2016-02-15", "2016-02-15"},
                               {"sv_SE", "bbbb170315", "0017-03-15", "17-03-15"},
                               {"en_GB", "24/12/16b2025", "2025-12-24", "24/12/2025"},
                               {"en_GB", ">>15032017", "2017-03-15", "15/03/2017"},  // nobody means the year 1503
                               {"en_GB", ">150317", "0017-03-15", "15/03/17"},
                               {"sv_SE", ">>1312", "2016-02-12", "2016-02-12"},  // the day, typed again
                               {"en_GB", ">52017", "2017-05-09", "09/05/2017"},
                               {"en_GB", ">12/15", "0015-12-09", "09/12/15"},
                               {"en_US", ">>b3/5/2017", "2017-03-05", "3/5/2017"},  // a whole date after Backspace
                               {"en_GB", ">b15/3/2017", "2017-03-15", "15/03/2017"},
                               {"sv_SE", "3-15<<17", "0017-03-15", "17-03-15"},  // back to the year
                               {"sv_SE", "3-15h17", "0017-03-15", "17-03-15"},
                               {"sv_SE", ">20170315", "2017-03-15", "2017-03-15"}}) {
    // Many rows share a locale or a result, so a failure names both the locale and the keys.
    SCOPED_TRACE(typing.System + std::string(" ") + typing.Keys);
    Locale locale(typing.System);
    auto window = Make<DateWindow>();
    window->Show();
    // The keys are sent one by one, as the control interprets the date anew while it is being
    // typed. The letters a, b, d and h are therefore commands here and cannot be typed as text.
    for (QChar key : QString(typing.Keys)) {
      if (key == '<') {
        Drive::Press(Qt::Key_Left);
      } else if (key == '>') {
        Drive::Press(Qt::Key_Right);
      } else if (key == '^') {
        Drive::Press(Qt::Key_Up);
      } else if (key == 'a') {
        Drive::Press(Qt::Key_A, Qt::ControlModifier);
      } else if (key == 'h') {
        Drive::Press(Qt::Key_Home);
      } else if (key == 'b') {
        Drive::Press(Qt::Key_Backspace);
      } else if (key == 'd') {
        Drive::Press(Qt::Key_Delete);
      } else {
        Drive::Type(key);
      }
    }
    EXPECT_EQ(window->Day->DateValue().SqlText(), typing.Date);
    EXPECT_EQ(window->Shown(), typing.Shown);
    EXPECT_EQ(window->Day->DateValue().Hour(), 0) << "The time of day stays";
    window->Close();
  }
}

TEST(DateControlTest, WhereTheYearComesFirstShortNumbersAreOneOnlyWhenItIsMeant) {
  Locale locale("en_CA");
  // Taken from today's date, since a short number counts as a year when it is near the current
  // one. Fixed numbers would give other results as time goes by.
  const QString now = QString::number(Date().Year() % 100), next = QString::number(Date().Year() % 100 + 1);
  // Taking 25 as the current year: "05/01/25" ends with a likely year and is read as day, month,
  // year. In "05/13/26" the 13 can be no month, so the month comes first. "25/01/26" has a likely
  // year at both ends, and the locale's order decides for the first. "09/01/05" has none and
  // follows that order too, giving the year 9. Without a year, "3/15" and "0315" are month and
  // day, and 2016 stays.
  for (const auto& [typed, date] : {std::pair{"05/01/" + now, "00" + now + "-01-05"},
                                    {"05/13/" + next, "00" + next + "-05-13"},
                                    {now + "/01/05", "00" + now + "-01-05"},
                                    {now + "/01/" + next, "00" + now + "-01-" + next},
                                    {"09/01/05", "0009-01-05"},
                                    {"15", "2016-02-15"},
                                    {"3/15", "2016-03-15"},
                                    {"0315", "2016-03-15"},
                                    {now + "0324", "00" + now + "-03-24"},
                                    {"2017/3", "2017-03-09"}}) {
    auto window = Make<DateWindow>();
    window->Show();
    Drive::Type(typed);
    EXPECT_EQ(window->Day->DateValue().SqlText(), date) << typed.toStdString();
    window->Close();
  }
}

TEST(DateControlTest, AnotherDateCanFollowAShortYear) {
  const QString now = QString::number(Date().Year() % 100);
  // With 25 as the current year, the keys are "05/01/2506/02/25" and "050125060225". The control
  // must see that the year is finished after two digits and start over with 06 as the day, instead
  // of reading 2506 as a year. Both end at 6 February.
  for (const auto& [system, typed] :
       {std::pair{"en_CA", "05/01/" + now + "06/02/" + now}, {"en_GB", "0501" + now + "0602" + now}}) {
    Locale locale(system);
    auto window = Make<DateWindow>();
    window->Show();
    Drive::Type(typed);
    EXPECT_EQ(window->Day->DateValue().SqlText(), "00" + now + "-02-06") << typed.toStdString();
    window->Close();
  }
}

TEST(DateControlTest, AClickFindsTheNumberBehindAShortenedOne) {
  Locale locale("en_GB");
  auto window = Make<DateWindow>();
  window->Show();
  Drive::Type("2");  // 2/02/2016
  auto* edit = static_cast<QLineEdit*>(QApplication::focusWidget());
  // Searches for the first pixel that belongs to cursor position 2. In "2/02/2016" that is just
  // before the month; with a day of two digits it would still be at the end of the day.
  int x = 0;
  while (edit->cursorPositionAt({x, 10}) < 2) ++x;
  // The pixel was measured inside the line edit, so its offset is added to get a position in the
  // control.
  Drive::Click(window->Day, edit->x() + x, 10);
  Drive::Type("3");
  EXPECT_EQ(window->Day->DateValue().SqlText(), "2016-03-02");
  window->Close();
}

TEST(DateControlTest, AWholeDateCanBePastedAndNonsenseCannot) {
  Locale locale("en_GB");
  auto window = Make<DateWindow>();
  window->Show();
  // The window is kept for all five texts, so the two that are no date must leave the value of the
  // third in place. The second has month and day swapped against the locale and is still
  // understood.
  for (auto [text, date] : {std::pair("15/04/2017", "2017-04-15"),
                            {"04/16/2017", "2017-04-16"},
                            {"2018-05-06", "2018-05-06"},
                            {"Corner Shop", "2018-05-06"},
                            {"40/40/2017", "2018-05-06"}}) {
    QGuiApplication::clipboard()->setText(text);
    Drive::Press(Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(window->Day->DateValue().SqlText(), date);
    // Ten characters are a full date in this locale, so no part of a refused text was left in the
    // field.
    EXPECT_EQ(window->Shown().size(), 10);
  }
  window->Close();
}

TEST(DateControlTest, KeysGoToTheHandlerFirstAndTheCalendarChooses) {
  Locale locale("en_GB");
  auto window = Make<DateWindow>();
  // Sets the date from within the key event and returns true, so that the control does not treat
  // "+" as input afterwards.
  window->Day->KeyDown = [&](const QString& key) {
    if (key != "+") return false;
    window->Day->SetDateValue(Date(2017, 1, 1));
    return true;
  };
  int lost = 0;
  window->Day->LostFocus = [&] { ++lost; };
  window->Show();
  Drive::Type("+");
  EXPECT_EQ(window->Day->DateValue().SqlText(), "2017-01-01");

  Drive::Press(Qt::Key_F4);
  Drive::Press(Qt::Key_Down);  // a week on
  // Moving about in the calendar changes nothing yet; the value follows with Return, from 1 to 8
  // January.
  EXPECT_EQ(window->Day->DateValue().SqlText(), "2017-01-01");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(window->Day->DateValue().SqlText(), "2017-01-08");
  // Opening the calendar and choosing from it does not count as leaving the control.
  EXPECT_EQ(lost, 0);
  window->Close();
}
