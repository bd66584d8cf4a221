/*
 * Ties the controls to the columns of one security and decides what becomes of the old price when
 * a new one is saved. Price and history go through functions of their own, because their shown
 * text isn't what is stored. RecordShown keeps the stored price and day, and later steps lean on
 * them: Price() reads the typed text near the old price, History() files the old pair under its
 * day, and Complete() looks whether there was a day at all. The history itself lives as text in
 * mHistory, and the list only shows it.
 */
#include "investments/InvestmentWindow.h"

#include "base/Number.h"
#include "base/Text.h"
#include "controls/PopupRows.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "investments/PriceHistory.h"
#include "investments/PriceText.h"
#include "ui/Popups.h"

void InvestmentWindow::Layout() {
  SetUpDialog("Investment", 554, 513);
}

void InvestmentWindow::CreateControls() {
  Add<Label>("Name:", {20, 14, 372, 20});
  NameField = Bind("Name", Add<TextField>({20, 38, 372, 22}));
  Add<Label>("Ticker Symbol:", {404, 14, 134, 20});
  SymbolField = Bind("Symbol", Add<TextField>({404, 38, 134, 22}));
  Add<Label>("Currency:", {20, 71, 518, 20});
  CurrencyPopup = Add<SafePopupMenu>({20, 95, 518, 20});
  Add<Label>("Price:", {20, 127, 215, 20});
  PriceField = Add<TextField>({20, 150, 215, 22});
  Add<Label>("Price Date:", {247, 127, 291, 20});
  PriceDate = Bind("PriceDate", Add<CustomDateControl>({247, 150, 291, 22}));
  PriceHistoryText = Add<Label>("Price History:", {20, 189, 397, 20});
  ClearHistoryButton = Add<PushButton>("Clear History", {429, 184, 109, 22});
  PriceHistoryList = Add<CustomListBox>({20, 216, 518, 100});
  Add<Label>("Notes:", {20, 328, 518, 20});
  NotesArea = Bind("Notes", Add<TextArea>({20, 351, 518, 74}));
  OKButton = Add<PushButton>("Save", {369, 471, 80, 22});
  CancelButton = Add<PushButton>("Cancel", {458, 471, 80, 22});

  PriceHistoryList->SetColumnCount(2);
  PriceHistoryList->SetHasHeading(true);
  PriceHistoryList->SetHeading(0, "Date");
  PriceHistoryList->SetHeading(1, "Price");
  OKButton->SetDefault(true);
  CancelButton->SetCancel(true);

  SymbolField->TextChange = [this] { SymbolField_TextChange(); };
  PriceField->LostFocus = [this] { PriceField_LostFocus(); };
  ClearHistoryButton->Action = [this] { ClearHistoryButton_Action(); };
  OKButton->Action = [this] { Record(Saved); };
  CancelButton->Action = [this] { Close(); };

  // A currency that the file doesn't have leaves no other one chosen in its place.
  Bind(
      "CurrencyID", [this](const auto& stored) { UI::SelectTag(*CurrencyPopup, stored.Value()); },
      [this] { return UI::SelectedTag(*CurrencyPopup); });
  BindPrice();
}

void InvestmentWindow::BindPrice() {
  Bind(
      "Price", [this](const auto& stored) { PriceField->SetText(PriceText(stored.Money())); },
      [this] { return Price(); });
  Bind(
      "PriceHistory",
      [this](const auto& stored) {
        // The text is kept as it was read, beside the rows made from it. History() hands back this
        // text, so showing and sorting the entries doesn't change how they are stored.
        mHistory = stored.Text();
        for (const PriceHistory::Entry& entry : PriceHistory::Read(mHistory))
          PriceHistoryList->AddRow({entry.Day, PriceText(entry.Price)});
        // Entries come in the order in which they were filed. Their days are written year first,
        // so that 2016-01-04 stands before 2016-01-08 even when compared as text.
        PriceHistoryList->SetSortedColumn(0);
        PriceHistoryList->SetSortDirection(0, ListBox::Ascending);
        PriceHistoryList->Sort();
      },
      [this] { return History(); });
}

void InvestmentWindow::PopulateFields() {
  UI::PopulateCurrencyPopup(*CurrencyPopup);
  UI::ChooseBaseCurrency(*CurrencyPopup);
  for (Control* control : std::initializer_list<Control*>{PriceHistoryText, PriceHistoryList, ClearHistoryButton})
    control->SetEnabled(!IsNew());
}

void InvestmentWindow::RecordShown(RecordSet& investment) {
  mOldPrice = investment.Field("Price").Money();
  mOldDate = investment.Field("PriceDate").DateValue();
}

// --- The fields

void InvestmentWindow::SymbolField_TextChange() {
  const QString text = SymbolField->Text(), capitals = Upper(text);
  // If setting the text below raises this event again, the second pass finds capitals already and
  // ends here.
  if (capitals == text) return;
  const int64_t caret = SymbolField->SelStart();
  SymbolField->SetText(capitals);
  SymbolField->SetSelStart(caret);
}

// The price before tells whether "1.125" is a little more than one or more than a thousand.
Currency InvestmentWindow::Price() const {
  return ToNumberNear(PriceField->Text(), mOldPrice.ToDouble());
}

bool InvestmentWindow::IsPrice(const QString& text) {
  return IsNumber(text) && Currency::Holds(ToNumber(text));
}

void InvestmentWindow::PriceField_LostFocus() {
  // Text that is no price stays as it was typed, so that the user can correct it. ValidateInput()
  // refuses it on saving.
  if (IsPrice(PriceField->Text())) PriceField->SetText(PriceText(Price()));
}

void InvestmentWindow::ClearHistoryButton_Action() {
  if (!AskYesNo("Are you sure you want to clear the price history?", "Clear Price History")) return;
  // Only the form's copy is emptied; the file follows through History() on saving. If the day has
  // changed too, the old price is then filed as the only entry.
  mHistory = "";
  PriceHistoryList->DeleteAllRows();
}

// --- Saving

bool InvestmentWindow::ValidateInput() {
  if (Trim(NameField->Text()).isEmpty()) return Refuse(*NameField, "Please enter a name.");
  const QString symbol = Trim(SymbolField->Text());
  // A blank symbol isn't looked up, so several securities can go without one. UPPER lets a typed
  // "ABC" meet a stored "abc".
  if (IsNew() && !symbol.isEmpty() && IsTaken("UPPER(Symbol) = ?", {symbol}))
    return Refuse(*SymbolField, "An investment with this symbol already exists.");
  if (const QString price = PriceField->Text(); !Trim(price).isEmpty() && !IsPrice(price))
    return Refuse(*PriceField, "Please enter the price.");
  return true;
}

// With a new day the stored price becomes an earlier one.
Variant InvestmentWindow::History() const {
  if (IsNew()) return {};
  // A price that changes without its day is replaced and leaves no entry. With 11 stored for
  // 2016-01-04 and the day now 2016-01-08, "2016-01-04=11;" is added behind the history.
  const bool isNewDay = mOldDate && mOldDate.SqlText() != PriceDate->SafeDateValue().SqlText();
  return isNewDay ? PriceHistory::Append(mHistory, mOldDate, mOldPrice) : mHistory;
}

// The shown day is stored also where the file had none.
void InvestmentWindow::Complete(DatabaseRecord& investment) const {
  if (!mOldDate) investment.Set("PriceDate", PriceDate->SafeDateValue());
}
