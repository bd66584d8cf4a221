// Opens the editor of one record, new or existing, and tells how it was closed.
//
//   UI::OpenItemWindow(UI::Item::Account, {.ItemId = account});
//   UI::OpenItemWindow(UI::Item::Transaction, {.AccountId = account, .List = RegisterList, .Parent = this});
#pragma once

#include "base/Variant.h"
#include "framework/Window.h"

class CustomListBox;

namespace UI {

enum class Item { Account, Transaction, Reminder, Budget, Category };

struct ItemOptions {
  Variant ItemId = -1;    // -1: a new one. A transaction can be a line of its split: "12;34"
  QString InitialName{};  // of a new category
  bool NoAddMore = false;

  // Transactions
  int64_t ReminderId = -1;        // the reminder that is being recorded
  int64_t AccountId = -1;         // whose register it belongs to
  bool Cleared = false;           // the first state of the cleared box
  CustomListBox* List = nullptr;  // the register, for an entry inside its row
  int64_t Row = -1;
  Window* Parent = nullptr;     // the window that holds the register
  bool AlwaysInWindow = false;  // never inside a row
  int64_t Column = -1;          // where the user clicked

  int64_t SourceTransactionId = -1;  // a new reminder is filled from this transaction
};

int64_t OpenItemWindow(Item kind, const ItemOptions& options = {});
// The same, and then new ones as long as the user adds more. Whether anything was saved.
bool OpenItemWindows(Item kind, ItemOptions options = {});
bool IsInvestment(const ItemOptions& options);  // whether the transaction is entered as one

}  // namespace UI
