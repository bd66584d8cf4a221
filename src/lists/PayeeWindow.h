// Adds a payee or changes one: his name, the user's account number with him, his address for checks, and notes.
#pragma once

#include "framework/TextArea.h"
#include "framework/TextField.h"
#include "ui/ItemWindow.h"

class PayeeWindow : public ItemWindow {
 public:
  explicit PayeeWindow(int64_t itemId);

  TextField* NameField = nullptr;
  TextField* AccountNumberField = nullptr;
  TextArea* AddressField = nullptr;
  TextArea* NotesField = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  bool ValidateInput() override;
  void Complete(DatabaseRecord& payee) const override;
};
