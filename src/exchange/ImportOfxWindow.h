// The assistant for the statements of banks, cards and investment accounts.
#pragma once

#include "exchange/FileImportAssistant.h"

class ImportOfxWindow : public FileImportAssistant {
 public:
  ImportOfxWindow();

  Label* NotesText = nullptr;  // what of a file with several accounts is missing, and a typed balance that it replaced

 protected:
  void CreateControls() override;
  int64_t Import(const FolderItem& file, Data::ImportRun& run) override;
};
