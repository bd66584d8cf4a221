/*
 * Drives the check printing windows as a user would and reads the result back from the file, the
 * register and the printed pages. A test opens the modal print window through Open, arms a Paper
 * for the printer dialog, pushes OK and then answers the verify window. Handlers for dialogs,
 * messages and further windows have to be armed before the click that brings them up.
 */
#include <gtest/gtest.h>

#include <QDialog>
#include <QSpinBox>

#include "printing/CalibrateChecksWindow.h"
#include "printing/Paper.h"
#include "printing/PrintChecksWindow.h"
#include "printing/SelectChecksWindow.h"
#include "printing/VerifyChecksWindow.h"
#include "register/RegisterPage.h"
#include "support/Program.h"
#include "transactions/InlineTransactionWindow.h"
#include "ui/OpenWindow.h"

namespace {

// Three checks wait in Checking, whose last number was 105.
class PrintChecks : public testing::Test {
 protected:
  PrintChecks() {
    Wait({File().ToTravel, File().ToSavings, File().Weekend});
    File()->SQLExecuteSafe("UPDATE Transactions SET PayeeID = ? WHERE ID = ?", {File().Grocer, File().ToSavings});
    File()->SQLExecuteSafe("UPDATE Payees SET Address = ? WHERE ID = ?", {"12 Mill Lane\r\nBoston", File().Grocer});
    mProgram.Choose("Checking");
  }
  // Preferences are static and outlast the test: a first page of 2 or a date moved to 200 would
  // otherwise change where the next test finds its texts.
  ~PrintChecks() override {
    Preferences::CheckType = Preferences::CheckVouchers = 0;
    Preferences::ChecksFirstPage = 1;
    Preferences::CheckAddress = Preferences::CheckLandscape = false;
    Preferences::WalletCheck = Preferences::DefaultWalletCheck;
    Preferences::StandardCheck = Preferences::DefaultStandardCheck;
  }

  DataFile& File() { return mProgram.File; }
  // Writes straight to the file, in a spelling unlike the program's own "Print Check". A check
  // left alone can so be told from one that was numbered and put back.
  void Wait(const std::vector<int64_t>& transactions) {
    for (const int64_t id : transactions)
      File()->SQLExecuteSafe("UPDATE Transactions SET Number = 'print CHECK' WHERE ID = ?", {id});
  }
  // Of the three, by date.
  QStringList Numbers() {
    // The IDs stand in the order of their dates, 3/5, 3/7 and 3/9/2016, which is also the order of
    // numbering, so results line up with 106, 107, 108.
    QStringList numbers;
    for (const int64_t id : {File().Weekend, File().ToSavings, File().ToTravel})
      numbers += File()->SQLSelectSafe("SELECT Number FROM Transactions WHERE ID = ?", {id})->FieldAt(0).Text();
    return numbers;
  }
  // The same as the register shows them.
  QStringList Shown() {
    // Rows are found by their tag, not by their position. A check missing from the list adds
    // nothing, so the result is too short and the comparison with Numbers() fails.
    const TransactionListBox& list = *App().MainWindowPointer->RegisterView->RegisterList;
    QStringList numbers;
    for (const int64_t id : {File().Weekend, File().ToSavings, File().ToTravel})
      for (int64_t row = 0; row < list.ListCount(); ++row)
        if (list.RowTag(row) == Variant(id)) numbers += list.Cell(row, Preferences::Columns.Number);
    return numbers;
  }
  // The window as the File menu opens it, closed again at the end.
  void Open(std::function<void(PrintChecksWindow&)> act) {
    // Armed before the window is opened, because OpenWindow shows it modally and act has to run
    // while it is up. Closing comes last, so one act can print several times.
    Drive::WhenModal<PrintChecksWindow>([act = std::move(act)](PrintChecksWindow& window) {
      act(window);
      Drive::CloseByUser(window);
    });
    UI::OpenWindow(Make<PrintChecksWindow>(), UI::IsModal, UI::OneOnly);
  }
  // Gives an empty Ref when no verify window is open, which is how a test sees that nothing went
  // to the printer.
  static Ref<VerifyChecksWindow> Verify() {
    for (const Ref<Window>& window : App().Windows())
      if (const auto verify = window.As<VerifyChecksWindow>()) return verify;
    return {};
  }

  // Declared before mProgram, so its printer settings are in place when the program starts and are
  // cleared after the program is gone.
  Paper Printer;

 private:
  Program mProgram;
};

// The printer dialog is answered within this click. When it returns, the numbers are in the file
// and the verify window is still open for the test to answer.
void Print(PrintChecksWindow& window) {
  Drive::Click(window.OKCancelButtonsContainer1->OKButton);
}

}  // namespace

TEST_F(PrintChecks, EveryCheckGetsItsNumberAndTheSpoiledOnesWaitAgain) {
  Open([this](PrintChecksWindow& window) {
    EXPECT_EQ(window.FirstCheckNumberField->Text(), "106");
    Drive::Choose(window.FirstPagePopup, "2");
    Drive::Click(window.AddressCheck);
    Printer.WhenPrinter();
    Print(window);
    EXPECT_EQ(Numbers(), QStringList({"106", "107", "108"}));
    EXPECT_EQ(Shown(), Numbers());
    // This one takes input although the other is modal.
    const auto verify = Verify();
    EXPECT_EQ(verify->CheckList->Cell(1, 1), "107");
    // Rows count from 0, so row 1 is the second check by date, ToSavings with 107. The click marks
    // it as spoiled.
    Drive::ClickCell(verify->CheckList, 1, 0);
    Drive::Click(verify->OKCancelButtonsContainer1->OKButton);
    // The marked check waits again and its neighbours keep their numbers. Counting goes on behind
    // 108 and does not fill the gap at 107.
    EXPECT_EQ(Numbers(), QStringList({"106", "Print Check", "108"}));
    EXPECT_EQ(Shown(), Numbers());
    EXPECT_EQ(window.FirstCheckNumberField->Text(), "109") << "that form is spoiled";
  });
  ASSERT_EQ(Printer.Pages(), 2);
  EXPECT_EQ(Printer.Lines(1), QStringList({"3/5/2016", "Müller **120.00", "One Hundred Twenty and 00/100******",
                                           "Family visit", "3/7/2016", "Green Grocer **300.00",
                                           "Three Hundred and 00/100******", "12 Mill Lane", "Boston"}));
  EXPECT_EQ(Printer.Lines(2).first(), "3/9/2016");
}

// Saved afterwards, the entry would put "Print Check" back, and the payee would get two checks.
TEST_F(PrintChecks, NothingIsPrintedWhileAnEntryIsOpen) {
  // The menu command arrives while the entry is being edited. Cancel then ends the entry unsaved,
  // so that EditTransaction below can return.
  Drive::WhenModal<InlineTransactionWindow>([](InlineTransactionWindow& host) {
    App().Dispatch("FilePrintChecks");
    host.Panel->RecordButtonsContainer1->CancelButton->Push();
  });
  App().MainWindowPointer->RegisterView->RegisterList->EditTransaction(0);
}

TEST_F(PrintChecks, OneUnitIsAHundredthOfAnInch) {
  Open([this](PrintChecksWindow& window) {
    Drive::Choose(window.TypePopup, "Standard");
    Drive::Choose(window.FirstPagePopup, "3");
    Printer.WhenPrinter();
    Print(window);
    // Cancel here gives up the whole run: the three checks go back to "Print Check", in the
    // program's spelling and not the fixture's.
    Drive::Click(Verify()->OKCancelButtonsContainer1->CancelButton);
    EXPECT_EQ(Numbers(), QStringList({"Print Check", "Print Check", "Print Check"}));
  });
  const std::vector<Paper::Word> words = Printer.Words(1);
  const auto place = [&](const QString& text) {
    // A text that was not printed gives the point (0, 0), which fails against places such as 7.00
    // or 0.90.
    const auto found = std::find_if(words.begin(), words.end(), [&](const auto& word) { return word.Text == text; });
    return found == words.end() ? QPointF() : QPointF(found->Left, found->Bottom);
  };
  const double halfMillimetre = 0.5 / 25.4;
  EXPECT_NEAR(place("**120.00").x(), 7.00, halfMillimetre);
  EXPECT_NEAR(place("Family").x(), 0.90, halfMillimetre);
  EXPECT_NEAR(place("Green").x(), 1.21, halfMillimetre);
  EXPECT_NEAR(place("**300.00").y() - place("**120.00").y(), 2.93 + 0.58, halfMillimetre);
}

TEST_F(PrintChecks, ACancelledDialogNumbersNothing) {
  Open([this](PrintChecksWindow& window) {
    // Rejects the dialog directly, since the handler of Printer would accept it.
    Drive::WhenDialog([](QDialog& dialog) { dialog.reject(); });
    Print(window);
    EXPECT_FALSE(Verify());
    EXPECT_EQ(window.ButtonResult, ButtonResultWindow::Cancelled);
  });
  EXPECT_EQ(Numbers().join('|').toLower(), "print check|print check|print check");
}

TEST_F(PrintChecks, VouchersShareTheNumberAndCopiesGoOnCounting) {
  Open([this](PrintChecksWindow& window) {
    Drive::Choose(window.VouchersPopup, "2");
    EXPECT_FALSE(window.FirstPagePopup->Enabled());
    // Three checks in two copies use six numbers: 106 to 108 for the first copy, 109 to 111 for
    // the second. The file keeps the later number of each check, and 112 is next.
    Printer.WhenPrinter([](QDialog& dialog) { dialog.findChild<QSpinBox*>("copies")->setValue(2); });
    Print(window);
    Drive::Click(Verify()->OKCancelButtonsContainer1->OKButton);
    EXPECT_EQ(window.FirstCheckNumberField->Text(), "112");
  });
  EXPECT_EQ(Numbers(), QStringList({"109", "110", "111"}));
  ASSERT_EQ(Printer.Pages(), 6);
  // Page 2 holds the second check of the first copy, so the copies come set by set. Payee and
  // amount stand there three times, on the check and on its two vouchers.
  EXPECT_EQ(Printer.Lines(2).count("Green Grocer **300.00"), 3);
}

TEST_F(PrintChecks, OnlyTheChosenOnesArePrinted) {
  Open([this](PrintChecksWindow& window) {
    Drive::Click(window.SelectedRadio);
    Drive::WhenMessage("OK");
    Print(window);
    EXPECT_EQ(Drive::LastMessage(), "You have not selected any checks to print.");
    Drive::WhenModal<SelectChecksWindow>([](SelectChecksWindow& select) {
      // This OK button marks the whole list, and Space then takes the clicked row 0 out again.
      // ToSavings and ToTravel remain, and the second opening must find them still marked.
      Drive::Click(select.OKCancelButtonsContainer2->OKButton);
      Drive::ClickCell(select.CheckList, 0, 2);
      Drive::Press(Qt::Key_Space);
      Drive::Click(select.OKCancelButtonsContainer1->OKButton);
    });
    Drive::Click(window.SelectButton);
    Drive::WhenModal<SelectChecksWindow>([this](SelectChecksWindow& select) {
      EXPECT_EQ(select.CheckList->Transactions(true), std::vector({File().ToSavings, File().ToTravel}));
      // Leaving by Cancel must not touch the earlier choice: the same two checks are printed
      // further down.
      Drive::Click(select.OKCancelButtonsContainer2->CancelButton);
      Drive::Click(select.OKCancelButtonsContainer1->CancelButton);
    });
    Drive::Click(window.SelectButton);
    Drive::Choose(window.AccountPopup, "Savings");
    EXPECT_EQ(window.FirstCheckNumberField->Text(), "1");
    Drive::WhenMessage("OK");
    Print(window);  // they are checks of another account
    Drive::Choose(window.AccountPopup, "Checking 1234");
    EXPECT_EQ(window.FirstCheckNumberField->Text(), "106");
    window.FirstCheckNumberField->SetText("2211");
    // Choosing the same account again must keep the number the user has typed. Filling the field
    // anew would bring back 106.
    Drive::Choose(window.AccountPopup, "Checking 1234");
    Printer.WhenPrinter([](QDialog& dialog) { EXPECT_FALSE(dialog.findChild<QWidget*>("gbPrintRange")->isEnabled()); });
    Print(window);
    Drive::Click(Verify()->OKCancelButtonsContainer1->OKButton);
    EXPECT_EQ(Numbers(), QStringList({"print CHECK", "2211", "2212"}));
    Drive::WhenMessage("OK");
    Print(window);  // nothing is chosen any more

    Drive::Choose(window.AccountPopup, "Savings");
    Drive::Click(window.AllRadio);
    Drive::WhenMessage("OK");
    Print(window);
    EXPECT_EQ(Drive::LastMessage(), "There are no checks to print in this account.");
  });
}

TEST_F(PrintChecks, TheAmountHasTheDecimalsOfItsAccount) {
  // The base currency loses its decimals while the account keeps two, so the amount must stay
  // **120.00. With the payee deleted, the amount stands alone in its line.
  App().MainDatabase->BaseDecimalPlaces = 0;
  File()->SQLExecuteSafe("DELETE FROM Payees WHERE ID = ?", {File().Mueller});
  Open([this](PrintChecksWindow& window) {
    Printer.WhenPrinter();
    Print(window);
    Drive::Click(Verify()->OKCancelButtonsContainer1->OKButton);
  });
  EXPECT_EQ(Printer.Lines(1),
            QStringList({"3/5/2016", "**120.00", "One Hundred Twenty and 00/100******", "Family visit"}));
}

TEST_F(PrintChecks, OnlyPaymentsWait) {
  File()->SQLExecuteSafe("UPDATE Transactions SET Withdrawal = 0 WHERE ID = ?", {File().ToTravel});  // void
  // SQL reads the right-hand sides from the row as it was, so Deposit gets the old amount although
  // the same statement empties Withdrawal.
  File()->SQLExecuteSafe("UPDATE Transactions SET Deposit = Withdrawal, Withdrawal = NULL WHERE ID = ?",
                         {File().Weekend});
  const auto checks = Data::GetPendingChecks(*File(), File().Checking);
  ASSERT_EQ(checks.size(), 1);
  EXPECT_EQ(checks[0].ID, File().ToSavings);
}

TEST_F(PrintChecks, AFileWithoutAccountsHasNothingToPrint) {
  File()->SQLExecuteSafe("DELETE FROM Accounts WHERE Type < 6");
  Open([](PrintChecksWindow& window) {
    // With no account to choose there is no number to propose, and Print answers as it does for an
    // account without checks.
    EXPECT_EQ(window.FirstCheckNumberField->Text(), "");
    Drive::WhenMessage("OK");
    Print(window);
    EXPECT_EQ(Drive::LastMessage(), "There are no checks to print in this account.");
  });
}

TEST_F(PrintChecks, CalibratingMovesTheTextsOfOneTypeOfChecks) {
  Open([this](PrintChecksWindow& window) {
    // The Cancel button of the print window's container is the one that leads to calibration.
    // Within the handler, window means the calibration window and hides the outer one.
    const auto calibrate = [&](bool keep) {
      Drive::WhenModal<CalibrateChecksWindow>([this, keep](CalibrateChecksWindow& window) {
        window.DateLeft.Field->SetFocus();
        window.DateLeft.Field->SelectAll();
        // The field drops what is not a digit, so "-2x00" typed over the selected text leaves 200.
        // Below, Down at 0 stays at 0.
        Drive::Type("-2x00");
        window.MemoLeft.Field->SetText("0");
        window.MemoLeft.UpDown->Down();
        window.MemoTop.UpDown->Up();
        Printer.WhenPrinter();
        Drive::Click(window.TestButton);
        const auto& bar = *window.OKCancelButtonsContainer1;
        Drive::Click(keep ? bar.OKButton : bar.CancelButton);
      });
      Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
    };
    calibrate(false);
    EXPECT_EQ(Preferences::WalletCheck.DateLeft, 342);
    calibrate(true);
    EXPECT_EQ(Preferences::WalletCheck.DateLeft, 200);
    EXPECT_EQ(Preferences::WalletCheck.MemoLeft, 0);
    EXPECT_EQ(Preferences::WalletCheck.MemoTop, 222);
    EXPECT_EQ(Preferences::StandardCheck.DateLeft, 700);
  });
  EXPECT_EQ(Printer.Pages(), 1);
  EXPECT_TRUE(Printer.Lines(1).contains("One Thousand Two Hundred Forty Five and 23/100******"));
  // 200 units are 2.00 inches. The page was printed before OK was clicked, while the preference
  // was still 342, so the test page follows the fields and not the saved values.
  EXPECT_NEAR(Printer.Words(1).front().Left, 2.00, 0.02);
  EXPECT_EQ(Numbers().join('|').toLower(), "print check|print check|print check");
}
