/*
 * Tests the amount field, which works out a sum typed into it when the focus leaves or Return is
 * pressed. The first test types each case by key, moves the focus to a second field and checks the
 * remaining text and whether it counts as an amount. The second puts the field beside a default
 * button to show when Return saves and when it only calculates.
 */
#include <gtest/gtest.h>

#include "base/Number.h"
#include "controls/CustomAmountField.h"
#include "framework/PushButton.h"
#include "support/Drive.h"
#include "support/Form.h"

namespace {

// One text to type and what must come of it. Left and IsAmount are separate because text that is
// no amount may still be changed: "(2+3" loses its bracket and has no value.
struct Case {
  const char* Typed;
  const char* Left;  // what stands in the field when it was left
  bool IsAmount;
  bool AllowNegative = false;
};

TEST(AmountField, EvaluatesWhatItCanAndKeepsTheRest) {
  QLocale::setDefault(QLocale("en_US"));
  auto form = Make<Form>([](Form& form) {
    form.Add<CustomAmountField>({10, 10, 100, 25});
    form.Add<CustomAmountField>({10, 50, 100, 25});
  });
  form->Show();
  auto* field = form->The<CustomAmountField>(0);
  auto* other = form->The<CustomAmountField>(1);

  // Powers are taken from left to right, so 2^3^2 is 8^2 = 64, and a leading sign binds first, so
  // -3^2 is 9. Without AllowNegative the result loses its sign, but a minus inside the sum still
  // subtracts: (2-5)*3 gives 9.
  const Case cases[] = {
      {"12.50", "12.50", true},
      {" 1,234.5 ", "1,234.5", true},
      {"2+3*4", "14", true},
      {"2*3^2", "18", true},
      {"2^3^2", "64", true},
      {"8/4*2", "4", true},
      {"[2+3]*{4-1}", "15", true},
      {"10-2-3", "5", true},
      {"4*-3", "-12", true, true},
      {"-3^2", "9", true, true},
      {"(2-5)*3", "-9", true, true},
      {"(2-5)*3", "9", true},
      {"-(2-5)", "3", true, true},
      {"2 - (3 - 5)", "4", true},
      {"5*-", "5", true},
      {"()", "0", true},
      {"(5+)*2", "0", true},
      {"0.1+0.2", "0.3", true},
      {"$40", "40", true},
      {"-5", "5", true},
      {"-5", "-5", true, true},
      // These mean no amount, and nothing is made up for them.
      {"5*+3", "5*+3", false},
      {"1O+5", "1O+5", false},
      {"2(3+4)", "2(3+4)", false},
      {"(2+3", "2+3", false},
      {")5(", "5(", false},
      {"12/0", "12/0", false},
      {"5--", "5", true},
      {"abcdefg", "fg", false},
      {"abc", "abc", false},
      {"1000000000000000", "1000000000000000", false},
      {"", "", false},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.Typed);
    field->AllowNegative = c.AllowNegative;
    field->SetFocus();
    field->SelectAll();
    Drive::Press(Qt::Key_Delete);
    Drive::Type(c.Typed);
    other->SetFocus();
    EXPECT_EQ(field->Text(), c.Left);
    EXPECT_EQ(field->Value().has_value(), c.IsAmount);
  }
  // Nested deeply enough to exhaust the stack if each bracket called the parser again; the field
  // has to refuse it instead.
  const QString nested = QString(200000, '(') + '1' + QString(200000, ')');
  field->SetText(nested);
  field->SetFocus();
  other->SetFocus();
  EXPECT_FALSE(field->Value());
  form->Close();
}

TEST(AmountField, ReturnWorksOutASumBeforeItSaves) {
  auto form = Make<Form>([](Form& form) {
    form.Add<CustomAmountField>({10, 10, 100, 25});
    form.Add<PushButton>("Save", {10, 50, 100, 25})->SetDefault(true);
  });
  int saved = 0;
  form->The<PushButton>()->Action = [&] { ++saved; };
  form->Show();
  auto* field = form->The<CustomAmountField>();
  field->SetFocus();

  field->LostFocus = [&] {
    if (field->Value()) field->SetText(Format(field->Amount().ToDouble(), "-#.00"));
  };
  Drive::Type("10/3");
  // The first Return only turns 10/3 into 3.33, by way of LostFocus. The sum is then settled, so
  // the second reaches the default button.
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(field->Text(), "3.33");
  EXPECT_EQ(saved, 0);
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(saved, 1);

  // With a bracket forgotten it is another sum, which the user has to see before it counts.
  field->SelectAll();
  Drive::Type("(100-20*2");
  Drive::Press(Qt::Key_Return);
  // This Return does press the button, but the field has no value to save, and FinishTyping gives
  // it none. The next one works out 100 - 40 = 60 and, as with 10/3, does not save.
  EXPECT_EQ(saved, 2);
  CustomAmountField::FinishTyping(*form);
  EXPECT_FALSE(field->Value()) << field->Text().toStdString();
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(field->Text(), "60.00");
  EXPECT_EQ(saved, 2);
  form->Close();
}

}  // namespace
