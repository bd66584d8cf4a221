/*
 * Edits a budget: its name, its notes, the allowance for other expenses and a list with a monthly
 * amount for each category. The fields given to Bind belong to the record in Budgets, while the
 * amounts live in BudgetItems and are handled here. PopulateFields puts them in the list, the
 * list's events and EditAmount change the texts, and Recorded writes back the rows whose text
 * differs from the one kept in the cell's tag. Until Recorded runs, editing an amount changes
 * nothing but the list.
 */
#include "budgets/BudgetWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "controls/CustomAmountField.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "prefs/Preferences.h"
#include "ui/Format.h"
#include "ui/OpenItemWindow.h"
#include "ui/Popups.h"

namespace {

// Of the list. A row has the identifier of its stored amount as tag, or -1.
constexpr int64_t CategoryColumn = 0;  // tagged with the category's identifier
constexpr int64_t AmountColumn = 1;    // tagged with the text that stands for the stored amount

}  // namespace

// Noted now, because Event_Close asks after the save, when ItemId() stands for the recorded
// budget.
BudgetWindow::BudgetWindow(int64_t itemId) : ItemWindow("Budgets", itemId), mIsAdded(itemId == -1) {}

void BudgetWindow::Layout() {
  SetTitle("Budget");
  SetSize(425, 600);
  SetPlacement(CentredOnParent);
}

void BudgetWindow::CreateControls() {
  const Lock bottomLeft = Lock::Left | Lock::Bottom;
  AddLabel("Budget Name", {20, 17, 121, 20});
  NameField = Bind("Name", Add<TextField>({153, 17, 252, 22}));
  Add<ColonLabel>("Monthly Budget Amounts", {20, 69, 212, 20});
  AddCategoryButton = Add<PushButton>("Add Category...", {296, 66, 108, 22});
  AddCategoryButton->SetTextFont("SmallSystem");
  BudgetList = Add<CustomListBox>({20, 96, 384, 260}, Lock::Left | Lock::Top | Lock::Bottom);
  AddLabel("Unbudgeted Expenses", {20, 375, 240, 20}, bottomLeft);
  UnbudgetedExpensesField = Add<CustomAmountField>({272, 375, 132, 22}, bottomLeft);
  UnbudgetedExpensesField->SetAlignment(TextField::AlignRight);
  Add<ColonLabel>("Notes", {20, 402, 240, 20}, bottomLeft);
  NotesField = Bind("Notes", Add<TextArea>({20, 422, 384, 106}, bottomLeft));
  AddButtons("Adding Budgets.html", {20, 553, 34, 21}, {60, 550, 350, 32});
  RecordButtonsContainer1->SetLocks(bottomLeft);

  BudgetList->SetHasHeading(true);
  BudgetList->SetColumnCount(3);
  BudgetList->SetColumnWidths("65%,25%,10%");
  BudgetList->SetHeading(CategoryColumn, "Category");
  BudgetList->SetHeading(AmountColumn, "Amount");
  BudgetList->SetHeaderType(-1, ListBox::PlainHeader);
  for (const int64_t column : {CategoryColumn, AmountColumn})
    BudgetList->SetColumnAlignment(column, ListBox::AlignRight);
  BudgetList->IgnoreLostFocus = true;
  BudgetList->SetIsActive(true);

  // A click in any column edits the amount of that row.
  BudgetList->CellClick = [this](int64_t row, int64_t, int64_t, int64_t) {
    EditAmount(row);
    return false;
  };
  BudgetList->KeyDown = [this](const QString& key) {
    if (!key[0].isDigit() || BudgetList->ListIndex() < 0) return false;
    EditAmount(BudgetList->ListIndex());
    // EditAmount has selected the old amount, so the digit replaces it: 5 typed on 120.00 leaves
    // 5.
    BudgetList->CellEditor()->SetSelectedText(key);
    return true;
  };
  // Formats the typed number just as AddCategory formats the stored one, so typing the same amount
  // again gives the same text and Recorded sees no change.
  BudgetList->CellAction = [this](int64_t row, int64_t column) {
    if (column == AmountColumn)
      BudgetList->SetCell(row, column,
                          UI::FormatAmount(ToNumber(BudgetList->Cell(row, column), App().BaseDecimalPlaces())));
  };
  AddCategoryButton->Action = [this] { AddCategoryButton_Action(); };
  UI::TakeMoney(*UnbudgetedExpensesField, [] { return App().BaseDecimalPlaces(); });
  Bind(
      "UnbudgetedExpenses",
      [this](const auto& stored) { UnbudgetedExpensesField->SetText(UI::FormatAmount(stored.Money())); },
      [this] { return UnbudgetedExpensesField->Amount(); });
}

void BudgetWindow::PopulateFields() {
  UnbudgetedExpensesField->SetText(UI::FormatAmount(0));

  // Of two amounts for one category the later counts.
  std::map<int64_t, std::pair<int64_t, Currency>> items;
  App().MainDatabase->ForEachSafe("SELECT CategoryID, ID, Amount FROM BudgetItems WHERE BudgetID = ? ORDER BY ID",
                                  {ItemId()}, [&](const Row& item) {
                                    items[item.Integer(0)] = {item.Integer(1), item.Money(2)};
                                  });
  UI::Choices categories;
  UI::PopulateCategoryPopup(nullptr, true, &categories);
  // Each category gets a row, with or without an amount. A stored amount whose category isn't
  // among the choices gets none, so Recorded leaves it as it is.
  for (const auto& [name, category] : categories) {
    const auto item = items.find(category);
    if (item == items.end())
      AddCategory(BudgetList->ListCount(), category, name);
    else
      AddCategory(BudgetList->ListCount(), category, name, item->second.first, item->second.second);
  }
}

void BudgetWindow::AddCategory(int64_t row, int64_t category, const QString& name, int64_t item, Currency amount) {
  const QString text = UI::FormatAmount(amount);
  BudgetList->InsertRow(row, name);
  BudgetList->SetRowTag(row, item);
  BudgetList->SetCellTag(row, CategoryColumn, category);
  // The text goes into the cell and its tag; they differ once the user has changed the amount.
  BudgetList->SetCell(row, AmountColumn, text);
  BudgetList->SetCellTag(row, AmountColumn, text);
}

void BudgetWindow::Event_Open() {
  ItemWindow::Event_Open();
  Preferences::BudgetWindow.ApplyTo(*this);
}

void BudgetWindow::Event_Close() {
  Preferences::BudgetWindow.KeepFrom(*this);
  // A newly saved budget becomes the current one, which the budget page then shows; after Cancel
  // or an edit the choice stays.
  if (mIsAdded && ButtonResult == Saved) App().MainDatabase->CurrentBudgetId = ItemId();
}

void BudgetWindow::EditAmount(int64_t row) {
  BudgetList->EditCell(row, AmountColumn);
  TextField& editor = *BudgetList->CellEditor();
  // Takes out what the mask has no place for: with a comma as separator, "1,234.50" becomes
  // "1234.50". Selecting the text at the end lets typing replace it.
  editor.SetText(ReplaceAll(ReplaceAll(editor.Text(), UI::GetThousandsSeparator(), ""), "-", ""));
  editor.SetMask("9999999999.9999");
  editor.SelectAll();
}

void BudgetWindow::AddCategoryButton_Action() {
  int64_t result;
  do {
    result = UI::OpenItemWindow(UI::Item::Category);
    // Categories saved in earlier rounds keep their rows.
    if (result == Cancelled) break;
    const int64_t category = App().LastAddedCategoryID;
    // Each new category goes on top, so the latest is in row 0 and gets selected. As long as its
    // amount isn't changed, Recorded skips the row and stores nothing for it.
    AddCategory(0, category, App().MainDatabase->GenerateCategoryName(category));
    BudgetList->SetListIndex(0);
  } while (result == SavedAddMore);
  BudgetList->SetFocus();
}

bool BudgetWindow::ValidateInput() {
  const QString name = Trim(NameField->Text());
  if (name.isEmpty()) return Refuse(*NameField, "Please enter a name for the budget.");
  // Compared in capitals and without outer spaces, so " home" collides with "Home".
  if (IsTaken("UPPER(Name) = ?", {Upper(name)}))
    return Refuse(*NameField,
                  "The budget name you have entered is already being used by another budget. Please enter a different "
                  "budget name.");
  // An empty field passes; a text that gives no number is refused.
  if (!UnbudgetedExpensesField->Value() && !Trim(UnbudgetedExpensesField->Text()).isEmpty())
    return Refuse(*UnbudgetedExpensesField, "Please enter the amount as a number.");
  return true;
}

// An amount whose text nobody changed stays as it is: it can be finer than the text.
void BudgetWindow::Recorded(int64_t id) {
  Data::Database& database = *App().MainDatabase;
  for (int64_t row = 0; row < BudgetList->ListCount(); ++row) {
    const QString text = BudgetList->Cell(row, AmountColumn);
    if (text == BudgetList->CellTag(row, AmountColumn).Text()) continue;
    const Currency amount = ToNumber(text);
    const int64_t item = BudgetList->RowTag(row).Integer();
    // For a changed text, an amount above 0 adds an item or updates the one there, and 0 deletes a
    // stored item. With nothing stored, 0 does nothing, so no zero amounts get into BudgetItems
    // from here.
    if (item == -1 && amount > 0) {
      DatabaseRecord added;
      // The identifier comes as a parameter, since a new budget has none until it is recorded.
      added.Set("BudgetID", id);
      added.Set("CategoryID", BudgetList->CellTag(row, CategoryColumn));
      added.Set("Amount", amount);
      database.InsertRecordSafe("BudgetItems", added);
    } else if (amount > 0) {
      database.SQLExecuteSafe("UPDATE BudgetItems SET Amount = ? WHERE ID = ?", {amount, item});
    } else if (item != -1) {
      database.SQLExecuteSafe("DELETE FROM BudgetItems WHERE ID = ?", {item});
    }
  }
}
