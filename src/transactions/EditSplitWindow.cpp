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
  const std::optional<SplitLine> line = Fields->Read();
  if (!line) return;
  Line = *line;
  ButtonResult = Saved;
  Close();
}
