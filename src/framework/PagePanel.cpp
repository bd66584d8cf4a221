#include "framework/PagePanel.h"

PagePanel::PagePanel() : Control(new QWidget) {
  SetPanelCount(1);
}

QWidget* PagePanel::ChildWidget(int64_t page) const {
  if (page < 0 || page >= PanelCount()) throw OutOfBoundsException();
  return mPages[page];
}

void PagePanel::SetPanelCount(int64_t count) {
  for (int64_t page = PanelCount(); page < count; ++page) {
    auto* widget = new QWidget(Widget());
    widget->resize(Widget()->size());
    widget->setVisible(page == mValue);
    mPages.push_back(widget);
  }
}

void PagePanel::SetValue(int64_t page) {
  if (page == mValue || page < 0 || page >= PanelCount()) return;
  QWidget* old = mPages[mValue];
  mValue = page;
  mPages[page]->show();
  old->hide();
}

void PagePanel::PlaceChanged() {
  // Every page covers the whole panel, so places in it and in the panel are the same.
  for (QWidget* page : mPages) page->resize(Widget()->size());
}
