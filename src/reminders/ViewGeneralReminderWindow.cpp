/*
 * Shows the text given to the constructor in a read-only area without a border, filled with the
 * window's own colour.
 */
#include "reminders/ViewGeneralReminderWindow.h"

#include "framework/Theme.h"

void ViewGeneralReminderWindow::Layout() {
  SetUpDialog("Record Reminder", 521, 160);
}

void ViewGeneralReminderWindow::CreateControls() {
  ReminderArea = Add<TextArea>({20, 14, 481, 92}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({280, 118, 221, 32}, Lock::Right | Lock::Bottom);

  ReminderArea->SetText(mText);
  ReminderArea->SetReadOnly(true);
  ReminderArea->SetBorder(false);
  ReminderArea->SetBackColor(FillColor());
  ReminderArea->SetTabIndex(1);
  OKCancelButtonsContainer1->OKButton->SetCaption("&Record");

  // ButtonResult is set before closing, so that the caller can tell recording from a cancelled
  // window.
  OKCancelButtonsContainer1->OKAction = [this] {
    ButtonResult = Saved;
    Close();
  };
}
