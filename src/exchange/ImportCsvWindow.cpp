/*
 * Asks two pages of questions about a delimited text file and hands the answers to the importer as
 * one CsvFormat. The first page, begun by the base class, gains the delimiter and the starting
 * row; the second assigns a column to each field. IsReady therefore has to be passed twice: once
 * to turn the page, once to check the mapping with FindClash. Import then reads the controls
 * through Format, so the controls themselves are the only store of the choices.
 */
#include "exchange/ImportCsvWindow.h"

#include "app/MainFileTypes.h"
#include "base/Number.h"
#include "base/Text.h"
#include "exchange/CsvImport.h"
#include "exchange/PreviewCsvWindow.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"

namespace {

constexpr int64_t Columns = 20;
// Parallel to the rows of DelimiterPopup: row 1, "tab", picks '\t'. A new delimiter must go to the
// same place in both lists, since Format indexes this one by the selected row.
constexpr char Delimiters[] = {',', '\t', ' ', ';', '|'};
constexpr Lock TopLeft = Lock::Left | Lock::Top;

}  // namespace

ImportCsvWindow::ImportCsvWindow() : FileImportAssistant("CSV Import", MainFileTypes::CSV, 380) {}

void ImportCsvWindow::CreateControls() {
  FileImportAssistant::CreateControls();
  const On filePage(MainPanel, FirstPage);
  Add<Label>("Column Delimiter:", {26, 196, 187, 20}, TopLeft, filePage);
  DelimiterPopup = Add<SafePopupMenu>({26, 218, 187, 20}, TopLeft, filePage);
  DelimiterPopup->SetInitialValue({",", "tab", "space", ";", "|"}, 0);
  Add<Label>("Starting Row:", {232, 196, 187, 20}, TopLeft, filePage);
  StartingRowCombo = Add<CustomComboBox>({232, 220, 187, 22}, TopLeft, filePage);
  for (int64_t row = 1; row <= 20; ++row) StartingRowCombo->AddRow(QString::number(row));
  StartingRowCombo->SetListIndex(0);
  CreateMappingPage();
  PushButton1 = Add<PushButton>("Preview CSV File", {64, 338, 130, 22}, Lock::Left | Lock::Bottom);
  // The inherited buttons were created before the preview button, so they are moved behind it in
  // the tab order.
  OKCancelButtonsContainer1->SetTabIndex(PushButton1->TabIndex() + 1);

  StartingRowCombo->LostFocus = [this] { StartingRowCombo_LostFocus(); };
  AmountCheck->Action = [this] { AmountCheck_Action(); };
  PushButton1->Action = [this] { PushButton1_Action(); };
}

void ImportCsvWindow::CreateMappingPage() {
  // MappingPage has the number PageCount, which is 2, so the panel needs 3 pages before a control
  // can be put there.
  MainPanel->SetPanelCount(PageCount + 1);
  const On page(MainPanel, MappingPage);
  Add<Label>("Please define the structure of the CSV data:", {20, 14, 404, 20}, TopLeft, page);
  DatePopup = AddColumnPopup("Date:", 20, 34, 1);
  NumberPopup = AddColumnPopup("Number", 158, 34, 2);
  PayeePopup = AddColumnPopup("Payee:", 296, 34, 4);
  MemoPopup = AddColumnPopup("Memo:", 20, 86, 5);
  CategoryPopup = AddColumnPopup("Category:", 158, 86, 6);
  Add<Separator>({20, 140, 404, 4}, TopLeft, page);
  // Debit and Credit both start at column 3, which suits a file with a single amount column;
  // FindClash lets these two share.
  WithdrawalPopup = AddColumnPopup("Debit:", 20, 144, 3);
  DepositPopup = AddColumnPopup("Credit:", 158, 144, 3);
  AmountCheck = Add<CheckBox>("Is a Credit if Number column contains:", {20, 198, 404, 20}, TopLeft, page);
  Number2Combo = Add<CustomComboBox>({38, 222, 250, 22}, TopLeft, page);
  Number2Combo->AddRows({"Credit", "Deposit"});
  Number2Combo->SetListIndex(0);
  Number2Combo->SetEnabled(false);
}

// Row 0 is "Ignore" and is added first, so a row's index is its column's number: 4 selects "Column
// 4". FindClash and Format rely on this.
SafePopupMenu* ImportCsvWindow::AddColumnPopup(const QString& caption, int64_t left, int64_t top, int64_t column) {
  const On page(MainPanel, MappingPage);
  Add<Label>(caption, {left, top, 128, 20}, TopLeft, page);
  auto* popup = Add<SafePopupMenu>({left, top + 20, 128, 20}, TopLeft, page);
  popup->AddRow("Ignore");
  for (int64_t number = 1; number <= Columns; ++number) popup->AddRow("Column " + QString::number(number));
  popup->SetListIndex(column);
  return popup;
}

void ImportCsvWindow::StartingRowCombo_LostFocus() {
  // The box takes typed text too; a value below 1 goes back to the first entry, "1".
  if (Val(StartingRowCombo->Text()) < 1) StartingRowCombo->SetListIndex(0);
}

void ImportCsvWindow::AmountCheck_Action() {
  Number2Combo->SetEnabled(AmountCheck->Value());
  if (!AmountCheck->Value()) return;
  Number2Combo->SetFocus();
  Number2Combo->SelectAll();
}

void ImportCsvWindow::PushButton1_Action() {
  if (Trim(FilenameField->Text()).isEmpty()) return MessageBox("Please select a CSV file");
  PreviewCsvWindow::Open(FilenameField->Text());
}

// False on the first page means only that the mapping page has come up; the columns are checked
// when this is called again from there.
bool ImportCsvWindow::IsReady() {
  if (MainPanel->Value() == FirstPage) {
    ShowPage(MappingPage);
    DatePopup->SetFocus();
    return false;
  }
  const QString clash = FindClash();
  if (!clash.isEmpty()) MessageBox(clash);
  return clash.isEmpty();
}

QString ImportCsvWindow::FindClash() const {
  const std::pair<const SafePopupMenu*, QString> fields[] = {
      {DatePopup, "date field"},        {NumberPopup, "number field"}, {WithdrawalPopup, "amount fields"},
      {DepositPopup, "amount fields"},  {PayeePopup, "payee field"},   {MemoPopup, "memo field"},
      {CategoryPopup, "category field"}};
  const auto isIgnored = [](const SafePopupMenu* popup) { return popup->ListIndex() == 0; };

  if (isIgnored(DatePopup)) return "The date field cannot be set to 'Ignore'.";
  if (isIgnored(WithdrawalPopup) && isIgnored(DepositPopup)) return "The amount fields cannot be set to 'Ignore'.";
  // Each pair is compared once, and the earlier field is named last: with Payee moved to column 1,
  // the payee field is said to clash with the date field. Testing only the first for "Ignore" is
  // enough, as equal rows are then both ignored. Equal names mark the debit and credit pair, which
  // may share a column.
  for (size_t i = 0; i < std::size(fields); ++i)
    for (size_t k = i + 1; k < std::size(fields); ++k) {
      const auto& [first, firstName] = fields[i];
      const auto& [second, secondName] = fields[k];
      if (isIgnored(first) || first->ListIndex() != second->ListIndex() || firstName == secondName) continue;
      return "The " + secondName + " cannot be set to the same column as the " + firstName + ".";
    }
  // The Number column and its text matter only while the box is ticked, the one case where Format
  // passes a marker.
  if (!AmountCheck->Value()) return {};
  if (isIgnored(NumberPopup)) return "The number field cannot be set to 'Ignore' with the options you have selected.";
  if (Trim(Number2Combo->Text()).isEmpty())
    return "The Number column field cannot be blank with the options you have selected.";
  return {};
}

ImportExport::CsvFormat ImportCsvWindow::Format() const {
  return {.Delimiter = Delimiters[DelimiterPopup->ListIndex()],
          .StartingRow = IntegerVal(StartingRowCombo->Text()),
          .Columns = {.Date = DatePopup->ListIndex(),
                      .Number = NumberPopup->ListIndex(),
                      .Debit = WithdrawalPopup->ListIndex(),
                      .Credit = DepositPopup->ListIndex(),
                      .Payee = PayeePopup->ListIndex(),
                      .Memo = MemoPopup->ListIndex(),
                      .Category = CategoryPopup->ListIndex()},
          .CreditMarker = AmountCheck->Value() ? Trim(Number2Combo->Text()) : QString()};
}

int64_t ImportCsvWindow::Import(const FolderItem& file, Data::ImportRun& run) {
  return ImportExport::CSVImport::Import(file, *this, BankRadio->Value(), Format(), run);
}
