/*
 * Makes the "?" button and opens the page that Page names when it is pressed, so Page can be set
 * after the button is made.
 */
#include "controls/CustomHelpButton.h"

#include "app/App.h"

void CustomHelpButton::Layout() {
  SetSize(34, 21);
}

void CustomHelpButton::CreateControls() {
  SetHelpTag("Help");
  SetSize(34, 21);  // the button follows the edges
  HelpButton = Add<PushButton>({0, 8, 34, 20}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  HelpButton->SetTabStop(false);
  HelpButton->Action = [this] { App().ShowHelp(Page); };
}

void CustomHelpButton::Event_Open() {
  HelpButton->SetTop(0);
  HelpButton->SetCaption("?");
  HelpButton->SetBold(true);
  // The button is locked to all four edges and grows by the same 5.
  SetHeight(Height() + 5);
}
