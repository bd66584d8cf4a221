#include "exchange/ImportOfxWindow.h"

#include "app/MainFileTypes.h"
#include "exchange/OfxImport.h"

ImportOfxWindow::ImportOfxWindow() : FileImportAssistant("OFX/QFX Import Assistant", MainFileTypes::OFX, 280) {}

// Nobody but banks writes such files, so there is nothing to ask.
void ImportOfxWindow::CreateControls() {
  FileImportAssistant::CreateControls();
  WelcomeText->SetText(
      "Welcome to the OFX/QFX Import Assistant, which will aide you in importing data contained in OFX and QFX files "
      "from your financial institution.");
  BankRadio->SetInitialValue(true);
  for (RadioButton* radio : {BankRadio, PackageRadio}) radio->SetVisible(false);
}

int64_t ImportOfxWindow::Import(const FolderItem& file, std::vector<int64_t>& newTransactionIds) {
  return ImportExport::OfxImport::ImportOfx(file, newTransactionIds);
}
