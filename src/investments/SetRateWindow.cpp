/*
 * Only a typed, finite rate above 0 replaces mRate and sets ButtonResult to Saved; OK without
 * typing closes and leaves both alone.
 */
#include "investments/SetRateWindow.h"

#include "base/Number.h"
#include "controls/Captions.h"
#include "data/Rates.h"
#include "framework/Dialogs.h"

void SetRateWindow::Layout() {
  SetUpDialog("Set Rate", 209, 153);
  SetFrame(SheetFrame);
  SetCloseButton(false);
}

void SetRateWindow::CreateControls() {
  Add<ColonLabel>("Rate", {20, 14, 169, 20});
  RateField = Add<CustomAmountField>(ToText(mRate), {20, 35, 169, 22});
  OKButton = Add<PushButton>("OK", {109, 111, 80, 22});

  RateField->AllowNegative = true;  // is refused, not turned round
  // Connected after the field has its first text, so that only later changes count as typing.
  RateField->TextChange = [this] { mIsTyped = true; };
  OKButton->SetDefault(true);
  OKButton->Action = [this] { OKButton_Action(); };
}

void SetRateWindow::OKButton_Action() {
  if (!mIsTyped) return Close();
  const QString text = RateField->Text();
  // Text that is no number becomes 0, and is refused below with the same message.
  const double rate = IsNumber(text) ? Data::ReadRate(text, mRate == 1 ? 0 : mRate) : 0;  // 1 was perhaps never set
  if (!(rate > 0 && std::isfinite(rate))) return void(Refuse(*RateField, "Please enter a rate greater than 0."));
  mRate = rate;
  ButtonResult = Saved;
  Close();
}
