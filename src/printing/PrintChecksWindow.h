// Prints the checks that wait in an account, all or some of them. What the user says here about his forms is kept.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/SafePopupMenu.h"
#include "framework/PictureButton.h"
#include "framework/RadioButton.h"
#include "framework/TextField.h"
#include "printing/Checks.h"

class PrintChecksWindow : public ButtonResultWindow {
 public:
  SafePopupMenu* AccountPopup = nullptr;
  RadioButton* AllRadio = nullptr;
  RadioButton* SelectedRadio = nullptr;
  CheckBox* AddressCheck = nullptr;
  PushButton* SelectButton = nullptr;
  TextField* FirstCheckNumberField = nullptr;
  ColonLabel* ChecksOnFirstPageLabel = nullptr;
  SafePopupMenu* FirstPagePopup = nullptr;
  SafePopupMenu* VouchersPopup = nullptr;
  SafePopupMenu* TypePopup = nullptr;
  PictureButton* PortraitButton = nullptr;
  PictureButton* LandscapeButton = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;  // Print and Calibrate

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  void Event_Close() override;

 private:
  int64_t AccountID() const;  // -1 without any account
  Preferences::CheckPositions& Positions() const;
  Checks::Sheet Sheet() const;
  void AccountPopup_Change();
  void SelectButton_Action();
  void Print();
  void Calibrate();

  int64_t mNumberedAccount = -1;        // whose number the field has
  std::vector<int64_t> TransactionIds;  // chosen by the user, perhaps in another account
};
