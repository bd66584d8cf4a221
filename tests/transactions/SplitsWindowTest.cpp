/*
 * Tests how the amount of a transaction or reminder is divided into lines. All tests but the last
 * open the window over the fixture's vector, act as the user does, and look at what OK or Cancel
 * left in it: the window changes the vector only at OK. The last goes through EditedSplits, which
 * copies, loads, edits and saves lines in the data file. Amounts are signed, a withdrawal being
 * negative. Messages and further windows must be announced before the click that brings them up.
 */
#include <gtest/gtest.h>

#include "support/DataFile.h"
#include "support/Drive.h"
#include "transactions/EditSplitWindow.h"
#include "transactions/EditedSplits.h"
#include "transactions/Entry.h"
#include "transactions/SplitsWindow.h"

namespace {

class SplitsWindowTest : public testing::Test {
 protected:
  Ref<SplitsWindow> Open(Currency total) {
    // The window gets the vector itself and writes the accepted lines back to it, so the vector
    // has to outlive the window.
    auto window = Make<SplitsWindow>(file.Checking, total, lines, false);
    window->Show();
    return window;
  }
  static QStringList Column(const SplitsWindow& window, int64_t column) {
    QStringList cells;
    for (int64_t row = 0; row < window.SplitList->ListCount(); ++row) cells += window.SplitList->Cell(row, column);
    return cells;
  }

  DataFile file;
  std::vector<SplitLine> lines;
};

TEST_F(SplitsWindowTest, LinesAreTypedAndAccepted) {
  const auto window = Open(-100);
  EXPECT_EQ(window->UnassignedLabel->Text(), "Unassigned: -100.00");
  // The tabs lead from the category to the withdrawal, past one field, and on to the memo. The sum
  // is worked out to 65, which leaves -100 + 65 = -35 unassigned.
  Drive::Type("Food:Groceries\t60+5\t\tapples");
  Drive::Click(window->SAddButton);
  EXPECT_TRUE(window->Fields->SCategoryCombo->HasFocus());
  EXPECT_EQ(window->UnassignedLabel->Text(), "Unassigned: -35.00");

  Drive::WhenMessage("OK");  // one line is no split
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_FALSE(window->IsClosed());
  // An OK that was refused hands nothing over, not even the line already in the list.
  EXPECT_TRUE(lines.empty());

  // This line is never added with the button: OK takes in what stands in the fields.
  Drive::Type("\t35");
  Drive::WhenMessage("OK");  // nor is a line without a category
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_FALSE(window->IsClosed());
  Drive::Type("Transfer:Travel");  // an account in euros: 0.8 for a dollar
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  // Column 3 is a running total: -65, then -65 - 35 = -100.
  EXPECT_EQ(Column(*window, 3), (QStringList{"-65.00", "-100.00"}));
  EXPECT_EQ(Column(*window, 4), (QStringList{"", "0.8"}));

  EXPECT_EQ(window->ButtonResult, 0);
  ASSERT_EQ(lines.size(), 2u);
  // A line that isn't in the data file yet has -1 for its ID.
  EXPECT_EQ(lines[0].ID, -1);
  EXPECT_EQ(lines[0].CategoryID, file.Groceries);
  EXPECT_EQ(lines[0].Amount, Currency(-65));
  EXPECT_EQ(lines[0].Memo, "apples");
  EXPECT_EQ(lines[1].CategoryID, file.Travel);
  EXPECT_EQ(lines[1].Rate, 0.8);
}

TEST_F(SplitsWindowTest, EditingALineToAnotherCurrencyBringsTheRate) {
  // In order: category, amount, memo, rate, ID. A rate of 0 means that none is stored.
  lines.push_back({file.Groceries, 10, "a", 0, 7});
  // Has more decimals than the field shows. If the amount were read back from the shown 25.50, the
  // last ones would be lost.
  lines.push_back({file.DiningOut, -25.5004, "b", 0, 8});
  const auto window = Open(0);
  // With a total of 0 nothing is called unassigned, though the lines come to -15.5004.
  EXPECT_EQ(window->UnassignedLabel->Text(), "");
  // There is no column for the rate until a line needs one.
  EXPECT_EQ(window->SplitList->ColumnCount(), 4);

  window->SplitList->SetListIndex(1);
  Drive::WhenModal<EditSplitWindow>([&](EditSplitWindow& edit) {
    EXPECT_EQ(edit.Fields->SWithdrawalField->Text(), "25.50");
    edit.Fields->SCategoryCombo->SetFocus();
    edit.Fields->SCategoryCombo->SelectAll();
    // The tab leaves the category, and the rate's field is expected to be there right after it.
    Drive::Type("Transfer:Travel\t");
    EXPECT_TRUE(edit.Fields->RateField->Visible());
    Drive::Click(edit.OKCancelButtonsContainer1->OKButton);
  });
  Drive::Click(window->SEditButton);
  EXPECT_EQ(Column(*window, 4), (QStringList{"", "0.8"}));
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_EQ(lines[1].ID, 8);
  EXPECT_EQ(lines[1].CategoryID, file.Travel);
  EXPECT_EQ(lines[1].Rate, 0.8);
  EXPECT_EQ(lines[1].Amount, Currency(-25.5004)) << "nobody changed it";
}

TEST_F(SplitsWindowTest, ATransferMadeWithoutARateShowsAndTakesOne) {
  lines.push_back({file.Travel, -10, "a", 0, 7});
  lines.push_back({file.Broker, -20, "b", 0.9, 8});  // keeps dollars now
  const auto window = Open(0);
  // A transfer to an account in another currency shows 1 when it has no rate, and a stored rate is
  // shown even where both accounts now have the same currency. Either can be replaced.
  for (const auto& [row, shown] : {std::pair(0, "1"), std::pair(1, "0.9")}) {
    window->SplitList->SetListIndex(row);
    Drive::WhenModal<EditSplitWindow>([&](EditSplitWindow& edit) {
      EXPECT_EQ(edit.Fields->RateField->Text(), shown);
      edit.Fields->RateField->SetFocus();
      edit.Fields->RateField->SelectAll();
      Drive::Type("1.05");
      Drive::Press(Qt::Key_Return);
    });
    Drive::Click(window->SEditButton);
  }
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  for (const SplitLine& line : lines) EXPECT_EQ(line.Rate, 1.05) << line.ID;
}

TEST_F(SplitsWindowTest, ChangingTheMemoOfATransferGivesItNoRate) {
  lines.push_back({file.Travel, -10, "a", 0, 7});
  lines.push_back({file.Broker, -20, "b", 0, 8});
  const auto window = Open(0);
  for (int64_t row = 0; row < 2; ++row) {
    window->SplitList->SetListIndex(row);
    Drive::WhenModal<EditSplitWindow>([&](EditSplitWindow& edit) {
      // The rate's field isn't touched. The 1 that it shows for a missing rate must not be saved
      // as if it had been typed, so both lines are expected to keep 0.
      edit.Fields->SMemoField->SetText("new");
      Drive::Click(edit.OKCancelButtonsContainer1->OKButton);
    });
    Drive::Click(window->SEditButton);
  }
  Drive::Click(window->OKCancelButtonsContainer1->OKButton);
  EXPECT_EQ(lines[0], (SplitLine{file.Travel, -10, "new", 0, 7}));
  EXPECT_EQ(lines[1], (SplitLine{file.Broker, -20, "new", 0, 8}));
}

TEST_F(SplitsWindowTest, CancelLeavesTheCallersLines) {
  lines.push_back({file.Groceries, 10, "a", 0, 7});
  lines.push_back({file.DiningOut, 20, "b", 0, 8});
  const auto window = Open(30);
  window->SplitList->SetListIndex(0);
  Drive::WhenMessage("Yes");
  Drive::Click(window->SDeleteButton);
  // Deleting only notes the ID, here 7, beside the list. The caller's vector still has both lines
  // at the end.
  EXPECT_EQ(window->DeletedItemIDs.size(), 1u);
  EXPECT_EQ(window->DeletedItemIDs[0], 7);

  // Cancel asks because a line was deleted; No goes back to the window with the change kept.
  Drive::WhenMessage("No");
  Drive::Click(window->OKCancelButtonsContainer1->CancelButton);
  EXPECT_FALSE(window->IsClosed());
  Drive::WhenMessage("Yes");
  Drive::Click(window->OKCancelButtonsContainer1->CancelButton);
  EXPECT_TRUE(window->IsClosed());
  // 1 stands for Cancel, where an accepted window gives 0.
  EXPECT_EQ(window->ButtonResult, 1);
  EXPECT_EQ(lines.size(), 2u);
}

TEST_F(SplitsWindowTest, AReminderKeepsLinesOfItsOwn) {
  // Turns the split's transfer to Savings into one to the euro account, with a rate, to see what
  // becomes of the rate in a reminder.
  file->SQLExecuteSafe("UPDATE Splits SET CategoryID = ?, Rate = 0.8 WHERE CategoryID = ?",
                       {file.Travel, file.Savings});
  const int64_t id = file.Add("Reminders", {{"AccountID", file.Checking}});
  // Taken before the reminder has lines, so it holds just those of transactions.
  const QStringList before = Entry::Rows(*file, "Splits");
  EditedSplits made(EditedSplits::Reminder);
  // Reads the transaction's lines but keeps them as a reminder's, so Save writes new rows under
  // the reminder's ID.
  made.Copy(EditedSplits::Transaction, file.Weekend);
  made.Save(*file, id, file.Checking);

  EditedSplits edited(EditedSplits::Reminder);
  edited.Load(id);
  Drive::WhenModal<SplitsWindow>([](SplitsWindow& window) {
    EXPECT_EQ(window.SplitList->ColumnCount(), 4) << "the rate is that of the day when it is recorded";
    window.SplitList->SetListIndex(0);
    Drive::WhenMessage("Yes");
    Drive::Click(window.SDeleteButton);
    // OK is accepted without a message although the lines left come to -50 of the -120.
    Drive::Click(window.OKCancelButtonsContainer1->OKButton);
  });
  EXPECT_TRUE(edited.Edit(file.Checking, -120));
  EXPECT_EQ(edited.Total(file.Checking), Currency(-50));
  edited.Save(*file, id, file.Checking);
  QStringList amounts;
  // The condition on Rate is part of the test: a line that had kept the 0.8 of the transaction
  // would be missing from the amounts.
  file->ForEachSafe("SELECT CategoryID, Withdrawal FROM Splits WHERE ReminderID = ? AND Rate IS NULL", {id},
                    [&](const Row& row) { amounts += row.Text(0) + ' ' + row.Text(1); });
  EXPECT_EQ(amounts, (QStringList{QString("%1 30").arg(file.DiningOut), QString("%1 20").arg(file.Travel)}));
  // Neither copying nor deleting in the reminder may reach the lines of the transaction it was
  // made from.
  EXPECT_EQ(Entry::Rows(*file, "Splits", "ReminderID IS NULL"), before);
}

}  // namespace
