// Downloads the statements of several accounts, one after the other, up to the first that fails.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/CustomListBox.h"
#include "framework/Indicators.h"
#include "framework/Label.h"
#include "framework/PagePanel.h"

class DirectConnectWindow : public ButtonResultWindow {
 public:
  PagePanel* MainPanel = nullptr;
  CustomListBox* AcctList = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;
  Label *StatusText = nullptr, *AccountText = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  enum Page { SelectionPage, ProgressPage, PageCount };

  void OKAction();
  bool Download(int64_t row);
  void ShowProgress();
  void ShowFinished();
};
