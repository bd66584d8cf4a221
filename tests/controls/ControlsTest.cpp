/*
 * Tests small controls in real windows: their size, their texts and what they do with typed keys.
 * Dialog holds one of each kind and notes a height at the moment it opens, so that the test can
 * tell when the controls were resized. The combo box is tested for completing category names part
 * by part, the date field for keys that move the date. Focus matters throughout, since the combo
 * box chooses its row only when it is left.
 */
#include <gtest/gtest.h>

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomComboBox.h"
#include "controls/CustomDateControl.h"
#include "controls/CustomHelpButton.h"
#include "controls/SafePopupMenu.h"
#include "framework/TextField.h"
#include "support/Drive.h"
#include "support/Form.h"

namespace {

class Dialog : public ButtonResultWindow {
 public:
  ColonLabel* Name = nullptr;
  NoteLabel* Note = nullptr;
  TextField* Field = nullptr;
  SafePopupMenu* Popup = nullptr;
  CategoryComboBox* Combo = nullptr;
  RecordButtonsContainer* Buttons = nullptr;
  CustomHelpButton* Help = nullptr;
  int64_t HeightAtOpen = 0;

  void Layout() override { SetSize(560, 300); }
  void CreateControls() override {
    Name = Add<ColonLabel>("Payee Name", {20, 16, 153, 20});
    Note = Add<NoteLabel>("as printed", {20, 46, 153, 20});
    Field = Add<TextField>({185, 16, 340, 22});
    Popup = Add<SafePopupMenu>({185, 46, 340, 20});
    Combo = Add<CategoryComboBox>({185, 86, 340, 26});
    Buttons = Add<RecordButtonsContainer>({179, 245, 350, 32}, Lock::Right | Lock::Bottom);
    Help = Add<CustomHelpButton>({20, 245, 34, 21}, Lock::Left | Lock::Bottom);
  }
  // Notes the label's height on opening, to show that it has grown by then.
  void Event_Open() override { HeightAtOpen = Name->Height(); }
};

TEST(Controls, GrowOnceWhenTheirWindowOpens) {
  auto dialog = Make<Dialog>();
  // Make alone takes the window through Event_Open, as Show is not called here. The label was
  // created 20 high and grows by 5; growing twice would make it 30.
  EXPECT_EQ(dialog->HeightAtOpen, 25);
  EXPECT_EQ(dialog->Field->Height(), 27);
  EXPECT_EQ(dialog->Popup->Height(), 30);
  EXPECT_EQ(dialog->Combo->Height(), 22);
  EXPECT_EQ(dialog->Buttons->Height(), 37);
  EXPECT_EQ(dialog->Buttons->AddMoreButton->Height(), 27);
  EXPECT_EQ(dialog->Buttons->AddMoreButton->Top(), 4);
  EXPECT_EQ(dialog->Help->Height(), 26);
  EXPECT_EQ(dialog->Help->HelpButton->Bounds(), (Place{0, 0, 34, 25}));

  EXPECT_EQ(dialog->Name->Text(), "Payee Name:");
  EXPECT_EQ(dialog->Note->Text(), "*as printed");
  // The colon must be added to a later text too, not only to the one given at creation.
  dialog->Name->SetText("Notes");
  EXPECT_EQ(dialog->Name->Text(), "Notes:");
  dialog->Popup->AddRow("Fish & Chips", 7);
  // Doubled, because a single ampersand would be taken for the mark of a shortcut letter.
  EXPECT_EQ(dialog->Popup->List(0), "Fish && Chips");
}

TEST(Controls, CategoryComboGoesOnBehindACompletedName) {
  auto dialog = Make<Dialog>();
  dialog->Combo->SetAutoComplete(true);
  dialog->Combo->AddRow("House", 1);
  dialog->Combo->AddRow("House:Garden", 2);
  int64_t left = 0;
  // Set on the base class, so the combo box must have chosen its row before this handler is
  // called.
  static_cast<Control*>(dialog->Combo)->LostFocus = [&] { left = dialog->Combo->ListIndex(); };
  dialog->Show();
  dialog->Combo->SetFocus();
  // Hou is completed to House, and the colon then has to go on behind the completed name, so that
  // gar finds House:Garden.
  Drive::Type("Hou:gar");
  EXPECT_EQ(dialog->Combo->Text(), "House:Garden");
  EXPECT_EQ(dialog->Combo->ListIndex(), -1);  // typing chooses nothing
  dialog->Field->SetFocus();
  EXPECT_EQ(left, 1) << "leaving does, whoever waits for it";

  dialog->Combo->AddRow("Transfer:Checking", 3);
  dialog->Combo->AddRow("Transfer:Savings", 4);
  dialog->Combo->SetText("");
  dialog->Combo->SetFocus();
  // The first letters fit Transfer:Checking as well. The colon must keep only the part before it,
  // or sav could not lead to Savings.
  Drive::Type("transfer:sav");
  EXPECT_EQ(dialog->Combo->Text(), "Transfer:Savings");

  dialog->Combo->AddRow("Transfer", 5);
  dialog->Combo->SelectAll();
  // Transfer is now a row of its own, so the name must not be completed to Transfer:Checking
  // before the colon is typed.
  Drive::Type("transfer");
  EXPECT_EQ(dialog->Combo->Text(), "Transfer") << "nothing is missing there";
  Drive::Type(":c");
  EXPECT_EQ(dialog->Combo->Text(), "Transfer:Checking");
  dialog->Close();
}

TEST(DateField, KeysMoveTheDate) {
  auto form = Make<Form>([](Form& form) { form.Add<CustomDateControl>({10, 10, 120, 25}); });
  auto* field = form->The<CustomDateControl>();
  EXPECT_EQ(field->SafeDateValue().SqlText(), Date().SqlText());
  form->Show();
  field->SetFocus();

  field->SetDateValue(Date(2016, 12, 31));
  Drive::Type("+");
  EXPECT_EQ(field->SafeDateValue().SqlText(), "2017-01-01");
  field->SetDateValue(Date(2016, 3, 1));
  // 2016 is a leap year, so the day before 1 March is the 29th.
  Drive::Type("-");
  EXPECT_EQ(field->SafeDateValue().SqlText(), "2016-02-29");

  const Date today;
  Drive::Type("H");
  // Day 0 of the following month stands for the last day of this one.
  EXPECT_EQ(field->SafeDateValue().SqlText(), Date(today.Year(), today.Month() + 1, 0).SqlText());
  Drive::Type("r");
  EXPECT_EQ(field->SafeDateValue().SqlText(), Date(today.Year(), 12, 31).SqlText());

  Drive::Type("3-15-2016");  // marks, until the date is complete
  EXPECT_EQ(field->SafeDateValue().SqlText(), "2016-03-15");
  // The same key was a separator while the date was being typed; now that the date is complete, it
  // goes back a day.
  Drive::Type("-");
  EXPECT_EQ(field->SafeDateValue().SqlText(), "2016-03-14");

  // A year of two digits is taken as 2016, and the time is midnight.
  field->SetDateValue(Date(16, 2, 3));
  EXPECT_EQ(field->SafeDateValue().SqlTimeText(), "2016-02-03 00:00:00");
  form->Close();
}

}  // namespace
