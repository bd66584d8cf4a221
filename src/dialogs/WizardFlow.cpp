/*
 * Runs the set-up assistant from page to page. Next does the work of the current page through
 * FinishPage and, if that succeeds, ticks the page off and shows the following one; on the last
 * page it calls Finish instead. The first page puts a new database into App().MainDatabase, and
 * the pages after it work on that. Only Finish sets mOK; when the window closes without it,
 * Event_Close closes the database and clears it. An open QIF import holds up both finishing and
 * cancelling.
 */
#include "app/App.h"
#include "app/MainFileTypes.h"
#include "base/Text.h"
#include "data/Codes.h"
#include "data/DataFile.h"
#include "data/Folders.h"
#include "data/Password.h"
#include "data/Rates.h"
#include "dialogs/WizardWindow.h"
#include "exchange/ImportQifWindow.h"
#include "framework/Dialogs.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

void WizardWindow::Event_Open() {
  FilenameField->SetText("My Finances");
  FilenameField->SelectAll();
  FilenameField->SetFocus();
}

void WizardWindow::NextButton_Action() {
  const int64_t page = MainPanel->Value();
  if (page == Done) return Finish();
  if (!FinishPage(page)) return;
  TickOff(page);
  ShowPage(page + 1);
}

bool WizardWindow::FinishPage(int64_t page) {
  switch (page) {
    case Welcome:
      // A disabled name field means that the file was made on an earlier visit, so coming back
      // here and going on doesn't make a second one.
      return !FilenameField->Enabled() || CreateFile();
    case BaseCurrency:
      StoreBaseCurrency();
      return true;
    case Accounts:
      return CheckAccounts();
    case Password:
      return SetPassword();
    // Reminders and Budgets have no work of their own and can be passed at once.
    default:
      return true;
  }
}

bool WizardWindow::CreateFile() {
  // Trimming serves only this test: a name of blanks is refused, but the name used below keeps its
  // blanks.
  if (Trim(FilenameField->Text()).isEmpty())
    return Refuse(*FilenameField, "Please enter a name for your new Tallywicke file.");
  const FolderItem file =
      Data::GetDataFolder().Child(FilenameField->Text() + '.' + MainFileTypes::TallywickeData.Extensions);
  if (!file) {
    App().ShowError("Error getting folder item.", 0, "NextButton.Action");
    return false;
  }
  if (file.Exists() && !AskYesNo("A file named '" + file.Name() + "' already exists, do you want to overwrite it?", {},
                                 MessageIcon::Warning))
    return false;
  App().MainDatabase = Data::NewDatabaseFile(file);
  if (!App().MainDatabase) return false;
  // From here on mFile is where Finish will save.
  mFile = file;

  // Comes only after success, so that a refused name can still be corrected.
  FilenameField->SetEnabled(false);
  UI::PopulateCurrencyPopup(*BaseCurrencyPopup);
  BaseCurrencyPopup->SetListIndex(UI::GetPopupRowFromText(*BaseCurrencyPopup, "United States Dollar (USD)"));
  return true;
}

void WizardWindow::StoreBaseCurrency() {
  Data::Database& database = *App().MainDatabase;
  const int64_t currency = UI::SelectedID(*BaseCurrencyPopup);
  try {
    // Commit is reached only when the accounts and the base currency have both been changed. The
    // accounts must go first, because the query finds them by the old base currency. If the dollar
    // was the base and the user now picks the euro, dollar accounts become euro accounts and a yen
    // account stays as it is.
    Data::Change change(database);
    // Accounts that were added before the user came back to this page go with the base currency.
    database.SQLExecuteSafe(
        "UPDATE Accounts SET CurrencyID = ? WHERE CurrencyID = (SELECT ID FROM Currencies WHERE BaseCurrency = 1)",
        {currency});
    Data::SetBaseCurrency(database, currency);
    change.Commit();
  } catch (const Data::DatabaseException&) {
    // The dollar stays, and the user knows.
  }
}

bool WizardWindow::CheckAccounts() {
  Data::Database& database = *App().MainDatabase;
  // Categories lie in the same table as accounts and differ by Type. The one bound value serves
  // both conditions: other than a category, or equal to it.
  const auto has = [&database](const QString& condition) {
    return database.HasRowSafe("SELECT ID FROM Accounts WHERE " + condition + " LIMIT 1",
                               {Data::AccountType::Category});
  };
  if (!has("Type <> ?")) {
    MessageBox("You must setup at least one account before you can continue.");
    return false;
  }
  // Categories from an earlier visit or another source are kept, and the default ones aren't added
  // to them.
  if (has("Type = ?")) return true;
  try {
    Data::Change change(database);
    database.AddDefaultCategories();
    change.Commit();
  } catch (const Data::DatabaseException&) {
    // The user knows, and can add his own.
  }
  return true;
}

bool WizardWindow::SetPassword() {
  // Two blank fields are equal too, and go on as an empty password.
  if (PasswordField->Text() == VerifyField->Text())
    return Data::ChangePassword(*App().MainDatabase, PasswordField->Text());
  MessageBox("Both passwords do not match, please try again.");
  PasswordField->SetText({});
  VerifyField->SetText({});
  PasswordField->SetFocus();
  return false;
}

void WizardWindow::Finish() {
  if (IsImporting() || !Data::SaveAs(*App().MainDatabase, mFile)) return;
  // Set before Close, because Event_CancelClose then asks nothing and Event_Close leaves the
  // database open. If saving fails, the window stays and the user can try again.
  mOK = true;
  Close();
}

// The check mark is seen before the page turns.
void WizardWindow::TickOff(int64_t page) {
  Canvas* picture = mPictures[page];
  picture->SetBackdrop({});
  App().PaintPending();
  // The empty picture stands for 200 milliseconds and the check mark for 400 before the page
  // turns. ShowPage doesn't bring the old picture back.
  App().Pause(200);
  picture->SetBackdrop(Picture::Resource("check_48.png"));
  App().PaintPending();
  App().Pause(400);
}

void WizardWindow::ShowPage(int64_t page) {
  MainPanel->SetValue(page);
  BackButton->SetVisible(page > Welcome);
  NextButton->SetCaption(page == Done ? "&Finish" : "&Next >");

  // Next gets the focus first, and pages with a field or button of their own then take it over.
  // Reminders, Budgets and Done keep it on Next.
  NextButton->SetFocus();
  if (page == Welcome) FilenameField->SetFocus();
  if (page == BaseCurrency) BaseCurrencyPopup->SetFocus();
  if (page == Accounts) AddAccountButton->SetFocus();
  if (page == Password) PasswordField->SetFocus();
}

void WizardWindow::ImportQif() {
  const auto window = Make<ImportQifWindow>();
  window->PackageRadio->SetValue(true);
  UI::OpenWindow(window, UI::Modeless, UI::OneOnly);
}

// The user is told, and has the import before him.
bool WizardWindow::IsImporting() {
  if (App().IsAlone()) return false;
  for (const Ref<Window>& window : App().Windows()) {
    // Hidden windows and those of another kind don't count.
    if (!window->Visible() || !window.As<ImportQifWindow>()) continue;
    MessageBox("Please close the QIF Assistant before canceling setup.");
    window->Show();
    return true;
  }
  return false;
}

bool WizardWindow::Event_CancelClose(bool quitting) {
  if (!quitting && !App().IsQuitting() && !mOK &&
      !AskYesNo("Are you sure you want to cancel setting up your new file?", "Cancel?"))
    return true;
  // Asked even when the program is quitting, so an open import can stop that as well.
  return IsImporting();
}

void WizardWindow::Event_Close() {
  // A reference, so that clearing it below clears the application's own pointer.
  Ref<Data::Database>& database = App().MainDatabase;
  if (mOK || !database) return;
  database->Close();
  database = nullptr;
}
