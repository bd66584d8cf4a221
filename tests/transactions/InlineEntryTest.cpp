// The entry inside a row of the register.
#include <gtest/gtest.h>

#include "controls/CustomListBox.h"
#include "register/RegisterPage.h"
#include "support/Form.h"
#include "support/Program.h"
#include "transactions/Entry.h"
#include "transactions/InlineTransactionWindow.h"
#include "ui/OpenWindow.h"

using Entry::Read;

namespace {

// A bare form with a list of 60 rows takes the place of the register, so that positions can be
// worked out from known sizes. SetUp shows it with Savings as the current account.
class InlineEntry : public testing::Test {
 protected:
  void SetUp() override {
    App().CurrentAccountID = file.Savings;
    // Status belongs to the account in AccountID, which is Checking here. Seen from Savings, the 2
    // is therefore the state of the other end.
    file->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ?, Status = 2 WHERE ID = ?",
                         {file.Mueller, file.ToSavings});
    form->Show();
    Drive::Settle();
  }
  // Opens the row and gives what the user does in it.
  int64_t Open(UI::ItemOptions options, const std::function<void(InlineTransactionWindow&)>& act) {
    options.List = list;
    options.Parent = form.Get();
    // What the user does is arranged first, because OpenItemWindow gives its result only once the
    // entry has ended.
    Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) { act(host); });
    return UI::OpenItemWindow(UI::Item::Transaction, options);
  }

  DataFile file;
  // Stays declared before the form: the function given to the form sets this pointer, and an
  // initializer that ran later would put it back to null.
  CustomListBox* list = nullptr;
  Ref<Form> form = Make<Form>([this](Form& window) {
    window.SetSize(1000, 400);
    list = window.Add<CustomListBox>({10, 20, 980, 370}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
    list->SetColumnCount(10);
    list->SetHasHeading(true);
    list->SetDefaultRowHeight(25);
    // The expected positions rest on these widths: the payee's column begins at 120 + 85 = 205 and
    // is 114 wide, and column 5 begins at 471.
    list->SetColumnWidths("120,85,114,76,76,144,184,60,32,60");
    for (int row = 0; row < 60; ++row) list->AddRow("Row");
  });
};

}  // namespace

TEST_F(InlineEntry, LiesOverItsRowWhileTheRegisterMoves) {
  const UI::ItemOptions options = Entry::Stored(*file, file.ToSavings);
  const int64_t result = Open(
      {.ItemId = options.ItemId, .AccountId = options.AccountId, .Row = 3, .Column = 5},
      [&](InlineTransactionWindow& host) {
        // Counts rows from the first visible one, not from the start of the list. After scrolling
        // by 2, row 3 is expected at top(1), which is 25 higher than top(2).
        const auto top = [&](int64_t row) {
          return form->Top() + list->Top() + list->HeaderHeight() + 1 + 25 * row - 1;
        };
        TransactionContainer& panel = *host.Panel;
        EXPECT_TRUE(Drive::WaitFor([&] { return panel.CategoryCombo->HasFocus(); })) << "the column that was clicked";
        EXPECT_EQ(host.Top(), top(3));
        EXPECT_EQ(host.Height(), 99);
        EXPECT_EQ(panel.PayeeCombo->Left(), 120 + 85 + 2);
        // The column's 114 less 2.
        EXPECT_EQ(panel.PayeeCombo->Width(), 112);

        list->SetColumnWidth(0, "150");
        list->SetScrollPosition(2);
        // The entry is a window of its own and doesn't move with the cells, so it is told to
        // follow after each change of the list.
        UI::ResizeInlineWindows(*form);
        EXPECT_EQ(host.Top(), top(1));
        EXPECT_EQ(panel.PayeeCombo->Left(), 150 + 85 + 2);
        // Row 3 is now above the visible part. The entry shrinks to one pixel instead of closing,
        // and so it can still take the key that brings it back.
        list->SetScrollPosition(20);
        UI::ResizeInlineWindows(*form);
        EXPECT_EQ(host.Bounds().Width * host.Bounds().Height, 1);
        Drive::Press(Qt::Key_Home);
        EXPECT_GT(host.Height(), 1) << "a key brings the entry back";
        list->SetScrollPosition(0);
        UI::ResizeInlineWindows(*form);
        EXPECT_EQ(host.Top(), top(3));

        // The first entry is still open while this runs, so the second call has to be turned away
        // without disturbing it.
        EXPECT_EQ(UI::OpenItemWindow(UI::Item::Transaction, options), ButtonResultWindow::Cancelled) << "one at a time";
        UI::CloseInlineWindows(*form);
      });
  EXPECT_EQ(result, ButtonResultWindow::Cancelled);
}

TEST_F(InlineEntry, ScrollsToTheFieldsThatANarrowRegisterHides) {
  // The list is locked to both sides and shrinks with the form from 980 to 480. The category's
  // column, from 471 to 615, then lies mostly outside.
  form->SetWidth(500);
  Drive::Settle();
  const UI::ItemOptions options = Entry::Stored(*file, file.ToSavings);
  Open({.ItemId = options.ItemId, .AccountId = options.AccountId, .Row = 3, .Column = 5},
       [&](InlineTransactionWindow& host) {
         TransactionContainer& panel = *host.Panel;
         EXPECT_TRUE(Drive::WaitFor([&] { return panel.CategoryCombo->HasFocus(); }));
         for (Control* field :
              std::initializer_list<Control*>{panel.CategoryCombo, panel.TransactionDate, panel.MemoField}) {
           // Setting the focus is all that happens here; the scrolling that brings the field
           // wholly between the entry's edges must follow from it.
           field->SetFocus();
           Drive::Settle();
           EXPECT_TRUE(field->HasFocus());
           EXPECT_GE(field->Left(), 0);
           EXPECT_LE(field->Left() + field->Width(), host.Width());
         }
         list->SetScrollPositionX(100);
         UI::ResizeInlineWindows(*form);
         // 207 less the 100 scrolled gives 107: the fields move sideways with the columns.
         EXPECT_EQ(panel.PayeeCombo->Left(), 120 + 85 + 2 - 100) << "under its heading";
         UI::CloseInlineWindows(*form);
       });
}

TEST_F(InlineEntry, MarksTheEndOfTheTransferThatIsShown) {
  const UI::ItemOptions options = Entry::Stored(*file, file.ToSavings);
  const int64_t result =
      Open({.ItemId = options.ItemId, .AccountId = options.AccountId, .Row = 0}, [&](InlineTransactionWindow& host) {
        EXPECT_FALSE(host.Panel->ReconciledLabel->Visible()) << "only the other end is reconciled";
        EXPECT_TRUE(host.Panel->AccountPopup->Visible());
        Drive::Click(host.Panel->ClearedBox);
        Drive::Press(Qt::Key_Return);
      });
  EXPECT_EQ(result, ButtonResultWindow::Saved);
  // Status, for Checking, keeps its 2, and the click has set Status2, for Savings, to 1. If the
  // entry mixed up the ends, it would overwrite the reconciled state.
  EXPECT_EQ(Read(*file, "Transactions", file.ToSavings, "AccountID, Status, Status2"),
            QString("%1 2 1").arg(file.Checking));
}

TEST_F(InlineEntry, CorrectsTheAmountOfATransferThatCameIn) {
  const UI::ItemOptions options = Entry::Stored(*file, file.ToSavings);
  // For Savings the transfer is money coming in, so the amount is typed in the credit column. The
  // row is stored from Checking's side, where the same 8 is a withdrawal and the deposit stays
  // NULL.
  Open({.ItemId = options.ItemId, .AccountId = options.AccountId, .Row = 0, .Column = Preferences::Columns.Credit},
       [&](InlineTransactionWindow&) {
         Drive::Type("8");
         Drive::Press(Qt::Key_Return);
       });
  EXPECT_EQ(Read(*file, "Transactions", file.ToSavings, "Withdrawal, Deposit"), "8 -");
}

TEST_F(InlineEntry, MarksTheLineOfASplit) {
  // A split line whose category is an account is a transfer to that account.
  const auto lines = file->SQLSelectSafe("SELECT ID FROM Splits WHERE CategoryID = ?", {file.Savings});
  const int64_t line = lines->Field("ID").Integer();
  // The transaction's ID and the line's, joined by a semicolon, open the entry for that one line.
  Open({.ItemId = QString("%1;%2").arg(file.Weekend).arg(line), .AccountId = file.Checking, .Row = 0},
       [&](InlineTransactionWindow& host) {
         host.Panel->ClearedBox->SetValue(true);
         host.Panel->RecordButtonsContainer1->RecordButton->Push();
       });
  EXPECT_EQ(Read(*file, "Splits", line, "Status"), "1");
  // The cleared mark goes to the line alone; the transaction that holds it keeps both its states.
  EXPECT_EQ(Read(*file, "Transactions", file.Weekend, "Status, Status2"), "0 0");
}

TEST_F(InlineEntry, EndsWithItsWindow) {
  // Without an ItemId the entry is for a new transaction, and without a Row it takes the last of
  // the 60 rows.
  const int64_t result = Open({.AccountId = file.Savings}, [&](InlineTransactionWindow& host) {
    EXPECT_EQ(list->ListIndex(), 59) << "a new entry stands at the end";
    host.Panel->PayeeCombo->SetText("Somebody");
    // The window closes under an open entry. The entry has to end with it, or Open would never
    // return; the payee typed so far is given up.
    form->Close();
  });
  EXPECT_EQ(result, ButtonResultWindow::Cancelled);
}

TEST(InlineEntryInTheMainWindow, KeepsItsTransaction) {
  Program program;
  program.Choose("Checking");
  RegisterListBox& list = *program.Window->RegisterView->RegisterList;
  const int64_t rows = list.ListCount();
  program.Window->SetSize(600, 160);
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    EXPECT_LT(host.Width(), list.Width() - 2) << "the scroll bar stays free";
    // Clearing is asked of the list itself while the entry is open on one of its rows. The count
    // must stay, or the entry would lose the transaction it is editing.
    list.EditClear();
    EXPECT_EQ(list.ListCount(), rows);
    host.Close();
  });
  UI::OpenItemWindow(UI::Item::Transaction, {.ItemId = list.RowTag(0).Text(),
                                             .AccountId = App().CurrentAccountID,
                                             .List = &list,
                                             .Row = 0,
                                             .Parent = program.Window.Get()});
}

TEST(InlineEntryInTheMainWindow, IsLostToAnotherAccountOnlyWhenTheUserWantsThat) {
  Program program;
  program.Choose("Checking");
  Drive::WhenModal<InlineTransactionWindow>([&](InlineTransactionWindow& host) {
    // Each field gets and loses the focus once or more. Whatever a field does to its text on the
    // way must not count as an edit, or the question below would come up for nothing.
    for (int field = 0; field < 8; ++field) Drive::Press(Qt::Key_Tab);
    EXPECT_FALSE(host.IsEdited()) << "a look at the fields changes nothing";
    host.Panel->PayeeCombo->SetFocus();
    Drive::Type("Somebody");
    // Three ways out that would each drop the entry: another account, closing the window, and
    // resetting the program, which reports false when the user refuses.
    const std::function<void()> leaves[] = {[&] { program.Choose("Savings"); }, [&] { program.Window->Close(); },
                                            [&] { EXPECT_FALSE(App().ResetApp()); }};
    for (const auto& leave : leaves) {
      // Announced before the step, since the question comes up, and is answered, inside leave().
      Drive::WhenMessage("No");
      leave();
      // ASSERT, because the remaining steps make sense only with an open entry. After a No, the
      // title and the chosen row must both be those of Checking again, though the click was on
      // Savings.
      ASSERT_FALSE(host.IsClosed());
      EXPECT_EQ(program.Window->Title(), "Checking 1234 - Household - Tallywicke 2016");
      EXPECT_EQ(program.Window->Contents->ContentsList->ListIndex(),
                program.Window->Contents->RowOfAccount(program.File.Checking));
    }
    // Typed without setting the focus: the text can join "Somebody" only if the focus and the
    // cursor have come back by themselves.
    Drive::Type(" Else");
    EXPECT_EQ(host.Panel->PayeeCombo->Text(), "Somebody Else") << "the keyboard is back in the entry";
    Drive::WhenMessage("Yes");
    program.Choose("Savings");
    EXPECT_TRUE(host.IsClosed());
  });
  const int64_t result = UI::OpenItemWindow(UI::Item::Transaction, {.AccountId = App().CurrentAccountID,
                                                                    .List = program.Window->RegisterView->RegisterList,
                                                                    .Parent = program.Window.Get()});
  EXPECT_EQ(result, ButtonResultWindow::Cancelled);
  EXPECT_EQ(App().CurrentAccountID, program.File.Savings);
}
