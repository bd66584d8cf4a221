// The assistant for QIF files: which file, and where does it come from?
#pragma once

#include "exchange/FileImportAssistant.h"

class ImportQifWindow : public FileImportAssistant {
 public:
  ImportQifWindow();

 protected:
  int64_t Import(const FolderItem& file, Data::ImportRun& run) override;
};
