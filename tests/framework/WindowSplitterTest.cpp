/*
 * Checks that a splitter bar resizes the controls on its two sides, keeps the minimum areas and
 * reports its moves. MainFrame has an outer bar between a list and pages, and an inner bar on the
 * second page. Places are given in window pixels even for controls on a page, so moving the outer
 * bar mustn't disturb what is locked to the right edge. SplitterMoved of the outer bar fills
 * Positions, which tells its own moves from mere changes of layout.
 */
#include "framework/WindowSplitter.h"

#include <gtest/gtest.h>

#include "framework/PagePanel.h"
#include "framework/Shapes.h"
#include "support/Drive.h"

namespace {

// A list, a bar and pages; the second page holds a bar of its own between two halves.
class MainFrame : public Window {
 public:
  void Layout() override { SetSize(1142, 620); }
  void CreateControls() override {
    const Lock height = Lock::Top | Lock::Bottom;
    List = Add<Rectangle>({0, 0, 305, 564}, Lock::Left | height);
    Pages = Add<PagePanel>({307, 0, 834, 586}, Lock::Left | Lock::Right | height);
    Pages->SetPanelCount(2);
    Bar = Add<WindowSplitter>({305, 0, 3, 620}, Lock::Left | height);
    Calendar = Add<Rectangle>({307, 0, 432, 533}, Lock::Left | Lock::Right | height, On(Pages, 1));
    Due = Add<Rectangle>({741, 0, 400, 533}, Lock::Right | height, On(Pages, 1));
    InnerBar = Add<WindowSplitter>({739, 0, 3, 533}, Lock::Right | height, On(Pages, 1));
    // The flag tells the side: true for a control before the bar, which ends at it, false for one
    // after it, which begins there.
    Bar->AddControl(Pages, false);
    Bar->AddControl(List, true);
    InnerBar->AddControl(Calendar, true);
    InnerBar->AddControl(Due, false);
    Bar->SetMinBeforeArea(110);
    Bar->SetMinAfterArea(200);
    Bar->SplitterMoved = [this](int64_t, int64_t) { Positions.push_back(Bar->Position()); };
  }
  // Plays press, move and release without a real pointer. The way is kept in screen coordinates
  // and mapped anew for every event, because the bar moves along during the drag and its own
  // coordinates move with it.
  void Drag(WindowSplitter* bar, int by) {
    const QPoint start = bar->Widget()->mapToGlobal(QPoint(1, 100));
    for (auto [type, at] : {std::pair(QEvent::MouseButtonPress, start),
                            {QEvent::MouseMove, start + QPoint(by, 0)},
                            {QEvent::MouseButtonRelease, start + QPoint(by, 0)}}) {
      // As in real events, a move names no button of its own but has the left one held, and a
      // release no longer counts its button as held.
      const Qt::MouseButtons held = type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton;
      const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
      QMouseEvent event(type, bar->Widget()->mapFromGlobal(at), at, button, held, Qt::NoModifier);
      QCoreApplication::sendEvent(bar->Widget(), &event);
    }
  }
  Rectangle *List = nullptr, *Calendar = nullptr, *Due = nullptr;
  PagePanel* Pages = nullptr;
  WindowSplitter *Bar = nullptr, *InnerBar = nullptr;
  std::vector<int64_t> Positions;
};

}  // namespace

TEST(WindowSplitterTest, TheControlsOnBothSidesFollowTheBar) {
  auto window = Make<MainFrame>();  // never shown: stored positions are restored before
  window->Bar->SetPosition(405);
  // The bar goes 100 to the right from 305: the list grows from 305 to 405, the pages begin at 407
  // instead of 307 and shrink from 834 to 734, and the calendar shrinks from 432 to 332.
  EXPECT_EQ(window->List->Width(), 405);
  EXPECT_EQ(window->Pages->Bounds(), (Place{407, 0, 734, 586}));
  EXPECT_EQ(window->Calendar->Bounds(), (Place{407, 0, 332, 533}));
  EXPECT_EQ(window->InnerBar->Position(), 739) << "Window pixels, inside a page too";
  EXPECT_EQ(window->Due->Widget()->mapTo(window->Widget(), QPoint()).x(), 741) << "The page moved below it";
  window->InnerBar->SetPosition(600);
  // The inner bar goes 139 to the left, from 739 to 600: 332 - 139 = 193 for the calendar and 400
  // + 139 = 539 for its neighbour.
  EXPECT_EQ(window->Calendar->Width(), 193);
  EXPECT_EQ(window->Due->Bounds(), (Place{602, 0, 539, 533}));

  // The 100 new pixels move the inner bar, which is locked to the right, from 600 to 700, and
  // leave the outer one, locked to the left, where it is.
  window->SetWidth(1242);
  EXPECT_EQ(window->Bar->Position(), 405);
  EXPECT_EQ(window->InnerBar->Position(), 700);
  EXPECT_EQ(window->Positions, std::vector<int64_t>{405}) << "Only the bar's own moves count";
}

TEST(WindowSplitterTest, TheBarStaysInTheWindowAndComesBackWhenThereIsRoom) {
  auto window = Make<MainFrame>();
  window->Bar->SetPosition(600);
  window->SetWidth(500);
  window->Bar->Fit();
  EXPECT_EQ(window->Bar->Position(), 500 - 200 - 3);
  EXPECT_EQ(window->List->Width(), 297);
  window->SetWidth(1142);
  window->Bar->Fit();
  // Fit goes back to the wanted 600, not to the 297 that the narrow window had forced, so both
  // values have to be remembered apart.
  EXPECT_EQ(window->Bar->Position(), 600);
  EXPECT_EQ(window->Pages->Bounds(), (Place{602, 0, 539, 586}));
  window->Bar->SetPosition(5000);
  EXPECT_EQ(window->Bar->Position(), 1142 - 200 - 3);
}

TEST(WindowSplitterTest, DraggingStopsAtTheMinimumAreas) {
  auto window = Make<MainFrame>();
  window->Show();
  window->Drag(window->Bar, 100);
  window->Drag(window->Bar, -1000);
  window->Drag(window->Bar, 5000);
  // From 305 the drags lead to 405, then to the minimum of 110 before the bar, then to 939, which
  // leaves 200 after it and 3 for the bar. One entry per drag shows that press and release report
  // nothing extra.
  EXPECT_EQ(window->Positions, (std::vector<int64_t>{405, 110, 1142 - 200 - 3}));
  window->Close();
}
