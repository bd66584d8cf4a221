// The assistant for QIF files: which file, and where does it come from? It ends on a page that says so.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/Indicators.h"
#include "framework/Label.h"
#include "framework/PagePanel.h"
#include "framework/RadioButton.h"
#include "framework/TextField.h"

class ImportQifWindow : public ButtonResultWindow {
 public:
  PagePanel* MainPanel = nullptr;
  TextField* FilenameField = nullptr;
  PushButton* BrowseButton = nullptr;
  RadioButton *BankRadio = nullptr, *PackageRadio = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;
  Label* StatusText = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void BrowseButton_Action();
  void OKAction();
  void ShowProgress();
  void ShowFinished();
};
