// How the entry looks inside a row of the register.
#include "base/Text.h"
#include "controls/CustomListBox.h"
#include "prefs/Preferences.h"
#include "transactions/TransactionContainer.h"
#include "ui/Format.h"

// Gives buttons and captions the small font and the fields the text size of the preferences. The
// bar is moved relative to its present place, so a second call would lower it by another 14.
void TransactionContainer::DressForRow() {
  const RecordButtonsContainer& bar = *RecordButtonsContainer1;
  for (Control* control : std::initializer_list<Control*>{TSplitButton, RateLabel, AccountLabel, bar.RecordButton,
                                                          bar.AddMoreButton, bar.CancelButton})
    control->SetTextFont("SmallSystem");
  for (Control* field :
       std::initializer_list<Control*>{TransactionDate, NumberField, PayeeCombo, CategoryCombo, DebitField, CreditField,
                                       MemoField, RateField, AccountPopup, ReconciledLabel})
    field->SetTextSize(UI::GetTextSizePreference());

  // Narrower buttons, close to the lower edge; the bar keeps its right end.
  RecordButtonsContainer1->SetTop(RecordButtonsContainer1->Top() + 14);
  // Read after the bar has moved, so that the help button goes down with it.
  HelpButton->SetTop(RecordButtonsContainer1->Top() + 4);
  // Buttons 93 wide would lose 20 each. The first then moves right by 60, the second by 40 and the
  // third by 20, which keeps the gaps between them and the right edge of the last.
  const int64_t width = 73, less = bar.RecordButton->Width() - width;
  int64_t buttonsBehind = 3;
  for (PushButton* button : {bar.RecordButton, bar.AddMoreButton, bar.CancelButton}) {
    button->SetWidth(width);
    button->SetLeft(button->Left() + buttonsBehind-- * less);
  }
}

// Places are computed from the present widths and scroll position of the list, so this has to run
// again when either changes.
void TransactionContainer::ArrangeOverColumns(const CustomListBox& list) {
  for (Label* caption : {DateLabel, NumberLabel, PayeeLabel, CategoryLabel, DebitLabel, CreditLabel, MemoLabel})
    caption->SetVisible(false);
  for (ColonLabel* caption : {RateLabel, AccountLabel}) {
    caption->SetPlainText(ReplaceFirst(caption->Text(), ":", ""));
    caption->SetTextAlign(Label::AlignLeft);
  }
  // A row height of 30 gives fields of 27, and one of 20 gives the minimum of 22.
  const int64_t height = std::max<int64_t>(list.RowHeight() - 3, 22);  // larger text needs more
  for (Control* field : std::initializer_list<Control*>{TransactionDate, NumberField, PayeeCombo, CategoryCombo,
                                                        MemoField, DebitField, CreditField, RateField, AccountPopup})
    field->SetHeight(height);

  // The first line. The Tab key follows the columns.
  const int64_t columns = list.ColumnCount();
  // Holds the left edge of each column and, at the end, the right edge of the last. Widths of 80
  // and 60, scrolled by 10, give -10, 70 and 130.
  std::vector<int64_t> left(1, -list.ScrollPositionX());
  for (int64_t column = 0; column < columns; ++column) left.push_back(left.back() + list.WidthActual(column));
  for (const auto& [control, column] :
       std::initializer_list<std::pair<Control*, int64_t>>{{TransactionDate, Preferences::Columns.Date},
                                                           {NumberField, Preferences::Columns.Number},
                                                           {PayeeCombo, Preferences::Columns.Payee},
                                                           {CategoryCombo, Preferences::Columns.Category},
                                                           {MemoField, Preferences::Columns.Memo},
                                                           {DebitField, Preferences::Columns.Debit},
                                                           {CreditField, Preferences::Columns.Credit},
                                                           {ClearedBox, Preferences::Columns.Cleared},
                                                           {ReconciledLabel, Preferences::Columns.Cleared}}) {
    // A control whose column isn't in the list gets neither a new place nor a new tab index here.
    if (column < 0 || column >= columns) continue;
    // The gap of 2 on the left is taken off the width, so the control ends at the right edge of
    // its column.
    control->SetBounds({left[static_cast<size_t>(column)] + 2, 4, list.WidthActual(column) - 2, control->Height()});
    control->SetTabIndex(column);
  }
  // Both marks share one column. They are moved in after the loop, which has just given them the
  // bounds of the whole column; the box also gets its own width back.
  for (Control* mark : std::initializer_list<Control*>{ClearedBox, ReconciledLabel}) mark->SetLeft(mark->Left() + 5);
  ClearedBox->SetWidth(16);

  // The second line, each control below the field that it belongs to, and its caption below it.
  const int64_t second = 4 + height + 4;
  // Uses the place that the loop has given the category, and ends level with its right edge.
  TSplitButton->SetLeft(CategoryCombo->Left() + CategoryCombo->Width() - TSplitButton->Width());
  TSplitButton->SetTop(second);
  TSplitButton->SetTabIndex(CategoryCombo->TabIndex() + 1);
  AccountPopup->SetBounds({PayeeCombo->Left(), second, PayeeCombo->Width(), AccountPopup->Height()});
  // The 2 makes up for the gap between the amounts. With columns of 80 and 70 the fields are 78
  // and 68 wide and the rate 148, which reaches the end of the credit when it stands right after
  // the debit.
  RateField->SetBounds({DebitField->Left(), second, DebitField->Width() + CreditField->Width() + 2, height});
  const auto putBelow = [](Control& caption, const Control& field) {
    caption.SetBounds({field.Left(), field.Top() + field.Height() - 2, field.Width(), caption.Height()});
  };
  putBelow(*AccountLabel, *AccountPopup);
  putBelow(*RateLabel, *RateField);
  // The columns have used the tab indexes up to columns - 1. The left one of these two controls
  // comes next, then the other, so the Tab key goes from left to right here too; the record
  // buttons follow at columns + 3.
  const bool accountFirst = AccountPopup->Left() < RateField->Left();
  AccountPopup->SetTabIndex(accountFirst ? columns : columns + 1);
  RateField->SetTabIndex(accountFirst ? columns + 1 : columns);

  HelpButton->SetLeft(4);
  RecordButtonsContainer1->SetTabIndex(columns + 3);
}
