#include "transactions/EditSplitWindow.h"

void EditSplitWindow::Layout() {
  SetTitle("Edit Split");
  SetSize(554, 172);
  SetResizeable(false);
  SetPlacement(CentredOnParent);
}

void EditSplitWindow::CreateControls() {
  Fields.emplace(*this, SplitLineFields::Design{14, 34, 57, 77, 410}, mAccountId, mNoRate);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({317, 120, 221, 32});

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
  OKCancelButtonsContainer1->CancelAction = [this] { Close(); };
}

void EditSplitWindow::Event_Open() {
  Fields->FillCategories();
  Fields->Show(Line);
}

void EditSplitWindow::OKAction() {
  std::optional<SplitLine> line = Fields->Read();
  if (!line) return;
  // An amount that the user left alone keeps the decimals that the field doesn't show.
  if (Fields->AmountText(line->Amount) == Fields->AmountText(Line.Amount)) line->Amount = Line.Amount;
  Line = *line;
  ButtonResult = Saved;
  Close();
}
