// Changes one line of the split editor.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "transactions/SplitLineFields.h"

class EditSplitWindow : public ButtonResultWindow {
 public:
  EditSplitWindow(const SplitLine& line, int64_t accountId, bool noRate)
      : Line(line), mAccountId(accountId), mNoRate(noRate) {}

  SplitLine Line;  // the changed one, when the result is Saved

  std::optional<SplitLineFields> Fields;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void OKAction();

  SplitLine mShown;  // what the fields said at first
  int64_t mAccountId;
  bool mNoRate;
};
