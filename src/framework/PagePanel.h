// Pages of controls of which one is shown, with tabs (TabPanel) or without. Controls of hidden pages have their right
// places and work from code before the page was ever shown.
//
//   Pages = Add<PagePanel>({0, 0, 600, 400});
//   Pages->SetPanelCount(2);
//   Name = Add<TextField>({20, 20, 200, 22}, Lock::Left | Lock::Top, On(Pages, 1));
#pragma once

#include "framework/Control.h"

class PagePanel : public Control {
 public:
  PagePanel();
  int64_t Value() const { return mValue; }  // the page shown, from 0
  virtual void SetValue(int64_t page);
  int64_t PanelCount() const { return static_cast<int64_t>(mPages.size()); }
  void SetPanelCount(int64_t count);

 protected:
  QWidget* ChildWidget(int64_t page) const override;
  void PlaceChanged() override;

 private:
  std::vector<QWidget*> mPages;
  int64_t mValue = 0;
};
