/*
 * Imports a bank statement and then reports what the user may not expect. The inherited choice of
 * source is preset and hidden. Import lets ImportOfx do the work first, then puts up to two notes
 * on the progress page: that accounts were left out, and that an opening balance changed.
 */
#include "exchange/ImportOfxWindow.h"

#include "app/App.h"
#include "app/MainFileTypes.h"
#include "data/Database.h"
#include "exchange/OfxImport.h"
#include "exchange/OfxStatement.h"
#include "ui/Format.h"

ImportOfxWindow::ImportOfxWindow() : FileImportAssistant("OFX/QFX Import Assistant", MainFileTypes::OFX, 280) {}

// Nobody but banks writes such files, so there is nothing to ask.
void ImportOfxWindow::CreateControls() {
  FileImportAssistant::CreateControls();
  WelcomeText->SetText(
      "Welcome to the OFX/QFX Import Assistant, which will aid you in importing data contained in OFX and QFX files "
      "from your financial institution.");
  NotesText = Add<Label>({26, 58, 393, 36}, Lock::Left | Lock::Top, {MainPanel, ProgressPage});
  NotesText->SetMultiline(true);
  BankRadio->SetInitialValue(true);
  for (RadioButton* radio : {BankRadio, PackageRadio}) radio->SetVisible(false);
}

int64_t ImportOfxWindow::Import(const FolderItem& file, Data::ImportRun& run) {
  using namespace ImportExport::OfxImport;
  const int64_t account = ImportOfx(file, run);
  // Without an account there are no decimal places to look up and no notes to write, so -1 goes
  // straight back.
  if (account == -1) return account;
  QStringList notes;
  if (const int64_t count = CountStatements(); count > 1)
    notes += "Only the first of " + QString::number(count) + " accounts was imported";
  if (run.NewOpening) {
    const int64_t decimals = App().MainDatabase->GetAccountDecimalPlaces(account);
    notes += "The opening balance was " + UI::FormatAmount(run.NewOpening->Typed, false, decimals) + " and is now " +
             UI::FormatAmount(run.NewOpening->Now, false, decimals);
  }
  NotesText->SetText(notes.join('\n'));
  // Each note has its own line; only with both does the window grow by 20.
  if (notes.size() > 1) SetHeight(Height() + 20);
  return account;
}
