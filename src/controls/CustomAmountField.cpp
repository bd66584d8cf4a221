#include "controls/CustomAmountField.h"

#include "base/Number.h"
#include "base/Text.h"
#include "controls/Expression.h"
#include "framework/Keys.h"

void CustomAmountField::Pair(CustomAmountField& debit, CustomAmountField& credit) {
  debit.mOther = &credit;
  credit.mOther = &debit;
}

void CustomAmountField::Event_TextChange() {
  if (mOther && HasFocus()) mOther->SetText({});
  TextField::Event_TextChange();
}

void CustomAmountField::Event_GotFocus() {
  mEntered = Text();
  TextField::Event_GotFocus();
}

void CustomAmountField::Event_LostFocus() {
  CheckExpression();
  TextField::Event_LostFocus();
}

std::optional<double> CustomAmountField::Value() const {
  const QString text = Trim(Text());
  const double value = ToNumber(text);
  return IsNumber(text) && Currency::Holds(value) ? std::optional(value) : std::nullopt;
}

// Return on a plain number goes on to the window's default button; on an expression it only works that out.
bool CustomAmountField::Event_KeyDown(const QString& key) {
  if (TextField::Event_KeyDown(key)) return true;
  if (!Key::IsReturn(key) || !CheckExpression()) return false;
  LostFocus();  // the amount is typed, for whoever waits for it
  return true;
}

bool CustomAmountField::CheckExpression() {
  QString text = Trim(Text());
  if (text.isEmpty()) return false;

  bool evaluated = false;
  if (!IsNumber(text)) {
    if (const std::optional<double> result = Evaluate(text)) {
      text = ToText(*result);
      evaluated = true;
    } else {
      // A currency sign or a few letters in front are dropped; what remains is judged when the field is left again.
      for (int i = 0; i < 5 && !text.isEmpty() && !IsNumber(text.left(1)); ++i) text.remove(0, 1);
    }
  }
  // What the program has written keeps its minus.
  if (!AllowNegative && text.startsWith('-') && IsEdited()) text.remove(0, 1);
  SetText(text);
  return evaluated;
}
