/*
 * Hands the chosen QIF file and the answer about its source to QIFImport, within the inherited
 * assistant.
 */
#include "exchange/ImportQifWindow.h"

#include "app/MainFileTypes.h"
#include "exchange/QifImport.h"

ImportQifWindow::ImportQifWindow() : FileImportAssistant("QIF Import Assistant", MainFileTypes::QIF, 320) {}

int64_t ImportQifWindow::Import(const FolderItem& file, Data::ImportRun& run) {
  return ImportExport::QIFImport::Import(file, *this, BankRadio->Value(), run);
}
