// The user's options: colours and sizes of lists, habits of entry and import, and the folder for backups. They change
// only with OK.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/CustomComboBox.h"
#include "framework/CheckBox.h"
#include "framework/RadioButton.h"
#include "framework/Shapes.h"
#include "framework/TextField.h"

// The controls hold the user's choices until OK. Event_Open must have filled them before OKAction
// runs, since OKAction writes all of them back, touched or not.
class PreferencesWindow : public ButtonResultWindow {
 public:
  // The fill colour of a swatch is the chosen value itself; there is no other copy of it.
  Rectangle* TextColorRect = nullptr;
  Rectangle* BGColorRect = nullptr;
  Rectangle* BGColor2Rect = nullptr;
  Rectangle* CreditColorRect = nullptr;
  Rectangle* DebitColorRect = nullptr;
  RadioButton* NormalRadio = nullptr;
  RadioButton* LargeRadio = nullptr;
  RadioButton* LargerRadio = nullptr;
  CustomComboBox* PrintFontSizeCombo = nullptr;
  CheckBox* UseTransactionFormCheck = nullptr;
  CheckBox* DontRememberLastTransactionDateCheck = nullptr;
  CheckBox* ClearNewTransactionCheck = nullptr;
  CheckBox* DontClearImportedTransactionCheck = nullptr;
  // Read-only: its text changes through the folder chooser, not by typing.
  TextField* BackupField = nullptr;
  PushButton* BroweseButton = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  Rectangle* AddSwatch(const char* label, int64_t left, int64_t top, const char* prompt);
  // Built anew at each call from the control pointers, so it can be used only after
  // CreateControls.
  std::array<std::pair<Rectangle*, QColor&>, 5> Colors() const;
  std::array<std::pair<CheckBox*, bool&>, 4> Switches() const;
  void BroweseButton_Action();
  void OKAction();
};
