// The bills that an institution pays for the user, and the payees that it keeps for them. Both lists live there: what
// is added, changed and deleted here, the institution does, and then the lists are loaded again.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/CustomListBox.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "controls/SafePopupMenu.h"
#include "data/OnlineSettings.h"
#include "framework/Indicators.h"
#include "framework/Timer.h"
#include "online/OnlinePayments.h"

class OnlineBillPayWindow : public HighContrastFriendlyWindow {
 public:
  SafePopupMenu* AccountPopup = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;  // turns while the lists are loaded

  CustomListBox* PaymentList = nullptr;
  RecordButtonsContainer* PaymentsRecordButtons = nullptr;
  ProgressWheel* ProgressWheel2 = nullptr;

  CustomListBox* PayeeList = nullptr;
  RecordButtonsContainer* PayeesRecordButtons = nullptr;
  ProgressWheel* ProgressWheel3 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void AccountPopup_Change();
  int64_t AccountID() const;

  bool ShowsAccount() const;
  void Load();
  void ShowPayments();
  QString PayeeName(const QString& listId) const;

  void AddPayment();
  void CancelPayment();
  void ChangePayment();
  void OpenPayee(const ImportExport::OfxImport::OnlinePayee& payee);
  void DeletePayee();
  void ChangePayee();

  // As the rows of the lists
  std::vector<ImportExport::OfxImport::OnlinePayment> mPayments;
  std::vector<ImportExport::OfxImport::OnlinePayee> mPayees;
  // Whose they are: after a failed download not the chosen account's, and the account can have moved to another bank.
  int64_t mShownAccountID = -1;
  Data::OnlineSettings mShownAccount;
  Timer Timer1{this};
};
