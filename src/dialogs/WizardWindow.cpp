/*
 * Builds the seven pages of the set-up assistant and the row of buttons beneath them. The panel
 * comes first, because the controls of a page are placed on it by page number. CreatePages fills
 * the pages one by one with a picture, a heading, the page's own controls and a note. The handlers
 * here only open other windows or pass control to the methods that move between pages.
 */
#include "dialogs/WizardWindow.h"

#include "app/Addresses.h"
#include "app/App.h"
#include "controls/Captions.h"
#include "controls/CustomHelpButton.h"
#include "ui/OpenItemWindow.h"

void WizardWindow::Layout() {
  SetUpDialog("Tallywicke Setup Assistant", 732, 359);
}

void WizardWindow::CreateControls() {
  MainPanel = Add<TabPanel>({10, 10, 712, 302});
  // The captions must stand in the order of the Page enum, since its values serve as tab numbers:
  // Welcome is 0 and Done is 6.
  MainPanel->SetCaptions(
      {"1. Welcome", "2. Currency", "3. Accounts", "4. Bills && Reminders", "5. Budgets", "6. Password", "7. Done"});
  MainPanel->MouseDown = [](int64_t, int64_t) { return true; };  // the tabs only show how far one has come
  CreatePages();
  CreateButtons();
}

// Picture, heading and first row stand at the same place on every page.
template <class Heading>
void WizardWindow::AddPage(Page page, const char* picture, const char* heading) {
  // Kept by page number, so that TickOff can later swap the picture for a check mark.
  mPictures[page] = Add<Canvas>({30, 60, 48, 48}, Lock::Left | Lock::Top, On(MainPanel, page));
  mPictures[page]->SetBackdrop(Picture::Resource(picture));
  Add<Heading>(heading, {96, 62, 606, 20}, Lock::Left | Lock::Top, On(MainPanel, page))->SetBold(true);
}

// The note is 80 high, and top depends on what stands above it. A row at 94 that is 22 high ends
// at 116, so those notes start at 140; the password page ends at 200 and its note starts at 222.
void WizardWindow::AddNote(Page page, int64_t top, const QString& text) {
  Add<Label>(text, {96, top, 600, 80}, Lock::Left | Lock::Top, On(MainPanel, page))->SetMultiline(true);
}

void WizardWindow::CreatePages() {
  constexpr Lock topLeft = Lock::Left | Lock::Top;

  AddPage<ColonLabel>(Welcome, "icon_48.png", "First let's start by picking a name for your new file");
  FilenameField = Add<TextField>({96, 94, 400, 22}, topLeft, On(MainPanel, Welcome));
  AddNote(Welcome, 140,
          "Note: This is the name describing your new file, which will contain all your accounts. You can enter any "
          "name you want, or use the default name if you would like.");

  AddPage<ColonLabel>(BaseCurrency, "currency_48.png", "Now let's specify what your local currency is");
  // Stays empty until CreateFile has made the database and fills it, so this page can't be used
  // before the first one is done.
  BaseCurrencyPopup = Add<SafePopupMenu>({96, 94, 400, 20}, topLeft, On(MainPanel, BaseCurrency));
  AddNote(BaseCurrency, 140, "Note: This is your local currency, which the application will use to display amounts.");

  AddPage<ColonLabel>(Accounts, "accounts_48.png", "Now let's setup your accounts");
  AddAccountButton = Add<PushButton>("Add an account", {96, 94, 200, 22}, topLeft, On(MainPanel, Accounts));
  Add<Label>("or", {296, 95, 40, 20}, topLeft, On(MainPanel, Accounts))->SetTextAlign(Label::AlignCentre);
  ImportQifButton = Add<PushButton>("Import accounts from QIF", {336, 94, 200, 22}, topLeft, On(MainPanel, Accounts));
  AddNote(Accounts, 140,
          "Note: You must add at least one (1) account. You should add whichever accounts you want to keep track of "
          "(such as your bank accounts and credit cards) by clicking one of the buttons above.");

  AddPage<ColonLabel>(Reminders, "reminders_48.png", "Now let's setup your bills and reminders");
  AddReminderButton = Add<PushButton>("Add a bill or reminder", {96, 94, 200, 22}, topLeft, On(MainPanel, Reminders));
  AddNote(Reminders, 140,
          "Note: This step is optional. If you would like to track your recurring bills and deposits, you can "
          "configure them now by clicking the button above.");

  AddPage<ColonLabel>(Budgets, "budget_48.png", "Now let's setup your budgets");
  AddBudgetButton = Add<PushButton>("Add a budget", {96, 94, 200, 22}, topLeft, On(MainPanel, Budgets));
  AddNote(Budgets, 140,
          "Note: This step is optional. If you would like to track a budget, you can configure it now by clicking the "
          "button above.");

  AddPage<ColonLabel>(Password, "password_48.png", "Now let's configure your password");
  Add<Label>("Password:", {96, 94, 400, 20}, topLeft, On(MainPanel, Password));
  PasswordField = Add<TextField>({96, 118, 400, 22}, topLeft, On(MainPanel, Password));
  Add<Label>("Verify Password:", {96, 154, 400, 20}, topLeft, On(MainPanel, Password));
  VerifyField = Add<TextField>({96, 178, 400, 22}, topLeft, On(MainPanel, Password));
  // Set for both fields together, so that the repeated password is masked like the first.
  for (TextField* field : {PasswordField, VerifyField}) field->SetPassword(true);
  AddNote(Password, 222,
          "Note: If you do not want to use a password, leave the above fields blank. However, it is highly recommended "
          "you configure a password.");

  // The last page asks for nothing, so its heading is a plain Label and its note takes the place
  // of the first row.
  AddPage<Label>(Done, "icon_48.png", "Setup Complete");
  AddNote(Done, 94,
          "Congratulations, you have completed all the steps. Remember, if you need help just click the \"Help\" menu "
          "inside the application.  And if you need further assistance, just visit our website at " +
              Addresses::WebSite +
              ".  Thank you and we hope you enjoy managing your personal finances with Tallywicke!");

  FilenameField->KeyDown = [](const QString& key) {
    // The text becomes part of a file name, where a slash would separate folders. True swallows
    // the key, and false lets the field have it.
    if (key != "/") return false;
    App().Beep();
    return true;
  };
  // Windows opened from this page work on the database that the first page made. What they add is
  // looked for only when Next is pressed, in CheckAccounts.
  AddAccountButton->Action = [] { UI::OpenItemWindows(UI::Item::Account); };
  ImportQifButton->Action = [] { ImportQif(); };
  // These pages are optional: Return goes on.
  AddReminderButton->Action = [this] {
    UI::OpenItemWindows(UI::Item::Reminder);
    NextButton->SetFocus();
  };
  AddBudgetButton->Action = [this] {
    UI::OpenItemWindows(UI::Item::Budget);
    NextButton->SetFocus();
  };
}

void WizardWindow::CreateButtons() {
  Add<CustomHelpButton>("Getting Started.html", {20, 322, 34, 21});

  BackButton = Add<PushButton>("< &Back", {388, 322, 104, 22});
  // The assistant starts on the first page without a call of ShowPage, so the buttons must be made
  // in the state that ShowPage would give them there.
  BackButton->SetVisible(false);
  NextButton = Add<PushButton>("&Next >", {499, 322, 104, 22});
  // Return in a text field therefore does the same as a click on Next, including the page's
  // checks.
  NextButton->SetDefault(true);
  CancelButton = Add<PushButton>("Cancel", {610, 322, 104, 22});
  CancelButton->SetCancel(true);

  // Going back does none of the page's work: nothing is checked or stored. The button is hidden on
  // page 0, so the number can't fall below it.
  BackButton->Action = [this] { ShowPage(MainPanel->Value() - 1); };
  NextButton->Action = [this] { NextButton_Action(); };
  // Only asks to close. The question to the user and the fate of the database lie in
  // Event_CancelClose and Event_Close, which serve other ways of closing too.
  CancelButton->Action = [this] { Close(); };
}
