// A search field. Search comes on Return, and at once when the user clears the text.
#pragma once

#include "framework/Control.h"

class SearchControl : public Control {
 public:
  SearchControl();
  QString Text() const;
  void SetText(const QString& text);  // raises nothing
  Event<void(const QString& text)> Search;

 protected:
  bool QtEvent(QObject* target, QEvent* event) override;

 private:
  QLineEdit* Edit() const;
};
