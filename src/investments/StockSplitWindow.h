// Applies a stock split to a security: so many new shares for so many old ones.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "framework/PushButton.h"
#include "framework/TextField.h"

class StockSplitWindow : public ButtonResultWindow {
 public:
  explicit StockSplitWindow(int64_t securityId) : mSecurityID(securityId) {}

  TextField* NewSharesField = nullptr;
  TextField* OldSharesField = nullptr;
  PushButton* OKButton = nullptr;
  PushButton* CancelButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  void OKButton_Action();

  const int64_t mSecurityID;
};
