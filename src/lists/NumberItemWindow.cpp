/*
 * Takes one text and hands it to Data::AddNumberItem. A refused text keeps the window open for
 * another try; an accepted one closes it with Saved, by which the opener knows that its list has
 * to be read again.
 */
#include "lists/NumberItemWindow.h"

#include "app/App.h"
#include "data/NumberItems.h"
#include "framework/Dialogs.h"

void NumberItemWindow::Layout() {
  SetUpDialog("Add Number Item", 375, 112);
  SetCloseButton(false);
}

void NumberItemWindow::CreateControls() {
  AddLabel("Item", {20, 14, 95, 20});
  ItemField = Add<TextField>({127, 12, 228, 22});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({134, 60, 221, 32}, Lock::Right | Lock::Bottom);
  OKCancelButtonsContainer1->OKButton->SetCaption("Save");

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void NumberItemWindow::OKAction() {
  if (!Data::AddNumberItem(*App().MainDatabase, ItemField->Text()))
    return void(Refuse(*ItemField, "That item already exists, please enter a different one."));
  ButtonResult = Saved;
  Close();
}
