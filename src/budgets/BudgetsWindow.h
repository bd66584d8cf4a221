// The budgets of the data file by their names.
#pragma once

#include "ui/ItemListWindow.h"

class BudgetsWindow : public ItemListWindow {
 public:
  BudgetsWindow();

 protected:
  std::vector<Item> ReadItems() override;
  QString DeleteItem(int64_t id, const QString& name) override;
  void ItemsDeleted(int64_t row) override;
};
