// Combo boxes whose selected row follows what was typed, as soon as they are left: the row's tag then names the record.
#pragma once

#include "framework/ComboBox.h"

class CustomComboBox : public ComboBox {
 public:
  // The rows are records of the open file: filled now, and again when something has been written to it before they are
  // looked at. What is chosen stays chosen, under its present name.
  void FillWith(std::function<void()> fill);
  void Refill();
  void UpdateRows() override;

 protected:
  void Event_LostFocus() override;

 private:
  std::function<void()> mFill;
  int64_t mChanges = -1;
};

// Categories, and before them accounts for transfers. A typed name means the same in every window: "Savings" a category
// before an account, "Transfer:Savings" the account, and "Groceries" Food:Groceries, where no other category ends so.
// ":" accepts the completed name and begins a subcategory behind it.
class CategoryComboBox : public CustomComboBox {
 public:
  inline static const QString TransferPrefix = QStringLiteral("Transfer:");

  int64_t FirstCategory = 0;     // the row
  int64_t StoredAccountID = -1;  // offered in any case: a transfer to it can be saved again

  int64_t RowOf(const QString& name) const override;

 protected:
  bool Event_KeyDown(const QString& key) override;
  QString Completion(const QString& beginning) const override;

 private:
  QString FullName(int64_t row) const;
  // -1: none; another one below 0: several
  int64_t OnlyCategory(bool (*fits)(const QString&, const QString&), const QString& lastPart) const;
};
