// Copies the transactions up to a day into an archive file of their own and, if the user wants it, removes them from
// the data file, whose balances and holdings stay.
#pragma once

#include "base/FolderItem.h"
#include "controls/ButtonBars.h"
#include "controls/CustomDateControl.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "framework/Label.h"
#include "framework/RadioButton.h"

class ArchiveWindow : public HighContrastFriendlyWindow {
 public:
  CustomDateControl* DateField = nullptr;
  RadioButton* DeleteRadio = nullptr;
  RadioButton* KeepRadio = nullptr;
  Label* PleaseWaitLabel = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKAction();
  FolderItem ChooseFile();
};
