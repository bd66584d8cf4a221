/*
 * Edits one category row of the Accounts table through fields bound to its columns. PopulateFields
 * fills the parent list and, for a new category, picks a parent and takes over the suggested name;
 * RecordShown notes the type for a later comparison. ValidateInput judges the entries, Complete
 * adds a column that no field holds, and Recorded keeps the new id and its parent in App.
 */
#include "lists/CategoryWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "ui/Popups.h"

CategoryWindow::CategoryWindow(int64_t itemId, const QString& initialName)
    : ItemWindow("Accounts", itemId), mInitialName(initialName) {}

void CategoryWindow::Layout() {
  SetUpDialog("Category", 635, 196);
}

void CategoryWindow::CreateControls() {
  AddLabel("Category Name", {20, 16, 132, 20});
  NameField = Bind("Name", Add<TextField>({164, 16, 450, 22}));
  AddLabel("Parent Category", {20, 48, 132, 20});
  ParentPopup = Bind("ParentCategoryID", Add<SafePopupMenu>({164, 48, 450, 20}));
  AddLabel("Type", {20, 80, 132, 20});
  ExpenseRadio = Add<RadioButton>("&Expense", {164, 80, 80, 20});
  ExpenseRadio->SetInitialValue(true);
  IncomeRadio = Add<RadioButton>("&Income", {164, 102, 80, 20});
  AddButtons("Adding Categories.html", {20, 149, 34, 21}, {264, 144, 350, 32});
  TaxCheck = Bind("TaxRelated", Add<CheckBox>("Tax-Related", {513, 102, 105, 20}));

  // Only the Expense button is read: with Income chosen it is off, and the column gets false.
  Bind(
      "Expense", [this](const auto& expense) { SetExpense(expense.Boolean()); },
      [this] { return ExpenseRadio->Value(); });
  ParentPopup->Change = [this] { ParentPopup_Change(); };
}

void CategoryWindow::PopulateFields() {
  // This row has to be the first: Parent takes row 0 for no parent.
  ParentPopup->AddRow("No Parent Category");
  ParentPopup->SetListIndex(0);
  UI::PopulateCategoryPopup(ParentPopup, false);
  if (!IsNew()) return;
  if (const int64_t last = App().LastParentCategoryID; last != -1) UI::SelectTag(*ParentPopup, last);
  // Comes after the last parent is selected, because a suggestion overrules it.
  if (!mInitialName.isEmpty()) SuggestName();
}

void CategoryWindow::RecordShown(RecordSet&) {
  mOldExpense = ExpenseRadio->Value();
}

void CategoryWindow::SuggestName() {
  ParentPopup->SetListIndex(0);
  // With "Food:Snacks", Snacks goes into the name field and Food is selected. If Food isn't in the
  // list, the whole text is entered, and its colon makes ValidateInput refuse it until it is
  // changed. A text of three or more parts leaves the name field as it was.
  const QStringList names = Split(mInitialName, ":");
  if (names.size() > 2) return;
  if (names.size() == 2) {
    // Rows read with their ampersands doubled.
    const int64_t parent = UI::GetPopupRowFromText(*ParentPopup, ReplaceAll(names[0], "&", "&&"));
    if (parent != -1) {
      NameField->SetText(names[1]);
      return ParentPopup->SetListIndex(parent);
    }
  }
  NameField->SetText(mInitialName);
}

void CategoryWindow::ParentPopup_Change() {
  // An existing category keeps its type when it is moved, as does a new one put at the top level.
  if (IsNew() && !Parent().IsNone())
    SetExpense(App()
                   .MainDatabase->SQLSelectSafe("SELECT Expense FROM Accounts WHERE ID = ?", {Parent()})
                   ->Field("Expense")
                   .Boolean());
}

Variant CategoryWindow::Parent() const {
  const int64_t row = ParentPopup->ListIndex();
  return row < 1 ? Variant() : ParentPopup->RowTag(row);
}

bool CategoryWindow::ValidateInput() {
  if (!IsNew() && ExpenseRadio->Value() != mOldExpense &&
      !AskYesNo("You have changed the category's type. Are you sure you want to continue?", ""))
    return false;

  const QString name = Trim(NameField->Text());
  if (name.isEmpty()) return Refuse(*NameField, "Please enter a name for the category.");
  if (name.contains(':'))
    return Refuse(*NameField,
                  "The category name cannot contain the ':' character. Please change it to something else.\n\nIf you "
                  "are trying to create a parent and child category combination, first select the parent category from "
                  "'Parent Category' box. If the parent category does not exist, you must first create it.");
  if (Equal(name, "Split") || Equal(name, "No Parent Category"))
    return Refuse(*NameField, "That category name cannot be used. Please change it to something else.");

  if (ParentPopup->ListIndex() == -1) ParentPopup->SetListIndex(0);
  const Variant parent = Parent();
  if (!IsNew() && !parent.IsNone()) {
    if (parent == ItemId())
      return Refuse(*ParentPopup,
                    "A category cannot be selected as its own parent category, please change the parent category to "
                    "something else.");
    // With Food above Food:Snacks, choosing Snacks as the parent of Food would close a loop. A new
    // category has no children yet, so it skips this.
    if (App().MainDatabase->IsChildOfCategory(ItemId(), parent.Integer()))
      return Refuse(*ParentPopup,
                    "A category cannot be selected as its own sub category, please change the parent category to "
                    "something else.");
  }
  // IS also matches a missing parent, where = would let two top-level categories share a name.
  // "Other" may stand below both Food and Car.
  if (IsTaken("UPPER(Name) = ? AND Type = 10 AND ParentCategoryID IS ?", {Upper(name), parent}))
    return Refuse(*NameField,
                  "The category name you have entered is already being used by another category. Please enter a "
                  "different category name.");
  return true;
}

void CategoryWindow::Complete(DatabaseRecord& category) const {
  // Type 10 is what tells the row from an account in the same table.
  if (IsNew()) category.Set("Type", Data::AccountType::Category);
}

void CategoryWindow::Recorded(int64_t id) {
  if (!IsNew()) return;
  // -1 stands for the top level, and PopulateFields then selects no parent for the next category.
  App().LastParentCategoryID = Parent().IsNone() ? -1 : Parent().Integer();
  App().LastAddedCategoryID = id;
}
