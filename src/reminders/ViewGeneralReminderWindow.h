// Shows a reminder that has no transaction. Its button Record means that this occurrence is done.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/TextArea.h"

class ViewGeneralReminderWindow : public ButtonResultWindow {
 public:
  explicit ViewGeneralReminderWindow(const QString& text) : mText(text) {}

  TextArea* ReminderArea = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;

 private:
  QString mText;
};
