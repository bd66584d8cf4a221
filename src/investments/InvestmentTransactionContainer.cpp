#include "investments/InvestmentTransactionContainer.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Database.h"
#include "data/InvestmentActions.h"
#include "data/Recording.h"
#include "investments/PriceText.h"
#include "prefs/Preferences.h"
#include "ui/Popups.h"

using namespace Data::InvestmentAction;

// --- Form

void InvestmentTransactionContainer::Layout() {
  SetSize(636, 360);
}

// Made in the order of the Tab key.
void InvestmentTransactionContainer::CreateControls() {
  DateLabel = Add<ColonLabel>("Date", {21, 17, 181, 20});
  TransactionDate = Add<CustomDateControl>({21, 41, 181, 23});
  ActionLabel = Add<ColonLabel>("Action", {218, 17, 197, 20});
  ActionCombo = Add<CustomComboBox>({217, 41, 198, 22});
  InvestmentLabel = Add<ColonLabel>("Investment", {436, 17, 179, 20});
  InvestmentCombo = Add<CustomComboBox>({436, 41, 179, 22});
  DividendLabel = Add<ColonLabel>("Dividend", {21, 76, 181, 20});
  DividendField = Add<CustomAmountField>({21, 98, 181, 22});
  QuantityLabel = Add<ColonLabel>("Quantity", {217, 76, 198, 20});
  QuantityField = Add<CustomAmountField>({217, 98, 198, 22});
  PriceLabel = Add<ColonLabel>("Price", {436, 76, 179, 20});
  PriceField = Add<CustomAmountField>({436, 98, 179, 22});
  FeeLabel = Add<ColonLabel>("Fee", {21, 135, 181, 20});
  FeeField = Add<CustomAmountField>({19, 155, 181, 22});
  TransferLabel = Add<ColonLabel>("Transfer Account", {218, 135, 197, 20});
  TransferCombo = Add<CustomComboBox>({217, 155, 198, 22});
  TotalLabel = Add<ColonLabel>("Total", {436, 135, 85, 20});
  TotalField = Add<CustomAmountField>({436, 155, 85, 22});
  RateLabel = Add<ColonLabel>("Rate", {527, 135, 106, 20});  // "Rate (USD/EUR):" is wider than its field
  RateField = Add<CustomAmountField>({527, 155, 88, 22});
  MemoLabel = Add<ColonLabel>("Memo", {20, 189, 594, 20});
  MemoField = Add<TextField>({21, 210, 594, 22});
  AccountLabel = Add<ColonLabel>("Source Account", {20, 244, 594, 20});
  AccountPopup = Add<SafePopupMenu>({20, 265, 594, 22});
  HelpButton =
      Add<CustomHelpButton>("Adding Investment Transactions.html", {20, 318, 34, 21}, Lock::Left | Lock::Bottom);
  RecordButtonsContainer1 = Add<RecordButtonsContainer>({266, 308, 350, 32}, Lock::Right | Lock::Bottom);
  ClearedBox = Add<CheckBox>({731, 49, 16, 20});
  ReconciledLabel = Add<Label>("R", {731, 81, 100, 20});

  for (Label* label : {PriceLabel, FeeLabel}) label->SetTextFont("SmallSystem");
  for (CustomComboBox* combo : {ActionCombo, InvestmentCombo, TransferCombo}) {
    combo->SetAutoComplete(true);
    combo->LostFocus = [this, combo] { Combo_LostFocus(*combo); };
  }
  ActionCombo->Change = [this] { EnableFields(); };
  InvestmentCombo->Change = [this] { InvestmentCombo_Change(); };
  TransferCombo->Change = [this] { CheckShowRate(); };
  RateField->SetAlignment(TextField::AlignRight);
  for (CustomAmountField* field : {DividendField, QuantityField, PriceField, FeeField, TotalField}) {
    field->SetAlignment(TextField::AlignRight);
    field->LostFocus = [this, field] { AmountField_LostFocus(*field); };
  }
  for (CustomAmountField* field : {DividendField, FeeField, TotalField})
    field->Decimals = [this] { return UI::TypedDecimals(mAccountID); };
  EntryPanel::CreateControls();
}

// --- In a row

std::vector<EntryPanel::ColumnField> InvestmentTransactionContainer::ColumnFields() const {
  return {{TransactionDate, DateLabel, Preferences::Columns.Date},
          {ActionCombo, ActionLabel, Preferences::Columns.Number},
          {InvestmentCombo, InvestmentLabel, Preferences::Columns.Payee},
          {DividendField, DividendLabel, Preferences::Columns.Debit},
          {QuantityField, QuantityLabel, Preferences::Columns.Credit},
          {TransferCombo, TransferLabel, Preferences::Columns.Category},
          {MemoField, MemoLabel, Preferences::Columns.Memo},
          {TotalField, TotalLabel, Preferences::Columns.Balance}};
}

std::vector<EntryPanel::LowerField> InvestmentTransactionContainer::LowerFields() const {
  return {{AccountPopup, AccountLabel, InvestmentCombo, InvestmentCombo},
          {PriceField, PriceLabel, DividendField, DividendField},
          {FeeField, FeeLabel, QuantityField, QuantityField},
          {RateField, RateLabel, TransferCombo, TransferCombo}};
}

// Price and fee are typed right after the number of shares.
void InvestmentTransactionContainer::ArrangeOverColumns(const CustomListBox& list) {
  EntryPanel::ArrangeOverColumns(list);
  PriceField->SetTabIndex(DividendField->TabIndex() + 1);
  FeeField->SetTabIndex(QuantityField->TabIndex() + 1);
}

Control* InvestmentTransactionContainer::FirstFocus(Control* clicked) {
  return clicked->Enabled() && clicked != QuantityField ? clicked : TransactionDate;
}

// --- Opening

void InvestmentTransactionContainer::Event_Open() {
  for (int64_t action = Buy; action <= SharesOut; ++action) ActionCombo->AddRow(Data::KindOf(action).Name, action);
  FillInvestments();
  FillTransferAccounts();
  UI::PopulateAccountPopup(AccountPopup, nullptr, {.Investments = true});
  CheckShowRate();
  PopulateTransactionFields();
  EnableFields();
  EntryPanel::Event_Open();
}

void InvestmentTransactionContainer::FillInvestments() {
  InvestmentCombo->DeleteAllRows();
  App().MainDatabase->ForEachSafe("SELECT Name, ID FROM Investments ORDER BY Name COLLATE LANGUAGE", {},
                                  [this](const Row& row) { InvestmentCombo->AddRow(row.Text(0), row.Integer(1)); });
}

void InvestmentTransactionContainer::FillTransferAccounts() {
  TransferCombo->DeleteAllRows();
  TransferCombo->AddRow({}, {});
  UI::PopulateAccountPopup(TransferCombo, nullptr, {.Investments = true});
}

// The choosers come first: what they propose on a change is overwritten.
void InvestmentTransactionContainer::PopulateTransactionFields() {
  ClearedBox->SetValue(mCleared);
  const auto row = Data::StoredTransaction(*App().MainDatabase, TransactionID());
  if (row->AtEnd()) {
    for (CustomComboBox* combo : {ActionCombo, InvestmentCombo, TransferCombo}) combo->SetListIndex(0);
    UI::SelectTag(*AccountPopup, mAccountID);
    return;
  }
  ShowStored(*row, "TransactionDate");
  const auto choose = [&](CustomComboBox& combo, const QString& column) {
    UI::SelectTag(combo, row->Field(column).Value());
  };
  choose(*ActionCombo, "InvestmentAction");
  choose(*InvestmentCombo, "InvestmentID");
  choose(*TransferCombo, "CategoryID");

  const auto show = [&](TextField& field, const QString& column) {
    const Currency amount = row->Field(column).Money();
    field.SetText(amount == Currency() ? QString() : PriceText(amount));
  };
  show(*DividendField, "InvestmentDividend");
  show(*QuantityField, "InvestmentQuantity");
  show(*PriceField, "InvestmentPrice");
  show(*FeeField, "InvestmentFee");
  mStoredTexts = {QuantityField->Text(), PriceField->Text()};
  mStoredWorth = row->Field("InvestmentQuantity").Double() * row->Field("InvestmentPrice").Double();
  TotalField->SetText(PriceText(row->Field(row->Field("Withdrawal").IsNull() ? "Deposit" : "Withdrawal").Money()));
  ShowStoredRate(*row);
  mProposedPrice.clear();
  mCalculated = CalculateTotal();
}

// --- The action

// By the text: while it is being typed the fields follow already, and the Tab key finds those that are needed.
int64_t InvestmentTransactionContainer::Action() const {
  return UI::GetPopupRowFromText(*ActionCombo, Trim(ActionCombo->Text()));
}

bool InvestmentTransactionContainer::IsOneOf(std::initializer_list<int64_t> actions) const {
  return std::find(actions.begin(), actions.end(), Action()) != actions.end();
}

bool InvestmentTransactionContainer::HasSecurity() const {
  return !IsOneOf({Withdrawal, Deposit});
}

void InvestmentTransactionContainer::EnableFields() {
  const auto enable = [this](Control& field, Control& label, bool on) {
    field.SetEnabled(on);
    if (!mInline) label.SetEnabled(on);
  };
  const bool dividend = IsOneOf({Dividend, ReinvestDividend});
  const bool shares = Data::KindOf(Action()).Shares != 0;
  enable(*InvestmentCombo, *InvestmentLabel, HasSecurity());
  enable(*DividendField, *DividendLabel, dividend);
  enable(*QuantityField, *QuantityLabel, shares);
  enable(*PriceField, *PriceLabel, shares);
  enable(*FeeField, *FeeLabel, dividend || shares);
  // These take no money to another account. Whoever only passes them on his way keeps the one he chose.
  const bool movesNoMoney = Data::KindOf(Action()).MovesCash == Data::InvestmentActionKind::Never;
  if (movesNoMoney) {
    if (TransferCombo->ListIndex() > 0) mPassedTransfer = UI::SelectedTag(*TransferCombo);
    TransferCombo->SetListIndex(0);
  } else if (!mPassedTransfer.IsNone()) {
    UI::SelectTag(*TransferCombo, std::exchange(mPassedTransfer, {}));
  }
  enable(*TransferCombo, *TransferLabel, !movesNoMoney);
}

// --- The choosers

// What the user typed as price stays; a proposed one goes with its security.
void InvestmentTransactionContainer::InvestmentCombo_Change() {
  const int64_t row = InvestmentCombo->ListIndex();
  if (row != -1 && InvestmentCombo->List(row) != InvestmentCombo->Text()) return;  // another one is being typed
  std::optional<Currency> price;
  if (row != -1) {
    const auto found =
        App().MainDatabase->SQLSelectSafe("SELECT Price FROM Investments WHERE ID = ?", {InvestmentCombo->RowTag(row)});
    if (found->AtEnd()) return;
    price = found->Field("Price").Money();
  }
  mPresentPrice = price.value_or(0);
  if (PriceField->Amount() != Currency() && PriceField->Text() != mProposedPrice) return;
  mProposedPrice = price ? PriceText(*price) : QString();
  PriceField->SetText(mProposedPrice);
}

// An empty chooser takes its first row. What was typed and isn't in the list stays, and can't be saved: "Sale" must not
// become a purchase, nor a new security another one. The total follows the action, and the price that a security
// brings.
void InvestmentTransactionContainer::Combo_LostFocus(CustomComboBox& combo) {
  if (&combo == TransferCombo) CheckShowRate();
  if (&combo == ActionCombo) mPassedTransfer = {};
  if (combo.ListIndex() == -1 && Trim(combo.Text()).isEmpty()) combo.SetListIndex(0);
  if (&combo != TransferCombo && !TotalField->Text().isEmpty()) UpdateTotal();
}

int64_t InvestmentTransactionContainer::OtherEnd() const {
  return UI::SelectedID(*TransferCombo);
}

void InvestmentTransactionContainer::MakeRoomForRate() {
  for (Control* control : std::initializer_list<Control*>{TotalField, TotalLabel})
    control->SetWidth(mRate->Visible() ? 88 : 178);
}

// --- The amounts

void InvestmentTransactionContainer::AmountField_LostFocus(CustomAmountField& field) {
  if (field.IsEdited() && field.Value()) {
    // "43.125" can mean thousands; a price is read as the one that is nearer to the present one.
    const double typed = &field == PriceField ? ToNumberNear(field.Text(), mPresentPrice.ToDouble()) : *field.Value();
    field.SetText(PriceText(&field == TotalField ? Booked(typed) : Currency(typed)));
  }
  if (&field != TotalField) return UpdateTotal();
  if (field.IsEdited()) mCalculated = CalculateTotal();
}

// In whole units of the account's money
Currency InvestmentTransactionContainer::Booked(double total) const {
  return Currency::Rounded(total, App().MainDatabase->GetAccountDecimalPlaces(mAccountID));
}

// What another action has left in a field that is turned off doesn't count.
Currency InvestmentTransactionContainer::CalculateTotal() const {
  const auto amount = [](const CustomAmountField& field) { return field.Enabled() ? field.Amount().ToDouble() : 0; };
  // After an uneven split the stored numbers are finer than the fields show.
  const bool isStored =
      QuantityField->Enabled() && mStoredTexts == QStringList{QuantityField->Text(), PriceField->Text()};
  const double worth = isStored ? mStoredWorth : amount(*PriceField) * amount(*QuantityField);
  const double fee = amount(*FeeField);
  return Booked(amount(*DividendField) + (IsOneOf({ReinvestDividend}) ? -worth : worth) +
                (IsOneOf({Buy, CoverShort, SharesIn}) ? fee : -fee));
}

// A total that was loaded or typed stays until the other amounts come to something else. Cash alone has no others.
void InvestmentTransactionContainer::UpdateTotal() {
  if (!FeeField->Enabled()) return;
  const Currency total = CalculateTotal();
  if (total == mCalculated && !TotalField->Text().isEmpty()) return;
  mCalculated = total;
  TotalField->SetText(PriceText(total));
}
