/*
 * Collects what a print run needs and hands it to Checks::Print: the account, which of its waiting
 * checks, the first number and how the forms come. The controls themselves hold these settings;
 * Sheet and Positions read them afresh whenever they are needed. Opening loads the controls from
 * the preferences, closing writes them back. The checks ticked in the selection window are kept as
 * identifiers and matched against the waiting ones only when printing starts.
 */
#include "printing/PrintChecksWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "controls/CustomHelpButton.h"
#include "controls/PopupRows.h"
#include "data/Checks.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "printing/CalibrateChecksWindow.h"
#include "printing/SelectChecksWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

void PrintChecksWindow::Layout() {
  SetUpDialog("Print Checks", 337, 515);
}

void PrintChecksWindow::CreateControls() {
  Add<ColonLabel>("Account", {21, 14, 306, 20});
  AccountPopup = Add<SafePopupMenu>({21, 37, 306, 20});
  AllRadio = Add<RadioButton>("Print all checks", {21, 69, 140, 20});
  SelectedRadio = Add<RadioButton>("Print selected checks", {21, 93, 170, 20});
  AddressCheck = Add<CheckBox>("Print payee addresses", {21, 126, 162, 20});
  SelectButton = Add<PushButton>("Select Checks...", {203, 92, 124, 22});
  Add<Separator>({21, 157, 306, 4});
  AddLabel("First check number", {21, 172, 162, 20});
  FirstCheckNumberField = Add<TextField>({203, 172, 100, 22});
  ChecksOnFirstPageLabel = AddLabel("Checks on first page", {21, 206, 162, 20});
  FirstPagePopup = Add<SafePopupMenu>({203, 206, 100, 20});
  AddLabel("Vouchers below check", {29, 241, 162, 20});
  VouchersPopup = Add<SafePopupMenu>({203, 241, 100, 20});
  AddLabel("Check Type", {20, 275, 162, 20});
  TypePopup = Add<SafePopupMenu>({202, 275, 100, 20});
  AddLabel("Page Orientation", {20, 312, 162, 20});
  PortraitButton = Add<PictureButton>({202, 310, 30, 30});
  LandscapeButton = Add<PictureButton>({236, 310, 30, 30});
  Add<NoteLabel>(
      "Print a test check on regular paper before printing your actual checks. This will allow you to see how the "
      "check will come out, and will allow you to make any necessary adjustments. To do this, click the \"Calibrate\" "
      "button and then click the \"Print Test\" button",
      {21, 358, 306, 103})
      ->SetMultiline(true);
  Add<CustomHelpButton>("Printing Checks.html", {21, 473, 34, 21});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({106, 469, 221, 32});

  // The starting values come before the handlers are attached, so setting them runs none of the
  // code below.
  AllRadio->SetInitialValue(true);
  SelectButton->SetEnabled(false);
  FirstPagePopup->SetInitialValue({"1", "2", "3"}, 0);
  VouchersPopup->SetInitialValue({"0", "1", "2"}, 0);
  TypePopup->SetInitialValue({"Wallet", "Standard"}, 0);
  PortraitButton->SetPicture(Picture::Resource("checkportrait_24"));
  PortraitButton->SetHelpTag("Portrait");
  LandscapeButton->SetPicture(Picture::Resource("checklandscape_24"));
  LandscapeButton->SetHelpTag("Landscape");

  AccountPopup->Change = [this] { AccountPopup_Change(); };
  AllRadio->Action = [this] { SelectButton->SetEnabled(false); };
  SelectedRadio->Action = [this] { SelectButton->SetEnabled(true); };
  SelectButton->Action = [this] { SelectButton_Action(); };
  VouchersPopup->Change = [this] {
    // A check with vouchers has its page for itself.
    const bool several = VouchersPopup->Text() == "0";
    ChecksOnFirstPageLabel->SetEnabled(several);
    FirstPagePopup->SetEnabled(several);
  };
  // The two pictures act as a pair: pressing one releases the other.
  PortraitButton->Action = [this] { LandscapeButton->SetValue(false); };
  LandscapeButton->Action = [this] { PortraitButton->SetValue(false); };
  // The pair of buttons serves as Print and Calibrate. Neither handler closes the window, so
  // further checks can follow.
  OKCancelButtonsContainer1->OKAction = [this] { Print(); };
  OKCancelButtonsContainer1->CancelAction = [this] { Calibrate(); };
}

void PrintChecksWindow::Event_Open() {
  OKCancelButtonsContainer1->OKButton->SetCaption("&Print");
  OKCancelButtonsContainer1->CancelButton->SetCaption("Calibrate");

  UI::PopulateAccountPopup(AccountPopup, nullptr);
  UI::ChooseAccount(*AccountPopup, App().CurrentAccountID);

  // Just 1 means Standard; whatever else is stored falls back to Wallet.
  TypePopup->SetListIndex(Preferences::CheckType == 1 ? 1 : 0);
  // The preferences hold the number, not the row: a stored 3 is looked up as the text "3" and
  // selects row 2.
  FirstPagePopup->SetListIndex(UI::GetPopupRowFromText(*FirstPagePopup, QString::number(Preferences::ChecksFirstPage)));
  VouchersPopup->SetListIndex(UI::GetPopupRowFromText(*VouchersPopup, QString::number(Preferences::CheckVouchers)));
  LandscapeButton->SetValue(Preferences::CheckLandscape);
  PortraitButton->SetValue(!Preferences::CheckLandscape);
  AddressCheck->SetValue(Preferences::CheckAddress);
}

void PrintChecksWindow::Event_Close() {
  // Kept on closing, whether or not anything was printed.
  const Checks::Sheet sheet = Sheet();
  Preferences::ChecksFirstPage = sheet.ChecksPerPage;
  Preferences::CheckVouchers = sheet.Vouchers;
  Preferences::CheckLandscape = sheet.Landscape;
  Preferences::CheckAddress = sheet.PayeeAddress;
  Preferences::CheckType = TypePopup->ListIndex();
  App().SavePreferences();
}

int64_t PrintChecksWindow::AccountID() const {
  return UI::SelectedID(*AccountPopup);
}

// Gives the stored positions themselves, not a copy, for the type that is chosen at the moment.
Preferences::CheckPositions& PrintChecksWindow::Positions() const {
  return TypePopup->ListIndex() == 1 ? Preferences::StandardCheck : Preferences::WalletCheck;
}

Checks::Sheet PrintChecksWindow::Sheet() const {
  return {.ChecksPerPage = IntegerVal(FirstPagePopup->Text()),
          .Vouchers = IntegerVal(VouchersPopup->Text()),
          .Landscape = LandscapeButton->Value(),
          .PayeeAddress = AddressCheck->Value()};
}

// What was typed for an account stays when it is chosen again.
void PrintChecksWindow::AccountPopup_Change() {
  // The exchange notes the new account and yields the old one. Choosing account 5 twice leaves a
  // typed number alone; going from 5 to 7 fetches the next number of 7.
  if (std::exchange(mNumberedAccount, AccountID()) == AccountID()) return;
  FirstCheckNumberField->SetText(QString::number(App().MainDatabase->GetNextCheckNum(AccountID())));
}

void PrintChecksWindow::SelectButton_Action() {
  const auto window = Make<SelectChecksWindow>(AccountID(), TransactionIds);
  // Anything but OK leaves the earlier choice as it was.
  if (UI::OpenWindow(window) == Saved) TransactionIds = window->TransactionIds;
}

void PrintChecksWindow::Print() {
  std::vector<int64_t> checks;
  for (const Data::Check& check : Data::GetPendingChecks(*App().MainDatabase, AccountID())) checks.push_back(check.ID);
  if (AllRadio->Value() && checks.empty()) return MessageBox("There are no checks to print in this account.");
  if (SelectedRadio->Value()) {
    // What remains is chosen and still waiting, in the order of the waiting list: from 11, 12, 13
    // with 13, 40, 11 chosen, 11 and 13 are printed. Identifiers of another account or of checks
    // printed since drop out here.
    std::erase_if(checks, [this](int64_t id) {
      return std::find(TransactionIds.begin(), TransactionIds.end(), id) == TransactionIds.end();
    });
    if (checks.empty()) return MessageBox("You have not selected any checks to print.");
  }
  const std::optional<int64_t> next =
      Checks::Print(checks, ToInteger(ToNumber(FirstCheckNumberField->Text())), Sheet(), Positions());
  // After a cancelled printer dialog the number and the choice stay for another try.
  if (!next) return;
  FirstCheckNumberField->SetText(QString::number(*next));
  // These checks have had their turn, so the next selection starts empty.
  if (SelectedRadio->Value()) TransactionIds.clear();
  ButtonResult = Saved;
}

void PrintChecksWindow::Calibrate() {
  UI::OpenWindow(Make<CalibrateChecksWindow>(Positions(), Sheet()));
}
