// Divides a transaction over several categories and transfers. It rewrites the caller's list of lines when the user
// accepts his own; the data file is the caller's business.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/CustomListBox.h"
#include "transactions/SplitLineFields.h"

class SplitsWindow : public ButtonResultWindow {
 public:
  // The total is what the lines are meant to reach. A reminder's lines have no rates.
  SplitsWindow(int64_t accountId, Currency total, std::vector<SplitLine>& lines, bool noRate)
      : mAccountId(accountId), mUnassigned(total), mLines(lines), mNoRate(noRate) {}

  std::vector<int64_t> DeletedItemIDs;  // lines that the user deleted here; -1 for those that were never stored

  std::optional<SplitLineFields> Fields;
  PushButton* SAddButton = nullptr;
  PushButton* SEditButton = nullptr;
  PushButton* SDeleteButton = nullptr;
  CustomListBox* SplitList = nullptr;
  Label* UnassignedLabel = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  bool Event_CancelClose(bool quitting) override;
  void Event_EnableMenuItems() override;
  void Event_Close() override;

 private:
  void SplitList_Open();
  void SEditButton_Action();
  void SDeleteButton_Action();
  void OKAction();

  bool AddLine();  // from the fields; false: the user was told what is missing
  void AddRow(const SplitLine& line);
  void SetRow(int64_t row, const SplitLine& line);
  SplitLine LineAt(int64_t row) const;
  void AddRateColumn();
  void LinesChanged();
  void ShowTotals();

  int64_t mAccountId;
  Currency mUnassigned;
  std::vector<SplitLine>& mLines;
  bool mNoRate;
  bool mChanged = false;
};
