// After printing: the user tells which checks came out well. The others wait to be printed again.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "printing/CheckListBox.h"

class VerifyChecksWindow : public HighContrastFriendlyWindow {
 public:
  explicit VerifyChecksWindow(const std::vector<int64_t>& transactionIds) : mTransactionIds(transactionIds) {}

  CheckListBox* CheckList = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Prepare() override;

 private:
  void PrintAgain(const std::vector<int64_t>& transactionIds);

  const std::vector<int64_t> mTransactionIds;
};
