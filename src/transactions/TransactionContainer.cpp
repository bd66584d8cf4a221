/*
 * Builds the form for entering a transaction or recording a reminder, fills it from a stored row
 * and keeps its fields in step while the user types. CreateControls connects the handlers, Prepare
 * fetches split lines, and Event_Open then fills the lists, the fields and the display of the
 * split, in that order. Filling a field can set off the same handlers as typing, so flags such as
 * mIsPayeesCategory are set after the field that they describe. Split lines are kept in mSplits
 * and edited through the split button.
 */
#include "transactions/TransactionContainer.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Checks.h"
#include "data/Recording.h"
#include "prefs/Preferences.h"
#include "ui/Format.h"
#include "ui/Popups.h"
#include "ui/TypedNames.h"

namespace {

// What the user has typed, without the rest of a name that the field has added as selected text.
QString TypedText(const ComboBox& combo) {
  const QString text = combo.Text();
  const int64_t start = combo.SelStart();
  // An addition by the field is a selection that runs from the cursor to the end. If "Gro" has
  // become "Groceries", SelStart is 3 and SelLength 6, together the 9 characters of the text, so
  // "Gro" is returned. A selection from 0 is the whole text, which counts as typed.
  const bool completed = start > 0 && combo.SelLength() > 0 && start + combo.SelLength() == text.size();
  return completed ? text.left(start) : text;
}

}  // namespace

bool TransactionContainer::IsSplit() const {
  return EditedSplits::IsSplit(*CategoryCombo);
}

// --- Form

void TransactionContainer::Layout() {
  SetSize(651, 397);
}

void TransactionContainer::CreateControls() {
  DateLabel = Add<ColonLabel>("Date", {16, 14, 280, 20});
  TransactionDate = Add<CustomDateControl>({16, 35, 280, 23});
  NumberLabel = Add<ColonLabel>("Number", {315, 14, 315, 20});
  NumberField = Add<CustomComboBox>({315, 35, 315, 22});
  PayeeLabel = Add<ColonLabel>("Payee", {16, 67, 614, 20});
  PayeeCombo = Add<CustomComboBox>({16, 88, 614, 22});
  CategoryLabel = Add<ColonLabel>("Category", {16, 120, 614, 20});
  CategoryCombo = Add<CategoryComboBox>({16, 141, 614, 22});
  DebitLabel = Add<ColonLabel>("Debit", {16, 173, 198, 20});
  DebitField = Add<CustomAmountField>({16, 194, 198, 22});
  CreditLabel = Add<ColonLabel>("Credit", {233, 173, 198, 20});
  CreditField = Add<CustomAmountField>({233, 194, 198, 22});
  RateLabel = Add<ColonLabel>("Rate", {452, 173, 116, 20});
  RateField = Add<CustomAmountField>({452, 194, 116, 22});
  MemoLabel = Add<ColonLabel>("Memo", {16, 226, 614, 20});
  MemoField = Add<TextField>({16, 247, 614, 22});
  AccountLabel = Add<ColonLabel>("Source Account", {16, 279, 614, 20});
  AccountPopup = Add<SafePopupMenu>({16, 300, 614, 22});
  ClearedBox = Add<CheckBox>({731, 49, 16, 20});
  ReconciledLabel = Add<Label>("R", {731, 81, 100, 20});
  TSplitButton = Add<PushButton>("&Split", {580, 193, 50, 22});
  HelpButton = Add<CustomHelpButton>({16, 350, 34, 21}, Lock::Left | Lock::Bottom);
  PayOnlineButton = Add<PushButton>("&Pay Online && Record", {56, 349, 180, 22}, Lock::Left | Lock::Bottom);
  ProgressWheel1 = Add<ProgressWheel>({241, 352, 16, 16}, Lock::Left | Lock::Bottom);
  ProgressWheel1->SetVisible(false);
  RecordButtonsContainer1 = Add<RecordButtonsContainer>({288, 345, 350, 32}, Lock::Right | Lock::Bottom);
  if (mInline) TSplitButton->SetTextFont("SmallSystem");

  int64_t position = 0;
  // The order of the Tab key differs from the order of creation: the split button comes between
  // rate and memo, and the cleared box last.
  for (Control* control : std::initializer_list<Control*>{
           TransactionDate, NumberField, PayeeCombo, CategoryCombo, DebitField, CreditField, RateField, TSplitButton,
           MemoField, AccountPopup, HelpButton, PayOnlineButton, RecordButtonsContainer1, ClearedBox})
    control->SetTabIndex(position++);
  for (Label* label : {DebitLabel, CreditLabel, RateLabel}) label->SetTextAlign(Label::AlignRight);
  for (TextField* field : {DebitField, CreditField, RateField}) field->SetAlignment(TextField::AlignRight);
  for (ComboBox* combo : {NumberField, PayeeCombo, static_cast<CustomComboBox*>(CategoryCombo)})
    combo->SetAutoComplete(true);
  PayOnlineButton->SetEnabled(false);

  NumberField->Open = [this] { UI::PopulateNumberPopup(*NumberField, {Data::PendingCheck, Data::NextCheckNumber}); };
  NumberField->Change = [this] { NumberField_Change(TypedText(*NumberField)); };
  NumberField->LostFocus = [this] { NumberField_LostFocus(); };
  // While the user types, a name that the field has completed isn't taken for the payee yet, or
  // its category would appear too early. Once he leaves the field, the full text counts.
  PayeeCombo->Change = [this] { PayeeCombo_Change(TypedText(*PayeeCombo)); };
  PayeeCombo->LostFocus = [this] { PayeeCombo_Change(PayeeCombo->Text()); };
  // A change counts as the user's own choice at first. Code that fills in the payee's category
  // therefore sets mIsPayeesCategory after it has changed the field.
  CategoryCombo->Change = [this] {
    mIsPayeesCategory = false;
    CheckShowRate();
  };
  CategoryCombo->LostFocus = [this] { CheckShowRate(); };
  CustomAmountField::Pair(*DebitField, *CreditField);
  for (CustomAmountField* field : {DebitField, CreditField})
    UI::TakeMoney(*field, [this] { return UI::TypedDecimals(mAccountID); });
  TSplitButton->Action = [this] { TSplitButton_Action(); };
  SplitTimer.Action = [this] { TSplitButton->Push(); };
  PayOnlineButton->Action = [this] { PayOnlineButton_Action(); };
  HelpButton->Page = IsReminder() ? "Adding Reminders.html" : "Adding Transactions.html";
  EntryPanel::CreateControls();
}

void TransactionContainer::Prepare() {
  // A stored transaction has lines of its own. The reminder's lines serve only for a transaction
  // that is still new, in the same order of cases as in PopulateTransactionFields.
  if (!IsNew()) {
    mSplits.Load(TransactionID());
  } else if (IsReminder()) {
    mSplits.Copy(EditedSplits::Reminder, mReminderID);
  }
  EntryPanel::Prepare();
}

// --- In a row

std::vector<EntryPanel::ColumnField> TransactionContainer::ColumnFields() const {
  return {{TransactionDate, DateLabel, Preferences::Columns.Date},
          {NumberField, NumberLabel, Preferences::Columns.Number},
          {PayeeCombo, PayeeLabel, Preferences::Columns.Payee},
          {CategoryCombo, CategoryLabel, Preferences::Columns.Category},
          {DebitField, DebitLabel, Preferences::Columns.Debit},
          {CreditField, CreditLabel, Preferences::Columns.Credit},
          {MemoField, MemoLabel, Preferences::Columns.Memo}};
}

std::vector<EntryPanel::LowerField> TransactionContainer::LowerFields() const {
  return {{AccountPopup, AccountLabel, PayeeCombo, PayeeCombo}, {RateField, RateLabel, DebitField, CreditField}};
}

void TransactionContainer::ArrangeOverColumns(const CustomListBox& list) {
  // The split button takes its right edge from the category and its top from the account, so both
  // must have their places before it is moved.
  EntryPanel::ArrangeOverColumns(list);
  TSplitButton->SetLeft(CategoryCombo->Left() + CategoryCombo->Width() - TSplitButton->Width());
  TSplitButton->SetTop(AccountPopup->Top());
  TSplitButton->SetTabIndex(CategoryCombo->TabIndex() + 1);
}

// Returns the clicked control if it is enabled, and the split button for one that is disabled. In
// a transfer seen from the other account, a click on the empty debit goes to the credit.
Control* TransactionContainer::FirstFocus(Control* clicked) {
  // A transfer that came in is shown from the side of the other account. Over the empty amount it would turn round.
  if ((clicked == DebitField || clicked == CreditField) && !IsNew() && mAccountID != App().CurrentAccountID)
    clicked = DebitField->Text().isEmpty() ? CreditField : DebitField;
  if (clicked->Enabled()) return clicked;
  // Category and amounts of a split change in its editor only.
  if (clicked == CategoryCombo && mColumn != -1) SplitTimer.Start(0);
  return TSplitButton;
}

// --- Opening

void TransactionContainer::Event_Open() {
  CheckShowRate();
  PopulateTransactionFields();
  // This works on the category and the amounts, so it has to follow the step that fills them from
  // the stored row.
  ShowSplits();

  // An ordinary transaction ends with the opening of the base class. A reminder has its own title
  // and captions instead, and its second button closes the entry with the result Skipped.
  if (!IsReminder()) {
    PayOnlineButton->SetVisible(false);
    return EntryPanel::Event_Open();
  }
  mHost.SetTitle("Record Reminder");
  RecordButtonsContainer1->RecordButton->SetCaption("&Record");
  RecordButtonsContainer1->AddMoreButton->SetCaption("&Skip");
  RecordButtonsContainer1->AddMoreAction = [this] { Finish(ButtonResultWindow::Skipped); };
}

void TransactionContainer::PopulateTransactionFields() {
  // The lists are filled before any row is shown, because SelectTag and ChooseCategory pick from
  // their entries.
  UI::FillPayees(*PayeeCombo);
  UI::FillCategories(*CategoryCombo);
  UI::PopulateAccountPopup(AccountPopup, nullptr);

  Data::Database& database = *App().MainDatabase;
  if (!IsNew()) {
    const auto row = Data::StoredTransaction(database, TransactionID());
    if (row->AtEnd()) return;
    PopulateStored(*row, "TransactionDate");
    ShowStoredRate(*row);
  } else if (IsReminder()) {
    const auto row = database.SQLSelectSafe("SELECT * FROM Reminders WHERE ID = ?", {mReminderID});
    if (row->AtEnd()) return;
    // The account must be set before PopulateStored, which takes the number of decimals from it.
    mAccountID = row->Field("AccountID").Integer();
    PopulateStored(*row, "ReminderDate");
    // No entry was selected for the payee, so the identifier is kept here; the field itself can no
    // longer supply it.
    if (PayeeCombo->ListIndex() == -1) mDeletedPayee = row->Field("PayeeID").Value();
    PayOnlineButton->SetEnabled(!row->Field("OfxPayeeListId").Text().isEmpty());
    return;
  } else if (!Preferences::DontRememberLastTransactionDate && App().LastTransactionDate) {
    TransactionDate->SetSafeDateValue(App().LastTransactionDate);
  }
  // A reminder has returned before this. The preference applies to new transactions only; for a
  // stored one mCleared alone decides.
  ClearedBox->SetValue(mCleared || (IsNew() && Preferences::ClearNewTransaction));
}

// The handlers of the fields react to each step, and each step overwrites what they have filled in.
void TransactionContainer::PopulateStored(RecordSet& row, const QString& dateColumn) {
  ShowStored(row, dateColumn);
  NumberField->SetText(row.Field("Number").Text());
  UI::SelectTag(*PayeeCombo, row.Field("PayeeID").Integer());
  UI::ChooseCategory(*CategoryCombo, row.Field("CategoryID").Integer());
  // A stored category counts as the user's own, whatever the handlers made of the steps above, so
  // another payee doesn't replace it.
  mIsPayeesCategory = false;

  const int64_t decimals = UI::FieldDecimals(mAccountID);
  const auto show = [&](TextField& field, const QString& column) {
    const auto amount = row.Field(column);
    // Null leaves the field alone, so a missing amount doesn't appear as zero.
    if (!amount.IsNull()) field.SetText(UI::FormatAmount(amount.Money(), true, decimals));
  };
  show(*DebitField, "Withdrawal");
  show(*CreditField, "Deposit");
}

// --- The fields

void TransactionContainer::NumberField_Change(const QString& number) {
  // The entry for the next check gives way to the number itself, which mNextCheck remembers so
  // that HasNextCheck can tell whether it still stands. If SetText calls this handler again, the
  // number no longer matches and the calls end.
  if (Equal(number, Data::NextCheckNumber)) {
    mNextCheck = QString::number(App().MainDatabase->GetNextCheckNum(mAccountID));
    NumberField->SetText(mNextCheck);
    return;
  }
  // With "deposit" as the number, the Tab key passes over the debit; "debit" does the same for the
  // credit once the field is left.
  DebitField->SetTabStop(!Equal(number, "deposit"));
}

void TransactionContainer::NumberField_LostFocus() {
  NumberField_Change(NumberField->Text());
  CreditField->SetTabStop(!Equal(NumberField->Text(), "debit"));
}

// Each account has checks of its own.
void TransactionContainer::AccountPopup_Change() {
  EntryPanel::AccountPopup_Change();
  // The base class comes first, since the next number is looked up for mAccountID. A number that
  // still equals mNextCheck is replaced by that of the new account; one that the user has changed
  // stays.
  if (HasNextCheck()) NumberField_Change(Data::NextCheckNumber);
}

// A known payee brings the category of his last transaction, and takes it with him when another name is typed.
void TransactionContainer::PayeeCombo_Change(const QString& payee) {
  // A category that the user chose stays. An empty one, or one that an earlier payee brought, may
  // be replaced.
  if (!mIsPayeesCategory && !Trim(CategoryCombo->Text()).isEmpty()) return;
  const int64_t payeeId = App().MainDatabase->GetPayeeID(Trim(payee));
  // An unknown name gives -1, which takes away the category of the payee before.
  const int64_t category = payeeId == -1 ? -1 : App().MainDatabase->GetLastPayeeCategoryId(payeeId);
  // Without this return, each further letter would select the same category again and set off its
  // handler.
  if (category == UI::SelectedID(*CategoryCombo)) return;
  UI::SelectTag(*CategoryCombo, category);
  mIsPayeesCategory = true;
  if (CategoryCombo->HasFocus()) CategoryCombo->SelectAll();  // what is typed now takes its place
}

int64_t TransactionContainer::OtherEnd() const {
  return UI::SelectedID(*CategoryCombo);
}

// Without a rate the two amounts share its room.
void TransactionContainer::MakeRoomForRate() {
  // With a rate field 116 wide, this is 116 / 2 + 10 = 68. The amounts grow from 198 to 266 and
  // the credit moves from 233 to 301, so it ends at 567, where the rate would end at 568.
  const int64_t more = mRate->Visible() ? 0 : RateField->Width() / 2 + 10;
  for (Control* control : std::initializer_list<Control*>{DebitLabel, DebitField, CreditLabel, CreditField})
    control->SetWidth(198 + more);
  for (Control* control : std::initializer_list<Control*>{CreditLabel, CreditField}) control->SetLeft(233 + more);
}

void TransactionContainer::ShowSplits() {
  mSplits.Show(*CategoryCombo, *DebitField, *CreditField, mAccountID);
}

void TransactionContainer::TSplitButton_Action() {
  // Credit less debit gives the sign that split lines use: a debit of 40 is passed as -40. If Edit
  // returns false, the form stays as it is.
  if (!mSplits.Edit(mAccountID, CreditField->Amount() - DebitField->Amount())) return;
  ShowSplits();
  MemoField->SetFocus();  // Return saves now, and doesn't open the split again
}
