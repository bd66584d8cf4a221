#include "lists/PayeeWindow.h"

#include "base/Text.h"
#include "framework/Dialogs.h"

PayeeWindow::PayeeWindow(int64_t itemId) : ItemWindow("Payees", itemId) {}

void PayeeWindow::Layout() {
  SetTitle("Payee");
  SetSize(634, 344);
  SetResizeable(false);
  SetPlacement(CentredOnParent);
}

void PayeeWindow::CreateControls() {
  AddLabel("Payee Name", {20, 16, 160, 20});
  NameField = Add<TextField>({192, 14, 422, 22});
  AddLabel("Account Number", {20, 50, 160, 20});
  AccountNumberField = Add<TextField>({192, 48, 422, 22});
  AddLabel("Address", {20, 84, 160, 20});
  AddressField = Add<TextArea>({192, 82, 422, 80});
  AddLabel("Notes", {20, 176, 160, 20});
  NotesField = Add<TextArea>({192, 174, 422, 80});
  AddButtons("Adding Payees.html", {20, 300, 34, 21}, {266, 292, 351, 32});
}

void PayeeWindow::PopulateFields() {
  if (IsNew()) return;
  const auto payee = StoredRecord();
  NameField->SetText(payee->Field("Name").Text());
  AccountNumberField->SetText(payee->Field("AccountNumber").Text());
  AddressField->SetText(ToLineEnds(payee->Field("Address").Text()));
  NotesField->SetText(ToLineEnds(payee->Field("Notes").Text()));
}

bool PayeeWindow::ValidateInput() {
  const QString name = Trim(NameField->Text());
  if (name.isEmpty()) return Refuse(*NameField, "Please enter a name for the payee.");
  if (IsTaken("UPPER(Name) = ?", {Upper(name)}))
    return Refuse(*NameField,
                  "The payee name you have entered is already being used by another payee. Please enter a different "
                  "payee name.");
  return true;
}

DatabaseRecord PayeeWindow::Record() const {
  DatabaseRecord payee;
  payee.Set("Name", Trim(NameField->Text()));
  payee.Set("AccountNumber", Trim(AccountNumberField->Text()));
  payee.Set("Address", Trim(AddressField->Text()));
  payee.Set("Notes", Trim(NotesField->Text()));
  if (IsNew())
    for (const char* column : {"Phone", "Website", "Username", "Password"}) payee.Set(column, "");
  return payee;
}
