// The currencies of the data file: which one is the base, in which totals are shown, and how many units of each other
// one make one of it. The rates are downloaded or set by hand.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "controls/CustomListBox.h"
#include "controls/SafePopupMenu.h"
#include "framework/PushButton.h"

class CurrencyWindow : public ButtonResultWindow {
 public:
  SafePopupMenu* BaseCurrencyPopup = nullptr;
  CustomListBox* CurrencyList = nullptr;  // the currency's identifier is the tag of the code's cell
  PushButton* DownloadRatesButton = nullptr;
  PushButton* SetRateButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  void Event_Close() override;

 private:
  void PopulateCurrencyList();
  void BaseCurrencyPopup_Change();
  void DownloadRatesButton_Action();
  void SetRateButton_Action();
};
