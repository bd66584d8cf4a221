/*
 * Checks what controls have in common: reading values back, raising events, taking clicks and
 * keys, and passing on the focus. A test fills a Form through a lambda, finds the controls again
 * by type and position with The, and hangs handlers on them that write to a log or a counter.
 * Setters are tried without showing the window, whereas clicks and keys go through Drive after
 * Show. Expected logs are joined into one string, so they check the order of events and also that
 * no further event came.
 */
#include "framework/Control.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QClipboard>
#include <QMimeData>

#include "framework/Canvas.h"
#include "framework/CheckBox.h"
#include "framework/ComboBox.h"
#include "framework/Keys.h"
#include "framework/Label.h"
#include "framework/PushButton.h"
#include "framework/RadioButton.h"
#include "framework/TextArea.h"
#include "framework/TextField.h"
#include "support/Drive.h"
#include "support/Form.h"

TEST(ControlTest, ValuesReadBackInAWindowThatIsNeverShown) {
  // Odd values on purpose: a negative position, no width and a negative height must come back
  // unadjusted, and neither the ampersand nor the tags may be taken out of the text.
  auto form = Make<Form>([](Form& window) { window.Add<Label>("A & <b>B</b>", {-30, 5, 0, -7}); });
  auto* label = form->The<Label>();
  EXPECT_EQ(label->Bounds(), (Place{-30, 5, 0, -7}));
  EXPECT_EQ(label->Text(), "A & <b>B</b>");
  // Tells the control's own setting, which is true although the window is not on the screen.
  EXPECT_TRUE(label->Visible());
  label->SetVisible(false);
  label->SetTabIndex(4);
  EXPECT_FALSE(label->Visible());
  EXPECT_EQ(label->TabIndex(), 4);
  EXPECT_EQ(label->Owner(), form.Get());
}

TEST(ControlTest, SettersRaiseTheirEventsBeforeTheyReturn) {
  QStringList log;
  // The starting values are set before any handler is attached, so the log holds nothing but what
  // the calls further down cause.
  auto form = Make<Form>([&](Form& window) {
    window.Add<CheckBox>("Tax", {0, 0, 80, 20})->SetInitialValue(true);
    window.Add<RadioButton>("Income", {0, 30, 80, 20});
    window.Add<RadioButton>("Expense", {0, 60, 80, 20})->SetInitialValue(true);
    window.Add<TextField>("old", {0, 90, 80, 22});
    window.Add<TextArea>("old", {0, 120, 80, 60});
    window.Add<PushButton>("Go", {0, 190, 80, 27})->SetEnabled(false);
  });
  auto* box = form->The<CheckBox>();
  auto* income = form->The<RadioButton>(0);
  auto* expense = form->The<RadioButton>(1);
  auto* field = form->The<TextField>();
  auto* area = form->The<TextArea>();
  box->Action = [&] { log += box->Value() ? "on" : "off"; };
  // Looks at the other button from inside the event: "income" proves that Expense was already off
  // when Action ran. Expense itself logs nothing, as being switched off by its neighbour is no
  // action.
  income->Action = [&] { log += expense->Value() ? "both" : "income"; };
  expense->Action = [&] { log += "expense"; };
  field->TextChange = [&] {
    log += field->Text();
    field->SetText("new");  // equal by now: no end without end
  };
  area->TextChange = [&] { log += area->Text(); };
  form->The<PushButton>()->Action = [&] { log += "push"; };

  box->SetValue(false);
  // Repeating a value raises nothing, here and for the radio button below.
  box->SetValue(false);
  income->SetValue(true);
  income->SetValue(true);
  field->SetText("new");
  // The line break is stored as "\n", so the next call sets an equal text and adds no entry to the
  // log.
  area->SetText("a\r\nb");
  area->SetText("a\nb");
  // Push runs the action even though the button is disabled; being disabled keeps out the user,
  // not the code.
  form->The<PushButton>()->Push();
  EXPECT_EQ(log.join(", "), "off, income, new, a\nb, push");
}

TEST(ControlTest, AClickReachesCheckBoxesAndRadioButtons) {
  auto form = Make<Form>([](Form& window) {
    window.Add<CheckBox>("Tax", {0, 0, 80, 20});
    window.Add<RadioButton>("Income", {0, 30, 80, 20});
    window.Add<RadioButton>("Expense", {0, 60, 80, 20});
  });
  int actions = 0;
  form->The<CheckBox>()->Action = [&] { ++actions; };
  form->The<RadioButton>(0)->Action = [&] { ++actions; };
  form->Show();
  Drive::Click(form->The<CheckBox>(), 8, 10);
  Drive::Click(form->The<RadioButton>(0), 8, 10);
  // The button is on already, so this click raises no action. The count stays at 2, one for the
  // check box and one for the first click here.
  Drive::Click(form->The<RadioButton>(0), 8, 10);
  EXPECT_TRUE(form->The<CheckBox>()->Value());
  EXPECT_TRUE(form->The<RadioButton>(0)->Value());
  EXPECT_EQ(actions, 2);
  form->Close();
}

TEST(ControlTest, ADisabledControlTakesNoPress) {
  auto form = Make<Form>([](Form& window) {
    window.Add<PopupMenu>({0, 0, 100, 22})->AddRows({"Cash", "Bank"});
    window.Add<ComboBox>({0, 30, 100, 22})->AddRows({"Food", "Rent"});
    window.Add<ListBox>({0, 60, 100, 60})->AddRow("Row");
    window.Add<CheckBox>("Tax", {0, 130, 100, 20});
    // Must not run at all; if it does, the test fails at the moment of the press.
    window.Add<Canvas>({0, 160, 100, 20})->MouseDown = [](int64_t, int64_t) -> bool {
      ADD_FAILURE() << "pressed";
      return true;
    };
    for (int64_t i = 0; i < window.ControlCount(); ++i) window.ControlAt(i)->SetEnabled(false);
  });
  form->Show();
  for (int64_t i = 0; i < form->ControlCount(); ++i) {
    Control* control = form->ControlAt(i);
    // All controls are 100 wide, so the click lands at x 92, near the right edge. A drop-down list
    // that opened would show up as the active popup.
    Drive::Click(control, control->Width() - 8, 8);
    EXPECT_EQ(QApplication::activePopupWidget(), nullptr) << i;
  }
  EXPECT_EQ(form->The<ListBox>()->SelCount(), 0);
  EXPECT_FALSE(form->The<CheckBox>()->Value());
  form->Close();
}

TEST(ControlTest, TheFocusIsLostOnlyToAnotherControl) {
  QStringList log;
  auto form = Make<Form>([&](Form& window) {
    for (int64_t i = 0; i < 2; ++i) {
      auto* field = window.Add<TextField>({10, 10 + i * 30, 100, 22});
      // The number is captured by value because it changes with the loop, while the log lives
      // outside the form and can be shared.
      field->GotFocus = [&log, i] { log += QString("got %1").arg(i); };
      field->LostFocus = [&log, i] { log += QString("lost %1").arg(i); };
    }
    auto* button = window.Add<PushButton>("&Save", {10, 80, 100, 27});
    button->SetDefault(true);
    button->Action = [&log] { log += "save"; };
  });
  form->The<TextField>(1)->SetFocus();  // kept until the window is shown
  EXPECT_EQ(form->FocusControl(), nullptr);
  form->Show();
  EXPECT_EQ(std::exchange(log, {}).join(", "), "got 1");

  auto other = Make<Form>([](Form& window) { window.Add<TextField>({10, 10, 100, 22}); });
  // Has to be arranged first, since ShowModal does not return until the window is closed.
  Drive::WhenModal([](Window& window) { window.Close(); });
  other->ShowModal();
  EXPECT_TRUE(log.isEmpty()) << "another window in front is no loss";

  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(std::exchange(log, {}).join(", "), "save") << "Return moves no focus";
  Drive::Press(Qt::Key_S, Qt::AltModifier);
  // The field loses the focus before the action runs, so whatever LostFocus does to the field is
  // done when saving starts.
  EXPECT_EQ(std::exchange(log, {}).join(", "), "lost 1, save") << "an access key does";
  Drive::Click(form->The<TextField>(0));
  Drive::Click(form->The<PushButton>());
  EXPECT_EQ(std::exchange(log, {}).join(", "), "got 0, lost 0, save");
  form->The<TextField>(0)->SetEnabled(false);
  // A disabled field refuses the focus, which stays on the button that was clicked last.
  form->The<TextField>(0)->SetFocus();
  EXPECT_TRUE(form->The<PushButton>()->HasFocus());
  form->Close();
  EXPECT_TRUE(log.isEmpty());
}

TEST(ControlTest, AnAccessKeyWithoutAControlWritesNothing) {
  auto form = Make<Form>([](Form& window) {
    window.Add<TextField>({10, 10, 100, 22});
    window.Add<TextArea>({10, 40, 100, 60});
    window.Add<ComboBox>({10, 110, 100, 22});
  });
  form->Show();
  for (TextEdit* text : std::initializer_list<TextEdit*>{form->The<TextField>(), form->The<TextArea>()}) {
    text->SetFocus();
    Drive::Press(Qt::Key_S, Qt::AltModifier);
    // A plain letter afterwards shows two things: the focus is still in the control, and the "s"
    // from before left no trace in the text.
    Drive::Type("a");
    EXPECT_EQ(text->Text(), "a");
  }
  form->The<ComboBox>()->SetFocus();
  Drive::Press(Qt::Key_S, Qt::AltModifier);
  Drive::Type("a");
  EXPECT_EQ(form->The<ComboBox>()->Text(), "a");
  form->Close();
}

TEST(ControlTest, TabFollowsThePositionsAndSkipsWhatCannotBeSeen) {
  auto form = Make<Form>([](Form& window) {
    // Fields 2, 3 and 4 share position 1 and must all be passed over: one is hidden, one disabled,
    // one lies too far to the right. Fields 0 and 5 share position 2 and keep the order in which
    // they were added.
    const struct {
      int64_t Left, TabIndex;
      bool Visible, Enabled;
    } fields[] = {{10, 2, true, true},  {10, 0, true, true},  {10, 1, false, true},
                  {10, 1, true, false}, {900, 1, true, true}, {10, 2, true, true}};
    int64_t top = 0;
    for (const auto& field : fields) {
      auto* made = window.Add<TextField>({field.Left, top += 24, 100, 22});
      made->SetTabIndex(field.TabIndex);
      made->SetVisible(field.Visible);
      made->SetEnabled(field.Enabled);
    }
  });
  form->Show();
  QStringList order;
  for (int i = 0; i < 4; ++i) {
    // Asks every field, so a round in which none or two had the focus would change the list.
    for (int64_t field = 0; field < 6; ++field) {
      if (form->The<TextField>(field)->HasFocus()) order += QString::number(field);
    }
    Drive::Press(Qt::Key_Tab);
  }
  EXPECT_EQ(order.join(", "), "1, 0, 5, 1");
  // The fourth Tab moved on from field 1 to field 0, so one step back leads to field 1 again.
  Drive::Press(Qt::Key_Backtab, Qt::ShiftModifier);
  EXPECT_TRUE(form->The<TextField>(1)->HasFocus());
  form->Close();
}

TEST(ControlTest, KeysComeAsTextAndCanBeConsumed) {
  auto form = Make<Form>([](Form& window) { window.Add<TextField>({10, 10, 100, 22}); });
  auto* field = form->The<TextField>();
  QStringList keys;
  field->KeyDown = [&](const QString& key) {
    keys += key;
    // True uses the key up: "x" is reported but never reaches the text, which ends as "yÄ".
    return key == "x";
  };
  form->Show();
  Drive::Type("xyÄ");
  Drive::Press(Qt::Key_Left);
  Drive::Press(Qt::Key_Shift);
  Drive::Press(Qt::Key_C, Qt::ControlModifier);
  Drive::Press(Qt::Key_Return);
  // Shift alone and Ctrl+C are missing here, as neither is reported to KeyDown.
  EXPECT_EQ(keys, (QStringList{"x", "y", "Ä", Key::Left, Key::Return}));
  EXPECT_EQ(field->Text(), "yÄ");
  form->Close();
}

TEST(ControlTest, AHandledPressIsFollowedByItsRelease) {
  auto form = Make<Form>([](Form& window) { window.Add<PushButton>("Import", {10, 10, 100, 27}); });
  auto* button = form->The<PushButton>();
  int actions = 0, releases = 0;
  button->Action = [&] { ++actions; };
  button->MouseUp = [&](int64_t, int64_t) { ++releases; };
  form->Show();
  // True keeps the press from the button. At x 30 MouseUp follows and no action; at x 31 the
  // button handles the press itself, so the action runs and MouseUp stays silent.
  button->MouseDown = [&](int64_t x, int64_t y) { return x == 30 && y == 12; };
  Drive::Click(button, 30, 12);
  EXPECT_EQ(actions, 0);
  EXPECT_EQ(releases, 1);
  Drive::Click(button, 31, 12);
  EXPECT_EQ(actions, 1);
  EXPECT_EQ(releases, 1);
  // The handler pushes the button itself and then lets the press through, which must add one
  // action and not two.
  button->MouseDown = [&](int64_t, int64_t) {
    button->Push();
    return false;
  };
  Drive::Click(button, 31, 12);
  EXPECT_EQ(actions, 2) << "the release adds no second action";
  form->Close();
}

TEST(ControlTest, TheSecondPressOnANewControlIsNoDoubleClick) {
  auto form = Make<Form>([](Form& window) {
    window.Add<PushButton>("Next", {10, 10, 100, 27});
    window.Add<PushButton>("Finish", {10, 10, 100, 27})->SetVisible(false);
  });
  auto* next = form->The<PushButton>(0);
  auto* finish = form->The<PushButton>(1);
  int presses = 0;
  // Both buttons lie in the same place, so the second press of the double click hits Finish. It
  // has to arrive there as an ordinary press, or a quick user would find the new button dead.
  next->Action = [&] {
    next->SetVisible(false);
    finish->SetVisible(true);
  };
  finish->MouseDown = [&](int64_t, int64_t) {
    ++presses;
    return true;
  };
  form->Show();
  Drive::DoubleClick(next, 50, 10);
  EXPECT_EQ(presses, 1);
  form->Close();
}

TEST(ControlTest, AFieldTakesOnlyWhatItsMaskAllows) {
  // Characters that do not fit are dropped and typing goes on: with "#####" the "a" is left out
  // and the text is full after 12345. A ">" alone sets no limit to the length, and the last mask
  // stops after four decimals.
  const struct {
    const char *Mask, *Typed, *Text;
  } cases[] = {
      {"", "a b ", "a b "}, {"#####", "12a345678", "12345"},          {"9999999999", "-1+2", "12"},
      {">", "eur", "EUR"},  {"9999999999.9999", "1.23456", "1.2345"},
  };
  for (const auto& test : cases) {
    auto form = Make<Form>([&](Form& window) { window.Add<TextField>({10, 10, 100, 22})->SetMask(test.Mask); });
    form->Show();
    Drive::Type(test.Typed);
    EXPECT_EQ(form->The<TextField>()->Text(), test.Text) << test.Mask;
    form->The<TextField>()->SetText("any text");
    EXPECT_EQ(form->The<TextField>()->Text(), "any text") << "code may set it";
    form->Close();
  }
}

TEST(ControlTest, PastedLinesBecomeOneLineInAField) {
  auto form = Make<Form>([&](Form& window) { window.Add<TextField>({10, 10, 100, 22}); });
  form->Show();
  // The break between the lines becomes a single space, though it has two characters, and the one
  // at the end vanishes.
  QApplication::clipboard()->setText("12 Main St\r\nSpringfield\n");
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(form->The<TextField>()->Text(), "12 Main St Springfield");
  form->Close();
}

TEST(ControlTest, AnEmptyClipboardCanBePasted) {
  auto form = Make<Form>([&](Form& window) { window.Add<TextArea>("as it was", {10, 10, 100, 60}); });
  form->Show();
  // Data without any format, which is not the same as an empty text. The clipboard takes ownership
  // of the object.
  QApplication::clipboard()->setMimeData(new QMimeData);
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(form->The<TextArea>()->Text(), "as it was");
  form->Close();
}

TEST(ControlTest, LongTextsShowTheirBeginningWhileAnotherControlHasTheFocus) {
  const QString text = "A text that is much longer than the field";
  auto form = Make<Form>([](Form& form) {
    form.Add<PushButton>({10, 10, 60, 22});
    form.Add<TextField>({10, 50, 60, 22});
  });
  form->Show();
  auto* field = form->The<TextField>();
  field->SetText(text);
  // The button has the focus, so the cursor is set to the front; at the end of the text it would
  // scroll the beginning out of sight.
  EXPECT_EQ(field->SelStart(), 0);
  field->SetFocus();
  // Getting the focus put the cursor behind the text, hence the mark is appended.
  Drive::Type("!");
  EXPECT_EQ(field->Text(), text + '!');
  form->The<PushButton>()->SetFocus();
  EXPECT_EQ(field->SelStart(), 0);
  form->Close();
}
