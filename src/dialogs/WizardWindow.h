// The set-up assistant: seven pages that lead to a new data file with its base currency, first accounts and password.
//
// The first page makes the file. While the assistant runs it is App().MainDatabase, and nobody else can take its place;
// Finish saves it there and leaves it open for the caller, and any other way out forgets it.
#pragma once

#include "base/FolderItem.h"
#include "controls/HighContrastFriendlyWindow.h"
#include "controls/SafePopupMenu.h"
#include "framework/Canvas.h"
#include "framework/PushButton.h"
#include "framework/TabPanel.h"
#include "framework/TextField.h"

class WizardWindow : public HighContrastFriendlyWindow {
 public:
  enum Page { Welcome, BaseCurrency, Accounts, Reminders, Budgets, Password, Done, PageCount };

  TabPanel* MainPanel = nullptr;
  TextField* FilenameField = nullptr;
  SafePopupMenu* BaseCurrencyPopup = nullptr;
  PushButton* AddAccountButton = nullptr;
  PushButton* ImportQifButton = nullptr;
  PushButton* AddReminderButton = nullptr;
  PushButton* AddBudgetButton = nullptr;
  TextField* PasswordField = nullptr;
  TextField* VerifyField = nullptr;
  PushButton* BackButton = nullptr;
  PushButton* NextButton = nullptr;
  PushButton* CancelButton = nullptr;

 protected:
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  bool Event_CancelClose(bool quitting) override;
  void Event_Close() override;

 private:
  // The pages (WizardWindow.cpp).
  template <class Heading>
  void AddPage(Page page, const char* picture, const char* heading);
  void AddNote(Page page, int64_t top, const QString& text);
  void CreatePages();
  void CreateButtons();

  // The way through them (WizardFlow.cpp). A page's work answers whether the assistant may go on.
  void NextButton_Action();
  bool FinishPage(int64_t page);
  bool CreateFile();
  void StoreBaseCurrency();
  bool CheckAccounts();
  bool SetPassword();
  void Finish();
  void TickOff(int64_t page);
  void ShowPage(int64_t page);
  static void ImportQif();
  static bool IsImporting();

  std::array<Canvas*, PageCount> mPictures{};
  bool mOK = false;  // finished: the new file stays
  FolderItem mFile;  // where the new file will lie; an older one stays there until then
};
