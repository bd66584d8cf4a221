/*
 * Builds the reminders page and keeps its calendar and list in step with the Reminders table.
 * PopulateReminders reads the table once and hands the same reminders to both controls, after
 * setting mToday, on which the due texts and the colour of the present day depend. The commands
 * take the identifier from the tag of the selected row, open a window or delete, and then fill the
 * page again from the database instead of changing single rows. A double-click goes through
 * mReminderId and a timer, whose action opens the window.
 */
#include "reminders/RemindersPage.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Deletes.h"
#include "data/Names.h"
#include "data/ReminderSchedule.h"
#include "framework/Dialogs.h"
#include "framework/WindowPicture.h"
#include "mainwindow/MainWindow.h"
#include "prefs/Preferences.h"
#include "printing/ChoosePrinter.h"
#include "printing/PrintPicture.h"
#include "reminders/ReminderRecording.h"
#include "ui/Format.h"
#include "ui/OpenItemWindow.h"
#include "ui/Popups.h"

namespace {

constexpr int64_t DateColumn = 0, DescriptionColumn = 1, AmountColumn = 2, DueColumn = 3;
constexpr int DatesInCalendar = 91;  // of one reminder
const QColor todayColor(234, 240, 249);

// Counts months across years, so that equal numbers mean the same month of the same year: December
// 2023 gives 24288, January 2024 gives 24289.
int64_t MonthNumber(const Date& date) {
  return date.Year() * 12 + date.Month();
}

// Negative days lie in the past: -1 gives "Past due 1 day", 3 gives "Due 3 days".
// ReminderList_CellTextPaint recognises what is due by these words, so a change of wording must be
// made there too.
QString DueText(int64_t days) {
  if (days == 0) return "Due today";
  const int64_t count = std::abs(days);
  return (days < 0 ? "Past due " : "Due ") + QString::number(count) + (count == 1 ? " day" : " days");
}

}  // namespace

// Amount stays empty for a reminder without a transaction, and the calendar picks the mark's
// colour by that. A null EndDate means that no end is set.
struct RemindersPage::Reminder {
  int64_t ID = 0;
  QString Description;
  Date ReminderDate, EndDate;
  Data::Repetition Repeat;
  QString Amount;  // of a transaction
};

RemindersPage::RemindersPage(MainWindow& window) : mWindow(window), ViewCalendarReminderTimer(&window) {
  const Lock allEdges = Lock::Left | Lock::Top | Lock::Right | Lock::Bottom;
  RemindersRect = window.Add<Rectangle>({307, 0, 834, 586}, allEdges, On(window.MainPanel, MainWindow::Reminders));
  RemindersRect->SetBorder(0, Qt::white, Qt::white);

  const On page(RemindersRect);
  const Lock column = Lock::Top | Lock::Right | Lock::Bottom, corner = Lock::Right | Lock::Bottom;
  ReminderCalendar = window.Add<CalendarView>({307, 0, 432, 533}, allEdges, page);
  RemindersSplitter = window.Add<WindowSplitter>({739, 0, 3, 533}, column, page);
  ReminderList = window.Add<CustomListBox>({741, 0, 400, 533}, column, page);
  NewReminderButton = window.Add<PushButton>("Add", {853, 548, 90, 22}, corner, page);
  EditReminderButton = window.Add<PushButton>("Edit", {948, 548, 90, 22}, corner, page);
  DeleteReminderButton = window.Add<PushButton>("Delete", {1043, 548, 90, 22}, corner, page);
  for (PushButton* button : {NewReminderButton, EditReminderButton, DeleteReminderButton}) button->SetTabStop(false);

  ReminderList->SetBorder(false);
  ReminderList->HasCustomHorizontalGridLines = true;
  ReminderList->SetColumnCount(4);
  for (const int64_t right : {DateColumn, AmountColumn}) {
    ReminderList->SetColumnAlignment(right, ListBox::AlignRight);
    ReminderList->SetColumnAlignmentOffset(right, -5);
  }
  ReminderList->SetColumnAlignmentOffset(DescriptionColumn, 5);

  RemindersSplitter->SetMinBeforeArea(110);
  RemindersSplitter->SetMinAfterArea(200);
  RemindersSplitter->AddControl(ReminderCalendar, true);
  RemindersSplitter->AddControl(ReminderList, false);
  RemindersSplitter->Paint = MainWindow::PaintSplitter;

  ReminderCalendar->DoubleClick = [this](const CalendarEvent& event) { ViewReminder(event.ID); };
  ReminderList->DoubleClick = [this] { ReminderList_DoubleClick(); };
  ReminderList->CellTextPaint = [this](Graphics& g, int64_t row, int64_t cell, int64_t, int64_t) {
    ReminderList_CellTextPaint(g, row, cell);
    return false;
  };
  // The column widths depend on the width of the list, so they are worked out again when it
  // changes.
  ReminderList->Resized = [this] { FitColumns(); };
  ViewCalendarReminderTimer.Action = [this] { ViewCalendarReminderTimer_Action(); };
  NewReminderButton->Action = [this] { OpenReminderWindows(-1); };
  EditReminderButton->Action = [this] { EditReminderButton_Action(); };
  DeleteReminderButton->Action = [this] { DeleteReminderButton_Action(); };
}

// --- Filling

std::vector<RemindersPage::Reminder> RemindersPage::ReadReminders() {
  Data::Database& database = *App().MainDatabase;
  Data::Names names(database);
  std::vector<Reminder> reminders;
  // The order matters beyond the list: PopulateReminderCalendar takes the first reminder as the
  // earliest. The ID settles the order within a day.
  const auto rows = database.SQLSelectSafe("SELECT * FROM Reminders ORDER BY DATE(ReminderDate), ID");
  for (; !rows->AtEnd(); rows->MoveNext()) {
    const Date date = rows->Field("ReminderDate").DateValue();
    if (!date) continue;
    QString amount;
    if (rows->Field("TransactionReminder").Boolean()) {
      const auto withdrawal = rows->Field("Withdrawal");
      // A withdrawal that is not null wins over the deposit and is negated, so 25 withdrawn is
      // formatted as -25.
      amount = UI::FormatAccountAmount(withdrawal.IsNull() ? rows->Field("Deposit").Money() : -withdrawal.Money(),
                                       rows->Field("AccountID").Integer(), names);
    }
    reminders.push_back({rows->Field("ID").Integer(), Trim(rows->Field("Description").Text()), date,
                         rows->Field("EndDate").DateValue(), Data::Repetition(rows->Field("Repeat").Text()), amount});
  }
  return reminders;
}

void RemindersPage::PopulateReminders(Month month) {
  // Set before anything is filled, since both controls compare with it; FollowDay later uses it to
  // notice that the day has changed.
  mToday = Date().DayNumber();
  const std::vector<Reminder> reminders = ReadReminders();
  // Read before the list is filled, because that deletes all rows.
  const int64_t position = month == Month::Kept ? ReminderList->ScrollPosition() : 0;
  PopulateReminderCalendar(reminders, month);
  PopulateReminderList(reminders);
  ReminderList->SetScrollPosition(position);
}

void RemindersPage::PopulateReminderCalendar(const std::vector<Reminder>& reminders, Month month) {
  std::vector<CalendarEvent> events;
  for (const Reminder& reminder : reminders) {
    const QColor mark = reminder.Amount.isEmpty() ? OSTheme::HighlightColor : UI::AmountColor(reminder.Amount);
    Date day = reminder.ReminderDate;
    // Each date is derived from the one before. The loop ends at a null date, at the end date or
    // after 91 dates; the last limit is what stops an endless repetition.
    for (int i = 0; i < DatesInCalendar && day; ++i, day = reminder.Repeat.After(day)) {
      // The end date itself still counts: with an end on the 10th, an event on the 10th is shown
      // and one on the 11th is not.
      if (reminder.EndDate && day.DayNumber() > reminder.EndDate.DayNumber()) break;
      const QColor color = day.DayNumber() == mToday ? todayColor : QColor(Qt::white);
      events.push_back({day, reminder.Description, reminder.Amount, color, mark, reminder.ID});
    }
  }
  ReminderCalendar->SetTextSize(UI::GetTextSizePreference());
  ReminderCalendar->SetEvents(std::move(events));

  const Date shown = ReminderCalendar->DisplayDate();
  // Must be worked out before mFirstMonth changes below, as it compares with the month set by the
  // last filling. If that was March and the calendar shows May, the user has turned it and May
  // stays; if it still shows March, it moves along with the earliest reminder.
  const bool wasTurned = month == Month::Kept && MonthNumber(shown) != MonthNumber(mFirstMonth);
  if (!reminders.empty()) {
    mFirstMonth = reminders.front().ReminderDate;
  } else if (month == Month::First) {
    mFirstMonth = Date();
  }
  ReminderCalendar->SetDisplayDate(wasTurned ? shown : mFirstMonth);
}

void RemindersPage::PopulateReminderList(const std::vector<Reminder>& reminders) {
  ReminderList->DeleteAllRows();
  UI::ApplyListPreferences(*ReminderList);
  for (const Reminder& reminder : reminders)
    ReminderList->AddRow({UI::SafeShortDate(reminder.ReminderDate), reminder.Description, reminder.Amount,
                          DueText(reminder.ReminderDate.DayNumber() - mToday)},
                         reminder.ID);
  FitColumns();
}

// Each column is as wide as its longest text. Where the list is too narrow for that, the descriptions are cut short, so
// that the user sees what is due without scrolling.
void RemindersPage::FitColumns() {
  // Makes the comma-separated widths for all columns. The gap is added to each measured width
  // except that of the amounts, which get 5 in either case; a description that is not empty
  // replaces the measured width of that column.
  const auto widths = [this](int64_t gap, const QString& description) {
    QStringList each;
    for (int64_t column = 0; column < ReminderList->ColumnCount(); ++column)  // amounts end below each other
      each.append(QString::number(ReminderList->SmartColumnWidth(column) + (column == AmountColumn ? 5 : gap)));
    if (!description.isEmpty()) each[DescriptionColumn] = description;
    return each.join(',');
  };
  const auto fits = [this] {
    int64_t all = 0;
    for (int64_t column = 0; column < ReminderList->ColumnCount(); ++column) all += ReminderList->WidthActual(column);
    return all <= ReminderList->Width();
  };
  ReminderList->SetColumnWidths(widths(5, {}));
  // Second try, without gaps and with 80 for the description. Measured widths of 60, 200, 50 and
  // 70 need 400 at first; in a list 300 wide they become 60, 80, 55 and 70, which is 265 and fits.
  if (!fits()) ReminderList->SetColumnWidths(widths(0, "80"));
  // Measured again, as the widths may just have changed. Only when all columns fit does the
  // description take up the room that is left.
  if (fits()) ReminderList->SetColumnWidth(DescriptionColumn, "*");
}

// The selection is kept by position, not by identifier. If the list has become too short, as with
// row 4 of now 4 rows, nothing is selected; -1 stays -1.
void RemindersPage::RefreshReminders(int64_t row) {
  PopulateReminders();
  ReminderList->SetListIndex(row < ReminderList->ListCount() ? row : -1);
}

void RemindersPage::FollowDay() {
  const bool isShown = App().CurrentPage == MainWindow::Reminders;
  // Filling again costs a database read, so it happens only when the page is shown and the day
  // differs from that of the last filling.
  if (isShown && mToday != Date().DayNumber()) RefreshReminders(ReminderList->ListIndex());
}

// What is due draws the eye; amounts have the colours that they have everywhere.
void RemindersPage::ReminderList_CellTextPaint(Graphics& g, int64_t row, int64_t column) {
  if (column == AmountColumn) {
    g.SetForeColor(UI::AmountColor(ReminderList->Cell(row, column)));
    return;
  }
  const QString due = ReminderList->Cell(row, DueColumn);
  // Matches "Past due 2 days" and "Due today" from DueText, but not "Due 3 days".
  if (due.startsWith("Past") || due.endsWith("today")) g.SetForeColor(Preferences::DebitColor);
}

// --- Commands

void RemindersPage::Print() {
  if (const auto page = ChoosePrinter("Reminders")) PrintPicture(*Looks(), *page, mWindow.MainPanel->Left());
}

// The window without what serves only the screen.
Ref<Picture> RemindersPage::Looks() {
  // Remembered before the first call clears the selection, so that the second call can restore it
  // once the picture is taken.
  const int64_t selected = ReminderList->ListIndex();
  const auto showForScreen = [&](bool show) {
    ReminderList->SetListIndex(show ? selected : -1);
    for (PushButton* button : {NewReminderButton, EditReminderButton, DeleteReminderButton}) button->SetVisible(show);
  };
  showForScreen(false);
  const auto picture = PictureOf(mWindow);
  showForScreen(true);
  return picture;
}

void RemindersPage::EditReminderButton_Action() {
  if (UI::CheckSelected(*ReminderList)) OpenReminderWindows(ReminderList->RowTag(ReminderList->ListIndex()).Integer());
}

void RemindersPage::OpenReminderWindows(int64_t id) {
  // Read before the window opens, because filling the list again loses the selection. The list
  // gets the focus back whether or not something was changed.
  const int64_t row = ReminderList->ListIndex();
  if (UI::OpenItemWindows(UI::Item::Reminder, {.ItemId = id})) RefreshReminders(row);
  ReminderList->SetFocus();
}

void RemindersPage::DeleteReminderButton_Action() {
  if (!UI::CheckSelected(*ReminderList, "Please select the reminder you want to delete from the list.")) return;
  // Taken before the question, so that the answer applies to the reminder that was selected when
  // the button was pressed.
  const int64_t id = ReminderList->RowTag(ReminderList->ListIndex()).Integer();
  if (!AskYesNo("Are you sure you want to delete the reminder?", "Delete Reminder")) return;
  Data::Change change(*App().MainDatabase);
  Data::DeleteReminderFromDB(*App().MainDatabase, id);
  change.Commit();
  // Unlike RefreshReminders, this selects no row afterwards, so a second press of Delete does not
  // hit the neighbour.
  PopulateReminders();
}

void RemindersPage::ReminderList_DoubleClick() {
  if (ReminderList->ListIndex() != -1) ViewReminder(ReminderList->RowTag(ReminderList->ListIndex()).Integer());
}

// Both double-clicks end here. Only one identifier is held, so a later call before the timer fires
// replaces the earlier one. FileCloses turns the timer off, which keeps it from asking a closed
// file.
void RemindersPage::ViewReminder(int64_t id) {
  mReminderId = id;
  ViewCalendarReminderTimer.Start(50);
}

void RemindersPage::ViewCalendarReminderTimer_Action() {
  const int64_t row = ReminderList->ListIndex();
  // The reminder may have gone since the double-click. Then the window is not opened, and the page
  // is filled again so that it no longer offers the missing entry.
  const bool exists = App().MainDatabase->HasRowSafe("SELECT ID FROM Reminders WHERE ID = ?", {mReminderId});
  if (!exists || UI::OpenViewReminderWindow(mReminderId)) RefreshReminders(row);
}
