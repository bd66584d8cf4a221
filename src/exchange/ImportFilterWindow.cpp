/*
 * Edits one row of the ImportFilters table through three fields bound to its columns, and refuses
 * the input while a field is blank or the category or payee fails its check.
 */
#include "exchange/ImportFilterWindow.h"

#include "base/Text.h"
#include "framework/Dialogs.h"
#include "ui/TypedNames.h"

void ImportFilterWindow::Layout() {
  SetUpDialog("Import Filter", 554, 236);
}

void ImportFilterWindow::CreateControls() {
  Add<Label>("Search Text:", {20, 14, 518, 20});
  SearchTextField = Bind("SearchText", Add<TextField>({20, 38, 518, 22}));
  Add<Label>("Set category to:", {20, 71, 518, 20});
  CategoryCombo = Bind("CategoryID", Add<CategoryComboBox>({20, 95, 518, 20}));
  Add<Label>("Set payee to:", {20, 130, 518, 20});
  PayeeCombo = Bind("PayeeID", Add<CustomComboBox>({20, 154, 518, 20}));
  AddButtons("Import Filters.html", {20, 194, 34, 21}, {191, 189, 350, 32});
  CategoryCombo->SetAutoComplete(true);
  PayeeCombo->SetAutoComplete(true);
}

void ImportFilterWindow::PopulateFields() {
  UI::FillCategories(*CategoryCombo, UI::AccountNames::Plain);
  UI::FillPayees(*PayeeCombo);
}

// Blank fields are refused first, each with its own message, and spaces alone count as blank. The
// payee's own check is reached only when the category has passed.
bool ImportFilterWindow::ValidateInput() {
  if (Trim(SearchTextField->Text()).isEmpty()) return Refuse(*SearchTextField, "Please enter the search text.");
  if (Trim(CategoryCombo->Text()).isEmpty()) return Refuse(*CategoryCombo, "Please enter a category.");
  if (Trim(PayeeCombo->Text()).isEmpty()) return Refuse(*PayeeCombo, "Please enter a payee.");
  return UI::ValidateCategoryCombo(*CategoryCombo) && UI::ValidatePayeeCombo(*PayeeCombo);
}
