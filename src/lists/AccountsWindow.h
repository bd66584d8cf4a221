// The accounts of the data file, closed ones too. One that anything refers to can't be deleted, nor the last one.
#pragma once

#include "ui/ItemListWindow.h"

class AccountsWindow : public ItemListWindow {
 public:
  AccountsWindow();

 protected:
  std::vector<Item> ReadItems() override;
  QString DeleteItem(int64_t id, const QString& name) override;
};
