// The reminders of the data file by their descriptions.
#pragma once

#include "ui/ItemListWindow.h"

class RemindersWindow : public ItemListWindow {
 public:
  RemindersWindow();

 protected:
  void CreateControls() override;
  std::vector<Item> ReadItems() override;
  QString DeleteItem(int64_t id, const QString& name) override;
  void ItemsDeleted(int64_t row) override;
};
