/*
 * Edits one payee for online bill payment and sends it to the institution before the window
 * closes. AddField ties a text field to a member of OnlinePayee, and that table carries the values
 * both ways: into the fields in Event_Open, and back into Payee in OKAction. The country goes its
 * own way, through the tags of a popup. An empty Payee.ListId marks a new payee, which decides the
 * title and whether Send adds or modifies.
 */
#include "online/OnlineBillPayPayeeWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/Captions.h"
#include "controls/CustomHelpButton.h"
#include "controls/PopupRows.h"
#include "online/Countries.h"

using namespace ImportExport::OfxImport;

void OnlineBillPayPayeeWindow::Layout() {
  SetUpDialog("Online Bill Pay Payee", 635, 394);
}

void OnlineBillPayPayeeWindow::CreateControls() {
  AddLabel("Payee Name", {20, 16, 143, 20});
  NameField = AddField({175, 16, 440, 22}, &OnlinePayee::Name);
  AddLabel("Payee Address", {20, 48, 143, 20});
  Address1Field = AddField({175, 48, 440, 22}, &OnlinePayee::Address1);
  Address2Field = AddField({175, 82, 440, 22}, &OnlinePayee::Address2);
  Address3Field = AddField({175, 116, 440, 22}, &OnlinePayee::Address3);
  AddLabel("Payee City", {20, 150, 143, 20});
  CityField = AddField({175, 150, 440, 22}, &OnlinePayee::City);
  AddLabel("Payee State", {20, 182, 143, 20});
  StateField = AddField({175, 182, 136, 22}, &OnlinePayee::State);
  StateField->SetMask(">");
  Add<Label>("Postal Code", {323, 184, 88, 20})->SetTextAlign(Label::AlignRight);
  PostalcodeField = AddField({423, 182, 192, 22}, &OnlinePayee::PostalCode);
  AddLabel("Payee Country", {20, 213, 143, 20});
  CountryPopup = Add<SafePopupMenu>({175, 213, 440, 20});
  AddLabel("Payee Phone Number", {20, 249, 143, 20});
  PhoneField = AddField({175, 247, 440, 22}, &OnlinePayee::Phone);
  Add<NoteLabel>("State must be entered with the 2-letter abbreviation", {20, 304, 595, 20});
  Add<CustomHelpButton>("Bill Pay.html", {20, 352, 34, 21});
  ProgressWheel1 = Add<ProgressWheel>({366, 354, 16, 16});
  ProgressWheel1->SetVisible(false);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({394, 346, 221, 32});

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

// A text field created without this helper would be neither filled nor saved, as both loops go
// through mFields.
TextField* OnlineBillPayPayeeWindow::AddField(const Place& place, QString OnlinePayee::*value) {
  auto* field = Add<TextField>(place);
  mFields.emplace_back(field, value);
  return field;
}

void OnlineBillPayPayeeWindow::Event_Open() {
  // Puts the verb before the title that Layout has set, as in "Add Online Bill Pay Payee".
  SetTitle((Payee.ListId.isEmpty() ? "Add " : "Edit ") + Title());
  OKCancelButtonsContainer1->OKButton->SetCaption("Save");
  for (const auto& [field, value] : mFields) field->SetText(Payee.*value);
  for (const Country& country : Countries()) CountryPopup->AddRow(country.Name, country.Code);
  // Row 0 is the United States, which Countries() puts first, so a payee without a country starts
  // there. Codes are raised to upper case to match the tags.
  CountryPopup->SetListIndex(Payee.Country.isEmpty() ? 0 : UI::GetPopupRowFromTag(*CountryPopup, Upper(Payee.Country)));
}

void OnlineBillPayPayeeWindow::OKAction() {
  if (Control* missing = FirstMissing()) {
    App().Beep();
    return missing->SetFocus();
  }
  // Payee is overwritten before sending, because Send passes it on. If that fails, the window
  // stays with the fields as typed, and the next OK copies them again.
  for (const auto& [field, value] : mFields) Payee.*value = Trim(field->Text());
  Payee.Country = UI::SelectedTag(*CountryPopup).Text();
  if (!Send()) return;
  ButtonResult = Saved;
  Close();
}

// Goes through the fields from top to bottom, so the focus lands on the first gap. The second and
// third address lines are not checked and may stay empty. Null means that nothing is missing.
Control* OnlineBillPayPayeeWindow::FirstMissing() const {
  if (Trim(NameField->Text()).isEmpty()) return NameField;
  for (TextField* field : {Address1Field, CityField, StateField, PostalcodeField})
    if (field->Text().isEmpty()) return field;
  if (CountryPopup->ListIndex() == -1) return CountryPopup;
  return PhoneField->Text().isEmpty() ? PhoneField : nullptr;
}

bool OnlineBillPayPayeeWindow::Send() {
  ProgressWheel1->SetVisible(true);
  OKCancelButtonsContainer1->SetEnabled(false);
  // The guard undoes the waiting state on each of the returns below, so a failed request leaves
  // the buttons ready for another try.
  const auto idle = qScopeGuard([this] {
    ProgressWheel1->SetVisible(false);
    OKCancelButtonsContainer1->SetEnabled(true);
  });
  if (!Payee.ListId.isEmpty()) return ModifyOfxPayee(mAccountID, Payee);
  const auto id = AddOfxPayee(mAccountID, Payee);
  // Keeps the id that the new payee was given, so that the opener finds it in Payee, and a later
  // edit goes to ModifyOfxPayee instead of adding the payee twice.
  if (id) Payee.ListId = *id;
  return id.has_value();
}
