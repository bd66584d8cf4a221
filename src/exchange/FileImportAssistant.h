// The assistants for files of banks and other programs: the first page asks for the file.
//
//   class ImportQifWindow : public FileImportAssistant {
//     ImportQifWindow() : FileImportAssistant("QIF Import Assistant", MainFileTypes::QIF, 320) {}
//     int64_t Import(const FolderItem& file, Data::ImportRun& run) override;
//   };
#pragma once

#include "base/FileType.h"
#include "base/FolderItem.h"
#include "data/ImportRun.h"
#include "exchange/ImportAssistant.h"
#include "framework/RadioButton.h"
#include "framework/TextField.h"

class FileImportAssistant : public ImportAssistant {
 public:
  Label* WelcomeText = nullptr;
  TextField* FilenameField = nullptr;
  PushButton* BrowseButton = nullptr;
  RadioButton *BankRadio = nullptr, *PackageRadio = nullptr;

 protected:
  FileImportAssistant(const QString& title, const FileType& type, int64_t height)
      : ImportAssistant(title, height, type.Name + " imports", "Online Banking.html"), mType(type) {}
  void CreateFirstPage(const On& page) override;

  // Next was pressed, and the file and its origin are known. False stays in the window: it turned to a page of its own,
  // or has told the user what is wrong.
  virtual bool IsReady() { return true; }
  // The account that received the new transactions, 0 for several; -1 when nothing came in.
  virtual int64_t Import(const FolderItem& file, Data::ImportRun& run) = 0;

 private:
  void BrowseButton_Action();
  void OKAction() override;

  const FileType mType;
};
