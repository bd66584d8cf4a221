// The words that number fields offer beside check numbers, to add and delete them.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/CustomListBox.h"
#include "controls/HighContrastFriendlyWindow.h"

class NumberItemsManagerWindow : public HighContrastFriendlyWindow {
 public:
  CustomListBox* ItemList = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void PopulateItems();
  void AddItem();
  void DeleteItem();
};
