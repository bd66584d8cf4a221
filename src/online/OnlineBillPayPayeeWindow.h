// Adds a payee at the institution of an account, or changes one that it has. The window closes only when the
// institution has agreed.
//
//   const auto entry = Make<OnlineBillPayPayeeWindow>(checking);
//   if (UI::OpenWindow(entry) == ButtonResultWindow::Saved) Choose(entry->Payee.ListId);
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/SafePopupMenu.h"
#include "framework/Indicators.h"
#include "framework/TextField.h"
#include "online/OnlinePayments.h"

class OnlineBillPayPayeeWindow : public ButtonResultWindow {
 public:
  using OnlinePayee = ImportExport::OfxImport::OnlinePayee;
  explicit OnlineBillPayPayeeWindow(int64_t accountId, const OnlinePayee& payee = {})
      : Payee(payee), mAccountID(accountId) {}

  OnlinePayee Payee;  // one without a ListId is new

  TextField *NameField = nullptr, *Address1Field = nullptr, *Address2Field = nullptr, *Address3Field = nullptr,
            *CityField = nullptr, *StateField = nullptr, *PostalcodeField = nullptr, *PhoneField = nullptr;
  SafePopupMenu* CountryPopup = nullptr;  // the codes are the tags
  ProgressWheel* ProgressWheel1 = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  TextField* AddField(const Place& place, QString OnlinePayee::*value);
  void OKAction();
  Control* FirstMissing() const;
  bool Send();

  const int64_t mAccountID;
  std::vector<std::pair<TextField*, QString OnlinePayee::*>> mFields;
};
