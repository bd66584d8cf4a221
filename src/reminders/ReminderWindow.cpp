#include "reminders/ReminderWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Checks.h"
#include "data/OnlineSettings.h"
#include "framework/CheckBox.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "online/OnlineBillPayPaymentWindow.h"
#include "reminders/ReminderSource.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"
#include "ui/TypedNames.h"

namespace {

constexpr Lock TopLeft = Lock::Left | Lock::Top;

}  // namespace

ReminderWindow::ReminderWindow(int64_t itemId, int64_t transactionId)
    : ItemWindow("Reminders", itemId), mTransactionId(transactionId) {}

int64_t ReminderWindow::SourceAccountID() const {
  return UI::SelectedID(*SourceAccountPopup);
}

TextEdit& ReminderWindow::Memo() const {
  return IsTransaction() ? static_cast<TextEdit&>(*MemoField) : *MemoField2;
}

int64_t ReminderWindow::AmountDecimals() const {
  return UI::FieldDecimals(SourceAccountID());
}

// --- Form

void ReminderWindow::Layout() {
  SetUpDialog("Reminder", 674, 477);
}

void ReminderWindow::CreateControls() {
  AddLabel("Description", {26, 24, 102, 20});
  DescriptionField = Bind("Description", Add<TextField>({139, 24, 338, 22}));
  TransactionRadio = Add<RadioButton>("Transaction Reminder", {489, 13, 166, 20});
  GeneralRadio = Add<RadioButton>("Memo Reminder", {489, 33, 166, 20});

  RPanel = Add<PagePanel>({23, 65, 636, 205}, TopLeft, On(Add<GroupBox>({20, 56, 642, 218})));
  RPanel->SetPanelCount(2);
  CreateTransactionPage();
  AddLabel("Memo", {26, 73, 102, 20}, TopLeft, On(RPanel, MemoPage));
  MemoField2 = Add<TextArea>({139, 75, 514, 182}, TopLeft, On(RPanel, MemoPage));
  CreateRepetition();
  AutoRecordCheckBox = Bind("AutoRecord", Add<CheckBox>("Automatically record reminder", {32, 375, 273, 20}));
  AutoRecordCheckBox->Action = [this] { FollowRepetition(); };
  ConfigureBillPayButton = Add<PushButton>("Configure Online Bill Pay...", {61, 429, 195, 22});
  ConfigureBillPayButton->SetEnabled(false);
  AddButtons("Adding Reminders.html", {20, 430, 34, 21}, {317, 423, 352, 32});

  TransactionRadio->SetInitialValue(true);
  TransactionRadio->Action = [this] { RPanel->SetValue(TransactionPage); };
  GeneralRadio->Action = [this] { RPanel->SetValue(MemoPage); };
  Bind(
      "TransactionReminder",
      [this](const auto& stored) { (stored.Boolean() ? TransactionRadio : GeneralRadio)->SetValue(true); },
      [this] { return IsTransaction(); });
  Bind(
      "Memo", [this](const auto& stored) { Memo().SetText(ToLineEnds(stored.Text())); },
      [this] { return Trim(Memo().Text()); });
  ConfigureBillPayButton->Action = [this] { ConfigureBillPayButton_Action(); };
  BindOnlinePayee();
}

void ReminderWindow::CreateTransactionPage() {
  const On page(RPanel, TransactionPage);
  AddLabel("Source Account", {26, 73, 102, 20}, TopLeft, page);
  SourceAccountPopup = Add<SafePopupMenu>({139, 70, 514, 20}, TopLeft, page);
  SourceAccountPopup->Change = [this] { SourceAccountPopup_Change(); };
  AddLabel("Number", {26, 106, 101, 20}, TopLeft, page);
  NumberCombo = Add<CustomComboBox>({139, 106, 515, 22}, TopLeft, page);
  AddLabel("Payee", {26, 140, 102, 20}, TopLeft, page);
  PayeeCombo = Bind("PayeeID", Add<CustomComboBox>({139, 140, 515, 20}, TopLeft, page));
  AddLabel("Category", {26, 172, 102, 20}, TopLeft, page);
  CategoryCombo = Add<CategoryComboBox>({139, 172, 515, 20}, TopLeft, page);
  AddLabel("Debit", {26, 204, 102, 20}, TopLeft, page);
  DebitField = Add<CustomAmountField>({139, 204, 188, 22}, TopLeft, page);
  AddLabel("Credit", {335, 204, 61, 20}, TopLeft, page);
  CreditField = Add<CustomAmountField>({408, 204, 188, 22}, TopLeft, page);
  SplitButton = Add<PushButton>("&Split", {603, 203, 50, 22}, TopLeft, page);
  AddLabel("Memo", {26, 238, 102, 20}, TopLeft, page);
  MemoField = Add<TextField>({139, 238, 515, 22}, TopLeft, page);

  for (ComboBox* combo : {NumberCombo, PayeeCombo, static_cast<CustomComboBox*>(CategoryCombo)})
    combo->SetAutoComplete(true);
  NumberCombo->Open = [this] { UI::PopulateNumberPopup(*NumberCombo, {Data::PendingCheck, Data::NextCheckNumber}); };
  CustomAmountField::Pair(*DebitField, *CreditField);
  for (CustomAmountField* field : {DebitField, CreditField})
    UI::TakeMoney(*field, [this] { return UI::TypedDecimals(SourceAccountID()); });
  SplitButton->Action = [this] { SplitButton_Action(); };

  // An account that isn't offered leaves no other one chosen in its place.
  Bind(
      "AccountID", [this](const auto& stored) { UI::SelectTag(*SourceAccountPopup, stored.Value()); },
      [this] { return UI::SelectedTag(*SourceAccountPopup); });
  Bind(
      "Number", [this](const auto& stored) { NumberCombo->SetText(stored.Text()); },
      [this] { return Trim(NumberCombo->Text()); });
  Bind(
      "CategoryID", [this](const auto& stored) { UI::ChooseCategory(*CategoryCombo, stored.Integer()); },
      [this] { return EditedSplits::IsSplit(*CategoryCombo) ? Variant() : UI::SelectedTag(*CategoryCombo); });
  Bind("Withdrawal", DebitField);  // behind the account, whose decimals they have
  Bind("Deposit", CreditField);
}

void ReminderWindow::CreateRepetition() {
  const On group(Add<GroupBox>({21, 279, 641, 75}));
  Add<ColonLabel>("Next Date", {36, 295, 200, 20}, TopLeft, group);
  NextDateField = Bind("ReminderDate", Add<CustomDateControl>({36, 315, 200, 23}, TopLeft, group));
  RepeatCheckBox = Add<ColonCheckBox>("Repeat every", {249, 295, 180, 20}, TopLeft, group);
  RepeatField = Add<TextField>("1", {249, 315, 38, 22}, TopLeft, group);
  RepeatUpDown = Add<UpDownArrows>({288, 315, 13, 23}, TopLeft, group);
  RepeatPopup = Add<SafePopupMenu>({310, 313, 119, 20}, TopLeft, group);
  RepeatUntilCheckBox = Add<ColonCheckBox>("Repeat until", {441, 295, 179, 20}, TopLeft, group);
  RepeatUntilDateField = Add<CustomDateControl>({441, 315, 212, 23}, TopLeft, group);

  RepeatPopup->SetInitialValue({"Day(s)", "Week(s)", "Month(s)", "Year(s)"}, 2);  // the rows are the units of the rule
  RepeatField->SetMask("#####");
  RepeatPopup->Change = [this] { FollowRepetition(); };
  RepeatField->TextChange = [this] {
    if (IntegerVal(RepeatField->Text()) >= 1) return FollowRepetition();
    RepeatField->SetText("1");
    RepeatField->SelectAll();  // what is typed next takes its place
  };
  RepeatUpDown->Up = [this] { CountOn(1); };
  RepeatUpDown->Down = [this] { CountOn(-1); };
  for (CheckBox* box : {RepeatCheckBox, RepeatUntilCheckBox}) box->Action = [this] { EnableRepetition(); };
  EnableRepetition();
}

void ReminderWindow::BindOnlinePayee() {
  for (const auto& [column, text] :
       {std::pair("OfxPayeeListId", &mOfxPayeeListId), std::pair("OfxPayeeAccountNumber", &mOfxPayeeAccountNumber),
        std::pair("OfxPaymentMemo", &mOfxPaymentMemo)})
    Bind(
        column, [text](const auto& stored) { *text = stored.Text(); }, [text] { return *text; });
}

// --- Opening

void ReminderWindow::Prepare() {
  if (mTransactionId == -1)
    mSplits.Load(ItemId());
  else
    mSplits.Copy(EditedSplits::Transaction, mTransactionId);
}

void ReminderWindow::PopulateFields() {
  UI::FillPayees(*PayeeCombo);
  UI::FillCategories(*CategoryCombo);
  UI::PopulateAccountPopup(SourceAccountPopup, nullptr);
  UI::ChooseAccount(*SourceAccountPopup, App().LastReminderAccountID);
  if (mTransactionId == -1) return;
  if (const auto transaction = UI::ReminderSource(mTransactionId)) ShowSource(*transaction);
}

void ReminderWindow::ShowSource(const Data::Transaction& transaction) {
  UI::SelectTag(*SourceAccountPopup, transaction.AccountID);
  NumberCombo->SetText(transaction.Number);
  UI::SelectTag(*PayeeCombo, transaction.PayeeID);
  UI::ChooseCategory(*CategoryCombo, transaction.CategoryID);
  UI::ShowAmount(transaction.Amount, *DebitField, *CreditField, AmountDecimals());
  MemoField->SetText(ToLineEnds(transaction.Memo));
  if (transaction.Day) NextDateField->SetSafeDateValue(transaction.Day);
  mSourceDate = mProposedDate = transaction.Day;
}

void ReminderWindow::RecordShown(RecordSet& reminder) {
  TransactionRadio->SetEnabled(false);
  GeneralRadio->SetEnabled(false);
  mOfxAccountID = SourceAccountID();
  mOfxPayeeID = reminder.Field("PayeeID").Integer();

  const QStringList rule = Split(reminder.Field("Repeat").Text(), ",");
  if (rule.value(0).isEmpty()) return;
  RepeatCheckBox->SetValue(true);
  RepeatField->SetText(rule[0]);
  if (const int64_t unit = IntegerVal(rule.value(1, "-1")); unit >= 0 && unit < RepeatPopup->ListCount())
    RepeatPopup->SetListIndex(unit);
  const Date end = reminder.Field("EndDate").DateValue();
  if (!end) return;
  RepeatUntilCheckBox->SetValue(true);
  RepeatUntilDateField->SetSafeDateValue(end);
}

void ReminderWindow::Event_Open() {
  ItemWindow::Event_Open();
  ShowSplits();
}

// --- The fields

void ReminderWindow::ShowSplits() {
  mSplits.Show(*CategoryCombo, *DebitField, *CreditField, SourceAccountID());
}

void ReminderWindow::SplitButton_Action() {
  const int64_t account = SourceAccountID();
  if (account == -1 || !mSplits.Edit(account, CreditField->Amount() - DebitField->Amount())) return;
  ShowSplits();
  MemoField->SetFocus();  // Return saves now, and doesn't open the split again
}

void ReminderWindow::SourceAccountPopup_Change() {
  const auto account = Data::GetOnlineSettings(*App().MainDatabase, SourceAccountID());
  ConfigureBillPayButton->SetEnabled(account && !account->BillPayUrl.isEmpty());
}

void ReminderWindow::ConfigureBillPayButton_Action() {
  if (SourceAccountID() == -1) return;
  using PaymentWindow = OnlineBillPayPaymentWindow;
  PaymentWindow::PaymentOrder order;
  const bool isKnown = KnowsOnlinePayee();
  if (isKnown) {
    order.PayeeListId = mOfxPayeeListId;
    order.PayeeAccount = mOfxPayeeAccountNumber;
    order.Memo = mOfxPaymentMemo;
  }
  const auto entry = Make<PaymentWindow>(SourceAccountID(), order, PaymentWindow::Asks::PayeeAndMemo);
  if (UI::OpenWindow(entry) != Saved) return;
  // Whoever only looks, or mends the number, has chosen nobody: the payment stays that of the stored payee.
  if (!isKnown || entry->Order.PayeeListId != mOfxPayeeListId) mOfxPayeeID.reset();
  mOfxPayeeListId = entry->Order.PayeeListId;
  mOfxPayeeAccountNumber = entry->Order.PayeeAccount;
  mOfxPaymentMemo = entry->Order.Memo;
  mOfxAccountID = SourceAccountID();
  RecordButtonsContainer1->RecordButton->SetFocus();
}

void ReminderWindow::CountOn(int64_t step) {
  RepeatField->SetText(QString::number(std::min<int64_t>(IntegerVal(RepeatField->Text()) + step, 99999)));
}

void ReminderWindow::EnableRepetition() {
  const bool repeats = RepeatCheckBox->Value();
  for (Control* control : std::initializer_list<Control*>{RepeatField, RepeatUpDown, RepeatPopup, RepeatUntilCheckBox})
    control->SetEnabled(repeats);
  RepeatUntilDateField->SetEnabled(repeats && RepeatUntilCheckBox->Value());
  FollowRepetition();
}

QString ReminderWindow::Repeat() const {
  return RepeatField->Text() + ',' + QString::number(RepeatPopup->ListIndex());
}

// The transaction that the reminder is made from isn't recorded a second time: what comes back, or records itself,
// begins one repeat later. A date that the user has chosen stays.
void ReminderWindow::FollowRepetition() {
  if (!mSourceDate || NextDateField->SafeDateValue() != mProposedDate) return;
  const bool isNext = RepeatCheckBox->Value() || AutoRecordCheckBox->Value();
  const Date date = isNext ? Data::Repetition(Repeat()).After(mSourceDate) : mSourceDate;
  if (!date) return;
  mProposedDate = date;
  NextDateField->SetSafeDateValue(date);
}

// --- Saving

bool ReminderWindow::ValidateInput() {
  const QString description = Trim(DescriptionField->Text());
  if (description.isEmpty()) return Refuse(*DescriptionField, "Please enter a description for the reminder.");
  if (IsTaken("UPPER(Description) = ?", {Upper(description)}))
    return Refuse(*DescriptionField,
                  "The reminder description you have entered is already being used by another reminder. Please enter a "
                  "different reminder description.");
  if (RepeatUntilCheckBox->Value() && RepeatUntilDateField->SafeDateValue() < NextDateField->SafeDateValue())
    return Refuse(RepeatUntilDateField->Enabled() ? static_cast<Control&>(*RepeatUntilDateField) : *RepeatCheckBox,
                  "The end date must be on or after the start date. Please change the end date.");
  return !IsTransaction() || ValidateTransaction();
}

bool ReminderWindow::ValidateTransaction() {
  if (!UI::ValidatePayeeCombo(*PayeeCombo)) return false;
  if (!EditedSplits::IsSplit(*CategoryCombo) && !UI::ValidateOtherEnd(*CategoryCombo, SourceAccountID())) return false;
  if (!ValidateAccount() || !mSplits.Validate(*SplitButton, SourceAccountID())) return false;
  if (!DebitField->Value() && !CreditField->Value())
    return Refuse(*DebitField, "Please enter the transaction's amount.");
  if (!KnowsOnlinePayee()) ForgetOnlinePayee();
  return true;
}

bool ReminderWindow::ValidateAccount() {
  const int64_t row = SourceAccountPopup->ListIndex();
  if (row != -1 && !App().MainDatabase->IsAccountId(SourceAccountID())) SourceAccountPopup->RemoveRow(row);
  return SourceAccountID() != -1 || Refuse(*SourceAccountPopup, "Please choose a source account.");
}

bool ReminderWindow::KnowsOnlinePayee() const {
  return (!mOfxPayeeID || *mOfxPayeeID == UI::SelectedID(*PayeeCombo)) &&
         Data::SharePayees(*App().MainDatabase, SourceAccountID(), mOfxAccountID);
}

void ReminderWindow::ForgetOnlinePayee() {
  if (mOfxPayeeListId.isEmpty()) return;
  for (QString* text : {&mOfxPayeeListId, &mOfxPayeeAccountNumber, &mOfxPaymentMemo}) text->clear();
  mNotice =
      "The reminder has another payee or account now and no longer pays online. To pay it online again, edit it and "
      "choose whom to pay under \"Configure Online Bill Pay\".";
}

void ReminderWindow::Complete(DatabaseRecord& reminder) const {
  reminder.Set("Repeat", RepeatCheckBox->Value() ? Variant(Repeat()) : Variant());
  reminder.Set("EndDate", RepeatUntilCheckBox->Value() ? Variant(RepeatUntilDateField->SafeDateValue()) : Variant());
  if (!IsNew() || IsTransaction()) return;
  for (const char* column : {"AccountID", "PayeeID", "Number", "CategoryID", "Withdrawal", "Deposit"})
    reminder.Set(column, {});
}

void ReminderWindow::Recorded(int64_t id) {
  if (!IsTransaction()) return;
  Data::Database& database = *App().MainDatabase;
  mSplits.Save(database, id, SourceAccountID());
  if (!EditedSplits::IsSplit(*CategoryCombo))  // for the next entry with the same payee
    database.SaveLastPayeeCategoryToDB(UI::SelectedTag(*PayeeCombo).Integer(),
                                       UI::SelectedTag(*CategoryCombo).Integer());
  if (IsNew()) App().LastReminderAccountID = SourceAccountID();
}
