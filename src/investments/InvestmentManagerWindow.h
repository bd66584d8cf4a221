// The portfolio: the securities with their price, the shares that are held, what they are worth and what they have
// gained. Prices are downloaded here, shares are split, and securities are added, edited and deleted.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "controls/CustomListBox.h"
#include "controls/SafePopupMenu.h"
#include "framework/PushButton.h"

class InvestmentManagerWindow : public ButtonResultWindow {
 public:
  CustomListBox* InvestmentList = nullptr;  // the security's identifier is the tag of its name's cell
  PushButton* DownloadButton = nullptr;
  PushButton* SplitButton = nullptr;
  PushButton* AddButton = nullptr;
  PushButton* EditButton = nullptr;
  PushButton* DeleteButton = nullptr;
  SafePopupMenu* ShowPopup = nullptr;  // those that transactions name, or all

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override { PopulateInvestmentList(); }

 private:
  void PopulateInvestmentList();
  int64_t SecurityAt(int64_t row) const { return InvestmentList->CellTag(row, 1).Integer(); }
  void OpenDialog(const Ref<Window>& dialog);

  void AddButton_Action();
  void DownloadButton_Action();
  void DeleteButton_Action();
};
