// Puts the columns of the registers in another order.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/CustomListBox.h"

// Moves texts within its own list and applies the new order in OKAction, so leaving by Cancel
// keeps the columns as they were.
class ColumnOrderWindow : public ButtonResultWindow {
 public:
  CustomListBox* ColumnList = nullptr;
  PushButton* UpButton = nullptr;
  PushButton* DownButton = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void ColumnList_Open();
  void MoveSelected(int64_t by);
  void OKAction();
};
