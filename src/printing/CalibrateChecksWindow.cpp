/*
 * Lets the user type or step the places of a check's texts and try them on paper. One table,
 * Lines, ties each label to its input field and to its member of CheckPositions, and building,
 * filling and reading back all loop over it. Prepare needs the fields that CreateControls has
 * made. A test print gets what stands in the fields without keeping it, while OK writes it through
 * mPositions into the caller's object before the preferences are saved.
 */
#include "printing/CalibrateChecksWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "controls/CustomHelpButton.h"
#include "framework/Label.h"

namespace {

using Form = CalibrateChecksWindow;
using Preferences::CheckPositions;

struct Line {
  const char* Text;
  int64_t Top;
  // Pointers to members, since the table is shared by all windows of this class: each applies them
  // to its own fields and positions.
  Form::Value Form::*Value;
  int64_t CheckPositions::*Position;
};

const Line Lines[] = {
    {"Date Horizontal:", 14, &Form::DateLeft, &CheckPositions::DateLeft},
    {"Date Vertical:", 39, &Form::DateTop, &CheckPositions::DateTop},
    {"Payee  Horizontal:", 64, &Form::PayeeLeft, &CheckPositions::PayeeLeft},
    {"Payee Vertical:", 89, &Form::PayeeTop, &CheckPositions::PayeeTop},
    {"Memo  Horizontal:", 114, &Form::MemoLeft, &CheckPositions::MemoLeft},
    {"Memo Vertical:", 139, &Form::MemoTop, &CheckPositions::MemoTop},
    {"Amount  Horizontal:", 163, &Form::AmountLeft, &CheckPositions::AmountLeft},
    {"Amount Vertical:", 188, &Form::AmountTop, &CheckPositions::AmountTop},
    {"Amount Text  Horizontal:", 213, &Form::AmountTextLeft, &CheckPositions::AmountTextLeft},
    {"Amount Text Vertical:", 238, &Form::AmountTextTop, &CheckPositions::AmountTextTop},
    {"Payee Address Horizontal:", 264, &Form::PayeeAddressLeft, &CheckPositions::PayeeAddressLeft},
    {"Payee Address Vertical:", 290, &Form::PayeeAddressTop, &CheckPositions::PayeeAddressTop},
    {"Bottom Margin:", 317, &Form::BottomMargin, &CheckPositions::BottomMargin},
};

// What can be typed: five digits.
void SetNumber(TextField& field, int64_t number) {
  field.SetText(QString::number(std::clamp<int64_t>(number, 0, 99999)));
}

}  // namespace

void CalibrateChecksWindow::Layout() {
  SetUpDialog("Calibrate", 383, 416);
}

void CalibrateChecksWindow::CreateControls() {
  for (const Line& line : Lines) {
    auto& [field, arrows] = this->*line.Value;
    // Opening makes them higher by 5: as high as the lines allow.
    Add<Label>(line.Text, {20, line.Top + 2, 185, 15})->SetTextAlign(Label::AlignRight);
    field = Add<TextField>({210, line.Top, 38, 17});
    field->SetMask("#####");
    arrows = Add<UpDownArrows>({250, line.Top, 13, 23});
    // Copies the pointer to the field, as the arrows use it long after this loop has ended.
    // SetNumber stops at the limits: a step down from 0 stays at 0, a step up from 99999 stays
    // there.
    const auto step = [field](int64_t by) { SetNumber(*field, IntegerVal(field->Text()) + by); };
    arrows->Up = [step] { step(1); };
    arrows->Down = [step] { step(-1); };
  }
  TestButton = Add<PushButton>("Print Test", {59, 374, 80, 22});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({146, 370, 221, 32});
  Add<CustomHelpButton>("Printing Checks.html", {20, 374, 34, 21});

  TestButton->Action = [this] { Checks::PrintTest(mSheet, Positions()); };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void CalibrateChecksWindow::Prepare() {
  for (const Line& line : Lines) SetNumber(*(this->*line.Value).Field, mPositions.*line.Position);
}

CheckPositions CalibrateChecksWindow::Positions() const {
  // A member of CheckPositions without an entry in Lines would stay 0 here, and OK would then
  // overwrite its stored place with that 0.
  CheckPositions positions{};
  for (const Line& line : Lines) positions.*line.Position = IntegerVal((this->*line.Value).Field->Text());
  return positions;
}

void CalibrateChecksWindow::OKAction() {
  mPositions = Positions();
  App().SavePreferences();
  Close();
}
