/*
 * Creates the controls for one split line in a window that it is given, and translates between
 * them and a SplitLine. Show fills the controls from a line; Read checks them, brings the rate up
 * to date and hands back a line only when nothing is missing. A line has one signed amount, but
 * the controls show it in two fields. The memo shares its row with the rate, so the steps that may
 * show or hide the rate are followed by FitMemo.
 */
#include "transactions/SplitLineFields.h"

#include "base/Text.h"
#include "framework/Dialogs.h"
#include "framework/Window.h"
#include "ui/Format.h"
#include "ui/TypedNames.h"

SplitLineFields::SplitLineFields(Window& window, const Design& design, int64_t accountId, bool noRate)
    : mAccountId(accountId), mNoRate(noRate) {
  window.Add<ColonLabel>("Category", {20, design.LabelTop, 227, 20});
  SCategoryCombo = window.Add<CategoryComboBox>({20, design.FieldTop, 247, 20});
  auto* withdrawalText = window.Add<ColonLabel>("Debit", {277, design.LabelTop, 110, 20});
  SWithdrawalField = window.Add<CustomAmountField>({277, design.FieldTop, 110, 22});
  auto* depositText = window.Add<ColonLabel>("Credit", {design.CreditLeft, design.LabelTop, 128, 20});
  SDepositField = window.Add<CustomAmountField>({design.CreditLeft, design.FieldTop, 128, 22});
  mMemoText = window.Add<ColonLabel>("Memo", {20, design.MemoLabelTop, 367, 20});
  SMemoField = window.Add<TextField>({20, design.MemoTop, 367, 22});
  auto* rateText = window.Add<ColonLabel>("Rate", {design.CreditLeft, design.MemoLabelTop, 128, 20});
  RateField = window.Add<CustomAmountField>({design.CreditLeft, design.MemoTop, 128, 22});
  mRate.emplace(*RateField, *rateText);
  mRate->Hide();
  FitMemo();

  SCategoryCombo->SetAutoComplete(true);
  SCategoryCombo->LostFocus = [this] { CheckShowRate(); };
  for (Label* label : std::initializer_list<Label*>{withdrawalText, depositText, rateText})
    label->SetTextAlign(Label::AlignRight);
  for (TextField* field : {SWithdrawalField, SDepositField, RateField}) field->SetAlignment(TextField::AlignRight);

  CustomAmountField::Pair(*SWithdrawalField, *SDepositField);
  for (CustomAmountField* field : {SWithdrawalField, SDepositField})
    UI::TakeMoney(*field, [this] { return UI::TypedDecimals(mAccountId); });
}

void SplitLineFields::FillCategories() {
  UI::FillCategories(*SCategoryCombo);
}

void SplitLineFields::Show(const SplitLine& line) {
  UI::ChooseCategory(*SCategoryCombo, line.CategoryID);
  SMemoField->SetText(line.Memo);
  if (!mNoRate) mRate->ShowStored(mAccountId, line.CategoryID, line.Rate != 0 ? line.Rate : 1);
  FitMemo();
  UI::ShowAmount(line.Amount, *SWithdrawalField, *SDepositField, UI::FieldDecimals(mAccountId));
}

bool SplitLineFields::HasAmount() const {
  // A 0 in either field counts as an amount here, although Validate refuses it; blanks don't
  // count.
  return !Trim(SWithdrawalField->Text() + SDepositField->Text()).isEmpty();
}

void SplitLineFields::Clear() {
  SCategoryCombo->SetListIndex(-1);
  SCategoryCombo->SetText({});
  SWithdrawalField->SetText({});
  SDepositField->SetText({});
  SMemoField->SetText({});
  mRate->Clear();
  FitMemo();
  SCategoryCombo->SetFocus();
}

bool SplitLineFields::Validate() {
  if (!UI::ValidateOtherEnd(*SCategoryCombo, mAccountId)) return false;
  if (!SWithdrawalField->Value() && !SDepositField->Value())
    return Refuse(*SWithdrawalField, "Please enter the split's amount.");
  return true;
}

std::optional<SplitLine> SplitLineFields::Read() {
  if (!Validate()) return std::nullopt;
  // The category can change without its field losing the focus, so the rate is brought up to date
  // before Complete judges it.
  CheckShowRate();
  return mRate->Complete() ? std::optional(Entered()) : std::nullopt;
}

SplitLine SplitLineFields::Entered() const {
  // The ID keeps its default of -1, as the fields don't know which stored line they show.
  SplitLine line;
  line.CategoryID = UI::SelectedID(*SCategoryCombo);
  // Debits are entered without a sign and negated here: 25 in the debit field gives -25, 25 in the
  // credit field gives 25.
  line.Amount = SDepositField->Value() ? SDepositField->Amount() : -SWithdrawalField->Amount();
  line.Memo = SMemoField->Text();
  line.Rate = mRate->Rate();
  return line;
}

void SplitLineFields::CheckShowRate() {
  if (mNoRate) return;
  mRate->ShowFor(mAccountId, UI::SelectedID(*SCategoryCombo));
  FitMemo();
}

// The memo takes the room of a rate that isn't shown.
void SplitLineFields::FitMemo() {
  // From its left edge at 20 the memo ends at 387 beside a rate, and at 538 without one.
  const int64_t width = mRate->Visible() ? 367 : 518;
  SMemoField->SetWidth(width);
  mMemoText->SetWidth(width);
}
