// How an entry looks inside a row of the register.
#include "base/Text.h"
#include "controls/CustomListBox.h"
#include "prefs/Preferences.h"
#include "transactions/EntryPanel.h"
#include "ui/Format.h"

// Runs once, from Prepare, and sets only what doesn't depend on the columns; ArrangeOverColumns
// does the placing. Captions of the first line are hidden, as the headings stand for them.
void EntryPanel::DressForRow() {
  const int64_t textSize = UI::GetTextSizePreference();
  for (const ColumnField& place : ColumnFields()) {
    place.Field->SetTextSize(textSize);
    place.Caption->SetVisible(false);
  }
  for (const LowerField& lower : LowerFields()) {
    lower.Field->SetTextSize(textSize);
    lower.Caption->SetTextFont("SmallSystem");
    lower.Caption->SetTextAlign(Label::AlignLeft);
  }
  ReconciledLabel->SetTextSize(textSize);

  // Narrower buttons, close to the lower edge; the bar keeps its right end.
  const RecordButtonsContainer& bar = *RecordButtonsContainer1;
  // bar refers to the same container, so the next line reads the moved position: from a top of 100
  // the bar goes to 114 and the help button to 118.
  RecordButtonsContainer1->SetTop(bar.Top() + 14);
  HelpButton->SetTop(bar.Top() + 4);
  // The difference must be taken before the loop narrows the buttons.
  const int64_t width = 73, less = bar.RecordButton->Width() - width;
  int64_t buttonsBehind = 3;
  for (PushButton* button : {bar.RecordButton, bar.AddMoreButton, bar.CancelButton}) {
    button->SetTextFont("SmallSystem");
    button->SetWidth(width);
    // Each button moves by what it and those after it lose. From 90 to 73 less is 17, so the three
    // move by 51, 34 and 17: the gaps stay, and so does the right edge of the last one.
    button->SetLeft(button->Left() + buttonsBehind-- * less);
  }
}

void EntryPanel::ArrangeOverColumns(const CustomListBox& list) {
  const int64_t columns = list.ColumnCount();
  // Left edges of the columns, less the scroll position, with one extra entry for the end: widths
  // 50 and 80 scrolled by 10 give -10, 40 and 120.
  std::vector<int64_t> left(1, -list.ScrollPositionX());
  for (int64_t column = 0; column < columns; ++column) left.push_back(left.back() + list.WidthActual(column));

  // The first line. The Tab key follows the columns.
  const auto putUnderHeading = [&](Control& control, int64_t column, int64_t height) {
    // A field whose column is not in the list keeps its bounds and tab index.
    if (column < 0 || column >= columns) return;
    control.SetBounds({left[static_cast<size_t>(column)] + 2, 4, list.WidthActual(column) - 2, height});
    control.SetTabIndex(column);
  };
  const int64_t height = std::max<int64_t>(list.RowHeight() - 3, 22);  // larger text needs more
  for (const ColumnField& place : ColumnFields()) putUnderHeading(*place.Field, place.Column, height);
  for (Control* mark : std::initializer_list<Control*>{ClearedBox, ReconciledLabel}) {
    putUnderHeading(*mark, Preferences::Columns.Cleared, mark->Height());
    mark->SetLeft(mark->Left() + 5);
  }
  ClearedBox->SetWidth(16);

  // The second line, each caption below its field.
  std::vector<LowerField> lower = LowerFields();
  // Sorted by where the first line now stands, so that must be placed before. The Tab key then
  // goes on from left to right, with numbers that follow those of the columns.
  std::sort(lower.begin(), lower.end(),
            [](const LowerField& a, const LowerField& b) { return a.First->Left() < b.First->Left(); });
  int64_t position = columns;
  for (const auto& [field, caption, first, last] : lower) {
    // Spans from the left edge of First to the right edge of Last: 40 to 120 gives 80.
    const int64_t width = last->Left() + last->Width() - first->Left();
    field->SetBounds({first->Left(), 4 + height + 4, width, height});
    field->SetTabIndex(position++);
    caption->SetPlainText(ReplaceFirst(caption->Text(), ":", ""));
    caption->SetBounds({field->Left(), field->Top() + field->Height() - 2, width, caption->Height()});
  }
  HelpButton->SetLeft(4);
  // Hidden where it would run into the buttons: at a width of 20 the bar must start at 24 or
  // further right.
  HelpButton->SetVisible(4 + HelpButton->Width() <= RecordButtonsContainer1->Left());
  RecordButtonsContainer1->SetTabIndex(position);
}
