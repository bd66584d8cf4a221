// Pages with a tab for each. Keys and wheel never switch them; a MouseDown that returns true consumes a click on a tab.
//
//   Pages->SetCaptions({"1. Welcome", "2. Currency"});  // "&" marks an access key
#pragma once

#include "framework/PagePanel.h"

class QTabBar;

class TabPanel : public PagePanel {
 public:
  TabPanel();
  void SetCaptions(const QStringList& captions);
  void SetValue(int64_t page) override;

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;
  void PlaceChanged() override;

 private:
  QTabBar* mTabs = nullptr;
};
