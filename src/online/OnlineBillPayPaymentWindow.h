// Enters a payment that an account's institution is to make, or changes one; for a reminder it asks only who is paid.
// The window sends nothing: that is up to whoever opened it.
//
//   const auto entry = Make<OnlineBillPayPaymentWindow>(checking);
//   if (UI::OpenWindow(entry) == ButtonResultWindow::Saved) PayBillOnline(checking, entry->Order);
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomDateControl.h"
#include "controls/SafePopupMenu.h"
#include "framework/Indicators.h"
#include "framework/Timer.h"
#include "online/OnlinePayments.h"

class OnlineBillPayPaymentWindow : public ButtonResultWindow {
 public:
  using PaymentOrder = ImportExport::OfxImport::PaymentOrder;
  enum class Asks { Everything, MemoDateAndAmount, PayeeAndMemo };
  explicit OnlineBillPayPaymentWindow(int64_t accountId, const PaymentOrder& order = {}, Asks asks = Asks::Everything)
      : Order(order), mAccountID(accountId), mAsks(asks) {}

  PaymentOrder Order;  // what isn't asked for stays as it came

  SafePopupMenu* PayeePopup = nullptr;  // tagged with the institution's identifiers
  PushButton* AddPayeeButton = nullptr;
  TextField *AccountNumberField = nullptr, *MemoField = nullptr;
  CustomDateControl* DateField = nullptr;
  CustomAmountField* AmountField = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void ShowOrder();
  void HidePayee();
  void HideDateAndAmount();
  void PopulatePayeePopup(const QString& chosen);
  void PayeePopup_Change();
  void AddPayeeButton_Action();
  void OKAction();
  Control* FirstMissing() const;

  const int64_t mAccountID;
  const Asks mAsks;
  QString mNumberedPayee = Order.PayeeListId;  // whose number the field has
  ColonLabel *PayeeLabel = nullptr, *AccountNumberLabel = nullptr, *MemoLabel = nullptr, *DateLabel = nullptr,
             *AmountLabel = nullptr;
  Timer Timer1{this};  // the payees are asked for once the window is on the screen
};
