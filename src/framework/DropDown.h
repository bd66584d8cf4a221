// The Qt side that popup menu, combo box and date control share: the window that opens below a control, and the text
// field with an arrow.
#pragma once

#include <QFrame>

#include "framework/LineEdit.h"

// Opens below its control, or above it where there is no room, and closes at a press elsewhere. The focus stays in the
// control, which gets all keys.
class DropDown : public QFrame {
 public:
  DropDown(QWidget* control, QWidget* keyTarget);
  void Open(const QSize& size);

 protected:
  bool IsOverControl(const QMouseEvent& event) const;
  bool event(QEvent* event) override;
  bool eventFilter(QObject* target, QEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;

 private:
  QWidget* mControl;
  QWidget* mKeyTarget;
};

// A line edit and an arrow in one frame.
class ArrowField : public QWidget {
 public:
  ArrowField();
  ~ArrowField() override;
  LineEdit* Edit() const { return mEdit; }
  void SetWidestText(const QString& text);  // the arrow gives way where this doesn't fit beside it
  // Start and length of what the user's latest edit replaced, while the edit's textEdited is handled.
  std::pair<int, int> Replaced() const { return mSelection; }

 protected:
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void changeEvent(QEvent* event) override;
  bool eventFilter(QObject* target, QEvent* event) override;

 private:
  QStyleOptionComboBox Option() const;
  void Arrange();
  void NoteSelection();

  LineEdit* mEdit;
  std::pair<int, int> mSelection;
  bool mComposing = false;
  QString mWidestText;
};
