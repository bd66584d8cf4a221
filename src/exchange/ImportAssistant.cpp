#include "exchange/ImportAssistant.h"

#include "app/App.h"
#include "base/Exceptions.h"
#include "base/Text.h"
#include "controls/CustomHelpButton.h"
#include "exchange/DuplicateTransactionsWindow.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"

void ImportAssistant::Layout() {
  SetUpDialog(mTitle, 444, mHeight);
  SetCloseButton(false);
}

void ImportAssistant::CreateControls() {
  constexpr Lock top = Lock::Left | Lock::Top, bottom = Lock::Left | Lock::Bottom;
  MainPanel = Add<PagePanel>({20, 14, 404, mHeight - 140}, top | Lock::Right | Lock::Bottom);
  MainPanel->SetPanelCount(PageCount);
  const On filePage(MainPanel, FilePage), progressPage(MainPanel, ProgressPage);

  WelcomeText = Add<Label>("Welcome to the " + mType.Name +
                               " Import Assistant, which will aide you in importing data contained in " + mType.Name +
                               " files from your financial institution or another financial software application.",
                           {26, 20, 393, 60}, top, filePage);
  WelcomeText->SetMultiline(true);
  Add<Label>("Select the file to import:", {26, 84, 393, 20}, top, filePage);
  FilenameField = Add<TextField>({26, 109, 301, 22}, top, filePage);
  BrowseButton = Add<PushButton>("Browse...", {339, 108, 80, 22}, top, filePage);
  BankRadio = Add<RadioButton>("This file is from my financial institution", {26, 146, 393, 20}, top, filePage);
  PackageRadio =
      Add<RadioButton>("This file is from another financial software application", {26, 170, 393, 20}, top, filePage);

  ProgressWheel1 = Add<ProgressWheel>({26, 33, 16, 16}, top, progressPage);
  StatusText = Add<Label>("Importing data, please wait...", {54, 25, 356, 33}, top, progressPage);
  StatusText->SetTextSize(18);

  Add<Separator>({20, mHeight - 114, 404, 4}, bottom);
  Add<Label>("*It is highly recommended that you read the help manual regarding " + mType.Name +
                 " imports for some very important notes.",
             {20, mHeight - 98, 404, 40}, bottom)
      ->SetMultiline(true);
  Add<CustomHelpButton>("Online Banking.html", {20, mHeight - 42, 34, 21}, bottom);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({203, mHeight - 46, 221, 32}, Lock::Right | Lock::Bottom);

  BrowseButton->Action = [this] { BrowseButton_Action(); };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void ImportAssistant::Event_Open() {
  OKCancelButtonsContainer1->OKButton->SetCaption("&Next >");
}

void ImportAssistant::BrowseButton_Action() {
  OpenDialog dialog;
  dialog.PromptText = "Select file";
  dialog.Title = "Open File";
  dialog.Filter = {mType};
  const FolderItem file = dialog.ShowModal();
  if (!file) return;
  FilenameField->SetText(file.AbsolutePath());
  FilenameField->SetFocus();  // Return goes on, and doesn't ask for the file again
}

void ImportAssistant::OKAction() {
  if (Trim(FilenameField->Text()).isEmpty())
    return void(Refuse(*FilenameField, "Please specify the file you want to import."));
  if (!BankRadio->Value() && !PackageRadio->Value())
    return MessageBox(
        "Please specify whether this file is from your financial institution or another financial software "
        "application.");
  const FolderItem file = FolderItem::FromPath(FilenameField->Text());
  if (!file) return App().ShowError("Error getting folderitem", 0, ClassNameOf(typeid(*this)) + ".OKButton.Action");
  if (MainPanel->Value() == ProgressPage || !IsReady()) return;

  ShowProgress();
  int64_t account = -1;
  // Without it the window could never be closed.
  const auto finish = qScopeGuard([&] { ShowFinished(account == -1 ? "Nothing was imported" : "Finished"); });
  std::vector<int64_t> newTransactionIds;
  account = Import(file, newTransactionIds);
  if (BankRadio->Value() && account > 0 && !newTransactionIds.empty())
    DuplicateTransactionsWindow::Offer(account, newTransactionIds);
}

void ImportAssistant::ShowPage(int64_t page) {
  MainPanel->SetValue(page);
  App().PaintPending();
  Application::Pause(QApplication::doubleClickInterval());
}

void ImportAssistant::ShowProgress() {
  OKCancelButtonsContainer1->OKButton->SetEnabled(false);
  OKCancelButtonsContainer1->CancelButton->SetCaption("&Close");
  OKCancelButtonsContainer1->CancelButton->SetEnabled(false);
  SetHeight(200);
  ShowPage(ProgressPage);
}

void ImportAssistant::ShowFinished(const QString& status) {
  Application::Pause(0);  // what was pressed during the work doesn't close the window
  OKCancelButtonsContainer1->CancelButton->SetEnabled(true);
  OKCancelButtonsContainer1->CancelButton->SetFocus();
  ProgressWheel1->SetVisible(false);
  StatusText->SetText(status);
  StatusText->SetLeft(ProgressWheel1->Left());
  ButtonResult = Saved;
}
