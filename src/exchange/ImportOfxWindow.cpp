#include "exchange/ImportOfxWindow.h"

#include "app/MainFileTypes.h"
#include "exchange/OfxImport.h"
#include "exchange/OfxStatement.h"

ImportOfxWindow::ImportOfxWindow() : FileImportAssistant("OFX/QFX Import Assistant", MainFileTypes::OFX, 280) {}

// Nobody but banks writes such files, so there is nothing to ask.
void ImportOfxWindow::CreateControls() {
  FileImportAssistant::CreateControls();
  WelcomeText->SetText(
      "Welcome to the OFX/QFX Import Assistant, which will aide you in importing data contained in OFX and QFX files "
      "from your financial institution.");
  AccountsText = Add<Label>({26, 54, 393, 20}, Lock::Left | Lock::Top, {MainPanel, ProgressPage});
  BankRadio->SetInitialValue(true);
  for (RadioButton* radio : {BankRadio, PackageRadio}) radio->SetVisible(false);
}

int64_t ImportOfxWindow::Import(const FolderItem& file, Data::ImportRun& run) {
  using namespace ImportExport::OfxImport;
  const int64_t account = ImportOfx(file, run);
  if (const int64_t count = account == -1 ? 0 : CountStatements(); count > 1)
    AccountsText->SetText("Only the first of " + QString::number(count) + " accounts was imported");
  return account;
}
