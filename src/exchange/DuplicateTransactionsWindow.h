// Lists what an import has brought that the account seems to have had already. The user ticks the real duplicates, and
// they are deleted.
//
//   Data::ImportRun run(database);
//   ...
//   DuplicateTransactionsWindow::Offer(checking, run);
#pragma once

#include "controls/ButtonBars.h"
#include "controls/CustomListBox.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "data/Duplicates.h"

class DuplicateTransactionsWindow : public HighContrastFriendlyWindow {
 public:
  // Opens it, unless all of the new transactions are really new.
  static void Offer(int64_t accountId, const Data::ImportRun& run);

  DuplicateTransactionsWindow(int64_t accountId, std::vector<Data::Duplicate> duplicates, const Data::ImportRun& run)
      : mAccountId(accountId), mDuplicates(std::move(duplicates)), mRun(run) {}

  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;  // "All" and "Clear"
  CustomListBox* TxList = nullptr;
  PushButton* OKButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void Populate();
  void TickAll(bool ticked);
  void OKButton_Action();

  const int64_t mAccountId;
  const std::vector<Data::Duplicate> mDuplicates;  // the tag of a row is its place among them
  const Data::ImportRun mRun;
};
