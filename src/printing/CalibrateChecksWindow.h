// Where the texts stand on the checks of one type. The user moves them until a test page fits his forms; only OK keeps
// the places.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "framework/Indicators.h"
#include "framework/TextField.h"
#include "printing/Checks.h"

class CalibrateChecksWindow : public HighContrastFriendlyWindow {
 public:
  CalibrateChecksWindow(Preferences::CheckPositions& positions, const Checks::Sheet& sheet)
      : mPositions(positions), mSheet(sheet) {}

  struct Value {
    TextField* Field = nullptr;
    UpDownArrows* UpDown = nullptr;
  };
  Value DateLeft, DateTop, PayeeLeft, PayeeTop, MemoLeft, MemoTop, AmountLeft, AmountTop, AmountTextLeft, AmountTextTop,
      PayeeAddressLeft, PayeeAddressTop, BottomMargin;
  PushButton* TestButton = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Prepare() override;

 private:
  Preferences::CheckPositions Positions() const;  // as the fields have them now
  void OKAction();

  Preferences::CheckPositions& mPositions;
  const Checks::Sheet mSheet;
};
