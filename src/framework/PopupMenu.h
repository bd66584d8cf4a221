// A menu of rows of which at most one is selected; and the combo box, a popup menu with a text field. Filling selects
// nothing and raises nothing. Change comes inside the setter: for a popup menu also when the row is selected already,
// for a combo box only at a real change of its text or selection.
//
//   TypePopup->AddRow("Bank", 0);
//   TypePopup->SetListIndex(0);  // raises Change
#pragma once

#include "framework/Control.h"
#include "framework/Variant.h"

class PopupMenu : public Control {
 public:
  PopupMenu();

  Event<void()> Change;

  virtual void AddRow(const QString& text, const Variant& tag = {});  // "&" marks an access key, "&&" shows one "&"
  virtual void InsertRow(int64_t row, const QString& text, const Variant& tag = {});
  void AddRows(const QStringList& texts);
  void AddSeparator();
  void RemoveRow(int64_t row);
  virtual void DeleteAllRows();

  int64_t ListCount() const { return static_cast<int64_t>(rows_.size()); }
  QString List(int64_t row) const;  // as added
  Variant RowTag(int64_t row) const;
  void SetRowTag(int64_t row, const Variant& tag);

  int64_t ListIndex() const { return index_; }
  virtual void SetListIndex(int64_t row);  // -1 and rows past the end select none
  virtual QString Text() const;            // of the selected row, "" without one
  // Design values: rows and selection of the form, without an event.
  void SetInitialValue(const QStringList& texts, int64_t row = -1);

 protected:
  explicit PopupMenu(QWidget* widget);
  struct Row {
    QString Text;
    Variant Tag;
    bool Separator = false;
  };
  bool QtEvent(QObject* target, QEvent* event) override;
  virtual void RowsChanged() {}  // the rows or the selection: bring the widget up to date when it is next needed
  void DropDown();
  void ChooseByUser(int64_t row);

  std::vector<Row> rows_;
  int64_t index_ = -1;
};

class ComboBox : public PopupMenu {
 public:
  ComboBox();

  void AddRow(const QString& text, const Variant& tag = {}) override;  // "&" is an ordinary character
  void DeleteAllRows() override;                                       // keeps the text
  void SetListIndex(int64_t row) override;                             // shows the row's text; -1 empties it
  QString Text() const override;
  void SetText(const QString& text);  // any text may stand without a row
  int64_t SelStart() const;
  void SetSelStart(int64_t start);
  int64_t SelLength() const;
  void SetSelLength(int64_t length);
  void SelectAll();
  // While the user types, the rest of the first row that begins so is added as selected text; no row gets selected.
  void SetAutoComplete(bool complete) { autoComplete_ = complete; }

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;
  void PlaceChanged() override;
  void FontChanged() override;
  QWidget* FocusWidget() const override;

 private:
  void Typed();
  QLineEdit* edit_ = nullptr;
  bool autoComplete_ = false;
  QString shownText_;
};
