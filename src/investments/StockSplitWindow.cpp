/*
 * Takes the ratio as two whole numbers, new shares for old ones, and passes it with the security
 * to Data::SplitShares, which works on the main database.
 */
#include "investments/StockSplitWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "data/Holdings.h"
#include "framework/Dialogs.h"
#include "framework/Label.h"

void StockSplitWindow::Layout() {
  SetUpDialog("Split Shares", 209, 115);
  SetFrame(SheetFrame);
  SetCloseButton(false);
}

void StockSplitWindow::CreateControls() {
  NewSharesField = Add<TextField>("1", {18, 24, 65, 22});
  Add<Label>("for", {93, 26, 24, 20})->SetTextAlign(Label::AlignCentre);
  OldSharesField = Add<TextField>("1", {127, 24, 65, 22});
  OKButton = Add<PushButton>("OK", {18, 73, 80, 22});
  CancelButton = Add<PushButton>("Cancel", {110, 73, 80, 22});

  for (TextField* field : {NewSharesField, OldSharesField}) field->SetMask("9999999999");
  OKButton->SetDefault(true);
  OKButton->Action = [this] { OKButton_Action(); };
  CancelButton->Action = [this] { Close(); };
}

void StockSplitWindow::OKButton_Action() {
  const int64_t newShares = IntegerVal(NewSharesField->Text()), oldShares = IntegerVal(OldSharesField->Text());
  // A 0 on either side gives no ratio, so the window stays open at the field concerned.
  if (newShares == 0) return void(Refuse(*NewSharesField, "Please enter the ratio of new shares."));
  if (oldShares == 0) return void(Refuse(*OldSharesField, "Please enter the ratio of old shares."));
  // Equal numbers, like the 1 for 1 that the window opens with, change no holding, and the
  // database isn't touched. For 3 for 2 the call gets 3.0 and 2.0.
  if (newShares != oldShares) {
    try {
      Data::SplitShares(*App().MainDatabase, mSecurityID, static_cast<double>(newShares),
                        static_cast<double>(oldShares));
    } catch (const Data::DatabaseException&) {
      // The user has seen the report, and nothing has changed.
    }
  }
  Close();
}
