// The payees of the data file. Several can be deleted at once; entries that name a deleted one stay, without a payee.
#pragma once

#include "ui/ItemListWindow.h"

class PayeesWindow : public ItemListWindow {
 public:
  PayeesWindow();

 protected:
  void CreateControls() override;
  std::vector<Item> ReadItems() override;
  bool ConfirmDelete() override;
  QString DeleteItem(int64_t id, const QString& name) override;
  void ItemsDeleted(int64_t row) override;
};
