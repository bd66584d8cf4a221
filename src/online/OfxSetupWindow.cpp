/*
 * Collects a login and an institution, asks that institution for the addresses of its services and
 * then settles which account is meant. OKAction runs the steps in a fixed order: ValidateInput,
 * AskProfile, then ChooseAccount or EnterAccount, and Finish. They share Settings, which must hold
 * the login before the first request, because the requests sign on with it, and which the later
 * steps complete. A step that returns without a result leaves the window open for another try.
 */
#include "online/OfxSetupWindow.h"

#include "base/Text.h"
#include "controls/CustomHelpButton.h"
#include "controls/PopupRows.h"
#include "data/Codes.h"
#include "framework/Dialogs.h"
#include "online/OfxSetupAccountWindow.h"
#include "online/OfxSetupChangePasswordWindow.h"
#include "online/OfxSetupPickAccountWindow.h"
#include "ui/OpenWindow.h"

using namespace ImportExport::OfxImport;

void OfxSetupWindow::Layout() {
  SetUpDialog("Direct Connect Setup", 517, 305);
  SetCloseButton(false);
}

void OfxSetupWindow::CreateControls() {
  auto* userLabel = Add<ColonLabel>("User ID", {20, 44, 215, 20});
  UserField = Add<TextField>({247, 42, 250, 22});
  auto* passwordLabel = Add<ColonLabel>("Password", {20, 85, 215, 20});
  PasswordField = Add<TextField>({247, 83, 250, 22});
  PasswordField->SetPassword(true);
  auto* institutionLabel = Add<ColonLabel>("Financial Institution", {20, 120, 215, 20});
  FinancialInstitutionCombo = Add<CustomComboBox>({247, 120, 250, 20});
  FinancialInstitutionCombo->SetAutoComplete(true);
  Add<ColonLabel>("Download Start Date (Optional)", {20, 157, 215, 20});
  DownloadStartDate = Add<CustomDateControl>({247, 155, 250, 23});
  Add<NoteLabel>(
      "It is highly recommended that you read the help manual regarding Direct Connect for some very important notes",
      {20, 201, 477, 40})
      ->SetMultiline(true);
  Add<CustomHelpButton>("Direct Connect.html", {20, 262, 34, 21});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({276, 254, 221, 32});
  EnableCheck = Add<CheckBox>("Enable Direct Connect for this account", {20, 10, 299, 20});
  // The check box and the buttons aren't in this list, so they stay usable when Direct Connect is
  // switched off: that choice has to be confirmed with OK too.
  mLoginControls = {userLabel,        UserField,        passwordLabel,
                    PasswordField,    institutionLabel, FinancialInstitutionCombo,
                    DownloadStartDate};

  EnableCheck->Action = [this] { EnableCheck_Action(); };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void OfxSetupWindow::Event_Open() {
  EnableCheck->SetValue(true);
  UserField->SetText(Settings.User);
  PasswordField->SetText(Settings.Password);

  const auto& institutions = FinancialInstitutions();
  // Sorts positions instead of the institutions, so the shared list keeps its order. Each row
  // carries the position as its tag: with "Zeta" and "Alpha" in the list, order becomes 1, 0, the
  // first row reads "Alpha" and its tag 1 still finds it.
  std::vector<size_t> order(institutions.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(),
                   [&](size_t a, size_t b) { return Compare(institutions[a].Name, institutions[b].Name) < 0; });
  for (const size_t index : order) FinancialInstitutionCombo->AddRow(institutions[index].Name, index);

  // Whoever only enters a new password goes on where he was.
  DownloadStartDate->SetSafeDateValue(Settings.LastDate ? Settings.LastDate : Date(Date().Year() - 5, 1, 1));
}

void OfxSetupWindow::EnableCheck_Action() {
  for (Control* control : mLoginControls) control->SetEnabled(EnableCheck->Value());
}

bool OfxSetupWindow::ValidateInput() {
  if (Trim(UserField->Text()).isEmpty()) return Refuse(*UserField, "Please enter your user id.");
  if (PasswordField->Text().isEmpty()) return Refuse(*PasswordField, "Please enter your password.");
  // Must come before the test of ListIndex, which looks at the selection and not at the typed
  // text.
  UI::EnsureComboSelection(*FinancialInstitutionCombo);
  if (FinancialInstitutionCombo->ListIndex() == -1)
    return Refuse(*FinancialInstitutionCombo,
                  "Please select your financial institution.\n\nIf it is not listed, the README of the program tells "
                  "how to add it.");
  return true;
}

void OfxSetupWindow::OKAction() {
  // Empty settings are how the opener learns that the link has ended; nothing is validated or
  // asked for that.
  if (!EnableCheck->Value()) {
    Settings = {};
    return Finish();
  }
  if (!ValidateInput()) return;

  // The tag is a position in FinancialInstitutions(), not the row number, which differs after
  // sorting. The reference is used across the requests, so that list must not grow or shrink
  // meanwhile.
  const int64_t chosen = UI::SelectedID(*FinancialInstitutionCombo);
  const Institution& institution = FinancialInstitutions()[static_cast<size_t>(chosen)];
  // Starts afresh, so that no account number or address of a former institution survives in the
  // new settings. From here on Settings is changed even if a later step fails, and another OK
  // builds it again from the fields.
  Settings = {};
  Settings.User = Trim(UserField->Text());
  Settings.Password = PasswordField->Text();
  Settings.FiOrg = institution.Org;
  Settings.FiId = institution.Id;
  Settings.FiBrokerId = institution.BrokerId;
  Settings.LastDate = DownloadStartDate->SafeDateValue();

  // During the requests nobody presses OK again or leaves; whatever happens, the buttons come back.
  OKCancelButtonsContainer1->SetEnabled(false);
  const auto enable = qScopeGuard([this] { OKCancelButtonsContainer1->SetEnabled(true); });
  const auto profile = AskProfile(institution);
  if (!profile) return;
  Settings.BankUrl = profile->BankUrl;
  Settings.CreditCardUrl = profile->CreditCardUrl;
  Settings.InvestmentUrl = profile->InvestmentUrl;
  Settings.BillPayUrl = profile->BillPayUrl;
  // An institution that can list accounts is asked for them at its sign-up address; otherwise the
  // user types in the account's details.
  if (!(profile->ListsAccounts ? ChooseAccount(profile->SignUpUrl) : EnterAccount())) return;
  MessageBox("Direct Connect setup has been successfully completed.");
  Finish();
}

// The result is set before closing, as the opener judges by it whether to take over Settings.
void OfxSetupWindow::Finish() {
  ButtonResult = Saved;
  Close();
}

std::optional<OfxSetupWindow::Profile> OfxSetupWindow::AskProfile(const Institution& institution) {
  const QString& url = institution.Url;
  // Without a profile a made-up one stands in: no password change, accounts can be listed, and all
  // five addresses are the institution's only one. OKAction then needs no special case.
  if (!institution.HasProfile) return Profile{false, true, url, url, url, url, url};
  auto profile = ImportFiProfile(Settings, url);
  if (!profile || !profile->ChangePasswordFirst) return profile;

  const auto change = Make<OfxSetupChangePasswordWindow>(Settings.Password);
  if (UI::OpenWindow(change) != Saved || change->AlreadyChangedPassword) return profile;
  // Asks for the profile again, this time with the new password along. The login in Settings still
  // holds the old one, which the institution needs to accept the change.
  profile = ImportFiProfile(Settings, url, change->NewPassword);
  // Another OK signs on with the new one. Which one counts after a failure, the user has to find out: a few wrong ones
  // lock the login.
  PasswordField->SetText(profile ? change->NewPassword : QString());
  if (!profile) PasswordField->SetFocus();
  // Brings Settings in line with the field, since ImportAccountInfo signs on with it next. After a
  // failure both are empty, and ValidateInput demands a password before anything is sent again.
  Settings.Password = PasswordField->Text();
  return profile;
}

bool OfxSetupWindow::ChooseAccount(const QString& url) {
  const auto accounts = ImportAccountInfo(Settings, url);
  if (!accounts) return false;
  const auto choice = Make<OfxSetupPickAccountWindow>(*accounts);
  if (UI::OpenWindow(choice) != Saved) return false;
  // The index fits because the window got a copy of this same list. With an empty list its OK
  // button is disabled, so Saved can't come back and nothing is read here.
  const OfxAccount& account = (*accounts)[static_cast<size_t>(choice->AccountIndex)];
  Settings.AccountNumber = account.AccountNumber;
  Settings.RoutingNumber = account.RoutingNumber;
  Settings.BankAccountType = account.BankAccountType;
  Settings.AccountServiceType = account.AccountServiceType;
  return true;
}

bool OfxSetupWindow::EnterAccount() {
  const bool isCard = mAccountType == Data::AccountType::CreditCard;
  const bool isInvestment = mAccountType == Data::AccountType::Investment;
  // Every type but card and investment counts as a bank account and so needs a routing number.
  const auto entry = Make<OfxSetupAccountWindow>(!isCard && !isInvestment);
  if (UI::OpenWindow(entry) != Saved) return false;
  Settings.AccountNumber = entry->AccountNumber;
  Settings.RoutingNumber = entry->RoutingNumber;
  Settings.BankAccountType = entry->BankAccountType;
  // ChooseAccount takes this word from the institution's answer; here it follows from the type of
  // the account alone.
  Settings.AccountServiceType = isInvestment ? "INVESTMENT" : isCard ? "CREDITCARD" : "BANKING";
  return true;
}
