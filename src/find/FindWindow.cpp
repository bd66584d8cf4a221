/*
 * Gathers what the user ticked and typed into one set of criteria, runs the search with it and
 * lists what is found, with a total in the base currency. CreateControls ties each tick box to its
 * fields and the buttons to their actions, and Event_Open fills the combo boxes. Find runs
 * OKAction, which asks Criteria first: it checks the input, tells the user what is wrong and
 * returns nothing when it refuses. The old rows go only after that, so a refused search leaves the
 * last result standing.
 */
#include "find/FindWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/NumberItems.h"
#include "framework/Dialogs.h"
#include "printing/PrintCustomListBox.h"
#include "ui/Format.h"
#include "ui/TypedNames.h"

namespace {

// The controls can be used exactly while the box is ticked.
void Switch(ColonCheckBox& check, const std::vector<Control*>& controls) {
  // The list is copied into the action, as the caller's list is gone by the time the user clicks.
  check.Action = [&check, controls] {
    for (Control* control : controls) control->SetEnabled(check.Value());
  };
  // Run once now, so that the controls fit the box before the first click.
  check.Action();
}

// An account in foreign money can have more decimals than the base currency, and its amounts are searched as they are.
int64_t MostDecimals() {
  // The base currency is the least it can be: with 2 there and an account in a currency of 3, the
  // answer is 3.
  int64_t most = App().BaseDecimalPlaces();
  App().MainDatabase->ForEachSafe("SELECT Decimals FROM Currencies WHERE ID IN (SELECT CurrencyID FROM Accounts)", {},
                                  [&most](const Row& row) { most = std::max(most, row.Integer(0)); });
  return most;
}

// Rewrites what was typed as a formatted amount. An empty field stays empty, which Criteria needs
// to tell "no second amount" from zero.
void Tidy(CustomAmountField& field) {
  const QString text = Trim(field.Text());
  const int64_t decimals = field.Decimals();
  if (!text.isEmpty()) field.SetText(UI::FormatAmount(ToNumber(text, decimals), true, decimals));
}

}  // namespace

void FindWindow::Layout() {
  SetTitle("Find Transactions");
  SetSize(657, 615);
  SetMenuBarVisible(true);
}

void FindWindow::CreateControls() {
  DateCheck = Add<ColonCheckBox>("Date Range", {20, 10, 162, 20});
  StartDate = Add<CustomDateControl>({20, 35, 140, 23});
  DateSeparatorText = Add<Label>("-", {167, 37, 8, 20});
  EndDate = Add<CustomDateControl>({179, 35, 140, 23});
  AmountCheck = Add<ColonCheckBox>("Amount Range", {338, 10, 140, 20});
  TypePopup = Add<SafePopupMenu>({497, 4, 140, 20});
  AmountField1 = Add<CustomAmountField>({338, 35, 140, 22});
  AmountSeparatorText = Add<Label>("-", {485, 36, 8, 20});
  AmountField2 = Add<CustomAmountField>({497, 35, 140, 22});
  NumberCheck = Add<ColonCheckBox>("Number", {20, 72, 100, 20});
  NumberCombo = Add<CustomComboBox>({20, 98, 299, 20});
  PayeeCheck = Add<ColonCheckBox>("Payee", {338, 71, 100, 20});
  PayeeCombo = Add<CustomComboBox>({338, 98, 299, 20});
  MemoCheck = Add<ColonCheckBox>("Memo", {20, 130, 100, 20});
  MemoField = Add<TextField>({20, 157, 299, 22});
  CategoryCheck = Add<ColonCheckBox>("Category", {338, 130, 100, 20});
  CategoryCombo = Add<CategoryComboBox>({338, 157, 299, 20});
  TotalText = Add<Label>("Total", {20, 218, 299, 20});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({416, 206, 221, 32});
  TxList = Add<FoundListBox>({20, 282, 617, 319}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);

  TypePopup->SetInitialValue({"Debit", "Credit"}, 0);
  for (ComboBox* combo : {NumberCombo, PayeeCombo, static_cast<CustomComboBox*>(CategoryCombo)})
    combo->SetAutoComplete(true);
  // Switch acts on its controls at once, so all of them have to be made before this.
  Switch(*DateCheck, {StartDate, DateSeparatorText, EndDate});
  Switch(*AmountCheck, {AmountField1, AmountSeparatorText, AmountField2, TypePopup});
  Switch(*NumberCheck, {NumberCombo});
  Switch(*PayeeCheck, {PayeeCombo});
  Switch(*MemoCheck, {MemoField});
  Switch(*CategoryCheck, {CategoryCombo});

  for (CustomAmountField* field : {AmountField1, AmountField2}) {
    // The function itself is stored, not its result: Tidy asks the database anew each time, and a
    // currency that came into use meanwhile counts.
    field->Decimals = MostDecimals;
    field->LostFocus = [field] { Tidy(*field); };
  }
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
  // The cancel button of the bar serves as Print here; Event_Open gives it that caption. The menu
  // command pushes the same button.
  OKCancelButtonsContainer1->CancelAction = [this] { PrintCustomListBox::Print(*TxList, Title()); };
  AddMenuHandler("FilePrint", [this] { OKCancelButtonsContainer1->CancelButton->Push(); });
}

void FindWindow::Event_Open() {
  OKCancelButtonsContainer1->OKButton->SetCaption("&Find");
  OKCancelButtonsContainer1->CancelButton->SetCaption("&Print");
  NumberCombo->AddRows(Data::GetStoredNumberItems(*App().MainDatabase));
  UI::FillPayees(*PayeeCombo);
  PayeeCombo->SetListIndex(0);
  UI::FillCategories(*CategoryCombo, UI::AccountNames::Plain);
  CategoryCombo->SetListIndex(0);
}

void FindWindow::Event_EnableMenuItems() {
  App().MainMenu->Lookup("FilePrint")->Enabled = true;
}

// --- The search

std::optional<SearchCriteria> FindWindow::Criteria() {
  const auto refuse = [](const char* message, Control* field = nullptr) {
    MessageBox(message);
    if (field) field->SetFocus();
    return std::nullopt;
  };
  // Typed text has to be settled as a choice before SelectedID is read further down.
  if (CategoryCheck->Value() && !UI::ChooseTyped(*CategoryCombo)) return refuse("Please select a category");
  if (PayeeCheck->Value() && !UI::ChooseTyped(*PayeeCombo)) return refuse("Please select a payee");

  for (CustomAmountField* field : {AmountField1, AmountField2}) Tidy(*field);  // Return doesn't leave the field
  // A single amount searches for just that amount: 25 and an empty field become 25 to 25.
  if (Trim(AmountField2->Text()).isEmpty()) AmountField2->SetText(AmountField1->Text());

  SearchCriteria criteria;
  if (DateCheck->Value()) {
    criteria.Dates = {.Start = StartDate->SafeDateValue(), .End = EndDate->SafeDateValue()};
    if (criteria.Dates.Start > criteria.Dates.End)
      return refuse("The period end date cannot be before the period start date. Please change the period end date.",
                    EndDate);
  }
  if (AmountCheck->Value()) {
    // The popup alone decides the direction, so signs are dropped: -20 to -50 is searched as 20 to
    // 50.
    Currency from = AmountField1->Amount().Abs();
    const Currency to = AmountField2->Amount().Abs();
    if (from > to)
      return refuse(
          "The amount start range cannot be greater than the amount end range. Please change the amount start range.",
          AmountField1);
    // A range of 0 to 50 starts at 0.01 and so passes over amounts of zero. They are found by 0 to
    // 0, which stays as it is.
    if (from == 0 && to > 0) from = 0.01;
    criteria.Amount = {.Deposits = TypePopup->Text() != "Debit", .From = from, .To = to};
  }
  if (PayeeCheck->Value()) criteria.PayeeID = UI::SelectedID(*PayeeCombo);
  if (CategoryCheck->Value()) criteria.CategoryID = UI::SelectedID(*CategoryCombo);
  // Ticked but left empty, it asks for the transactions without a number.
  if (NumberCheck->Value()) criteria.Number = Trim(NumberCombo->Text());
  // The piece may stand anywhere in the memo: cheese becomes %cheese%.
  if (MemoCheck->Value()) criteria.Memo = '%' + Trim(MemoField->Text()) + '%';

  const auto checks = {DateCheck, AmountCheck, NumberCheck, PayeeCheck, MemoCheck, CategoryCheck};
  if (std::none_of(checks.begin(), checks.end(), [](const CheckBox* check) { return check->Value(); }))
    return refuse("You must specify at least one search criterion. Please check your search settings and try again.");
  return criteria;
}

void FindWindow::OKAction() {
  const std::optional<SearchCriteria> criteria = Criteria();
  if (!criteria) return;

  const WaitCursor wait;
  TxList->SetScrollPosition(0);
  TxList->SetScrollPositionX(0);
  TxList->DeleteAllRows();

  Data::Database& database = *App().MainDatabase;
  Data::Names names(database);
  // Amounts are in the money of their accounts, so each is divided by its account's rate before it
  // is added: 50 at a rate of 1.25 adds 40.
  Currency total;
  ForEachFound(database, *criteria, [&](const Data::Transaction& transaction, const Data::Line& found) {
    TxList->AddFound(transaction, found, names);
    total += found.Amount / names.GetCorrectRate(transaction.AccountID);
  });
  TotalText->SetText("Total:" + UI::FormatBaseAmount(total, names));
  // The direction is set before the press, so that the press already finds the date column
  // descending.
  TxList->SetSortDirection(FoundListBox::DateColumn, ListBox::Descending);
  TxList->PressHeader(FoundListBox::DateColumn);
}
