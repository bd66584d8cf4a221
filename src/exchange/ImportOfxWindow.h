// The assistant for the statements of banks, cards and investment accounts.
#pragma once

#include "exchange/FileImportAssistant.h"

class ImportOfxWindow : public FileImportAssistant {
 public:
  ImportOfxWindow();

  Label* AccountsText = nullptr;  // tells what of a file with several accounts is missing

 protected:
  void CreateControls() override;
  int64_t Import(const FolderItem& file, Data::ImportRun& run) override;
};
