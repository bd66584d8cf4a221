/*
 * Builds the account form and translates between the amounts shown and those stored. The chosen
 * row of Kinds steers it: the captions, whether there is an interest field, and the sign of the
 * balance. RecordShown() turns stored amounts into shown ones and remembers them; Complete() turns
 * them back, and for an existing account writes them only where something differs. A loan shows
 * its principal but stores principal and charges as one balance, so both directions take the
 * charges into account. Online settings wait in the window until Complete() stores them, and
 * Recorded() then compares them with the old ones.
 */
#include "lists/AccountWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "online/OfxSetupWindow.h"
#include "reconcile/ReconcileWindow2.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

using namespace Data::AccountType;

struct AccountWindow::Kind {
  const char* Name;
  int64_t Type;
  const char* Balance;
  const char* Interest = nullptr;  // without a caption there is no such field

  // The stored balance is the negative of the shown one.
  bool IsOwed() const { return IsLiability(Type); }
};

// The order matters: PopulateFields() adds the popup's rows from this table, and Type() uses the
// chosen row as the index into it.
const AccountWindow::Kind AccountWindow::Kinds[] = {
    {"Bank", Bank, "Initial Balance"},
    {"Credit Card", CreditCard, "Initial Balance Owed", "Interest Rate"},
    {"Cash", Cash, "Initial Balance"},
    {"Loan", Loan, "Loan Principal", "Interest/Extra Charges"},
    {"Other Asset", OtherAsset, "Initial Balance"},
    {"Other Liability", OtherLiability, "Initial Balance Owed"},
    {"Investment", Investment, "Initial Balance"},
};

AccountWindow::AccountWindow(int64_t itemId) : ItemWindow("Accounts", itemId) {}

void AccountWindow::Layout() {
  SetUpDialog("Account", 545, 387);
}

void AccountWindow::CreateControls() {
  constexpr Lock bottom = Lock::Left | Lock::Bottom;
  AddLabel("Account Name", {20, 16, 153, 20});
  NameField = Bind("Name", Add<TextField>({185, 16, 340, 22}));
  AddLabel("Account Number", {20, 48, 153, 20});
  NumberField = Bind("LastFourDigits", Add<TextField>({185, 48, 340, 22}));
  AddLabel("Account Type", {20, 82, 153, 20});
  TypePopup = Bind("Type", Add<SafePopupMenu>({185, 82, 340, 20}));
  AddLabel("Currency", {20, 114, 153, 20});
  CurrencyPopup = Bind("CurrencyID", Add<SafePopupMenu>({185, 114, 340, 20}));
  InitialBalanceLabel = AddLabel("Initial Balance", {20, 146, 153, 20});
  InitialBalanceField = Add<CustomAmountField>({185, 146, 340, 22});
  InitialBalanceField->AllowNegative = true;
  InterestLabel = AddLabel("Interest/Extra Charges", {20, 178, 153, 20});
  InterestField = Add<CustomAmountField>({185, 180, 340, 22});
  AddLabel("Notes", {20, 217, 153, 20}, bottom);
  NotesField = Bind("Notes", Add<TextArea>({185, 217, 340, 52}, bottom));
  AccountClosedCheck = Add<CheckBox>("This account is closed", {20, 292, 198, 20}, bottom);
  // A new account has no such choice: the box is hidden and not bound to the column.
  if (!IsNew()) Bind("Closed", AccountClosedCheck);
  ConfigureOfxButton = Add<PushButton>("Configure Direct Connect...", {312, 292, 213, 22}, bottom);
  AddButtons("Adding Accounts.html", {20, 349, 34, 21}, {179, 345, 350, 32});

  TypePopup->Change = [this] { TypePopup_Change(); };
  ConfigureOfxButton->Action = [this] { ConfigureOfxButton_Action(); };
  // The decimals are asked for through functions, because the currency and the type can change
  // while the form is open. A loan's charges are money, but a credit card's rate can have any
  // decimals.
  UI::TakeMoney(*InitialBalanceField, [this] { return Decimals(); });
  UI::TakeMoney(*InterestField, [this] { return Type().Type == Loan ? Decimals() : AnyDecimals; });
}

const AccountWindow::Kind& AccountWindow::Type() const {
  return Kinds[TypePopup->ListIndex()];
}

int64_t AccountWindow::CurrencyID() const {
  return UI::SelectedID(*CurrencyPopup);
}

Currency AccountWindow::Interest() const {
  return Type().Interest ? InterestField->Amount() : 0;
}

Currency AccountWindow::Opening() const {
  const Currency balance = InitialBalanceField->Amount();
  return Type().Type == Loan ? balance + Interest() : balance;
}

int64_t AccountWindow::Decimals() const {
  return App().MainDatabase->GetCurrencyDecimalPlaces(CurrencyID());
}

// With all decimals that the account can have, so that nothing is lost when the text is read again.
QString AccountWindow::AmountText(Currency amount) const {
  return UI::FormatAmount(amount, true, std::max(App().BaseDecimalPlaces(), Decimals()));
}

void AccountWindow::PopulateFields() {
  for (const Kind& kind : Kinds) TypePopup->AddRow(kind.Name, kind.Type);
  TypePopup->SetListIndex(0);
  UI::PopulateCurrencyPopup(*CurrencyPopup);
  UI::ChooseBaseCurrency(*CurrencyPopup);
  AccountClosedCheck->SetVisible(!IsNew());
}

void AccountWindow::RecordShown(RecordSet& account) {
  // The kind comes from the popup, so the stored type must be chosen there before this runs.
  const Kind& kind = Type();
  Currency balance = account.Field("InitialBalance").Money();
  if (kind.Type == Loan) {
    // A loan stored as -1050 with charges of 50 gives -1000 here, and is shown as a principal of
    // 1000.
    balance += account.Field("Interest").Money();
    InterestField->SetText(AmountText(account.Field("Interest").Money()));
  } else if (kind.Interest) {
    InterestField->SetText(ToText(account.Field("Interest").Double()));
  }
  InitialBalanceField->SetText(AmountText(kind.IsOwed() ? -balance : balance));

  mOnlineSettings = mOldOnlineSettings = Data::OnlineSettings::Of(account);
  // Taken from the fields and not from the record, so that decimals lost in showing an amount
  // don't look like a change by the user.
  mOldBalance = InitialBalanceField->Amount();
  mOldOpening = Opening();
  mOldInterest = Interest();
}

void AccountWindow::TypePopup_Change() {
  const Kind& kind = Type();
  const bool hasInterest = kind.Interest;
  InitialBalanceLabel->SetText(kind.Balance);
  if (hasInterest) InterestLabel->SetText(kind.Interest);
  // This comes before the return below, because going from a credit card to a loan keeps the field
  // visible but needs other contents.
  ChangeInterest();
  if (hasInterest == InterestField->Visible()) return;

  // As laid out, the gap is 178 - 146 - 20 = 12 and the field 22 high, so the window changes by
  // 34. The notes and what is locked to the bottom with them move along and close or open the row.
  const int64_t gap = InterestLabel->Top() - InitialBalanceLabel->Top() - InitialBalanceLabel->Height();
  const int64_t row = gap + InterestField->Height();
  SetHeight(Height() + (hasInterest ? row : -row));
  InterestLabel->SetVisible(hasInterest);
  InterestField->SetVisible(hasInterest);
}

// Each type has its own: a credit card a rate, and a loan charges, which other types count in the balance.
void AccountWindow::ChangeInterest() {
  const int64_t type = Type().Type, old = std::exchange(mShownType, type);
  if (type == old) return;
  const auto charges = [this](int64_t of) { return of == Loan ? InterestField->Amount() : Currency(); };
  // Both calls read the same field, so the old charges must be taken before its text is replaced
  // and the new ones after. A loan of 1000 with charges of 50 becomes a bank account with 1050.
  // Going back brings the remembered 50 into the field, and the balance returns to 1000.
  Currency added = charges(old);
  mInterests[old] = InterestField->Text();
  InterestField->SetText(mInterests[type]);
  added -= charges(type);
  if (added != Currency()) InitialBalanceField->SetText(AmountText(InitialBalanceField->Amount() + added));
}

void AccountWindow::ConfigureOfxButton_Action() {
  const auto setup = Make<OfxSetupWindow>(Type().Type, mOnlineSettings);
  if (UI::OpenWindow(setup) != Saved) return;
  mOnlineSettings = setup->Settings;
  mHasNewOnlineSettings = true;
  RecordButtonsContainer1->RecordButton->SetFocus();  // Return saves now, and doesn't open the set-up again
}

bool AccountWindow::ConfirmChanges() const {
  const std::pair<bool, const char*> changes[] = {
      {HasChanged("Type"), "type"},
      {HasChanged("CurrencyID"), "currency"},
      {InitialBalanceField->Amount() != mOldBalance && Opening() != mOldOpening, "initial balance"},
      {HasChanged("Closed"), "closed status"},
  };
  // Each change has its own question, and the first No ends the asking and the saving.
  return std::all_of(std::begin(changes), std::end(changes), [](const auto& change) {
    const auto& [changed, what] = change;
    return !changed ||
           AskYesNo(QString("You have changed the account's %1. Are you sure you want to continue?").arg(what), "");
  });
}

bool AccountWindow::ValidateInput() {
  for (CustomAmountField* field : {InitialBalanceField, InterestField})
    if (field->Visible() && !field->Value() && !Trim(field->Text()).isEmpty())
      return Refuse(*field, "Please enter the amount as a number.");
  if (!IsNew() && !ConfirmChanges()) return false;

  const QString name = Trim(NameField->Text()), number = Trim(NumberField->Text());
  if (name.isEmpty()) return Refuse(*NameField, "Please enter a name for the account.");
  if (Equal(name, "Split"))
    return Refuse(*NameField, "That account name cannot be used. Please change it to something else.");
  // Name and number count together: two accounts named "Savings" can stand side by side with the
  // numbers 1234 and 5678.
  if (IsTaken("UPPER(Name) = ? AND UPPER(LastFourDigits) = ? AND Type <> 10", {Upper(name), Upper(number)}))
    return Refuse(*NameField,
                  "The account name and number you have entered are already being used by another account. Please "
                  "enter a different account name and number.");
  return true;
}

void AccountWindow::Complete(DatabaseRecord& account) const {
  const Kind& kind = Type();
  // The stored amounts can be finer than the shown ones: they stay when nobody changed them.
  const Currency balance = InitialBalanceField->Amount(), interest = Interest();
  const bool isOther = IsNew() || HasChanged("Type"), otherInterest = isOther || interest != mOldInterest;
  // A new type can turn the sign: 100 in the bank is stored as 100, but 100 owed on a credit card
  // as -100. A loan's balance also follows its charges: when they go from 50 to 60 on a principal
  // of 1000, the field stays the same, but -1050 must become -1060.
  if (isOther || balance != mOldBalance || (kind.Type == Loan && otherInterest)) {
    account.Set("InitialBalance", kind.IsOwed() ? -Opening() : Opening());
  }
  // For a type without interest this writes 0, so a former loan doesn't keep its charges.
  if (otherInterest) account.Set("Interest", interest);

  if (IsNew() || mHasNewOnlineSettings) mOnlineSettings.Store(account);
  if (!IsNew()) return;
  account.SetMissing("IncludeInCashFlow", kind.Type == Bank || kind.Type == Cash);
  account.SetMissing("RoutingNumber", "");
}

void AccountWindow::Recorded(int64_t id) {
  // The old settings are the copy from RecordShown(). While both share their payees, the reminders
  // keep theirs.
  if (IsNew() || mOnlineSettings.SharesPayees(mOldOnlineSettings)) return;
  const QStringList reminders = Data::ForgetOnlinePayees(*App().MainDatabase, id);
  if (!reminders.isEmpty())
    mNotice = "The account's bill pay has changed. These reminders no longer pay online:\n\n" + reminders.join('\n') +
              "\n\nTo pay one online again, edit it and choose whom to pay under \"Configure Online Bill Pay\".";
}

// The statement behind it goes on with the new opening balance.
void AccountWindow::Event_Close() {
  ItemWindow::Event_Close();
  const Ref<ReconcileWindow2> reconciling = ReconcileWindow2::Shown();
  if (ButtonResult != Cancelled && reconciling) reconciling->RegisterList->Recorded();
}
