/*
 * Prints list boxes into a PDF and checks what stands on its pages: headings, row order, page
 * breaks, wide columns, copies and cell texts. The fixture holds a form with a list of three
 * columns and a Paper that answers the printer dialog, so WhenPrinter has to come before each
 * Print. The last test prints the real register through the keyboard instead.
 */
#include "printing/PrintCustomListBox.h"

#include <gtest/gtest.h>

#include <QDialog>
#include <QRadioButton>
#include <QSpinBox>

#include "printing/Paper.h"
#include "support/Form.h"
#include "support/Program.h"

namespace {

class PrintList : public testing::Test {
 protected:
  PrintList() {
    mForm->Show();
    List().SetHasHeading(true);
    List().SetDefaultRowHeight(20);
    List().SetColumnCount(3);
    List().SetColumnWidths("50,50,50");
    for (int64_t column = 0; column < 3; ++column)
      List().SetHeading(column, QStringList{"Day", "Payee", "Sum"}[column]);
    List().SetColumnAlignment(2, ListBox::AlignRight);
  }
  ~PrintList() override { mForm->Close(); }

  CustomListBox& List() { return *mForm->The<CustomListBox>(); }
  // Numbers the rows from the present count, so the first column tells whether a printed row is
  // lost, doubled or out of order.
  void AddRows(int count) {
    for (int i = 0; i < count; ++i) List().AddRow({QString::number(List().ListCount() + 1), "Grocer", "1.00"});
  }

  Paper mPaper;

 private:
  Ref<Form> mForm = Make<Form>([](Form& form) { form.Add<CustomListBox>({0, 0, 300, 200}); });
};

void Choose(QDialog& dialog, const char* what, int number) {
  dialog.findChild<QSpinBox*>(what)->setValue(number);
}

}  // namespace

TEST_F(PrintList, EveryPageBeginsWithTheHeadingsAndNoRowIsLostBetweenThem) {
  for (const int64_t size : {9, 14}) {
    Preferences::PrintFontSize = size;
    List().DeleteAllRows();
    // The smaller print gets the taller screen rows. It still needs just 3 pages against 4, so the
    // page breaks follow the printed text and not the row height on the screen.
    List().SetDefaultRowHeight(size == 9 ? 35 : 20);  // however large the text is on the screen
    AddRows(100);
    mPaper.WhenPrinter();
    PrintCustomListBox::Print(List(), "List");
    QStringList rows;
    for (int page = 1; page <= mPaper.Pages(); ++page) {
      QStringList lines = mPaper.Lines(page);
      // Taking the heading off each page leaves the bare rows, which must then count from 1 to 100
      // across the page breaks.
      EXPECT_EQ(lines.takeFirst(), "Day Payee Sum");
      rows += lines;
      for (const Paper::Word& word : mPaper.Words(page)) EXPECT_LT(word.Bottom, 10.8);
    }
    ASSERT_EQ(rows.size(), 100);
    EXPECT_EQ(mPaper.Pages(), size == 9 ? 3 : 4);
    for (int i = 0; i < 100; ++i) EXPECT_EQ(rows[i], QString("%1 Grocer 1.00").arg(i + 1));
  }
  Preferences::PrintFontSize = 9;
}

TEST_F(PrintList, ColumnsThatDoNotFitFollowOnPagesOfTheirOwn) {
  AddRows(60);
  // The long text makes the payee column fill the page width, so it is cut with "..." and Sum has
  // to move to other pages. 60 rows need two pages for each column: Payee on 1 and 2, Sum on 3 and
  // 4.
  List().SetCell(0, 1, QString("A very long name of a payee ").repeated(8));
  List().SetColumnWidth(0, "0");
  mPaper.WhenPrinter();
  PrintCustomListBox::Print(List(), "List");
  ASSERT_EQ(mPaper.Pages(), 4);  // nothing of the hidden column
  EXPECT_EQ(mPaper.Lines(1)[0], "Payee");
  EXPECT_TRUE(mPaper.Lines(1)[1].endsWith("..."));
  for (const Paper::Word& word : mPaper.Words(1)) EXPECT_LT(word.Right, 8.3);
  EXPECT_EQ(mPaper.Lines(2)[0], "Payee");
  EXPECT_EQ(mPaper.Lines(3)[0], "Sum");
  EXPECT_EQ(mPaper.Lines(4)[0], "Sum");
}

TEST_F(PrintList, PrintsTheChosenPagesInTheChosenCopies) {
  AddRows(100);
  mPaper.WhenPrinter([](QDialog& dialog) {
    // The range has to be chosen before its two fields count. Page 2 alone in two copies gives two
    // equal pages, neither beginning with row 1.
    dialog.findChild<QRadioButton*>("printRange")->click();
    Choose(dialog, "from", 2);
    Choose(dialog, "to", 2);
    Choose(dialog, "copies", 2);
  });
  PrintCustomListBox::Print(List(), "List");
  ASSERT_EQ(mPaper.Pages(), 2);
  EXPECT_NE(mPaper.Lines(1)[1], "1 Grocer 1.00");
  EXPECT_EQ(mPaper.Lines(1), mPaper.Lines(2));
}

TEST_F(PrintList, TextsStandInTheirCells) {
  List().SetColumnType(0, ListBox::CheckBoxCell);
  // A line break in a cell is printed as a space, so the row stays one line. The ticked box comes
  // out as "C" and the empty one as nothing.
  List().AddRow({"", "Two\nlines", "1.00"});
  List().AddRow({"", "Grocer", "1,000.00"});
  List().SetCellCheck(1, 0, true);
  mPaper.WhenPrinter();
  PrintCustomListBox::Print(List(), "List");
  EXPECT_EQ(mPaper.Lines(1), QStringList({"Day Payee Sum", "Two lines 1.00", "C Grocer 1,000.00"}));
  const auto right = [this](const QString& text) {
    for (const Paper::Word& word : mPaper.Words(1))
      if (word.Text == text) return word.Right;
    return 0.0;
  };
  // Equal right edges for texts of different length show that the column's alignment is kept on
  // paper.
  EXPECT_NEAR(right("1.00"), right("1,000.00"), 0.01);
}

TEST(Print, TheRegisterComesOutAsItIsShown) {
  Program program;
  program.Choose("Checking");
  Paper paper(true);
  paper.WhenPrinter();
  Drive::Press(Qt::Key_P, Qt::ControlModifier);
  ASSERT_EQ(paper.Pages(), 1);
  const QStringList lines = paper.Lines(1);
  // The headings and five entries. Landscape gives the ten columns room on a single page.
  ASSERT_EQ(lines.size(), 6);
  EXPECT_EQ(lines[0], "Date # Payee Debit Credit Category Memo Balance C Cleared Bal");
  EXPECT_EQ(lines[4], "3/2/2016 105 Green Grocer -84.35 Food:Groceries 3,415.65 C 3,415.65");
}
