// A menu of rows of which at most one is selected. Filling selects nothing and raises nothing. Change comes inside the
// setter, also when the row is selected already.
//
//   TypePopup->AddRow("Bank", 0);
//   TypePopup->SetListIndex(0);  // raises Change
#pragma once

#include "base/Variant.h"
#include "framework/Control.h"

class RowList;

class PopupMenu : public Control {
 public:
  PopupMenu();

  Event<void()> Change;

  virtual void AddRow(const QString& text, const Variant& tag = {});  // "&&" shows one "&", a single one isn't shown
  void AddRows(const QStringList& texts);
  void RemoveRow(int64_t row);
  void DeleteAllRows();

  int64_t ListCount() const { return static_cast<int64_t>(mRows.size()); }
  QString List(int64_t row) const;  // as added
  Variant RowTag(int64_t row) const;

  int64_t ListIndex() const { return mIndex; }
  virtual void SetListIndex(int64_t row);  // -1 and rows past the end select none
  virtual QString Text() const;            // of the selected row, "" without one
  // Design values: rows and selection of the form, without an event.
  void SetInitialValue(const QStringList& texts, int64_t row = -1);

 protected:
  explicit PopupMenu(QWidget* widget);
  bool QtEvent(QObject* target, QEvent* event) override;
  virtual void Select(int64_t row);                         // without an event
  virtual QString ShownText(const QString& rowText) const;  // a row's text as the user sees it

  bool ListEvent(QEvent* event);  // true: the event belongs to the list that is open
  static bool OpensList(const QKeyEvent& key);
  void OpenList();
  void CloseList();
  RowList* OpenedList() const;  // null while it is closed

 private:
  struct Row {
    QString Text;
    Variant Tag;
  };
  const Row& At(int64_t row) const;
  void Paint();

  std::vector<Row> mRows;
  int64_t mIndex = -1;
  QPointer<QWidget> mList;
};
