/*
 * Finds out in which order a file writes day, month and year by showing the user one of its
 * transactions. SampleSearch picks the transaction whose date tells most, and AskDateOrder shows
 * it in a modal window. The popup there offers the same date text read in each order, and the row
 * chosen with OK becomes the DateFormat that is returned.
 */
#include "exchange/WebImportDateWindow.h"

#include "app/App.h"
#include "controls/PopupRows.h"
#include "framework/Shapes.h"
#include "ui/Format.h"

using ImportExport::DateOrder;

// The first transaction is always taken, and a later one only if its clue is stronger, so the
// earlier of two equals stays. This compares the OrderClue values themselves, which must therefore
// rise with certainty. False means that a certain date was found and no further one is needed.
bool ImportExport::SampleSearch::Offer(const SampleTransaction& transaction) {
  const OrderClue clue = ClueIn(transaction.Date);
  if (!Best || clue > mClue) {
    Best = transaction;
    mClue = clue;
  }
  return mClue != OrderClue::Certain;
}

std::optional<DateOrder> ImportExport::AskDateOrder(Window& parent, const SampleTransaction& sample) {
  const auto window = Make<WebImportDateWindow>(sample);
  window->ShowModalWithin(Ref<Window>(&parent));
  Application::Pause(100);  // the import holds the thread from here on: this window has to be gone from the screen
  return window->DateFormat;
}

void WebImportDateWindow::Layout() {
  SetUpDialog("Verify Import Date Format", 556, 265);
  SetCloseButton(false);
}

void WebImportDateWindow::CreateControls() {
  Add<Label>("Please tell Tallywicke what the actual date is for the transaction below:", {20, 14, 516, 20});
  auto* box = Add<GroupBox>({20, 38, 516, 106});
  const auto line = [&](const QString& text, int64_t top) {
    return Add<Label>(text, {32, top, 492, 20}, Lock::Left | Lock::Top, box);
  };
  PayeeText = line("Payee:  " + mSample.Payee, 46);
  AmountText = line("Amount:  " + UI::FormatAmount(mSample.Amount), 70);
  MemoText = line("Memo:  " + mSample.Memo, 94);
  AccountText = line("Account:  " + mSample.Account, 118);
  Add<Label>("Actual Transaction Date:", {20, 154, 516, 20});
  DatePopup = Add<SafePopupMenu>({20, 178, 516, 20});
  HelpButton = Add<CustomHelpButton>("Online Banking.html", {20, 223, 34, 21});
  OKButton = Add<PushButton>("OK", {362, 223, 80, 22});
  CancelButton = Add<PushButton>("Cancel", {456, 223, 80, 22});

  OKButton->Action = [this] { OKButton_Action(); };
  // Closes without setting DateFormat.
  CancelButton->Action = [this] { Close(); };
}

void WebImportDateWindow::Event_Open() {
  // An order in which the text gives no date gets no row. The tag of a row is its DateOrder, which
  // OKButton_Action casts back.
  const auto add = [this](DateOrder order, const char* name) {
    const QString date = ReadDate(mSample.Date, order).LongText();
    if (!date.isEmpty()) DatePopup->AddRow(date + name, static_cast<int64_t>(order));
  };
  add(DateOrder::MonthDayYear, " (mm/dd/yy)");
  add(DateOrder::DayMonthYear, " (dd/mm/yy)");
  add(DateOrder::YearMonthDay, " (yy/mm/dd)");
  // Added in any case, so the popup is never empty.
  DatePopup->AddRow("I'm not sure, use today's date instead", static_cast<int64_t>(DateOrder::Today));

  const DateOrder usual = UI::SQLDateFormat()    ? DateOrder::YearMonthDay
                          : UI::EuroDateFormat() ? DateOrder::DayMonthYear
                                                 : DateOrder::MonthDayYear;
  const DateOrder likely = ImportExport::LikelyOrder(mSample.Date, usual);
  // The likely order may have got no row above; the first row is chosen then.
  DatePopup->SetListIndex(std::max<int64_t>(UI::GetPopupRowFromTag(*DatePopup, static_cast<int64_t>(likely)), 0));
  DatePopup->SetFocus();
}

void WebImportDateWindow::OKButton_Action() {
  DateFormat = static_cast<DateOrder>(UI::SelectedID(*DatePopup));
  Close();
}
