// The field for amounts. "12.50+3*4" or "[100-20]/2" becomes its value when the user presses Return or leaves the
// field; what can't be worked out stays as it was typed, and is no amount.
#pragma once

#include "base/Number.h"
#include "framework/TextField.h"

class Window;

class CustomAmountField : public TextField {
 public:
  // Debit and credit: an amount that is typed into one empties the other.
  static void Pair(CustomAmountField& debit, CustomAmountField& credit);

  bool AllowNegative = false;
  // Those of the money that the field is for. Rates, prices and numbers of shares can have any.
  std::function<int64_t()> Decimals = [] { return AnyDecimals; };
  // Whether the user has changed the text since he came into the field.
  bool IsEdited() const { return Text() != mEntered; }
  // Return and shortcuts press a button without leaving the field. What leaving does to a typed amount happens now.
  static void FinishTyping(const Window& window);
  // What the text means as a number; none when it is empty, no number or too large.
  std::optional<double> Value() const;
  Currency Amount() const { return Currency(Value().value_or(0)); }

 protected:
  void Event_TextChange() override;
  void Event_GotFocus() override;
  void Event_LostFocus() override;
  bool Event_KeyDown(const QString& key) override;

 private:
  bool CheckExpression();

  CustomAmountField* mOther = nullptr;  // of the pair
  QString mEntered;                     // the text when the field got the focus
  bool mGaveUp = false;                 // a failed evaluation left the text, and no key was pressed since
};
