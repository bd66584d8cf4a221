#include "controls/CustomAmountField.h"

#include "base/Text.h"
#include "controls/Expression.h"
#include "framework/Keys.h"
#include "framework/Window.h"

void CustomAmountField::Pair(CustomAmountField& debit, CustomAmountField& credit) {
  debit.mOther = &credit;
  credit.mOther = &debit;
}

void CustomAmountField::FinishTyping(const Window& window) {
  if (auto* field = dynamic_cast<CustomAmountField*>(window.FocusControl())) field->Event_LostFocus();
}

void CustomAmountField::Event_TextChange() {
  mGaveUp = false;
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
  const int64_t decimals = Decimals();
  const double value = ToNumber(text, decimals);
  return IsNumber(text, decimals) && Currency::Holds(value) ? std::optional(value) : std::nullopt;
}

// Return on a plain number goes on to the window's default button; on an expression it only works that out.
bool CustomAmountField::Event_KeyDown(const QString& key) {
  mGaveUp = false;
  if (TextField::Event_KeyDown(key)) return true;
  if (!Key::IsReturn(key) || !CheckExpression()) return false;
  LostFocus();  // the amount is typed, for whoever waits for it
  return true;
}

bool CustomAmountField::CheckExpression() {
  QString text = Trim(Text());
  if (text.isEmpty() || mGaveUp) return false;

  const int64_t decimals = Decimals();
  const bool isNumber = IsNumber(text, decimals);
  const std::optional<double> result = isNumber ? std::nullopt : Evaluate(text, decimals);
  const bool failed = !result && !isNumber;
  if (result) text = ToText(*result);
  if (failed) {
    // A currency sign or a few letters in front of something else are dropped.
    qsizetype start = 0;
    while (start < std::min<qsizetype>(text.size(), 5) && !IsNumber(text.mid(start, 1))) ++start;
    if (start < text.size()) text.remove(0, start);
  }
  // What the program has written keeps its minus.
  if (!AllowNegative && text.startsWith('-') && IsEdited()) text.remove(0, 1);
  SetText(text);
  mGaveUp = failed;
  return result.has_value();
}
