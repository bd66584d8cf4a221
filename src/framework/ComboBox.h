// A popup menu with a text field: any text may stand without a row, and typing selects none. Change comes at each real
// change of the text or the selected row, typed or by code, and not when the row is selected already.
//
// While the user types, the rest of a row that begins so can be added as selected text (SetAutoComplete). Change comes
// after the completion, so a handler can leave out what SelStart and SelLength tell. A subclass may know more names for
// its rows.
#pragma once

#include "framework/PopupMenu.h"

class LineEdit;

class ComboBox : public PopupMenu {
 public:
  ComboBox();

  void SetListIndex(int64_t row) override;  // shows the row's text; -1 empties it. DeleteAllRows keeps the text
  QString Text() const override;
  void SetText(const QString& text);  // the selected row stays
  int64_t SelStart() const;
  void SetSelStart(int64_t start);
  int64_t SelLength() const;
  void SetSelLength(int64_t length);
  void SelectAll();
  void SetAutoComplete(bool complete) { mAutoComplete = complete; }
  bool IsTyped() const { return mIsTyped; }  // the text comes from the user's keys, not from a row or the program
  virtual int64_t RowOf(const QString& name) const;  // -1: none
  virtual void UpdateRows() {}                       // comes before the user looks for one of them

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;
  QWidget* FocusWidget() const override;
  void Select(int64_t row) override;
  QString ShownText(const QString& rowText) const override { return rowText; }  // "&" is an ordinary character
  virtual QString Completion(const QString& beginning) const;  // the whole name; "" when none begins so

 private:
  void Typed();
  void HighlightText();
  void Write(const QString& text);
  void OpenListAtText();

  LineEdit* mEdit;
  bool mAutoComplete = false, mIsTyped = false;
  QString mTyped;  // the user's own letters while a completion stands behind them
};
