/*
 * Lays a tab bar along the top of a PagePanel and paints the frame below it. A click changes the
 * bar's index, and its signal hands the page to the base; SetValue goes the other way, from the
 * base to the bar.
 */
#include "framework/TabPanel.h"

#include <QStyleOptionTabWidgetFrame>
#include <QStylePainter>
#include <QTabBar>

TabPanel::TabPanel() {
  mTabs = new QTabBar(Widget());  // QtEvent hears of it, and asks for mTabs, before this is done
  mTabs->setFocusPolicy(Qt::NoFocus);
  mTabs->setDrawBase(false);
  mTabs->setExpanding(false);
  Watch(mTabs);
  // Names the base's SetValue outright, so a change of tab doesn't run back through the override
  // below.
  QObject::connect(mTabs, &QTabBar::currentChanged, Context(), [this](int page) { PagePanel::SetValue(page); });
}

void TabPanel::SetCaptions(const QStringList& captions) {
  SetPanelCount(captions.size());
  for (int page = 0; page < captions.size(); ++page) {
    if (page < mTabs->count()) {
      mTabs->setTabText(page, captions[page]);
    } else {
      mTabs->addTab(captions[page]);
    }
  }
  mTabs->raise();
  PlaceChanged();
}

void TabPanel::SetValue(int64_t page) {
  PagePanel::SetValue(page);
  // Reads Value() again instead of using page, so the bar follows what the base holds.
  mTabs->setCurrentIndex(static_cast<int>(Value()));
}

void TabPanel::PlaceChanged() {
  PagePanel::PlaceChanged();
  mTabs->setGeometry(0, 0, Widget()->width(), mTabs->sizeHint().height());
}

bool TabPanel::QtEvent(QObject* target, QEvent* event) {
  if (Control::QtEvent(target, event)) return true;
  if (target == mTabs) return event->type() == QEvent::Wheel;
  if (event->type() != QEvent::Paint) return false;

  QStyleOptionTabWidgetFrame option;
  option.initFrom(Widget());
  option.lineWidth = 1;
  option.tabBarSize = mTabs->size();
  // With a bar 28 high and an overlap of 2 the frame starts at 26, under the lower edge of the
  // tabs.
  option.rect.setTop(mTabs->height() - Widget()->style()->pixelMetric(QStyle::PM_TabBarBaseOverlap));
  QStylePainter(Widget()).drawPrimitive(QStyle::PE_FrameTabWidget, option);
  return true;
}
