#include "controls/CustomHelpButton.h"

void CustomHelpButton::Layout() {
  SetSize(34, 21);
}

void CustomHelpButton::CreateControls() {
  SetSize(34, 21);  // the button follows the edges
  HelpButton = Add<PushButton>({0, 8, 34, 20}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  HelpButton->SetTabStop(false);
  HelpButton->Action = [this] { Action(); };
}

void CustomHelpButton::Event_Open() {
  HelpButton->SetTop(0);
  HelpButton->SetCaption("?");
  HelpButton->SetBold(true);
  SetHeight(Height() + 5);
}
