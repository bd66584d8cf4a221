#include "transactions/EditSplitWindow.h"

void EditSplitWindow::Layout() {
  SetUpDialog("Edit Split", 554, 172);
}

void EditSplitWindow::CreateControls() {
  Fields.emplace(*this, SplitLineFields::Design{14, 34, 57, 77, 410}, mAccountId, mNoRate);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({317, 120, 221, 32});

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void EditSplitWindow::Event_Open() {
  Fields->FillCategories();
  Fields->Show(Line);
  mShown = Fields->Entered();
}

void EditSplitWindow::OKAction() {
  const std::optional<SplitLine> line = Fields->Read();
  if (!line) return;
  // Where the user changed nothing, the line keeps what the fields don't show: further decimals, or that it has no
  // rate.
  if (line->Amount != mShown.Amount) Line.Amount = line->Amount;
  if (line->Rate != mShown.Rate || line->CategoryID != mShown.CategoryID) Line.Rate = line->Rate;
  Line.CategoryID = line->CategoryID;
  Line.Memo = line->Memo;
  ButtonResult = Saved;
  Close();
}
