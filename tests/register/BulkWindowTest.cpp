/*
 * Drives the window that gives several selected rows the same payee or category. A plain list box
 * plays the register, with transaction ids as row tags, and the outcome is read back from the
 * records. Answers to messages and windows are arranged before the call or key that raises them,
 * since they are needed while that call is still running.
 */
#include "register/BulkWindow.h"

#include <gtest/gtest.h>

#include "controls/CustomListBox.h"
#include "support/Form.h"
#include "transactions/Entry.h"

using Entry::Read;

TEST(BulkWindow, GivesAllSelectedRowsOneValue) {
  DataFile file;
  // This name also begins with the word typed below, so "savings" has to find the account Savings
  // and not the longer name.
  file.Add("Accounts", {{"Name", "Savings Interest"}, {"Type", 10}});
  App().CurrentAccountID = file.Checking;
  const auto form = Make<Form>([](Form& window) { window.Add<CustomListBox>({10, 10, 300, 200}); });
  auto* list = form->The<CustomListBox>();
  list->SetSelectionType(ListBox::SelectSeveral);
  form->Show();

  Drive::WhenMessage("OK");
  UI::OpenSetBulkWindow(*list, UI::BulkField::Payee);
  EXPECT_EQ(Drive::LastMessage(), "Please select the item you want to edit from the list.");

  for (const int64_t id : {file.Pay, file.Shopping, file.Weekend}) {
    list->AddRow("Row");
    list->SetRowTag(list->LastIndex(), QString::number(id));
    // Pay is listed but not selected, so its category must still be Salary afterwards.
    list->SetSelected(list->LastIndex(), id != file.Pay);
  }
  Drive::WhenModal<BulkWindow>([&](BulkWindow& window) {
    EXPECT_EQ(window.Title(), "Set Category");
    EXPECT_EQ(window.FieldLabel->Text(), "Category:");
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(Drive::LastMessage(), "Please enter a category.");
    for (const char* own : {"Checking 1234", "Transfer:Checking 1234"}) {
      window.Combo->SetText(own);
      Drive::WhenMessage("OK");
      Drive::Press(Qt::Key_Return);
      EXPECT_TRUE(Drive::LastMessage().startsWith("The category cannot be the same as the source account."));
    }
    // With the refused text selected, typing replaces it instead of adding to it.
    window.Combo->SelectAll();
    Drive::Type("savings");
    Drive::Press(Qt::Key_Return);
  });
  UI::OpenSetBulkWindow(*list, UI::BulkField::Category);
  EXPECT_EQ(Read(*file, "Transactions", file.Shopping, "CategoryID"), QString::number(file.Savings));
  EXPECT_EQ(Read(*file, "Transactions", file.Weekend, "CategoryID"), "-") << "a split stays one";
  EXPECT_EQ(Read(*file, "Transactions", file.Pay, "CategoryID"), QString::number(file.Salary));

  Drive::WhenModal<BulkWindow>([&](BulkWindow& window) {
    // The blanks around the name must not become part of the payee.
    window.Combo->SetText(" Corner Shop ");
    Drive::Press(Qt::Key_Return);
  });
  UI::OpenSetBulkWindow(*list, UI::BulkField::Payee);
  const QString payee = QString::number(file->GetPayeeID("Corner Shop"));
  EXPECT_EQ(Read(*file, "Transactions", file.Weekend, "PayeeID"), payee);
}
