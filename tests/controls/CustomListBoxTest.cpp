#include <gtest/gtest.h>

#include "controls/OSTheme.h"
#include "framework/PushButton.h"
#include "prefs/Preferences.h"
#include "register/RegisterListBox.h"
#include "support/Drive.h"
#include "support/Form.h"
#include "ui/HideShowListBox.h"

namespace {

Ref<Form> ListForm() {
  return Make<Form>([](Form& form) {
    auto* list = form.Add<CustomListBox>({0, 0, 300, 200});
    list->SetColumnCount(2);
    list->SetColumnWidths("100,100");
    list->SetHasHeading(true);
    list->SetAutoHideScrollbars(false);
    form.Add<PushButton>("Other", {0, 220, 100, 27});
  });
}

TEST(CustomListBox, TypingFindsTheRowInTheSortedColumn) {
  auto form = ListForm();
  auto* list = form->The<CustomListBox>();
  for (const char* name : {"Apple", "bank", "Balcony", "Cash"}) list->AddRow({"x", name});
  list->SetSortedColumn(1);
  form->Show();
  list->SetFocus();
  Drive::Type("ba");
  EXPECT_EQ(list->ListIndex(), 1);
  Drive::Type("l");
  EXPECT_EQ(list->ListIndex(), 2);
  form->Close();
}

TEST(CustomListBox, MeasuresItsScrollBar) {
  auto form = ListForm();
  auto* list = form->The<CustomListBox>();
  list->SetColumnWidths("*,0");
  EXPECT_EQ(list->VerticalScrollbarWidth(), 0);
  for (int i = 0; i < 100; ++i) list->AddRow("row");
  EXPECT_EQ(1 + list->WidthActual(0) + list->VerticalScrollbarWidth() + 1, list->Width());
}

TEST(CustomListBox, ReportsScrollingAndNewSizes) {
  auto form = ListForm();
  auto* list = form->The<CustomListBox>();
  for (int i = 0; i < 100; ++i) list->AddRow("row");
  QStringList log;
  list->Scrolled = [&] { log += "scrolled"; };
  list->Resized = [&] { log += "resized"; };
  list->HeaderResized = [&](int64_t column) { log += "column " + QString::number(column); };
  form->Show();
  Drive::Settle(20);
  EXPECT_EQ(log, QStringList());

  list->SetScrollPosition(10);
  Drive::Settle(20);
  list->SetColumnWidths("100,120");
  Drive::Settle(20);
  list->SetWidth(280);
  Drive::Settle(20);
  EXPECT_EQ(log, (QStringList{"scrolled", "column 1", "resized"}));
  form->Close();
}

TEST(CustomListBox, SelectionShowsWhetherTheListIsActive) {
  auto form = ListForm();
  auto* list = form->The<CustomListBox>();
  list->AddRow("row");
  list->SetListIndex(0);
  form->Show();
  const auto colorOfRow = [&] {
    Drive::Settle(20);
    const QImage image = list->Widget()->grab().toImage();
    return image.pixelColor(90, static_cast<int>(list->HeaderHeight() + 8));
  };
  list->SetFocus();
  EXPECT_EQ(colorOfRow(), OSTheme::HighlightColor);
  form->The<PushButton>()->SetFocus();
  EXPECT_EQ(colorOfRow(), OSTheme::HighlightInactiveColor);
  form->Close();
}

TEST(RegisterListBox, SortsByDateThenDepositsAndByNumber) {
  auto form = Make<Form>([](Form& form) { form.Add<RegisterListBox>({0, 0, 300, 200})->SetColumnCount(10); });
  auto* list = form->The<RegisterListBox>();
  const int64_t date = Preferences::Columns.Date, number = Preferences::Columns.Number,
                credit = Preferences::Columns.Credit;
  struct Entry {
    const char *Date, *Number, *Credit;
  };
  for (const Entry& entry : {Entry{"2016-03-02", "101", ""}, {"2016-03-01", "99", ""}, {"2016-03-01", "EFT", "5.00"}}) {
    list->AddRow();
    list->SetCellTag(list->LastIndex(), date, entry.Date);
    list->SetCell(list->LastIndex(), number, entry.Number);
    list->SetCell(list->LastIndex(), credit, entry.Credit);
  }
  const auto numbers = [&] {
    QStringList result;
    for (int64_t row = 0; row < list->ListCount(); ++row) result += list->Cell(row, number);
    return result;
  };
  list->SetSortedColumn(date);
  list->SetSortDirection(date, ListBox::Ascending);
  list->Sort();
  EXPECT_EQ(numbers(), (QStringList{"EFT", "99", "101"}));
  list->SetSortedColumn(number);
  list->SetSortDirection(number, ListBox::Ascending);
  list->Sort();
  EXPECT_EQ(numbers(), (QStringList{"99", "101", "EFT"}));
}

TEST(HideShowListBox, RowsComeBackWhereTheyWere) {
  auto form = ListForm();
  auto* list = form->The<CustomListBox>();
  for (int i = 0; i < 10; ++i) {
    list->AddRow({QString::number(i), "text"});
    list->SetRowTag(i, i);
  }
  list->SetCellTag(5, 1, "tag");
  for (const int64_t row : {9, 5, 2}) HideShowListBox::HideRow(*list, row);
  EXPECT_EQ(list->ListCount(), 7);
  EXPECT_EQ(HideShowListBox::HiddenRowCount(*list), 3);
  {
    HideShowListBox::AllRows all(*list);
    EXPECT_EQ(list->ListCount(), 10);
    list->RemoveRow(2);
    list->InsertRow(0, "new");
  }
  EXPECT_EQ(HideShowListBox::HiddenRowCount(*list), 2);
  EXPECT_EQ(list->Cell(0, 0), "new");
  list->RemoveRow(0);
  list->InsertRow(2, "2");
  list->SetRowTag(2, 2);
  HideShowListBox::ShowAllRows(*list);
  for (int64_t row = 0; row < 10; ++row) {
    EXPECT_EQ(list->Cell(row, 0), QString::number(row));
    EXPECT_EQ(list->RowTag(row).Integer(), row);
  }
  EXPECT_EQ(list->CellTag(5, 1).Text(), "tag");
}

}  // namespace
