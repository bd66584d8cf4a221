/*
 * Shows an account's online payments and payees in two lists and passes adding, changing and
 * deleting on to the institution. Choosing an account runs Load, which fetches both and keeps them
 * in mPayees and mPayments in the order of the rows, so a selected row is an index into them.
 * Methods that work on a row first ask ShowsAccount whether the lists belong to the chosen
 * account, and load again if they don't. Guards keep the buttons disabled and the wheels turning
 * until a method returns.
 */
#include "online/OnlineBillPayWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "online/OnlineBillPayPayeeWindow.h"
#include "online/OnlineBillPayPaymentWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

using namespace ImportExport::OfxImport;

namespace {

QString StatusText(const QString& code) {
  // Codes with and without ON at the end share a text. One that isn't in the table gives an empty
  // cell in the list.
  static const std::pair<const char*, const char*> texts[] = {
      {"PROCESSEDON", "Processed"},  {"PROCESSED", "Processed"}, {"WILLPROCESSON", "In Process"},
      {"WILLPROCESS", "In Process"}, {"NOFUNDSON", "No Funds"},  {"NOFUNDS", "No Funds"},
      {"FAILEDON", "Failed"},        {"FAILED", "Failed"},       {"CANCELEDON", "Canceled"},
      {"CANCELLED", "Canceled"},
  };
  for (const auto& [known, text] : texts)
    if (Equal(code, known)) return text;
  return {};
}

// While it lives, the buttons rest. Afterwards the list has the keyboard.
[[nodiscard]] auto Rest(RecordButtonsContainer* buttons, CustomListBox* list) {
  buttons->SetEnabled(false);
  // The guard has to be kept in a variable: dropped, it would enable the buttons at once. It
  // copies the pointers, because the parameters are gone by the time it runs.
  return qScopeGuard([=] {
    buttons->SetEnabled(true);
    list->SetFocus();
  });
}

// A wheel that is started after Rest stops before the buttons come back, as locals are destroyed
// in reverse order.
[[nodiscard]] auto Turn(ProgressWheel* wheel) {
  wheel->SetVisible(true);
  return qScopeGuard([=] { wheel->SetVisible(false); });
}

}  // namespace

void OnlineBillPayWindow::Layout() {
  SetTitle("Online Bill Pay");
  SetSize(642, 516);
  SetResizeable(false);
  SetPlacement(CentredOnScreen);
}

void OnlineBillPayWindow::CreateControls() {
  AccountPopup = Add<SafePopupMenu>({417, 16, 205, 20});
  const auto createList = [this](int64_t top) {
    auto* list = Add<CustomListBox>({33, top, 570, 143});
    list->SetColumnsResizable(true);
    list->SetHorizontalScrollBar(false);
    return list;
  };
  const auto createWheel = [this](int64_t left, int64_t top) {
    auto* wheel = Add<ProgressWheel>({left, top, 16, 16});
    wheel->SetVisible(false);
    return wheel;
  };
  Add<GroupBox>("Payments", {20, 48, 602, 219});
  PaymentList = createList(70);
  PaymentList->SetColumnCount(4);
  ProgressWheel2 = createWheel(232, 233);
  PaymentsRecordButtons = Add<RecordButtonsContainer>({260, 225, 350, 32});
  Add<GroupBox>("Payees", {20, 277, 602, 219});
  PayeeList = createList(304);
  ProgressWheel3 = createWheel(232, 459);
  PayeesRecordButtons = Add<RecordButtonsContainer>({260, 451, 350, 32});
  ProgressWheel1 = createWheel(389, 16);

  // The buttons take other meanings here: RecordAction adds, CancelAction deletes and
  // AddMoreAction changes. They stay disabled until an account is chosen, since their methods work
  // on that account.
  for (RecordButtonsContainer* buttons : {PaymentsRecordButtons, PayeesRecordButtons}) {
    buttons->RecordButton->SetCaption("&Add");
    buttons->CancelButton->SetCaption("&Delete");
    buttons->AddMoreButton->SetCaption("&Edit");
    buttons->SetEnabled(false);
  }
  PayeesRecordButtons->RecordButton->SetDefault(false);  // Return adds a payment
  AccountPopup->Change = [this] { AccountPopup_Change(); };
  PaymentsRecordButtons->RecordAction = [this] { AddPayment(); };
  PaymentsRecordButtons->CancelAction = [this] { CancelPayment(); };
  PaymentsRecordButtons->AddMoreAction = [this] { ChangePayment(); };
  PayeesRecordButtons->RecordAction = [this] { OpenPayee({}); };
  PayeesRecordButtons->CancelAction = [this] { DeletePayee(); };
  PayeesRecordButtons->AddMoreAction = [this] { ChangePayee(); };
  Timer1.Action = [this] {
    if (AccountPopup->ListCount() > 0) AccountPopup->SetListIndex(0);
  };
}

void OnlineBillPayWindow::Event_Open() {
  UI::PopulateAccountPopup(AccountPopup, nullptr, {.OnlineBanking = true, .BillPay = true});
  Timer1.Start(100);
}

// --- The lists

void OnlineBillPayWindow::AccountPopup_Change() {
  if (AccountPopup->ListIndex() == -1) return;
  PaymentsRecordButtons->SetEnabled(true);
  PayeesRecordButtons->SetEnabled(true);
  Load();
}

int64_t OnlineBillPayWindow::AccountID() const {
  return UI::SelectedTag(*AccountPopup).Integer();
}

bool OnlineBillPayWindow::ShowsAccount() const {
  // The settings are read afresh, because the account can have been changed since Load. If 7 is
  // shown, 9 is chosen and its download fails, the rows are still those of 7, and the identifier
  // of one would go out with the login of 9.
  const auto account = Data::GetOnlineSettings(*App().MainDatabase, AccountID());
  return mShownAccountID == AccountID() && account && account->SharesPayees(mShownAccount);
}

void OnlineBillPayWindow::Load() {
  const auto turn = Turn(ProgressWheel1);
  const auto account = Data::GetOnlineSettings(*App().MainDatabase, AccountID());
  auto payees = GetPayees(AccountID());
  // Nothing is replaced until both downloads have succeeded; after a failure the old rows,
  // mPayees, mPayments and mShownAccountID still fit together.
  if (!payees) return;
  const auto records = GetOnlinePayments(AccountID());
  if (!records) return;
  mShownAccountID = AccountID();
  mShownAccount = *account;
  mPayees = std::move(*payees);
  mPayments = JoinRecords(*records);

  // ShowPayments looks the names up in mPayees, which must be the new ones by now.
  ShowPayments();
  PayeeList->DeleteAllRows();
  for (const OnlinePayee& payee : mPayees) PayeeList->AddRow(payee.Name);
}

void OnlineBillPayWindow::ShowPayments() {
  PaymentList->DeleteAllRows();
  for (const OnlinePayment& payment : mPayments) {
    // "03/31/2016 12:00:00 PM" has its space at 10, so 11 characters are taken, and Trim drops the
    // space.
    const QString day = payment.DateDue.left(payment.DateDue.indexOf(' ') + 1);  // without the time
    PaymentList->AddRow({PayeeName(payment.PayeeListId), payment.Amount, Trim(day), StatusText(payment.Status)});
  }
}

QString OnlineBillPayWindow::PayeeName(const QString& listId) const {
  const OnlinePayee* payee = FindPayee(mPayees, listId);
  return payee ? payee->Name : QString();
}

// --- Payments

void OnlineBillPayWindow::AddPayment() {
  const auto rest = Rest(PaymentsRecordButtons, PaymentList);
  const auto entry = Make<OnlineBillPayPaymentWindow>(AccountID());
  if (UI::OpenWindow(entry) != ButtonResultWindow::Saved) return;
  const auto turn = Turn(ProgressWheel2);
  // PaidBefore loads too: the institution has a payment that the list may not show yet.
  if (PayBillOnline(AccountID(), entry->Order) != NotPaid) Load();
}

void OnlineBillPayWindow::CancelPayment() {
  if (!ShowsAccount()) return Load();
  const int64_t row = PaymentList->ListIndex();
  if (row == -1) return MessageBox("Please select the payment that you want to cancel.");
  if (!AskYesNo("Are you sure you want to cancel the selected online payments?", "Cancel Online Payment?")) return;
  const auto rest = Rest(PaymentsRecordButtons, PaymentList);
  const auto turn = Turn(ProgressWheel2);
  CancelOnlinePayment(AccountID(), mPayments[static_cast<size_t>(row)].Id);
  Load();  // also after a refusal: the list may be out of date
}

void OnlineBillPayWindow::ChangePayment() {
  if (!ShowsAccount()) return Load();
  if (!UI::CheckSelected(*PaymentList)) return;
  const OnlinePayment payment = mPayments[static_cast<size_t>(PaymentList->ListIndex())];
  // The amount comes as text, such as "59.90", and Val makes a number of it. Date() stays only if
  // the institution's date can't be read.
  PaymentOrder order{payment.PayeeListId, payment.PayeeAccount, payment.Memo, Val(payment.Amount), Date()};
  if (const Date due = Date::FromInstitution(payment.DateDue)) order.DateDue = due;

  const auto rest = Rest(PaymentsRecordButtons, PaymentList);
  const auto entry =
      Make<OnlineBillPayPaymentWindow>(AccountID(), order, OnlineBillPayPaymentWindow::Asks::MemoDateAndAmount);
  if (UI::OpenWindow(entry) != ButtonResultWindow::Saved) return;
  const auto turn = Turn(ProgressWheel2);
  if (ModifyOnlineBill(AccountID(), payment.Id, entry->Order)) Load();
}

// --- Payees

void OnlineBillPayWindow::OpenPayee(const OnlinePayee& payee) {
  const auto rest = Rest(PayeesRecordButtons, PayeeList);
  // Saved means that the institution has already taken the payee, so only the lists are left to
  // load. From ChangePayee the payee is an element of mPayees, which Load replaces; the window has
  // its own copy, and nothing reads payee afterwards.
  if (UI::OpenWindow(Make<OnlineBillPayPayeeWindow>(AccountID(), payee)) == ButtonResultWindow::Saved) Load();
}

void OnlineBillPayWindow::DeletePayee() {
  if (!ShowsAccount()) return Load();
  if (!UI::CheckSelected(*PayeeList, "Please select the items you want to delete from the list.") ||
      !AskYesNo("Are you sure you want to delete the selected item(s)?", "Delete Item(s)?", MessageIcon::None))
    return;
  const auto rest = Rest(PayeesRecordButtons, PayeeList);
  const auto turn = Turn(ProgressWheel3);
  // Load follows whatever the answer is. It fetches the payments as well, whose names are looked
  // up among the payees.
  DeleteOfxPayee(AccountID(), mPayees[static_cast<size_t>(PayeeList->ListIndex())].ListId);
  Load();
}

void OnlineBillPayWindow::ChangePayee() {
  if (!ShowsAccount()) return Load();
  if (UI::CheckSelected(*PayeeList)) OpenPayee(mPayees[static_cast<size_t>(PayeeList->ListIndex())]);
}
