// Asks which account receives the transactions of a file that names none, and from which date on.
#pragma once

#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomDateControl.h"
#include "controls/CustomHelpButton.h"
#include "controls/SafePopupMenu.h"
#include "framework/PushButton.h"

class SelectAccountWindow : public ButtonResultWindow {
 public:
  // After OK
  int64_t AccountID = 0;
  Date StartDate = Date::None();  // none: everything is imported

  SafePopupMenu* AccountPopup = nullptr;
  PushButton* AddAccountButton = nullptr;
  ColonCheckBox* DateCheck = nullptr;
  CustomDateControl* CustomDateControl1 = nullptr;
  PushButton *OKButton = nullptr, *CancelButton = nullptr;

 protected:
  SelectAccountWindow(bool investments, int64_t height) : mInvestments(investments), mHeight(height) {}
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  virtual QString Notice() const;  // what stands above the choice

 private:
  void FillAccounts();
  void AddAccountButton_Action();
  void OKButton_Action();

  const bool mInvestments;  // whether such accounts can be chosen
  const int64_t mHeight;
};

class SelectQifAccountWindow : public SelectAccountWindow {
 public:
  // A file of a bank is about one account. Who brings a file of another program is told to set up all of his first.
  explicit SelectQifAccountWindow(bool bank) : SelectAccountWindow(true, bank ? 213 : 288), mBank(bank) {}

 protected:
  void CreateControls() override;

 private:
  const bool mBank;
};

class SelectCsvAccountWindow : public SelectAccountWindow {
 public:
  SelectCsvAccountWindow() : SelectAccountWindow(false, 217) {}
};

class SelectOfxAccountWindow : public SelectAccountWindow {
 public:
  SelectOfxAccountWindow() : SelectAccountWindow(true, 217) {}

 protected:
  QString Notice() const override;
};
