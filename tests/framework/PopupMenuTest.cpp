/*
 * Checks a popup menu through a small window that records what happens to it: the texts its Change
 * handler sees go to Chosen, the focus events to Focus. The rules of selection are tested on a
 * window that isn't shown, while keys, wheel and mouse get a shown one. Where a test prepares a
 * selection first, it clears Chosen afterwards, so that what is found there comes from the step
 * under test.
 */
#include "framework/PopupMenu.h"

#include <gtest/gtest.h>

#include <QTest>

#include "framework/TextField.h"
#include "support/Drive.h"

namespace {

class TypeWindow : public Window {
 public:
  void Layout() override { SetSize(300, 300); }
  void CreateControls() override {
    Type = Add<PopupMenu>({20, 20, 200, 30});
    Name = Add<TextField>({20, 60, 200, 27});
    for (int tag = 0; tag < 3; ++tag) Type->AddRow(QStringList{"Bank", "Credit Card", "Cash && Coins"}[tag], tag);
    Type->Change = [this] { Chosen << Type->Text(); };
    Type->GotFocus = [this] { Focus << "got"; };
    Type->LostFocus = [this] { Focus << "lost"; };
  }
  PopupMenu* Type = nullptr;
  TextField* Name = nullptr;
  QStringList Chosen, Focus;
};

// Sends one notch downwards straight to the widget, so it has been handled when the function
// returns.
void Wheel(Control* control) {
  const QPoint middle = control->Widget()->rect().center();
  QWheelEvent event(middle, control->Widget()->mapToGlobal(middle), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
  QCoreApplication::sendEvent(control->Widget(), &event);
}

}  // namespace

TEST(PopupMenuTest, FillingSelectsNothingAndSettersRaiseChange) {
  auto window = Make<TypeWindow>();  // never shown
  PopupMenu& popup = *window->Type;
  EXPECT_EQ(popup.ListIndex(), -1);
  EXPECT_EQ(popup.Text(), "");

  popup.SetListIndex(2);
  popup.SetListIndex(2);  // windows reload by choosing the same row again
  EXPECT_EQ(window->Chosen, QStringList({"Cash && Coins", "Cash && Coins"}));

  // The selected row 2 becomes row 1 when row 0 goes. An index past the end, such as 99, clears
  // the selection, whereas asking for the tag of row -1 throws.
  popup.RemoveRow(0);
  EXPECT_EQ(popup.ListIndex(), 1) << "The selection stays on its row";
  popup.SetListIndex(99);
  EXPECT_EQ(popup.ListIndex(), -1);
  EXPECT_THROW(popup.RowTag(-1), OutOfBoundsException);

  popup.SetListIndex(1);
  window->Chosen.clear();
  // Chosen was emptied after the last SetListIndex, so a Change raised by deleting or adding rows
  // would show up here.
  popup.DeleteAllRows();
  popup.AddRow("New");
  EXPECT_EQ(popup.ListIndex(), -1);
  EXPECT_TRUE(window->Chosen.isEmpty());
}

TEST(PopupMenuTest, KeysAndWheelNeverChooseInPassing) {
  auto window = Make<TypeWindow>();
  window->Show();
  window->Type->SetListIndex(0);
  window->Chosen.clear();

  Wheel(window->Type);
  Drive::Press(Qt::Key_Down);  // opens the list
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Escape);
  EXPECT_TRUE(window->Chosen.isEmpty());

  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Return);
  // Both letters have to count as one search: "ca" fits "Cash && Coins" but not "Credit Card". If
  // Shift ended the search, "a" alone would fit no row.
  Drive::Type("c");
  Drive::Press(Qt::Key_Shift);  // on the way to a capital letter
  Drive::Type("a");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(window->Chosen, QStringList({"Credit Card", "Cash && Coins"}));
  EXPECT_EQ(window->Focus, QStringList({"got"})) << "The list belongs to the control";

  Drive::Type("b");
  Drive::Press(Qt::Key_Tab);  // takes the row and goes on
  EXPECT_EQ(window->Chosen.last(), "Bank");
  EXPECT_TRUE(window->Name->HasFocus());
  window->Close();
}

TEST(PopupMenuTest, AWindowMayCloseWhenARowIsChosen) {
  auto window = Make<TypeWindow>();
  // The handler gives up the test's reference to the window that holds the popup, and with it the
  // handler itself. Nothing captured may be used after that line, and the popup has to cope with
  // its window ending in the middle of its own call.
  window->Type->Change = [&window] {
    window->Close();
    window = nullptr;
  };
  window->Show();
  Drive::Click(window->Type);
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Return);
  EXPECT_FALSE(window);
}

TEST(PopupMenuTest, TheListGoesWithItsWindow) {
  auto window = Make<TypeWindow>();
  window->Show();
  Drive::Click(window->Type);
  EXPECT_TRUE(QApplication::activePopupWidget());
  window->Close();
  EXPECT_FALSE(QApplication::activePopupWidget());
}

TEST(PopupMenuTest, TheClickThatOpensAListOverItsFieldChoosesNothing) {
  auto window = Make<TypeWindow>();
  window->Show();
  const QWidget* field = window->Type->Widget();
  QTest::mousePress(window->Widget()->windowHandle(), Qt::LeftButton, {},
                    field->mapTo(field->window(), field->rect().center()));
  QWidget* list = QApplication::activePopupWidget();
  ASSERT_TRUE(list);
  // With the list's corner on the field's corner, a point means the same place in both. The
  // release that belongs to the opening press therefore lands on the first row and must not take
  // it; the full click that follows at the same point takes "Bank".
  list->move(field->mapToGlobal(QPoint()));  // where some desktops put it
  const QPoint place = field->rect().center();
  QTest::mouseRelease(list->windowHandle(), Qt::LeftButton, {}, place);
  ASSERT_EQ(QApplication::activePopupWidget(), list);
  EXPECT_TRUE(window->Chosen.isEmpty());
  QTest::mouseClick(list->windowHandle(), Qt::LeftButton, {}, place);
  EXPECT_EQ(window->Chosen, QStringList{"Bank"});
  window->Close();
}
