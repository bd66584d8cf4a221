#include "exchange/ImportQifWindow.h"

#include "app/MainFileTypes.h"
#include "exchange/QifImport.h"

ImportQifWindow::ImportQifWindow() : FileImportAssistant("QIF Import Assistant", MainFileTypes::QIF, 320) {}

int64_t ImportQifWindow::Import(const FolderItem& file, std::vector<int64_t>& newTransactionIds) {
  return ImportExport::QIFImport::Import(file, *this, BankRadio->Value(), newTransactionIds);
}
