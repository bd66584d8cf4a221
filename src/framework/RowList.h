// The rows that a popup menu or combo box drops down. Pointer and keys only highlight; a release of the mouse, Return
// or Tab chooses, Escape closes.
#pragma once

#include "framework/DropDown.h"

class QListView;

class RowList : public DropDown {
 public:
  RowList(QWidget* control, QWidget* keyTarget, const QStringList& rows, int64_t current);

  std::function<void(int64_t row)> Chosen;  // the list has closed already

  bool Key(const QKeyEvent& event);  // true: the key was for the list
  void Search(const QString& typed);
  void Highlight(int64_t row);  // -1 none

 private:
  class View;
  void Choose();
  View* mView;
};
