/*
 * Edits a row of the Payees table through four fields, each bound to a column. ValidateInput
 * demands a name that no other payee bears, and Complete supplies a new row with columns that have
 * no field.
 */
#include "lists/PayeeWindow.h"

#include "base/Text.h"
#include "framework/Dialogs.h"

PayeeWindow::PayeeWindow(int64_t itemId) : ItemWindow("Payees", itemId) {}

void PayeeWindow::Layout() {
  SetUpDialog("Payee", 634, 344);
}

void PayeeWindow::CreateControls() {
  AddLabel("Payee Name", {20, 16, 160, 20});
  NameField = Bind("Name", Add<TextField>({192, 14, 422, 22}));
  AddLabel("Account Number", {20, 50, 160, 20});
  AccountNumberField = Bind("AccountNumber", Add<TextField>({192, 48, 422, 22}));
  AddLabel("Address", {20, 84, 160, 20});
  AddressField = Bind("Address", Add<TextArea>({192, 82, 422, 80}));
  AddLabel("Notes", {20, 176, 160, 20});
  NotesField = Bind("Notes", Add<TextArea>({192, 174, 422, 80}));
  AddButtons("Adding Payees.html", {20, 300, 34, 21}, {266, 292, 351, 32});
}

bool PayeeWindow::ValidateInput() {
  const QString name = Trim(NameField->Text());
  if (name.isEmpty()) return Refuse(*NameField, "Please enter a name for the payee.");
  // Compared in capitals and without outer spaces, so " acme" is refused beside "Acme".
  if (IsTaken("UPPER(Name) = ?", {Upper(name)}))
    return Refuse(*NameField,
                  "The payee name you have entered is already being used by another payee. Please enter a different "
                  "payee name.");
  return true;
}

void PayeeWindow::Complete(DatabaseRecord& payee) const {
  // Only a new row needs these; an existing one keeps whatever its columns hold.
  if (IsNew())
    for (const char* column : {"Phone", "Website", "Username", "Password"}) payee.SetMissing(column, "");
}
