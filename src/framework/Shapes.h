// Controls that frame or separate others.
#pragma once

#include "framework/Control.h"

class GroupBox : public Control {
 public:
  GroupBox();
  QString Caption() const { return mCaption; }
  void SetCaption(const QString& caption);
  void SetDesignText(const QString& text) { SetCaption(text); }

 private:
  QString mCaption;
};

// A line along the longer side of its place.
class Separator : public Control {
 public:
  Separator();

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;
};

// MouseMove comes also while the pointer is over a child, MouseExit when it leaves the whole.
class Rectangle : public Control {
 public:
  Rectangle();
  QColor FillColor() const { return mFill; }
  void SetFillColor(const QColor& color);
  void SetBorder(int64_t width, const QColor& topLeft, const QColor& bottomRight);

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  void Paint();

  QColor mFill = Qt::white, mTopLeft = Qt::black, mBottomRight = Qt::black;
  int64_t mBorderWidth = 1;
};
