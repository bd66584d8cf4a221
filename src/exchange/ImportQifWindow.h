// The assistant for QIF files: which file, and where does it come from?
#pragma once

#include "exchange/ImportAssistant.h"

class ImportQifWindow : public ImportAssistant {
 public:
  ImportQifWindow();

 protected:
  int64_t Import(const FolderItem& file, std::vector<int64_t>& newTransactionIds) override;
};
