/*
 * Drives an item editor for the Reminders table, first on a stored row and then through the list
 * window that opens it. Editor ties its fields to columns in CreateControls, and the tests push
 * the window's own buttons, so that storing runs through ItemWindow. Stored reads the result back
 * as whole rows, which also shows changes to columns that have no field.
 */
#include "ui/ItemWindow.h"

#include "app/App.h"
#include "controls/CustomAmountField.h"
#include "controls/CustomDateControl.h"
#include "controls/SafePopupMenu.h"
#include "framework/CheckBox.h"
#include "framework/TextArea.h"
#include "framework/TextField.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "ui/ItemListWindow.h"
#include "ui/Popups.h"

namespace {

// One field of each kind, and lines of its own.
class Editor : public ItemWindow {
 public:
  explicit Editor(int64_t itemId) : ItemWindow("Reminders", itemId) {}

  TextField* DescriptionField = nullptr;
  CustomAmountField* DebitField = nullptr;
  CustomAmountField* CreditField = nullptr;
  SafePopupMenu* AccountPopup = nullptr;

 protected:
  void Layout() override {
    SetTitle("Reminder");
    SetSize(420, 350);
  }
  void CreateControls() override {
    DescriptionField = Bind("Description", Add<TextField>({10, 10, 100, 22}));
    Bind("ReminderDate", Add<CustomDateControl>({10, 40, 100, 22}));
    Bind("AutoRecord", Add<CheckBox>("Record", {10, 70, 100, 22}));
    AccountPopup = Bind("AccountID", Add<SafePopupMenu>({10, 100, 100, 22}));
    DebitField = Bind("Withdrawal", Add<CustomAmountField>({10, 130, 100, 22}));
    CreditField = Bind("Deposit", Add<CustomAmountField>({10, 160, 100, 22}));
    Bind("Memo", Add<TextArea>({10, 190, 100, 22}));
    AddButtons("Adding Reminders.html", {10, 300, 34, 21}, {50, 300, 350, 32});
  }
  void PopulateFields() override { UI::PopulateAccountPopup(AccountPopup, nullptr); }
  bool ValidateInput() override { return true; }
  void Recorded(int64_t id) override {
    // An edited reminder keeps the lines it has; only a new one gets a row here. That insert
    // follows the reminder's own, so the database's last inserted row is then the split, and the
    // list must select by the reminder's ID.
    if (!IsNew()) return;
    DatabaseRecord line;
    line.Set("ReminderID", id);
    App().MainDatabase->InsertRecordSafe("Splits", line);
  }
};

class List : public ItemListWindow {
 public:
  // The leading colons pick the class above; a bare Editor would find the base's member template
  // first.
  List() : ItemListWindow("Reminders", ItemListWindow::Editor<::Editor>, Bounds) {}

 protected:
  std::vector<Item> ReadItems() override { return SelectItems("SELECT ID, Description FROM Reminders"); }
  QString DeleteItem(int64_t, const QString&) override { return {}; }

 private:
  // Static, so that it exists before the base constructor receives it; an ordinary member would
  // not be constructed yet.
  static inline Preferences::WindowBounds Bounds;
};

// Whole rows, as the file has them.
QStringList Stored(DataFile& file) {
  QStringList rows;
  // quote() keeps a missing value apart from an empty one: NULL against ''.
  file->ForEachSafe(
      "SELECT printf('%s %s %s %s %s %s %s %s', quote(Description), quote(ReminderDate), quote(AutoRecord), "
      "quote(AccountID), "
      "quote(Withdrawal), quote(Deposit), quote(Memo), quote(Number)) FROM Reminders ORDER BY ID",
      {}, [&rows](const Row& row) { rows += row.Text(0); });
  return rows;
}

}  // namespace

TEST(ItemWindow, SavedUnchangedLeavesTheRecord) {
  DataFile file;
  const DataFile::Columns rent = {{"Description", "Rent"},      {"ReminderDate", Date(2016, 3, 1)},
                                  {"AutoRecord", true},         {"AccountID", file.Savings},
                                  {"Withdrawal", 1250.5},       {"Memo", "First line\nsecond"},
                                  {"Number", "without a field"}};
  const int64_t id = file.Add("Reminders", rent);
  const QStringList before = Stored(file);
  const auto editor = Make<Editor>(id);
  EXPECT_EQ(editor->Title(), "Edit Reminder");
  // Joining both texts also proves the other field empty: a deposit shown as 0.00 would give
  // "1250.500.00".
  EXPECT_EQ(editor->DebitField->Text() + editor->CreditField->Text(), "1250.50");
  EXPECT_EQ(editor->AccountPopup->Text(), "Savings");
  editor->RecordButtonsContainer1->RecordButton->Push();
  EXPECT_TRUE(editor->IsClosed());
  EXPECT_EQ(Stored(file), before);
}

TEST(ItemWindow, AddMoreOpensTheNextFromItsList) {
  DataFile file;
  const auto list = Make<List>();
  list->Show();
  // The handlers are set before the click that opens the editors. Add More stores and opens
  // another, so a third editor follows Insurance; it is closed unsaved, which leaves two rows.
  for (const char* name : {"Rent", "Insurance"}) {
    Drive::WhenModal<Editor>([name](Editor& editor) {
      EXPECT_EQ(editor.Title(), "Add Reminder");
      Drive::Type(name);
      editor.RecordButtonsContainer1->AddMoreButton->Push();
    });
  }
  Drive::WhenModal([](Window& editor) { Drive::CloseByUser(editor); });
  Drive::Click(list->ButtonsContainer->RecordButton);
  ASSERT_EQ(list->ItemList->ListCount(), 2);
  EXPECT_EQ(list->ItemList->Cell(list->ItemList->ListIndex(), 0), "Insurance")
      << "not the line that was stored after it";
  // Fields left alone store today at midnight, an unchecked 0, NULL for account and amounts, and
  // empty text for the memo.
  EXPECT_EQ(Stored(file)[0], "'Rent' '" + Date().SqlText() + " 00:00:00' 0 NULL NULL NULL '' NULL");
  list->Close();
}
