/*
 * Drives the windows that list payees, accounts and categories through adding, editing and
 * deleting, and checks what is left in the list and in the file. Helpers turn the list into one
 * line of text, select rows by name, and run a deletion up to its last message. In these windows
 * the button named CancelButton deletes the selected rows. A list does not notice rows written
 * straight to the file, so PopulateItemList has to be called after them. Questions are answered
 * from a queue that must be filled before the button is pushed.
 */
#include "lists/AccountWindow.h"
#include "lists/AccountsWindow.h"
#include "lists/CategoriesWindow.h"
#include "lists/CategoryWindow.h"
#include "lists/PayeeWindow.h"
#include "lists/PayeesWindow.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "support/Errors.h"

#include <QElapsedTimer>

namespace {

// A star behind the name marks a selected row, so one comparison covers content, order and
// selection.
QString Rows(const ItemListWindow& window) {
  QStringList rows;
  for (int64_t row = 0; row < window.ItemList->ListCount(); ++row)
    rows += window.ItemList->Cell(row, 0) + (window.ItemList->Selected(row) ? "*" : "");
  return rows.join(", ");
}

// Every row is set, not only the named ones, so an earlier selection can't slip into a deletion.
void Select(const ItemListWindow& window, const QStringList& names) {
  for (int64_t row = 0; row < window.ItemList->ListCount(); ++row)
    window.ItemList->SetSelected(row, names.contains(window.ItemList->Cell(row, 0)));
}

// What the user is told when he deletes the rows and says yes.
QString Delete(const ItemListWindow& window, const QStringList& names) {
  Select(window, names);
  Drive::WhenMessage("Yes");
  Drive::WhenMessage("OK");
  window.ButtonsContainer->CancelButton->Push();
  return Drive::LastMessage();
}

}  // namespace

TEST(ListWindows, AddEditAndDelete) {
  DataFile file;
  Errors errors;
  const auto window = Make<PayeesWindow>();
  window->Show();
  EXPECT_EQ(Rows(*window), "Acme Works, Green Grocer, Müller");
  Drive::WhenMessage("OK");
  // The click lands below the three rows, so it hits no item and no editor opens.
  Drive::DoubleClick(window->ItemList, 100, 300);
  EXPECT_EQ(Drive::LastMessage(), "Please select the item you want to edit from the list.");

  Drive::WhenModal<PayeeWindow>([](PayeeWindow& payee) {
    EXPECT_EQ(payee.Title(), "Add Payee");
    Drive::Type("  Corner Shop ");
    Drive::Press(Qt::Key_Return);
  });
  Drive::Click(window->ButtonsContainer->RecordButton);
  EXPECT_EQ(Rows(*window), "Acme Works, Corner Shop*, Green Grocer, Müller");

  Drive::WhenModal<PayeeWindow>([](PayeeWindow& payee) {
    EXPECT_EQ(payee.Title(), "Edit Payee");
    payee.NameField->SetText("Zoo Shop");
    payee.RecordButtonsContainer1->RecordButton->Push();
  });
  // One and a half row heights down is the middle of the second row, Corner Shop. Its new name
  // moves it to the end, and the selection has to follow.
  Drive::DoubleClick(window->ItemList, 50, window->ItemList->RowHeight() * 3 / 2);
  EXPECT_EQ(Rows(*window), "Acme Works, Green Grocer, Müller, Zoo Shop*");

  Drive::WhenModal<PayeeWindow>([](PayeeWindow& payee) {
    payee.NameField->SetText("Nobody");
    // Closing the editor without saving must drop the name entered above.
    Drive::CloseByUser(payee);
  });
  Drive::Click(window->ButtonsContainer->AddMoreButton);
  EXPECT_EQ(Rows(*window), "Acme Works, Green Grocer, Müller, Zoo Shop*");

  Select(*window, {"Green Grocer", "Zoo Shop"});
  Drive::WhenMessage("No");
  Drive::Click(window->ButtonsContainer->CancelButton);
  EXPECT_EQ(Drive::LastMessage(),
            "1 transaction(s) would lose their payee, and only reports on all payees would count them. Are you sure "
            "you want to delete the selected item(s)?");
  EXPECT_EQ(window->ItemList->ListCount(), 4);
  Drive::WhenMessage("Yes");
  Drive::Click(window->ButtonsContainer->CancelButton);
  EXPECT_EQ(errors.Take(), "");
  // Müller has moved up to where the first deleted row stood, and is selected in its place.
  EXPECT_EQ(Rows(*window), "Acme Works, Müller*");
  file.SaveAndReopen();
  EXPECT_EQ(file->GetPayeeID("Zoo Shop"), -1);
  window->Close();
}

TEST(ListWindows, RefuseWhatIsInUseOrLast) {
  DataFile file;
  const auto accounts = Make<AccountsWindow>();
  const QString all = Rows(*accounts);
  EXPECT_EQ(Delete(*accounts, {"Savings"}),
            "The account 'Savings' is in use and cannot be deleted.\n\nTo delete the account, you must first delete "
            "the account's transactions, and remove any references to the account in your reminders.");
  EXPECT_TRUE(Delete(*accounts, {"Visa"}).startsWith("The account 'Visa' is in use"));  // by its own entries only
  EXPECT_EQ(Rows(*accounts), all);
  // A budget alone is enough to keep an account, and it gets a message of its own.
  const int64_t box = file.Add("Accounts", {{"Name", "Box"}, {"Type", 2}});
  file.Add("BudgetItems", {{"CategoryID", box}});
  accounts->PopulateItemList();
  EXPECT_TRUE(Delete(*accounts, {"Box"}).endsWith("you must first remove it from your budgets."));

  // The run ends at the first that has to stay; those before it are gone.
  const auto categories = Make<CategoriesWindow>();
  file.Add("Accounts", {{"Name", "Books"}, {"Type", 10}});
  const int64_t hobby = file.Add("Accounts", {{"Name", "Hobby"}, {"Type", 10}});
  file.Add("Accounts", {{"Name", "Garden"}, {"Type", 10}, {"ParentCategoryID", hobby}});
  categories->PopulateItemList();
  // Rows go in list order. Books has no ties and is deleted, then Hobby stops the run because
  // Garden still exists, so Garden stays although it was selected too.
  EXPECT_EQ(Delete(*categories, {"Books", "Hobby", "Hobby:Garden"}),
            "The category 'Hobby' is a parent of another category and cannot be deleted. Before deleting this "
            "category, you must first delete its child categories.");
  EXPECT_EQ(Rows(*categories), "Food, Food:Dining Out, Food:Groceries, Hobby, Hobby:Garden, Salary");

  // With the entries gone, being in use can't be the reason any more; only the rule that one
  // account and one category must remain is left.
  file->SQLExecuteSafe("DELETE FROM Transactions");
  file->SQLExecuteSafe("DELETE FROM Splits");
  file->SQLExecuteSafe("DELETE FROM Accounts WHERE ID NOT IN (?, ?)", {file.Checking, file.Salary});
  accounts->PopulateItemList();
  categories->PopulateItemList();
  EXPECT_EQ(Delete(*accounts, {"Checking"}),
            "The account 'Checking' cannot be deleted because it is the only account left.");
  EXPECT_EQ(Delete(*categories, {"Salary"}),
            "The category 'Salary' cannot be deleted because it is the only category left.");
  EXPECT_EQ(Rows(*accounts) + Rows(*categories), "CheckingSalary");
}

TEST(ListWindows, AFailedWriteLeavesFileAndListAsTheyWere) {
  DataFile file;
  Errors errors;
  const auto window = Make<PayeesWindow>();
  // Müller is the last of the three, so the deletions of the other two have already run when the
  // trigger aborts and must be undone with it.
  file->SQLExecuteSafe(
      "CREATE TEMP TRIGGER Full BEFORE DELETE ON Payees WHEN OLD.Name = 'Müller' BEGIN SELECT RAISE(ABORT, 'full'); "
      "END");
  Select(*window, {"Acme Works", "Green Grocer", "Müller"});
  Drive::WhenMessage("Yes");
  window->ButtonsContainer->CancelButton->Push();
  EXPECT_EQ(errors.Messages.size(), 1);
  EXPECT_EQ(Rows(*window), "Acme Works*, Green Grocer*, Müller*");
  EXPECT_EQ(file->GetPayeeID("Acme Works"), file.Employer);

  // The editor stays open with what was entered, and can save when the cause is gone.
  file->SQLExecuteSafe("CREATE TEMP TRIGGER Full2 BEFORE UPDATE ON Accounts BEGIN SELECT RAISE(ABORT, 'full'); END");
  const auto category = Make<CategoryWindow>(file.Groceries);
  category->ParentPopup->SetListIndex(0);
  category->Show();
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(errors.Messages.size(), 2);
  EXPECT_TRUE(category->IsShown());
  EXPECT_EQ(file->GenerateCategoryName(file.Groceries), "Food:Groceries");
  // Nothing is entered again after the cause is removed: the same window still holds the new
  // choice of no parent.
  file->SQLExecuteSafe("DROP TRIGGER Full2");
  Drive::Click(category->RecordButtonsContainer1->RecordButton);
  EXPECT_TRUE(category->IsClosed());
  EXPECT_EQ(category->ButtonResult, ButtonResultWindow::Saved);
  EXPECT_EQ(file->GenerateCategoryName(file.Groceries), "Groceries");
}

TEST(ListWindows, ManyPayeesGoAtOnce) {
  DataFile file;
  {
    // One change around all 500 inserts keeps the setup short, and the block ends it before the
    // window deletes anything.
    Data::Change change(*file);
    for (int i = 0; i < 500; ++i) file->AddPayeeToDB("Payee " + QString::number(i));
    change.Commit();
  }
  const auto window = Make<PayeesWindow>();
  for (int64_t row = 0; row < window->ItemList->ListCount(); ++row) window->ItemList->SetSelected(row, true);
  Drive::WhenMessage("Yes");
  QElapsedTimer timer;
  timer.start();
  window->ButtonsContainer->CancelButton->Push();
  // Only the deletion is timed, and all rows must go within three seconds, the payees that
  // DataFile brings along included.
  EXPECT_LT(timer.elapsed(), 3000);
  EXPECT_EQ(Rows(*window), "");
}

TEST(ListWindows, RememberTheirPlace) {
  DataFile file;
  // The place is kept in a static preference that outlasts the test, so a copy is taken here and
  // put back at the end.
  const auto before = Preferences::AccountsWindow;
  auto window = Make<AccountsWindow>();
  EXPECT_EQ(window->Width(), 400);
  window->Show();
  window->SetBounds({60, 70, 500, 450});
  window->Close();
  window = Make<AccountsWindow>();
  EXPECT_EQ(window->Bounds(), (Place{60, 70, 500, 450}));
  // The list grows with the restored window and leaves 40 of its 500 free.
  EXPECT_EQ(window->ItemList->Width(), 460);
  Preferences::AccountsWindow = before;
}
