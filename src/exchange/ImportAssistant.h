// What the assistants for files of banks and other programs have in common: a page that asks for the file, the page
// that shows the work, and the way from one to the other. It ends on the second one, which says so.
//
//   class ImportQifWindow : public ImportAssistant {
//     ImportQifWindow() : ImportAssistant("QIF Import Assistant", MainFileTypes::QIF, 320) {}
//     int64_t Import(const FolderItem& file, std::vector<int64_t>& newTransactionIds) override;
//   };
#pragma once

#include "base/FileType.h"
#include "base/FolderItem.h"
#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/Indicators.h"
#include "framework/Label.h"
#include "framework/PagePanel.h"
#include "framework/RadioButton.h"
#include "framework/TextField.h"

class ImportAssistant : public ButtonResultWindow {
 public:
  PagePanel* MainPanel = nullptr;
  Label* WelcomeText = nullptr;
  TextField* FilenameField = nullptr;
  PushButton* BrowseButton = nullptr;
  RadioButton *BankRadio = nullptr, *PackageRadio = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;
  Label* StatusText = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  enum Page { FilePage, ProgressPage, PageCount };

  ImportAssistant(const char* title, const FileType& type, int64_t height)
      : mTitle(title), mType(type), mHeight(height) {}
  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  // Whoever double-clicks Next turns one page, and his second click answers no question that comes behind it.
  void ShowPage(int64_t page);

  // Next was pressed, and the file and its origin are known. False stays in the window: it turned to a page of its own,
  // or has told the user what is wrong.
  virtual bool IsReady() { return true; }
  // The account that received the new transactions, 0 for several; -1 when nothing came in.
  virtual int64_t Import(const FolderItem& file, std::vector<int64_t>& newTransactionIds) = 0;

 private:
  void BrowseButton_Action();
  void OKAction();
  void ShowProgress();
  void ShowFinished(const QString& status);

  const char* const mTitle;
  const FileType mType;
  const int64_t mHeight;
};
