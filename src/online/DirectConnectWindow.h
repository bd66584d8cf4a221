// Downloads the statements of several accounts, one after the other, up to the first that fails.
#pragma once

#include "controls/CustomListBox.h"
#include "exchange/ImportAssistant.h"

class DirectConnectWindow : public ImportAssistant {
 public:
  DirectConnectWindow();

  CustomListBox* AcctList = nullptr;
  Label* AccountText = nullptr;

 protected:
  void CreateFirstPage(const On& page) override;
  void CreateControls() override;
  void Event_Open() override;

 private:
  void OKAction() override;
  bool Download(int64_t row);
};
