// The line of text inside every field. When its text is too long it shows the beginning: while another field has the
// focus, and also when all of it is selected.
#pragma once

#include <QLineEdit>

class LineEdit : public QLineEdit {
 public:
  explicit LineEdit(QWidget* parent = nullptr);
  void SelectWhole();

 protected:
  void focusInEvent(QFocusEvent* event) override;
  void focusOutEvent(QFocusEvent* event) override;
};
