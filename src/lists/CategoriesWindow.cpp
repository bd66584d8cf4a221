/*
 * Shows the Accounts rows of Type 10, which are the categories, and deletes those that nothing
 * holds. ReadItems replaces each stored name by the full one, and DeleteItem returns the first
 * reason against a deletion, or an empty string after it.
 */
#include "lists/CategoriesWindow.h"

#include "app/App.h"
#include "data/Deletes.h"
#include "data/Names.h"
#include "lists/CategoryWindow.h"

CategoriesWindow::CategoriesWindow()
    : ItemListWindow("Categories", Editor<CategoryWindow>, Preferences::CategoriesWindow) {}

void CategoriesWindow::CreateControls() {
  // The base creates ItemList, so it has to run before the list is set up.
  ItemListWindow::CreateControls();
  ItemList->SetHeight(322);
  ItemList->SetSelectionType(ListBox::SelectSeveral);
}

std::vector<ItemListWindow::Item> CategoriesWindow::ReadItems() {
  std::vector<Item> categories = SelectItems("SELECT ID, Name FROM Accounts WHERE Type = 10");
  Data::Names names(*App().MainDatabase);
  // The table stores only a category's own name: "Groceries" below "Food" becomes
  // "Food:Groceries".
  for (Item& category : categories) category.Name = names.GenerateCategoryName(category.ID);
  return categories;
}

QString CategoriesWindow::DeleteItem(int64_t id, const QString& name) {
  Data::Database& database = *App().MainDatabase;
  if (Data::CheckCategoryInUse(database, id))
    return "The category '" + name + "' is in use and cannot be deleted.\n\nTo delete the category, you must first " +
           (Data::CheckOnlyBudgeted(database, id) ? "remove it from your budgets."
                                                  : "delete the category's subcategories, and remove any references to "
                                                    "the category in your transactions and reminders.");
  if (Data::CheckCategoryParent(database, id))
    return "The category '" + name +
           "' is a parent of another category and cannot be deleted. Before deleting this category, you must first "
           "delete its child categories.";
  if (Data::CheckLastCategory(database))
    return "The category '" + name + "' cannot be deleted because it is the only category left.";
  // Reached only when all three checks have let the category go.
  Data::DeleteCategoryFromDB(database, id);
  return {};
}
