#include "investments/SetRateWindow.h"

#include "base/Number.h"
#include "controls/Captions.h"
#include "framework/Dialogs.h"

void SetRateWindow::Layout() {
  SetUpDialog("Set Rate", 209, 153);
  SetFrame(SheetFrame);
  SetCloseButton(false);
}

void SetRateWindow::CreateControls() {
  Add<ColonLabel>("Rate", {20, 14, 169, 20});
  RateField = Add<TextField>(ToText(mRate), {20, 35, 169, 22});
  OKButton = Add<PushButton>("OK", {109, 111, 80, 22});

  OKButton->SetDefault(true);
  OKButton->Action = [this] { OKButton_Action(); };
}

void SetRateWindow::OKButton_Action() {
  // The rate before tells whether "1.125" is a little more than one or more than a thousand. One that was never set is
  // 1 and tells nothing.
  const QString text = RateField->Text();
  const double rate = IsNumber(text) ? ToNumberNear(text, mRate == 1 ? 0 : mRate) : 0;
  if (!(rate > 0 && std::isfinite(rate))) return void(Refuse(*RateField, "Please enter a rate greater than 0."));
  mRate = rate;
  ButtonResult = Saved;
  Close();
}
