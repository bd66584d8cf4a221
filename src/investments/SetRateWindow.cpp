#include "investments/SetRateWindow.h"

#include "base/Number.h"
#include "base/Text.h"
#include "controls/Captions.h"
#include "framework/Dialogs.h"

void SetRateWindow::Layout() {
  SetTitle("Set Rate");
  SetSize(209, 153);
  SetFrame(SheetFrame);
  SetResizeable(false);
  SetCloseButton(false);
  SetMinimizeButton(false);
  SetMaximizeButton(false);
  SetPlacement(CentredOnParent);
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
  const bool wasSet = mRate > 0 && mRate != 1;
  const QString text = Trim(RateField->Text());
  const double rate = !IsNumber(text) ? 0 : wasSet ? ToNumberNear(text, mRate) : ToNumber(text);
  if (!(rate > 0 && std::isfinite(rate))) return void(Refuse(*RateField, "Please enter a rate greater than 0."));
  mRate = rate;
  ButtonResult = Saved;
  Close();
}
