#include "framework/TabPanel.h"

#include <QStyleOptionTabWidgetFrame>
#include <QStylePainter>
#include <QTabBar>

TabPanel::TabPanel() : tabs_(new QTabBar(Widget())) {
  tabs_->setFocusPolicy(Qt::NoFocus);
  tabs_->setDrawBase(false);
  tabs_->setExpanding(false);
  Watch(tabs_);
  QObject::connect(tabs_, &QTabBar::currentChanged, Context(), [this](int page) { PagePanel::SetValue(page); });
}

void TabPanel::SetCaptions(const QStringList& captions) {
  SetPanelCount(captions.size());
  for (int page = 0; page < captions.size(); ++page) {
    if (page < tabs_->count()) {
      tabs_->setTabText(page, captions[page]);
    } else {
      tabs_->addTab(captions[page]);
    }
  }
  tabs_->raise();
  PlaceChanged();
}

void TabPanel::SetValue(int64_t page) {
  PagePanel::SetValue(page);
  tabs_->setCurrentIndex(static_cast<int>(Value()));
}

void TabPanel::PlaceChanged() {
  PagePanel::PlaceChanged();
  tabs_->setGeometry(0, 0, Widget()->width(), tabs_->sizeHint().height());
}

bool TabPanel::QtEvent(QObject* target, QEvent* event) {
  if (Control::QtEvent(target, event)) return true;
  if (target == tabs_) return event->type() == QEvent::Wheel;
  if (event->type() != QEvent::Paint) return false;

  QStyleOptionTabWidgetFrame option;
  option.initFrom(Widget());
  option.lineWidth = 1;
  option.tabBarSize = tabs_->size();
  option.rect.setTop(tabs_->height() - Widget()->style()->pixelMetric(QStyle::PM_TabBarBaseOverlap));
  QStylePainter(Widget()).drawPrimitive(QStyle::PE_FrameTabWidget, option);
  return true;
}
