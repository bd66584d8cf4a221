/*
 * Drives a list box by code and by simulated mouse and keys, and compares its rows, its selection
 * and what its handlers were told. The fixture builds a window with the list and a default button
 * and has helpers that fill the list, read it back and click its rows. Changes takes down the
 * selected row at every Change, so it shows how often the list spoke as well as what it said.
 * Tests that use the mouse or the keyboard show the window first.
 */
#include "framework/ListBox.h"

#include <gtest/gtest.h>

#include "framework/PushButton.h"
#include "support/Drive.h"

namespace {

// The fixed height and the missing border make positions easy to work out: unscrolled, row n
// begins at 20 * n, and a list 200 high shows ten rows.
class LowList : public ListBox {
 public:
  LowList() {
    SetDefaultRowHeight(20);
    SetBorder(false);
  }
};

class ListWindow : public Window {
 public:
  void Layout() override { SetSize(400, 300); }
  void CreateControls() override {
    List = Add<LowList>({0, 0, 400, 200});
    List->Change = [this] { Changes.push_back(List->ListIndex()); };
    Save = Add<PushButton>("Save", {20, 240, 90, 27});
    // As the default button it is pressed by a Return that the list leaves alone, which Saved then
    // counts.
    Save->SetDefault(true);
    Save->Action = [this] { ++Saved; };
  }
  ListBox* List = nullptr;
  PushButton* Save = nullptr;
  std::vector<int64_t> Changes;
  int Saved = 0;
};

class ListBoxTest : public testing::Test {
 protected:
  // A test may have closed the window itself, so a second Close must do no harm.
  void TearDown() override { Shown->Close(); }
  void Fill(const QStringList& texts) {
    for (const QString& text : texts) List.AddRow(text);
  }
  QString Rows(int64_t column = 0) const {
    QStringList texts;
    for (int64_t row = 0; row < List.ListCount(); ++row) texts << List.Cell(row, column);
    return texts.join(u' ');
  }
  QString SelectedRows() const {
    QStringList texts;
    for (int64_t row = 0; row < List.ListCount(); ++row) {
      if (List.Selected(row)) texts << List.Cell(row, 0);
    }
    return texts.join(u' ');
  }
  // Hits the middle of a row, so row 3 without a heading is clicked at y = 70. The row counts from
  // the top of the visible part, which equals its index only while the list is not scrolled. An
  // index past the last row hits the empty ground below. At x = 50 the click misses triangles and
  // check boxes.
  void ClickRow(int64_t row, Qt::KeyboardModifiers modifiers = Qt::NoModifier) {
    Drive::Click(&List, 50, (List.HasHeading() ? List.HeaderHeight() : 0) + row * 20 + 10, Qt::LeftButton, modifiers);
  }

  // Must stay the first of the three: the references below are bound through it, and List already
  // has to exist when Make returns.
  Ref<ListWindow> Shown = Make<ListWindow>();
  ListBox& List = *Shown->List;
  std::vector<int64_t>& Changes = Shown->Changes;
};

using Indexes = std::vector<int64_t>;

}  // namespace

TEST_F(ListBoxTest, SelectingByCodeTellsEachTimeAndFillingTellsNothing) {
  Fill({"a", "b", "c", "d"});
  EXPECT_EQ(List.ListIndex(), -1);
  List.SetListIndex(2);
  List.SetListIndex(2);
  // The selection stays with "c": the row put in above moves it from 2 to 3, and removing "a"
  // moves it back to 2, both without a Change. LastIndex is the row added last, here 0, not the
  // last row of the list.
  List.InsertRow(0, "x");
  EXPECT_EQ(List.LastIndex(), 0);
  EXPECT_EQ(List.ListIndex(), 3);
  List.RemoveRow(1);
  EXPECT_EQ(List.ListIndex(), 2);
  // An index past the end selects nothing and is told as -1. DeleteAllRows also ends with no
  // selection but tells nothing, so the 0 stays the last entry.
  List.SetListIndex(99);
  List.SetListIndex(0);
  List.DeleteAllRows();
  EXPECT_EQ(Changes, (Indexes{2, 2, -1, 0}));
  EXPECT_EQ(List.ListIndex(), -1);
  EXPECT_THROW(List.Cell(0, 0), OutOfBoundsException);
}

TEST_F(ListBoxTest, RowsPutBackWhereTheyWereStandInTheirOldOrder) {
  QStringList texts;
  for (int i = 0; i < 500; ++i) texts << QString::number(i);
  Fill(texts);
  std::vector<std::pair<int64_t, QString>> hidden;
  // Going from the bottom up, each row still has its first index when it is taken out. What stays
  // is 0, 3, 6 up to 498, which makes 167 rows.
  for (int64_t row = 499; row >= 0; --row) {
    if (row % 3 == 0) continue;
    hidden.emplace_back(row, List.Cell(row, 0));
    List.RemoveRow(row);
  }
  EXPECT_EQ(List.ListCount(), 167);
  EXPECT_EQ(List.Cell(166, 0), "498");
  // Put back from the lowest index up, so everything that belongs above a row is already there.
  // With 0 and 3 left, "1" goes to index 1 and "2" to index 2. In another order the indexes would
  // not fit.
  for (auto row = hidden.rbegin(); row != hidden.rend(); ++row) List.InsertRow(row->first, row->second);
  EXPECT_EQ(Rows(), texts.join(u' '));
}

TEST_F(ListBoxTest, AttributesReadBackUnchangedAndTravelWithTheirRow) {
  List.SetColumnCount(3);
  Fill({"b", "a"});
  List.SetCellTag(0, 2, "split");
  List.SetRowTag(0, 7);
  // The mark is kept although a plain cell reads as unchecked, and it appears once the column has
  // check boxes.
  List.SetCellCheck(0, 0, true);
  EXPECT_FALSE(List.CellCheck(0, 0)) << "a plain cell has no check box";
  List.SetColumnType(0, ListBox::CheckBoxCell);
  EXPECT_TRUE(List.CellCheck(0, 0));
  EXPECT_EQ(List.CellType(1, 0), ListBox::CheckBoxCell);

  // The tag in column 2 has to outlast a time with a single column, and a sort during that time,
  // which moves "b" from row 0 to row 1.
  List.SetColumnCount(1);
  List.SetSortedColumn(0);
  List.SetSortDirection(0, ListBox::Ascending);
  List.Sort();
  List.SetColumnCount(3);
  EXPECT_EQ(Rows(), "a b");
  EXPECT_EQ(List.CellTag(1, 2).Text(), "split");
  EXPECT_EQ(List.RowTag(1).Integer(), 7);
  EXPECT_TRUE(List.CellTag(0, 2).IsNone());
}

// Folders

TEST_F(ListBoxTest, OpeningAFolderAddsItsChildrenBeforeTheSetterReturns) {
  List.SetHierarchical(true);
  // Rows added while this handler runs go below the folder that is opening, not to the end of the
  // list.
  List.ExpandRow = [this](int64_t row) {
    if (List.Cell(row, 0) == "Banks") {
      List.AddRow("Checking");
      List.AddFolder("Savings");
      // Opens a folder while its parent is still opening, so this handler runs inside itself.
      // Afterwards the outer folder has to go on below the inner one's children: "Vault" comes
      // after "Silver".
      List.SetExpanded(List.LastIndex(), true);
      List.AddRow("Vault");
    } else {
      List.AddRow("Gold");
      List.AddRow("Silver");
    }
  };
  List.AddRow("Plain");
  List.AddFolder("Banks");
  List.AddFolder("Cash");
  // Row 0 is no folder, so opening it has no effect.
  List.SetExpanded(0, true);
  EXPECT_FALSE(List.Expanded(0));
  List.SetExpanded(1, true);
  EXPECT_EQ(Rows(), "Plain Banks Checking Savings Gold Silver Vault Cash");
  List.AddRow("End");

  // Row 4 is "Gold", two levels below "Banks". Closing "Banks" removes it, and the selection goes
  // with it without a Change.
  List.SetListIndex(4);
  Changes.clear();
  List.SetExpanded(1, false);
  EXPECT_EQ(Rows(), "Plain Banks Cash End");
  EXPECT_EQ(List.ListIndex(), -1);
  EXPECT_TRUE(Changes.empty());
}

TEST_F(ListBoxTest, AnErrorWhileAFolderOpensReachesWhoOpenedIt) {
  List.AddFolder("Banks");
  List.AddRow("Last");
  List.ExpandRow = [this](int64_t) {
    List.AddRow("Checking");
    throw RuntimeException("no such table");
  };
  EXPECT_THROW(List.SetExpanded(0, true), RuntimeException);
  // The failed handler must not leave the list still adding below "Banks". The row added before
  // the error stays, and "New" goes to the end.
  List.AddRow("New");
  EXPECT_EQ(Rows(), "Banks Checking Last New");
}

// Sorting

TEST_F(ListBoxTest, PressesOnAHeadingTurnTheDirectionUnlessTheyAreRefused) {
  List.SetColumnCount(2);
  List.SetHasHeading(true);
  Fill({"b", "C", "a"});
  Shown->Show();
  std::vector<int64_t> told;
  bool isRefused = false;
  List.HeaderPressed = [&](int64_t column) {
    told.push_back(List.SortDirection(column));
    return isRefused;
  };
  // At x = 50 this hits the heading of column 0. Both columns are 200 wide, so 250 further down
  // hits column 1.
  Drive::Click(&List, 50, 5);
  EXPECT_EQ(Rows(), "a b C");
  Drive::Click(&List, 50, 5);
  EXPECT_EQ(Rows(), "C b a");
  isRefused = true;
  Drive::Click(&List, 50, 5);
  Drive::Click(&List, 250, 5);
  // The handler already sees the direction that the press would bring. When it refuses, the old
  // one is restored: the third press tells 1, yet column 0 stays descending and the rows stay as
  // they were.
  EXPECT_EQ(told, (Indexes{1, -1, 1, 1}));
  EXPECT_EQ(Rows(), "C b a");
  EXPECT_EQ(List.SortedColumn(), 0);
  EXPECT_EQ(List.SortDirection(0), ListBox::Descending);
  EXPECT_EQ(List.SortDirection(1), ListBox::Unsorted);

  // With -1 as the column the type reaches column 0 too, and its plain heading no longer answers
  // clicks, so told keeps its four entries.
  List.SetHeaderType(-1, ListBox::PlainHeader);
  isRefused = false;
  Drive::Click(&List, 50, 5);
  EXPECT_EQ(told.size(), 4u);

  List.SetSortDirection(0, ListBox::Descending);
  List.InsertRow(0, "A2");
  // Unlike a click, this works on a plain heading and sorts in the direction already set instead
  // of turning it: -1 is told. Case does not count, so "A2" stands between "b" and "a".
  List.PressHeader(0);
  EXPECT_EQ(told.back(), -1);
  EXPECT_EQ(Rows(), "C b A2 a");
}

TEST_F(ListBoxTest, SortingEndsAndKeepsEveryRowWhateverTheOwnerAnswers) {
  struct Answers {
    const char* Name;
    std::function<int64_t(int64_t, int64_t)> Compare;
    const char* Ascending;
    const char* Descending;
  };
  auto digit = [this](int64_t row) { return List.Cell(row, 0).left(1).toInt(); };
  // Rows that compare equal keep their order in both directions, so descending gives "3a 3c" and
  // not "3c 3a". In the circle 2 comes after 1, 3 after 2 and 1 after 3. No order satisfies that,
  // so only the presence of every row is checked.
  const Answers all[] = {
      {"all are equal", [](auto, auto) { return 0; }, "3a 1b 3c 2d 1e 2f", "3a 1b 3c 2d 1e 2f"},
      {"some are equal", [&](auto a, auto b) { return digit(a) - digit(b); }, "1b 1e 2d 2f 3a 3c", "3a 3c 2d 2f 1b 1e"},
      {"in a circle", [&](auto a, auto b) { return (digit(a) + 3 - digit(b)) % 3 == 1 ? 1 : -1; }, nullptr, nullptr},
  };
  List.SetSortedColumn(0);
  for (const Answers& answers : all) {
    List.CompareRows = [&](int64_t a, int64_t b, int64_t, int64_t& result) {
      result = answers.Compare(a, b);
      // True tells the list to go by result.
      return true;
    };
    for (int64_t direction : {ListBox::Ascending, ListBox::Descending}) {
      List.DeleteAllRows();
      Fill({"3a", "1b", "3c", "2d", "1e", "2f"});
      List.SetSortDirection(0, direction);
      List.Sort();
      const char* expected = direction == ListBox::Ascending ? answers.Ascending : answers.Descending;
      if (expected) {
        EXPECT_EQ(Rows(), expected) << answers.Name;
      } else {
        QStringList rows = Rows().split(u' ');
        rows.sort();
        EXPECT_EQ(rows.join(u' '), "1b 1e 2d 2f 3a 3c") << answers.Name;
      }
    }
  }
  List.CompareRows = [](int64_t, int64_t, int64_t, int64_t&) -> bool { throw RuntimeException("no tag"); };
  // The error reaches the caller of Sort, and the list still has all its rows.
  EXPECT_THROW(List.Sort(), RuntimeException);
  EXPECT_EQ(List.ListCount(), 6);
}

TEST_F(ListBoxTest, FoldersAreSortedWithTheirChildren) {
  List.ExpandRow = [this](int64_t) { Fill({"z", "y"}); };
  List.AddFolder("b");
  List.AddRow("a");
  List.SetExpanded(0, true);
  List.SetSortedColumn(0);
  List.Sort();
  // The children move along below their folder but are not sorted themselves, so "z" stays before
  // "y".
  EXPECT_EQ(Rows(), "a b z y");
}

// Columns

TEST_F(ListBoxTest, ColumnsShareTheListAsTheirWidthsSay) {
  struct Case {
    const char* Widths;
    int64_t Columns;
    Indexes Actual;
  };
  // The list is 400 wide. Plain numbers are pixels and percentages refer to the whole width; a
  // star takes what is left. In "80,*,25%" that is 400 - 80 - 100 = 220. In "300,*,300" nothing is
  // left, and the star gets 0 rather than a negative width. Three equal columns add up to 400
  // again, with the odd pixel in the middle.
  for (const Case& each : {Case{"", 3, {133, 134, 133}}, Case{"*", 1, {400}}, Case{"80,200", 2, {80, 200}},
                           Case{"65%,25%,10%", 3, {260, 100, 40}}, Case{"80,*,25%", 3, {80, 220, 100}},
                           Case{"0,0,*", 3, {0, 0, 400}}, Case{"300,*,300", 3, {300, 0, 300}}}) {
    List.SetColumnCount(each.Columns);
    List.SetColumnWidths(each.Widths);
    Indexes actual;
    for (int64_t i = 0; i < each.Columns; ++i) actual.push_back(List.WidthActual(i));
    EXPECT_EQ(actual, each.Actual) << each.Widths;
    // The text read back may be written differently but must give the same width when it is set
    // again.
    const QString text = List.ColumnWidths();
    List.SetColumnWidths(text);
    EXPECT_EQ(List.WidthActual(0), each.Actual[0]) << text.toStdString();
  }
  List.SetColumnCount(1);
  List.SetColumnWidths("*");
  List.SetAutoHideScrollbars(false);
  EXPECT_LT(List.WidthActual(0), 395) << "the bar takes its room before anything was painted";
}

TEST_F(ListBoxTest, DraggingAHeadingsEdgeNeverOpensAHiddenColumn) {
  List.SetColumnCount(4);
  List.SetColumnWidths("100,0,*,*");
  List.SetHasHeading(true);
  List.AddRow();
  Shown->Show();
  Drive::Settle();
  QWidget* widget = List.Widget();
  auto drag = [&](int from, int to) {
    // Builds the events itself so that the button stays down during the move, as in a real drag.
    auto send = [&](QEvent::Type type, int x, Qt::MouseButtons buttons) {
      QMouseEvent event(type, QPointF(x, 5), widget->mapToGlobal(QPointF(x, 5)), Qt::LeftButton, buttons, {});
      QApplication::sendEvent(widget, &event);
    };
    send(QEvent::MouseButtonPress, from, Qt::LeftButton);
    send(QEvent::MouseMove, to, Qt::LeftButton);
    send(QEvent::MouseButtonRelease, to, {});
  };
  // The edge at 100 belongs to column 0 and to the hidden column 1. Moving it by 60 makes column 0
  // 160 wide, and the two stars share the other 240. A drag is not a press on the heading, so
  // nothing gets sorted.
  drag(99, 159);
  EXPECT_EQ(List.WidthActual(0), 160);
  EXPECT_EQ(List.WidthActual(1), 0);
  EXPECT_EQ(List.WidthActual(2), 120);
  EXPECT_EQ(List.SortedColumn(), -1);
  List.SetColumnsResizable(false);
  drag(159, 199);
  EXPECT_EQ(List.WidthActual(0), 160);
}

// The user

TEST_F(ListBoxTest, ClicksSelectAsTheSelectionTypeAllows) {
  Fill({"a", "b", "c", "d", "e"});
  Shown->Show();
  ClickRow(1);
  ClickRow(1);
  // With one selectable row, Shift does not extend the selection; it moves to the clicked row.
  ClickRow(2, Qt::ShiftModifier);
  EXPECT_EQ(SelectedRows(), "c");
  EXPECT_EQ(Changes, (Indexes{1, 2})) << "a click on the selected row changes nothing";
  ClickRow(2, Qt::ControlModifier);
  EXPECT_EQ(SelectedRows(), "");
  ClickRow(2);
  // Row 7 lies below the five rows, and a click on empty ground clears the selection.
  ClickRow(7);
  EXPECT_EQ(SelectedRows(), "");

  List.SetSelectionType(ListBox::SelectSeveral);
  List.SetRequiresSelection(true);
  // Shift selects from 1 to 3, then Control takes "c" out again and leaves "b" and "d".
  ClickRow(1);
  ClickRow(3, Qt::ShiftModifier);
  ClickRow(2, Qt::ControlModifier);
  EXPECT_EQ(SelectedRows(), "b d");
  EXPECT_EQ(List.SelCount(), 2);
  ClickRow(4);
  // Both this click and the one on empty ground would leave no row selected, which
  // SetRequiresSelection forbids, so "e" stays.
  ClickRow(4, Qt::ControlModifier);
  ClickRow(7);
  EXPECT_EQ(SelectedRows(), "e");
}

TEST_F(ListBoxTest, APressTakenByTheOwnerDoesNothingElse) {
  List.SetHierarchical(true);
  List.AddFolder("Banks");
  List.AddRow("a");
  Shown->Show();
  bool isTaken = true, isContext = false;
  int doubles = 0;
  List.MouseDown = [&](int64_t, int64_t) {
    isContext = List.ContextClick();
    return isTaken;
  };
  List.DoubleClick = [&] { ++doubles; };
  ClickRow(1);
  // x = 10 hits the folder's triangle, which must stay shut while the handler takes the press.
  Drive::Click(&List, 10, 10);
  EXPECT_EQ(List.ListIndex(), -1);
  EXPECT_FALSE(List.Expanded(0));
  Drive::Click(&List, 50, 30, Qt::RightButton);
  EXPECT_TRUE(isContext);

  isTaken = false;
  Drive::Click(&List, 10, 10);
  EXPECT_TRUE(List.Expanded(0)) << "the triangle opens the folder";
  // Opening a folder by its triangle does not select it.
  EXPECT_EQ(List.ListIndex(), -1);
  Drive::DoubleClick(&List, 50, 150);
  EXPECT_EQ(doubles, 1) << "also on empty ground";
}

TEST_F(ListBoxTest, AClickOnACheckBoxTogglesItAndThenTells) {
  List.SetColumnType(0, ListBox::CheckBoxCell);
  Fill({"a", "b"});
  Shown->Show();
  std::vector<bool> told;
  int doubles = 0;
  List.CellAction = [&](int64_t row, int64_t column) { told.push_back(List.CellCheck(row, column)); };
  List.DoubleClick = [&] { ++doubles; };
  // Checked by code, which tells nothing. The click on the box then gives false, the one beside it
  // at x = 100 nothing, and the double click toggles twice, to true and false, without counting as
  // a DoubleClick.
  List.SetCellCheck(1, 0, true);
  EXPECT_TRUE(told.empty());
  Drive::Click(&List, 10, 30);
  Drive::Click(&List, 100, 30);
  Drive::DoubleClick(&List, 10, 30);
  EXPECT_EQ(told, (std::vector<bool>{false, true, false}));
  EXPECT_EQ(doubles, 0);
}

TEST_F(ListBoxTest, KeysMoveTheSelectionAndTheRestGoesOn) {
  QStringList texts;
  for (int i = 0; i < 30; ++i) texts << QString::number(i);
  Fill(texts);
  List.SetFocus();
  Shown->Show();
  QString keys;
  // True keeps a key from going further. The other keys go on: the arrows and End move the
  // selection, and Return presses the default button.
  List.KeyDown = [&](const QString& key) {
    keys += key;
    return key == "x";
  };
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_End);
  EXPECT_EQ(Changes, (Indexes{0, 1, 29}));
  EXPECT_EQ(List.ScrollPosition(), 20);
  Drive::Press(Qt::Key_X);
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(Shown->Saved, 1);
  // Each of the five presses reached the handler once, as a single character even for keys such as
  // End.
  EXPECT_EQ(keys.size(), 5);
}

TEST_F(ListBoxTest, ScrollingStopsAtTheLastPossibleRow) {
  for (int i = 0; i < 30; ++i) List.AddRow();
  // Ten of the 30 rows fit, so 20 is the last position that leaves no empty room below.
  List.SetScrollPosition(25);
  EXPECT_EQ(List.ScrollPosition(), 20);
  List.SetListIndex(3);
  EXPECT_EQ(List.ScrollPosition(), 3) << "the selected row is brought into sight";
  // Row 3 is at the top, so y = 25 is in the second visible row, which is 4.
  EXPECT_EQ(List.RowAt(10, 25), 4);
  EXPECT_EQ(List.RowAt(395, 25), -1) << "the scroll bar";
  Shown->Show();
  Drive::Settle();
  EXPECT_NE(List.Widget()->childAt(395, 25), nullptr);
}

// Editing

TEST_F(ListBoxTest, AnEditedCellHasItsTextBeforeItsActionAndBeforeWhatEndedTheEdit) {
  List.SetColumnCount(2);
  Fill({"Car", "Food", "Rent"});
  for (int64_t row : {0, 1, 2}) List.SetCell(row, 1, "1,000");
  QStringList told;
  // Selecting the whole text lets the next typing replace it. False lets the click go on and
  // select the row. The click is in column 0, but column 1 is the one edited.
  List.CellClick = [this](int64_t row, int64_t, int64_t, int64_t) {
    List.EditCell(row, 1);
    List.CellEditor()->SetText("1000");
    List.CellEditor()->SelectAll();
    return false;
  };
  List.CellAction = [&](int64_t row, int64_t column) { told << List.Cell(row, 0) + "=" + List.Cell(row, column); };
  Shown->Save->Action = [&] { told << "saved"; };
  Shown->Show();
  ClickRow(0);
  EXPECT_EQ(List.ListIndex(), 0);
  Drive::Type("25");
  // The click on the next row first ends the open edit, so "Car=25" is told before the handler
  // opens the new editor.
  ClickRow(1);
  Drive::Type("30");
  Drive::Press(Qt::Key_Return);
  EXPECT_FALSE(List.CellEditor());
  EXPECT_TRUE(List.HasFocus());
  ClickRow(2);
  Drive::Type("9");
  // Escape drops the "9", and so no "Rent=9" appears in told.
  Drive::Press(Qt::Key_Escape);
  ClickRow(2);
  Drive::Type("40");
  // The edit must be told before "saved", or the button would act on the old text.
  Drive::Click(Shown->Save);
  EXPECT_EQ(told, (QStringList{"Car=25", "Food=30", "Rent=40", "saved"}));
  ClickRow(0);
  Drive::Type("45");
  // In the editor, Down stores the text and then moves the selection one row on.
  Drive::Press(Qt::Key_Down);
  EXPECT_EQ(told.last(), "Car=45");
  EXPECT_EQ(List.ListIndex(), 1);

  ClickRow(0);
  Drive::Type("50");
  Drive::CloseByUser(*Shown);
  EXPECT_EQ(told.last(), "Car=50");
  EXPECT_TRUE(Shown->IsClosed());
}

// Painting

TEST_F(ListBoxTest, HandlersMayFailAndChangeTheListWhileItIsPainted) {
  List.SetColumnCount(2);
  Fill({"a", "b", "c", "d"});
  Shown->Show();
  Drive::Settle();
  int painted = 0;
  List.CellTextPaint = [&](Graphics&, int64_t row, int64_t, int64_t, int64_t) -> bool {
    ++painted;
    if (row == 0) throw RuntimeException("no colour");
    return false;
  };
  List.Refresh();
  Drive::Settle();
  // Four rows by two columns: the error in row 0 does not keep the other cells from being painted.
  // It is raised in both cells of that row but reported once.
  EXPECT_EQ(painted, 8);
  EXPECT_EQ(Drive::TakeErrors(), QStringList("RuntimeException: no colour"));

  List.CellTextPaint.Clear();
  // Takes away the columns and rows in the middle of painting them, so the list may not rely on
  // counts read before a handler was called.
  List.CellBackgroundPaint = [&](Graphics&, int64_t row, int64_t column) {
    if (row == 1 && column == 0) {
      List.SetColumnCount(1);
      List.DeleteAllRows();
    }
    return false;
  };
  // ListCount is read straight afterwards without settling, so Refresh has to paint before it
  // returns.
  List.Refresh();
  EXPECT_EQ(List.ListCount(), 0);
}

TEST_F(ListBoxTest, WhatWasPaintedIsToldOnceAfterThePainting) {
  Fill({"a", "b"});
  Shown->Show();
  Drive::Settle();
  int told = 0;
  List.Painted = [&] { ++told; };
  // Although each Refresh paints, Painted waits for the event loop, and one call stands for both.
  List.Refresh();
  List.Refresh();
  EXPECT_EQ(told, 0);
  Drive::Settle();
  EXPECT_EQ(told, 1);
}

TEST_F(ListBoxTest, TextsKeepTheColourSizeAndPlaceThatTheirHandlerChose) {
  List.SetColumnAlignment(0, ListBox::AlignRight);
  List.SetColumnAlignmentOffset(0, -10);
  List.AddRow("l");
  // The handler only sets colour and size; by returning false it leaves the drawing to the list,
  // which must keep these settings.
  List.CellTextPaint = [](Graphics& g, int64_t, int64_t, int64_t, int64_t) {
    g.SetForeColor(Qt::red);
    g.SetTextSize(12);
    return false;
  };
  const QImage image = List.Widget()->grab().toImage().convertToFormat(QImage::Format_RGB32);
  int first = 400, last = 0, top = 200, bottom = 0;
  for (int y = 0; y < image.height(); ++y) {
    for (int x = 0; x < image.width(); ++x) {
      const QColor color = image.pixelColor(x, y);
      // Keeps only clearly red pixels. The white ground is as high in red but also in green, and
      // so are the pale edges of the letter.
      if (color.red() < 200 || color.green() > 200) continue;
      first = std::min(first, x);
      last = std::max(last, x);
      top = std::min(top, y);
      bottom = std::max(bottom, y);
    }
  }
  EXPECT_GE(first, 380);
  // 400 less the offset of 10 and a margin of 4 is 386.
  EXPECT_LT(last, 386) << "the margin and 10 pixels in from the edge";
  EXPECT_NEAR(bottom - top, 12, 1) << "the height of an l at 16 pixels";
}
