// Asks for the name under which a report is saved.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/TextField.h"

class SaveReportWindow : public ButtonResultWindow {
 public:
  // After OK
  QString Name;
  int64_t Overwritten = -1;  // the saved report that has this name already; -1: none

  TextField* NameField = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKAction();
};
