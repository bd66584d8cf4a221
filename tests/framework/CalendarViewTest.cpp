/*
 * Tests the calendar from outside, by sending it mouse and key events and looking at what it opens
 * or tells. The fixture's DoubleClick handler writes the titles of opened events to a list. Find
 * double-clicks its way over the view and uses that list to learn where an event is shown,
 * emptying it after each click, so a test can count on an empty list after Find. Tips are read
 * from Qt's one tooltip for the program.
 */
#include "framework/CalendarView.h"

#include <gtest/gtest.h>

#include <QToolTip>

#include "support/Drive.h"
#include "support/Form.h"

namespace {

class CalendarViewTest : public testing::Test {
 protected:
  CalendarViewTest() {
    form = Make<Form>([this](Form& window) { calendar = window.Add<CalendarView>({0, 0, 400, 300}); });
    form->Show();
    calendar->DoubleClick = [this](const CalendarEvent& event) { opened.append(event.Title); };
  }
  ~CalendarViewTest() override { form->Close(); }

  // Days past the end of May run on: 36 is June 5.
  static CalendarEvent On(int day, const QString& title, const QString& location = {}) {
    return {.StartDate = Date(2016, 5, day), .Title = title, .Location = location};
  }
  // The middle of where a double-click opens the event; none where it isn't shown by itself.
  std::optional<QPoint> Find(const QString& title) {
    QRect place;
    // Tries every second pixel, beginning below the headings. The hits are united into one
    // rectangle, which stays null if there are none.
    for (int y = 50; y < calendar->Height(); y += 2) {
      for (int x = 0; x < calendar->Width(); x += 2) {
        Send(QEvent::MouseButtonDblClick, QPoint(x, y), Qt::LeftButton);
        if (std::exchange(opened, {}).contains(title)) place |= QRect(x, y, 1, 1);
      }
    }
    return place.isNull() ? std::nullopt : std::optional(place.center());
  }
  QString TipAt(QPoint point) {
    Send(QEvent::MouseMove, point, Qt::NoButton);
    return QToolTip::isVisible() ? QToolTip::text() : QString();
  }
  void Send(QEvent::Type type, const QPointF& at, Qt::MouseButton button) {
    // Sent and handled at once, so the event can live on the stack and its effect can be read
    // right after the call.
    QMouseEvent event(type, at, calendar->Widget()->mapToGlobal(at), button, button, Qt::NoModifier);
    QCoreApplication::sendEvent(calendar->Widget(), &event);
  }

  Ref<Form> form;
  CalendarView* calendar = nullptr;
  QStringList opened;
};

}  // namespace

// May 2016 begins on a Sunday: where weeks begin on Monday, it takes six.
TEST_F(CalendarViewTest, ShowsEachEventInItsDay) {
  // Makes weeks begin on Monday, whatever the machine is set to.
  QLocale::setDefault(QLocale(QLocale::German, QLocale::Germany));
  calendar->SetDisplayDate(Date(2016, 5, 20));
  calendar->SetEvents({On(1, "Sunday"), On(2, "Monday"), On(8, "next Sunday"), On(31, "last"), On(36, "June")});
  ASSERT_TRUE(Find("Sunday") && Find("Monday") && Find("next Sunday") && Find("last"));
  // Seven days share 400 pixels, about 57 each, so the last column begins near 342 and the first
  // ends near 57.
  EXPECT_GT(Find("Sunday")->x(), 340);
  EXPECT_LT(Find("Monday")->x(), 60);
  // May 2 to 8 are one week, with Monday at its beginning and Sunday at its end.
  EXPECT_EQ(Find("next Sunday")->y(), Find("Monday")->y());
  EXPECT_GT(Find("last")->y(), 250);
  EXPECT_TRUE(Find("June")) << "the 5th fills up the last week";
  calendar->Scroll(8);
  EXPECT_EQ(calendar->DisplayDate(), Date(2017, 1, 1));
  EXPECT_FALSE(Find("last"));
  // The default locale holds for the whole program, so other tests would get German dates.
  QLocale::setDefault(QLocale::system());
}

TEST_F(CalendarViewTest, TellsWhatItHasNoRoomFor) {
  calendar->SetDisplayDate(Date(2016, 5, 1));
  calendar->SetEvents(
      {On(10, "Rent", "$ -800.00"), On(11, "<b>Tea</b> & cake"), On(12, "a"), On(12, "b", "5"), On(12, "c")});
  EXPECT_TRUE(TipAt(*Find("Rent")).contains("Rent: $ -800.00"));
  // Titles are text: their markup has to be escaped, or the tip would show it as formatting.
  EXPECT_TRUE(TipAt(*Find("<b>Tea</b> & cake")).contains("&lt;b&gt;Tea"));
  EXPECT_FALSE(Find("c"));
  // Two columns to the right of the 10th is the 12th. Its three events don't fit, so the tip lists
  // them all, with the location after a colon.
  EXPECT_TRUE(TipAt(*Find("Rent") + QPoint(2 * 57, 0)).contains("a\nb: 5\nc"));
  TipAt(*Find("Rent") + QPoint(3 * 57, 0));
  // The 13th has no events. Qt hides a tip with some delay, hence the waiting.
  EXPECT_TRUE(Drive::WaitFor([] { return !QToolTip::isVisible(); }));
}

TEST_F(CalendarViewTest, MouseAndKeysTurnItsPagesAndOpenEvents) {
  calendar->SetDisplayDate(Date(2016, 5, 1));
  calendar->SetEvents({On(10, "ten"), On(17, "seventeen")});
  const QPoint ten = *Find("ten");
  Drive::DoubleClick(calendar, ten.x(), ten.y());
  // The 11th is empty, so this opens nothing.
  Drive::DoubleClick(calendar, ten.x() + 60, ten.y());
  EXPECT_EQ(opened, QStringList{"ten"});
  Drive::Press(Qt::Key_Return);
  // The arrows lead to the event of the 17th. Steps by days and weeks would end on the empty 19th.
  Drive::Press(Qt::Key_Right);
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(opened, (QStringList{"ten", "seventeen"}));

  Drive::DoubleClick(calendar, 390, 10);
  EXPECT_EQ(calendar->DisplayDate(), Date(2016, 7, 1)) << "two quick clicks are two months";
  Drive::Press(Qt::Key_PageUp);
  Drive::Click(calendar, 10, 10);
  EXPECT_EQ(calendar->DisplayDate(), Date(2016, 5, 1));
}
