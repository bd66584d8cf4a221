/*
 * Builds the two bars and passes presses on to the window's actions. OK, Save and Add More go
 * through Accept, which finishes a typed amount first; Cancel leaves it as it is. The actions are
 * looked up at the press, so a window can set them after the bar is made.
 */
#include "controls/ButtonBars.h"

#include "controls/CustomAmountField.h"

namespace {

// A button's text needs more height than the design gives it.
void Grow(ContainerControl& bar, std::initializer_list<PushButton*> buttons) {
  // The bar grows by as much as its buttons, 32 to 37 and 22 to 27, so that they still fit into
  // it.
  bar.SetHeight(bar.Height() + 5);
  for (PushButton* button : buttons) button->SetHeight(button->Height() + 5);
}

void Accept(const ContainerControl& bar, const Event<void()>& action) {
  // This must come before the action, which may read the field: "12.50+3*4" is 24.5 by then.
  CustomAmountField::FinishTyping(*bar.TopWindow());
  action();
}

void Cancel(const ContainerControl& bar, const Event<void()>& action) {
  action ? action() : bar.TopWindow()->Close();
}

}  // namespace

void OKCancelButtonsContainer::CreateControls() {
  OKButton = Add<PushButton>("OK", {3, 4, 104, 22});
  CancelButton = Add<PushButton>("Cancel", {114, 4, 104, 22});
  OKButton->SetDefault(true);
  OKButton->SetTabIndex(0);
  CancelButton->SetTabIndex(1);

  OKButton->Action = [this] { Accept(*this, OKAction); };
  CancelButton->Action = [this] { Cancel(*this, CancelAction); };
}

void OKCancelButtonsContainer::Event_Open() {
  if (!LinuxDontResize) Grow(*this, {OKButton, CancelButton});
}

void RecordButtonsContainer::CreateControls() {
  RecordButton = Add<PushButton>("Save", {4, 4, 110, 22});
  AddMoreButton = Add<PushButton>("&Add More", {120, 4, 110, 22});
  CancelButton = Add<PushButton>("Cancel", {236, 4, 110, 22});
  RecordButton->SetDefault(true);
  RecordButton->SetTabIndex(0);
  AddMoreButton->SetTabIndex(1);
  CancelButton->SetTabIndex(2);

  RecordButton->Action = [this] { Accept(*this, RecordAction); };
  AddMoreButton->Action = [this] { Accept(*this, AddMoreAction); };
  CancelButton->Action = [this] { Cancel(*this, CancelAction); };
}

void RecordButtonsContainer::Event_Open() {
  if (!LinuxDontResize) Grow(*this, {RecordButton, AddMoreButton, CancelButton});
}

void RecordButtonsContainer::HideAddMore() {
  AddMoreButton->SetVisible(false);
  // In the designed places Save moves from 4 to 120 and ends at 230, 6 before Cancel.
  RecordButton->SetLeft(AddMoreButton->Left());
}
