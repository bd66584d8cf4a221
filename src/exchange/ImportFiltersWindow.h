// The import filters, in the order in which they are tried.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/CustomListBox.h"
#include "controls/HighContrastFriendlyWindow.h"

class ImportFiltersWindow : public HighContrastFriendlyWindow {
 public:
  CustomListBox* ImportFilterList = nullptr;  // each row has its filter's identifier as tag
  PushButton* TrainButton = nullptr;
  RecordButtonsContainer* RecordButtonsContainer1 = nullptr;  // "Add", "Edit" and "Delete"

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void PopulateImportFilterList();
  void OpenImportFilter(int64_t id);  // -1: a new one
  void EditSelected();
  void DeleteSelected();
  void TrainButton_Action();
};
