/*
 * Lets the user choose the account for an import and, if he likes, a first date. Event_Open fills
 * the popup and preselects the current account, and the button for a new account fills it again
 * after the account windows have closed. Only OK writes AccountID, StartDate and ButtonResult, so
 * a caller has to look at the result before it uses the other two. The derived windows change the
 * notice, the height, the kinds of accounts on offer and the hint at the bottom.
 */
#include "exchange/SelectAccountWindow.h"

#include "app/App.h"
#include "framework/Dialogs.h"
#include "framework/Shapes.h"
#include "ui/OpenItemWindow.h"
#include "ui/Popups.h"

void SelectAccountWindow::Layout() {
  SetUpDialog("Select Account", 556, mHeight);
  SetCloseButton(false);
}

void SelectAccountWindow::CreateControls() {
  Add<Label>(Notice(), {20, 14, 516, 36})->SetMultiline(true);
  AccountPopup = Add<SafePopupMenu>({20, 56, 516, 20});
  AddAccountButton = Add<PushButton>("Add a new account", {20, 88, 183, 22});
  DateCheck = Add<ColonCheckBox>("Import transactions only from this date and forward", {20, 142, 516, 20});
  CustomDateControl1 = Add<CustomDateControl>({20, 174, 151, 23});
  // Stays off until DateCheck is ticked, as its date counts only then.
  CustomDateControl1->SetEnabled(false);
  OKButton = Add<PushButton>("OK", {364, 175, 80, 22});
  CancelButton = Add<PushButton>("Cancel", {456, 175, 80, 22});

  AddAccountButton->Action = [this] { AddAccountButton_Action(); };
  DateCheck->Action = [this] { CustomDateControl1->SetEnabled(DateCheck->Value()); };
  OKButton->Action = [this] { OKButton_Action(); };
  CancelButton->Action = [this] { Close(); };
}

QString SelectAccountWindow::Notice() const {
  return "The import file does not specify an account to import the transactions to, please choose one:";
}

void SelectAccountWindow::Event_Open() {
  FillAccounts();
  // Without a current account, which is -1, the first row stays chosen.
  if (App().CurrentAccountID != -1) UI::SelectTag(*AccountPopup, App().CurrentAccountID);
}

void SelectAccountWindow::FillAccounts() {
  AccountPopup->DeleteAllRows();
  UI::PopulateAccountPopup(AccountPopup, nullptr, {.Investments = mInvestments});
  if (AccountPopup->ListCount() > 0) AccountPopup->SetListIndex(0);
}

// Chooses the new account. The choice stays when none was added that can be chosen here.
void SelectAccountWindow::AddAccountButton_Action() {
  // The highest account ID in the popup, or -1 when it is empty. A new account is recognized by an
  // ID above all earlier ones: if 7 was the highest and 9 is now, 9 gets chosen.
  const auto newest = [this] {
    int64_t id = -1;
    for (int64_t row = 0; row < AccountPopup->ListCount(); ++row) id = std::max(id, AccountPopup->RowTag(row).Integer());
    return id;
  };
  // Both have to be read before FillAccounts deletes the rows.
  const int64_t chosen = UI::SelectedID(*AccountPopup), last = newest();
  UI::OpenItemWindows(UI::Item::Account);
  FillAccounts();
  UI::SelectTag(*AccountPopup, newest() > last ? newest() : chosen);
  AccountPopup->SetFocus();
}

void SelectAccountWindow::OKButton_Action() {
  if (AccountPopup->ListIndex() == -1)
    return MessageBox("Please select an account. If there are no accounts, please add one.");
  AccountID = UI::SelectedID(*AccountPopup);
  // Unticked, StartDate stays none, whatever the date control shows.
  if (DateCheck->Value()) StartDate = CustomDateControl1->SafeDateValue();
  ButtonResult = Saved;
  Close();
}

void SelectQifAccountWindow::CreateControls() {
  SelectAccountWindow::CreateControls();
  // The controls below start at 210 and reach down to 278, which only the window height of 288 has
  // room for; a bank's window is 213 high.
  if (mBank) return;
  Add<Separator>({20, 210, 516, 4});
  Add<CustomHelpButton>("Online Banking.html", {20, 228, 34, 21});
  Add<Label>(
      "*Because this QIF file does not specify an account structure, it is highly recommended that you manually create "
      "your entire account structure before continuing.",
      {70, 222, 466, 56})
      ->SetMultiline(true);
}

QString SelectOfxAccountWindow::Notice() const {
  return "Please select the account to import the transactions to:";
}
