// Links an account to its institution for Direct Connect, or ends that. The account's editor opens it and stores what
// it found out.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomComboBox.h"
#include "controls/CustomDateControl.h"
#include "framework/TextField.h"
#include "online/FinancialInstitutions.h"
#include "online/Institution.h"

class OfxSetupWindow : public ButtonResultWindow {
 public:
  // The settings are those that the account has now.
  explicit OfxSetupWindow(int64_t accountType, const Data::OnlineSettings& settings = {})
      : Settings(settings), mAccountType(accountType) {}

  Data::OnlineSettings Settings;  // after OK; without a user when Direct Connect was switched off

  CheckBox* EnableCheck = nullptr;
  TextField *UserField = nullptr, *PasswordField = nullptr;
  CustomComboBox* FinancialInstitutionCombo = nullptr;
  CustomDateControl* DownloadStartDate = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  using Institution = ImportExport::OfxImport::FinancialInstitution;
  using Profile = ImportExport::OfxImport::FiProfile;

  void EnableCheck_Action();
  void OKAction();
  bool ValidateInput();
  void Finish();

  // Each is false when it failed or was given up: the window stays.
  std::optional<Profile> AskProfile(const Institution& institution);
  bool ChooseAccount(const QString& url);
  bool EnterAccount();

  const int64_t mAccountType;
  std::vector<Control*> mLoginControls;
};
