// The categories of the data file by their full names, "Food:Groceries". Deleting several stops at the first that has
// to stay because it is used, has subcategories or is the last one.
#pragma once

#include "ui/ItemListWindow.h"

class CategoriesWindow : public ItemListWindow {
 public:
  CategoriesWindow();

 protected:
  void CreateControls() override;
  std::vector<Item> ReadItems() override;
  QString DeleteItem(int64_t id, const QString& name) override;
};
