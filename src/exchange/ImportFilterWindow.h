// The editor of one import filter: a text that the bank writes, and the category and payee that it stands for.
#pragma once

#include "controls/CustomComboBox.h"
#include "framework/TextField.h"
#include "ui/ItemWindow.h"

class ImportFilterWindow : public ItemWindow {
 public:
  explicit ImportFilterWindow(int64_t itemId) : ItemWindow("ImportFilters", itemId) {}

  TextField* SearchTextField = nullptr;
  CategoryComboBox* CategoryCombo = nullptr;
  CustomComboBox* PayeeCombo = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void PopulateFields() override;
  bool ValidateInput() override;
};
