/*
 * Checks a tab panel with a text field on each of its two pages: that fields on a hidden page are
 * laid out and report changes, and that pages change by code and by clicks on the tabs unless a
 * handler takes the click.
 */
#include <gtest/gtest.h>

#include "framework/TabPanel.h"
#include "framework/TextField.h"
#include "support/Drive.h"

namespace {

class AssistantWindow : public Window {
 public:
  void Layout() override { SetSize(500, 300); }
  void CreateControls() override {
    Pages = Add<TabPanel>({0, 0, 500, 250}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
    Pages->SetCaptions({"1. Welcome", "2. Currency"});
    First = Add<TextField>("My Finances", {20, 60, 200, 27}, Lock::Left | Lock::Top, On(Pages, 0));
    Second = Add<TextField>({20, 60, 460, 27}, Lock::Left | Lock::Top | Lock::Right, On(Pages, 1));
  }
  TabPanel* Pages = nullptr;
  TextField *First = nullptr, *Second = nullptr;
};

}  // namespace

TEST(PagePanelTest, HiddenPagesKeepTheirPlacesAndWork) {
  auto window = Make<AssistantWindow>();
  window->SetWidth(600);
  // The field is locked on both sides, so the 100 pixels that the window gained go into its width:
  // 460 becomes 560.
  EXPECT_EQ(window->Second->Bounds(), (Place{20, 60, 560, 27})) << "The page was never shown";
  int changes = 0;
  window->Second->TextChange = [&] { ++changes; };
  window->Second->SetText("typed by code");
  EXPECT_EQ(changes, 1);

  window->Show();
  EXPECT_TRUE(window->First->HasFocus());
  window->Pages->SetValue(1);
  Drive::Settle();
  EXPECT_TRUE(window->Second->Widget()->isVisible());
  // Places on a page count from the panel's own corner, without an offset for the tabs.
  EXPECT_EQ(window->Second->Widget()->mapTo(window->Pages->Widget(), QPoint()), QPoint(20, 60));
  EXPECT_FALSE(window->First->Widget()->isVisible());
  // Pages count from 0, so 2 is past the end and the value stays 1.
  window->Pages->SetValue(2);
  EXPECT_EQ(window->Pages->Value(), 1) << "There is no such page";
  window->Close();
}

TEST(PagePanelTest, AMouseDownThatTakesTheClickKeepsThePage) {
  auto window = Make<AssistantWindow>();
  window->Show();
  // x = 150 hits the second tab, and 30 below hits the first.
  Drive::Click(window->Pages, 150, 10);
  EXPECT_EQ(window->Pages->Value(), 1);
  window->Pages->MouseDown = [](int64_t, int64_t) { return true; };
  Drive::Click(window->Pages, 30, 10);
  EXPECT_EQ(window->Pages->Value(), 1);
  Drive::Click(window->Second);  // the controls on the page get theirs
  EXPECT_TRUE(window->Second->HasFocus());
  window->Close();
}
