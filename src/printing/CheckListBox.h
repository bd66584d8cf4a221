// A list of checks with a box to tick in front of each.
#pragma once

#include "controls/CustomListBox.h"
#include "data/Checks.h"

class CheckListBox : public CustomListBox {
 public:
  void Fill(const std::vector<Data::Check>& checks, bool withNumbers);
  void Tick(const std::function<bool(int64_t transactionId)>& isTicked);
  std::vector<int64_t> Transactions(bool ticked) const;  // those whose box is ticked, or those whose box isn't
};
