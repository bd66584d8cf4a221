/*
 * Checks the editors of accounts, payees and categories against the database they write to. A test
 * opens an editor on a record's ID, or on -1 for a new one, fills in fields, and saves through a
 * helper that answers the message it expects. The stored row is then read with plain SQL, so an
 * error in how the editor shows a value can't hide one in how it stores it. Answers must be queued
 * before the save, since messages come up while it runs. The category tests also set values in
 * App() that outlast the data file, and put them back to -1.
 */
#include "app/App.h"
#include "lists/AccountWindow.h"
#include "lists/CategoryWindow.h"
#include "lists/PayeeWindow.h"
#include "support/DataFile.h"
#include "support/Drive.h"

namespace {

// Columns and table become part of the SQL text, only the ID is bound. Null is spelled out as
// NULL, so it differs from an empty text, and the values are joined by blanks, as in "-50 0 1
// NULL".
QString Stored(DataFile& file, const QString& columns, int64_t id, const QString& table = "Accounts") {
  const auto row = file->SQLSelectSafe("SELECT " + columns + " FROM " + table + " WHERE ID = ?", {id});
  QStringList values;
  for (int64_t i = 0; i < row->FieldCount(); ++i) values += row->FieldAt(i).IsNull() ? "NULL" : row->FieldAt(i).Text();
  return values.join(' ');
}

// Presses Save; the answer of the message that stands in the way, if one is expected.
QString Save(ItemWindow& window, const QString& answer = {}) {
  // Callers that expect several questions queue the earlier answers themselves, so this one goes
  // to the last, and its text is what is returned.
  if (!answer.isEmpty()) Drive::WhenMessage(answer);
  window.RecordButtonsContainer1->RecordButton->Push();
  return answer.isEmpty() ? QString() : Drive::LastMessage();
}

// Rows are matched by the text shown, and the first match is taken. Without one the test is marked
// as failed but runs on with the old choice.
void Choose(PopupMenu& popup, const QString& text) {
  for (int64_t row = 0; row < popup.ListCount(); ++row)
    if (popup.List(row) == text) return popup.SetListIndex(row);
  ADD_FAILURE() << "No row " << text.toStdString();
}

}  // namespace

TEST(AccountWindow, StoresAmountsByTheTypeAndShowsThemAgain) {
  const struct {
    const char* Type;
    const char* Balance;
    const char* Interest;
    const char* Stored;
    const char* Shown;
    const char* Caption;
  } cases[] = {
      {"Bank", "-50", "7", "-50 0 1 NULL", "-50.00 ", "Initial Balance:"},
      {"Credit Card", "500", "18.5", "-500 18.5 0 NULL", "500.00 18.5", "Initial Balance Owed:"},
      {"Cash", "", "", "0 0 1 NULL", "0.00 ", "Initial Balance:"},
      {"Loan", "1,000", "200", "-1200 200 0 NULL", "1000.00 200.00", "Loan Principal:"},
      {"Other Liability", "250", "7", "-250 0 0 NULL", "250.00 ", "Initial Balance Owed:"},
      {"Investment", "1234.5", "", "1234.5 0 0 NULL", "1234.50 ", "Initial Balance:"},
  };
  DataFile file;
  for (const auto& one : cases) {
    SCOPED_TRACE(one.Type);
    const auto added = Make<AccountWindow>(-1);
    EXPECT_EQ(added->Height(), 353);
    added->NameField->SetText(one.Type);
    Choose(*added->TypePopup, one.Type);
    added->InitialBalanceField->SetText(one.Balance);
    added->InterestField->SetText(one.Interest);
    Save(*added);
    ASSERT_TRUE(added->IsClosed());
    // This has to be read before anything else is inserted, as it gives the ID of the latest row
    // only.
    const int64_t id = file->LastRowID();
    EXPECT_EQ(Stored(file, "InitialBalance, Interest, IncludeInCashFlow, Closed", id), one.Stored);

    const auto edited = Make<AccountWindow>(id);
    EXPECT_EQ(edited->InitialBalanceField->Text() + ' ' + edited->InterestField->Text(), one.Shown);
    EXPECT_EQ(edited->InitialBalanceLabel->Text(), one.Caption);
    // The window is 34 higher when the interest field is visible.
    EXPECT_EQ(edited->Height(), edited->InterestField->Visible() ? 387 : 353);
    Save(*edited);
    // Saving again without a change must keep the first two values. For the loan, adding the 200
    // once more to the stored debt would give -1400.
    EXPECT_EQ(Stored(file, "InitialBalance, Interest", id), QString(one.Stored).section(' ', 0, 1));
  }
}

TEST(AccountWindow, AsksBeforeItChangesWhatMoneyDependsOn) {
  DataFile file;
  const auto window = Make<AccountWindow>(file.Savings);
  window->Show();
  Choose(*window->TypePopup, "Credit Card");
  window->InitialBalanceField->SetText("501");
  window->AccountClosedCheck->SetValue(true);
  // Three things have changed, and each is asked about in turn: type, balance, closed status. Here
  // the first is accepted and the second declined.
  Drive::WhenMessage("Yes");
  EXPECT_EQ(Save(*window, "No"), "You have changed the account's initial balance. Are you sure you want to continue?");
  EXPECT_FALSE(window->IsClosed());
  // One No stops the whole save, so the type that was already agreed to isn't stored either.
  EXPECT_EQ(Stored(file, "Type, InitialBalance", file.Savings), "0 5000");
  Drive::WhenMessage("Yes");
  Drive::WhenMessage("Yes");
  EXPECT_EQ(Save(*window, "Yes"), "You have changed the account's closed status. Are you sure you want to continue?");
  EXPECT_EQ(Stored(file, "Type, InitialBalance, Closed", file.Savings), "1 -501 1");  // 501 are owed now
}

// The 1200 owed include charges of 200, which only the loan shows apart. Other types show the full
// 1200.00, and each type gets back its own interest when it is chosen again: 200.00 for the loan,
// 18.5 for the card.
TEST(AccountWindow, ALoansChargesOutlastAnotherType) {
  DataFile file;
  file->SQLExecuteSafe("UPDATE Accounts SET Type = 3, InitialBalance = -1200, Interest = 200 WHERE ID = ?",
                       {file.Savings});
  const auto window = Make<AccountWindow>(file.Savings);
  const auto shown = [&](const char* type) {
    Choose(*window->TypePopup, type);
    return window->InitialBalanceField->Text() + ' ' + window->InterestField->Text();
  };
  EXPECT_EQ(shown("Loan"), "1000.00 200.00");
  EXPECT_EQ(shown("Credit Card"), "1200.00 ");
  window->InterestField->SetText("18.5");
  EXPECT_EQ(shown("Loan"), "1000.00 200.00");
  EXPECT_EQ(shown("Other Liability"), "1200.00 ");
  EXPECT_EQ(shown("Credit Card"), "1200.00 18.5");
  // The field went from 1000.00 to 1200.00, but the debt is still -1200, so the type is the only
  // thing asked about.
  EXPECT_EQ(Save(*window, "Yes"), "You have changed the account's type. Are you sure you want to continue?");
  EXPECT_EQ(Stored(file, "Type, InitialBalance, Interest", file.Savings), "1 -1200 18.5");
}

TEST(AccountWindow, ReturnFinishesTheTypedAmount) {
  DataFile file;
  const auto window = Make<AccountWindow>(-1);
  window->Show();
  window->NameField->SetText("Piggy bank");
  window->InitialBalanceField->SetFocus();
  // Return comes while the caret is still in the field, so the amount has to be taken over and
  // rounded to 12.35 without the focus having moved.
  Drive::Type("12.345");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(Stored(file, "InitialBalance", file->LastRowID()), "12.35");
}

TEST(AccountWindow, RenamingChangesNoMoney) {
  DataFile file;
  // With no decimals, 1234.56 is shown as 1235. Saving must not write that rounded text back when
  // only the name was changed.
  file->BaseDecimalPlaces = 0;
  file->SQLExecuteSafe("UPDATE Currencies SET Decimals = 0");
  file->SQLExecuteSafe("UPDATE Accounts SET InitialBalance = 1234.56 WHERE ID = ?", {file.Savings});
  const auto window = Make<AccountWindow>(file.Savings);
  EXPECT_EQ(window->InitialBalanceField->Text(), "1235");
  window->NameField->SetText("Nest egg");
  Save(*window);
  EXPECT_EQ(Stored(file, "Name, InitialBalance", file.Savings), "Nest egg 1234.56");

  file->SQLExecuteSafe("UPDATE Accounts SET InitialBalance = -99.5 WHERE ID = ?", {file.Visa});
  const auto card = Make<AccountWindow>(file.Visa);
  // The same holds when another number is edited: the card's -99.5 keeps its half while the
  // interest is stored.
  card->InterestField->SetText("12.5");
  Save(*card);
  EXPECT_EQ(Stored(file, "InitialBalance, Interest", file.Visa), "-99.5 12.5");
}

TEST(AccountWindow, RefusesNames) {
  const QString reserved = "That account name cannot be used. Please change it to something else.";
  const QString taken =
      "The account name and number you have entered are already being used by another account. Please enter a "
      "different account name and number.";
  DataFile file;
  const auto window = Make<AccountWindow>(-1);
  window->Show();
  EXPECT_EQ(Save(*window, "OK"), "Please enter a name for the account.");
  // Blanks at the ends and the case of letters are ignored, both for reserved names and for those
  // in use.
  window->NameField->SetText("split ");
  EXPECT_EQ(Save(*window, "OK"), reserved);
  window->NameField->SetText(" checking");
  window->NumberField->SetText("1234 ");
  EXPECT_EQ(Save(*window, "OK"), taken);
  // The name and number are still taken at this point, yet the amount is complained about, so it
  // is checked before them.
  window->InitialBalanceField->SetText("12 apples");
  EXPECT_EQ(Save(*window, "OK"), "Please enter the amount as a number.");
  EXPECT_TRUE(window->InitialBalanceField->HasFocus());
  window->InitialBalanceField->SetText("");
  window->NumberField->SetText("5678");
  Save(*window);
  EXPECT_TRUE(window->IsClosed());

  // An account doesn't collide with itself, so changing only the case of its name is allowed.
  const auto itself = Make<AccountWindow>(file.Checking);
  itself->NameField->SetText("CHECKING");
  Save(*itself);
  EXPECT_EQ(itself->ButtonResult, ButtonResultWindow::Saved);
}

TEST(PayeeWindow, KeepsWhatItDoesNotShow) {
  DataFile file;
  // The address is stored with a carriage return, shown with a line feed and must be saved with
  // the carriage return again. The blanks around the password have to survive as well.
  file->SQLExecuteSafe(
      "UPDATE Payees SET Phone = '555', Password = ' x ', Address = 'A' || char(13) || 'B' WHERE ID = ?",
      {file.Mueller});
  const auto window = Make<PayeeWindow>(file.Mueller);
  window->Show();
  EXPECT_EQ(window->AddressField->Text(), "A\nB");
  window->NameField->SetText("GREEN grocer ");
  EXPECT_EQ(Save(*window, "OK"),
            "The payee name you have entered is already being used by another payee. Please enter a different payee "
            "name.");
  window->NameField->SetText("MÜLLER");
  Save(*window);
  EXPECT_EQ(Stored(file, "Name, Phone, Password, Address", file.Mueller, "Payees"), "MÜLLER 555  x  A\rB");
}

TEST(CategoryWindow, StartsFromTheSuggestedName) {
  DataFile file;
  const int64_t pets = file.Add("Accounts", {{"Name", "Cats & Dogs"}, {"Type", 10}, {"Expense", false}});
  // Text before a single colon is looked up as the parent, ignoring case, and the category takes
  // over whether the parent is an expense. If there is no such parent, the whole text stays as the
  // name; with two colons the name is left empty. The popup doubles an ampersand, the name field
  // doesn't.
  const struct {
    const char* Suggested;
    const char* Name;
    const char* Parent;
    bool Expense;
  } cases[] = {
      {"", "", "Cats && Dogs", false},  // that of the category added last
      {"Snacks", "Snacks", "No Parent Category", false},
      {"food:Snacks", "Snacks", "Food", true},
      {"Cats & Dogs:Vet", "Vet", "Cats && Dogs", false},
      {"Travel:Hotel", "Travel:Hotel", "No Parent Category", false},
      {"Food:", "", "Food", true},
      {"a:b:c", "", "No Parent Category", false},
  };
  // The last parent is used only when nothing is suggested: Snacks gets no parent although this is
  // set.
  App().LastParentCategoryID = pets;
  for (const auto& one : cases) {
    SCOPED_TRACE(one.Suggested);
    const auto window = Make<CategoryWindow>(-1, one.Suggested);
    EXPECT_EQ(window->NameField->Text(), one.Name);
    EXPECT_EQ(window->ParentPopup->Text(), one.Parent);
    EXPECT_EQ(window->ExpenseRadio->Value(), one.Expense);
  }
  App().LastParentCategoryID = -1;
}

TEST(CategoryWindow, KeepsNamesAndParentsSound) {
  DataFile file;
  // An ID of -1 tries the name on a new category. The last two rows edit Food itself, which may go
  // neither below itself nor below its own child, as that would close a circle.
  const struct {
    int64_t Id;
    const char* Name;
    const char* Parent;
    const char* Message;
  } refused[] = {
      {-1, "  ", "Food", "Please enter a name"},
      {-1, "Food:Snacks", "Food", "The category name cannot contain"},
      {-1, " SPLIT", "Food", "That category name cannot be used."},
      {-1, "no parent category", "Food", "That category name cannot be used."},
      {-1, "groceries", "Food", "The category name you have entered is already"},
      {-1, "FOOD", "No Parent Category", "The category name you have entered is already"},
      {file.Food, "Food", "Food", "A category cannot be selected as its own parent"},
      {file.Food, "Food", "Food:Groceries", "A category cannot be selected as its own sub"},
  };
  for (const auto& one : refused) {
    SCOPED_TRACE(one.Name);
    const auto window = Make<CategoryWindow>(one.Id);
    window->NameField->SetText(one.Name);
    Choose(*window->ParentPopup, one.Parent);
    EXPECT_TRUE(Save(*window, "OK").startsWith(one.Message)) << Drive::LastMessage();
    EXPECT_FALSE(window->IsClosed());
  }

  const auto added = Make<CategoryWindow>(-1);
  // Names need to be unique only under the same parent, so Groceries may exist below Salary as
  // well as below Food.
  added->NameField->SetText("Groceries");
  Choose(*added->ParentPopup, "Salary");
  added->TaxCheck->SetValue(true);
  Save(*added);
  const int64_t id = App().LastAddedCategoryID;
  EXPECT_EQ(Stored(file, "Type, Expense, TaxRelated", id), "10 0 1");
  EXPECT_EQ(file->GenerateCategoryName(id), "Salary:Groceries");
  EXPECT_EQ(App().LastParentCategoryID, file.Salary);
  App().LastParentCategoryID = -1;

  const auto edited = Make<CategoryWindow>(id);
  edited->ExpenseRadio->SetValue(true);
  // Declining keeps the stored 0, but the editor stays open with the expense still chosen, so the
  // next save asks again and stores it.
  EXPECT_EQ(Save(*edited, "No"), "You have changed the category's type. Are you sure you want to continue?");
  EXPECT_EQ(Stored(file, "Expense", id), "0");
  Choose(*edited->ParentPopup, "No Parent Category");
  Save(*edited, "Yes");
  EXPECT_EQ(Stored(file, "ParentCategoryID, Expense", id), "NULL 1");
}
