#include "register/BulkWindow.h"

#include <gtest/gtest.h>

#include "controls/CustomListBox.h"
#include "support/Form.h"
#include "transactions/Entry.h"

using Entry::Read;

TEST(BulkWindow, GivesAllSelectedRowsOneValue) {
  DataFile file;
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
    list->SetSelected(list->LastIndex(), id != file.Pay);
  }
  Drive::WhenModal<BulkWindow>([&](BulkWindow& window) {
    EXPECT_EQ(window.Title(), "Set Category");
    EXPECT_EQ(window.FieldLabel->Text(), "Category:");
    for (int64_t row = 0; row < window.Combo->ListCount(); ++row)
      EXPECT_FALSE(window.Combo->RowTag(row) == file.Checking) << "no transfers to the account itself";
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(Drive::LastMessage(), "Please enter a category.");
    Drive::Type("savings");
    Drive::Press(Qt::Key_Return);
  });
  UI::OpenSetBulkWindow(*list, UI::BulkField::Category);
  EXPECT_EQ(Read(*file, "Transactions", file.Shopping, "CategoryID"), QString::number(file.Savings));
  EXPECT_EQ(Read(*file, "Transactions", file.Weekend, "CategoryID"), "-") << "a split stays one";
  EXPECT_EQ(Read(*file, "Transactions", file.Pay, "CategoryID"), QString::number(file.Salary));

  Drive::WhenModal<BulkWindow>([&](BulkWindow& window) {
    window.Combo->SetText(" Corner Shop ");
    Drive::Press(Qt::Key_Return);
  });
  UI::OpenSetBulkWindow(*list, UI::BulkField::Payee);
  const QString payee = QString::number(file->GetPayeeID("Corner Shop"));
  EXPECT_EQ(Read(*file, "Transactions", file.Weekend, "PayeeID"), payee);
}
