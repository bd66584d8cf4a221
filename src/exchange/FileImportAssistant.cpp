/*
 * Provides the first page of an import and what its Next button does. OKAction checks the file
 * name, the origin and the path, asks the derived class through IsReady, and only then turns to
 * the progress page and calls Import. The ImportRun created there collects what was added and goes
 * on to the search for duplicates.
 */
#include "exchange/FileImportAssistant.h"

#include "app/App.h"
#include "base/Exceptions.h"
#include "base/Text.h"
#include "exchange/DuplicateTransactionsWindow.h"
#include "framework/Dialogs.h"

void FileImportAssistant::CreateFirstPage(const On& page) {
  constexpr Lock top = Lock::Left | Lock::Top;
  WelcomeText = Add<Label>("Welcome to the " + mType.Name +
                               " Import Assistant, which will aid you in importing data contained in " + mType.Name +
                               " files from your financial institution or another financial software application.",
                           {26, 20, 393, 60}, top, page);
  WelcomeText->SetMultiline(true);
  Add<Label>("Select the file to import:", {26, 84, 393, 20}, top, page);
  FilenameField = Add<TextField>({26, 109, 301, 22}, top, page);
  BrowseButton = Add<PushButton>("Browse...", {339, 108, 80, 22}, top, page);
  BankRadio = Add<RadioButton>("This file is from my financial institution", {26, 146, 393, 20}, top, page);
  PackageRadio =
      Add<RadioButton>("This file is from another financial software application", {26, 170, 393, 20}, top, page);

  BrowseButton->Action = [this] { BrowseButton_Action(); };
}

void FileImportAssistant::BrowseButton_Action() {
  OpenDialog dialog;
  dialog.PromptText = "Select file";
  dialog.Title = "Open File";
  dialog.Filter = {mType};
  const FolderItem file = dialog.ShowModal();
  if (!file) return;
  FilenameField->SetText(file.AbsolutePath());
  FilenameField->SetFocus();  // Return goes on, and doesn't ask for the file again
}

void FileImportAssistant::OKAction() {
  if (Trim(FilenameField->Text()).isEmpty())
    return void(Refuse(*FilenameField, "Please specify the file you want to import."));
  if (!BankRadio->Value() && !PackageRadio->Value())
    return MessageBox(
        "Please specify whether this file is from your financial institution or another financial software "
        "application.");
  const FolderItem file = FolderItem::FromPath(FilenameField->Text());
  if (!file) return App().ShowError("Error getting folderitem", 0, ClassNameOf(typeid(*this)) + ".OKButton.Action");
  // The page is tested first, so that IsReady isn't asked again once the progress page is up.
  if (MainPanel->Value() == ProgressPage || !IsReady()) return;

  // ShowProgress runs this before it returns, so capturing the local file by reference is enough.
  ShowProgress(200, [&](QString& outcome) {
    // Set before Import, so that this text also stands when Import throws or answers -1.
    outcome = "Nothing was imported";
    Data::ImportRun run(*App().MainDatabase);
    const int64_t account = Import(file, run);
    if (account == -1) return;
    outcome = "Finished";
    // Duplicates are looked for only in a bank's file with one receiving account: 7 goes on to
    // Offer, while 0, which means several accounts, doesn't.
    if (BankRadio->Value() && account > 0 && !run.Added.empty()) DuplicateTransactionsWindow::Offer(account, run);
  });
}
