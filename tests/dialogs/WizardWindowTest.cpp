/*
 * Leads the setup wizard through its pages, from the file name to the finished data file, and
 * checks what is on disk and in App() after finishing, cancelling or failing. An existing file of
 * the chosen name is agreed to on the first page, but gives way at the end of the wizard, so a
 * cancel leaves it whole. The tests recognise such a file by its length: "my own work" is 11
 * bytes. Modal windows and messages are answered by handlers that are queued before the step that
 * brings them up.
 */
#include <gtest/gtest.h>

#include "app/App.h"
#include "base/TextStream.h"
#include "data/Database.h"
#include "data/Folders.h"
#include "dialogs/EnterPasswordWindow.h"
#include "dialogs/WizardWindow.h"
#include "exchange/ImportQifWindow.h"
#include "exchange/WebImportDateWindow.h"
#include "lists/AccountWindow.h"
#include "mainwindow/MainWindow.h"
#include "support/Drive.h"
#include "support/Errors.h"
#include "support/FullDisk.h"
#include "ui/DataFileOpeners.h"

namespace {

class Wizard : public testing::Test {
 protected:
  Wizard() { App().MainWindowPointer = Make<MainWindow>(); }
  // The pointer is cleared last, since closing the window still goes through it.
  ~Wizard() override {
    App().ResetApp();
    App().MainWindowPointer->Close();
    App().MainWindowPointer = nullptr;
  }

  static FolderItem File(const QString& name) { return Data::GetDataFolder().Child(name); }
  static void Write(const FolderItem& file, const QByteArray& text) {
    const auto stream = TextOutputStream::Create(file);
    stream->Write(text);
    stream->Close();
  }
  // Enters nothing but a name, so the account gets the type that the window offers first.
  static void AddAccount(WizardWindow& wizard, const QString& name) {
    Drive::WhenModal<AccountWindow>([name](AccountWindow& account) {
      Drive::Type(name);
      Drive::Click(account.RecordButtonsContainer1->RecordButton);
    });
    Drive::Click(wizard.AddAccountButton);
  }
  // Escape asks whether to cancel, and Yes is what closes the wizard. It fits where no other
  // window holds the wizard open.
  static void Cancel(WizardWindow& wizard) {
    Drive::WhenMessage("Yes");
    Drive::Press(Qt::Key_Escape);
    EXPECT_TRUE(wizard.IsClosed());
  }
};

TEST_F(Wizard, LeadsToAFileWithCurrencyAccountAndPassword) {
  const QString password = " it's \"mine\" ";
  Write(File("Our house.qmd"), "my own work");
  Drive::WhenModal<WizardWindow>([&password](WizardWindow& wizard) {
    EXPECT_FALSE(App().MainWindowPointer->Visible());
    EXPECT_EQ(wizard.FilenameField->SelectedText(), "My Finances");
    EXPECT_FALSE(wizard.BackButton->Visible());
    // The suggested name is selected, so typing replaces it. The slash is left out of the file
    // name, which makes this "Our house.qmd", the file written above.
    Drive::Type("Our/ house");
    Drive::WhenMessage("Yes");  // there is one of that name
    Drive::Press(Qt::Key_Return);
    ASSERT_EQ(wizard.MainPanel->Value(), WizardWindow::BaseCurrency);

    EXPECT_EQ(wizard.BaseCurrencyPopup->Text(), "United States Dollar (USD)");
    // The yen has no decimals, which is what BaseDecimalPlaces() is checked for at the end.
    Drive::Choose(wizard.BaseCurrencyPopup, "Japanese Yen (JPY)");
    Drive::Press(Qt::Key_Return);

    Drive::WhenMessage("OK");
    Drive::Click(wizard.NextButton);
    EXPECT_EQ(Drive::LastMessage(), "You must setup at least one account before you can continue.");
    AddAccount(wizard, "Everyday");
    Drive::Click(wizard.NextButton);
    // Takes whatever window comes up and closes it, as a reminder isn't needed to go on.
    Drive::WhenModal([](Window& reminder) { reminder.Close(); });
    Drive::Click(wizard.AddReminderButton);
    // One Return for each page between the two, none of which insists on an entry.
    for (int page = WizardWindow::Reminders; page < WizardWindow::Password; ++page) Drive::Press(Qt::Key_Return);

    Drive::Type("Mine");
    Drive::Press(Qt::Key_Tab);
    Drive::Type("mine");
    Drive::WhenMessage("OK");
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(Drive::LastMessage(), "Both passwords do not match, please try again.");
    // Typing goes on at once, so after the message the focus has to be back in the first field,
    // with both fields empty.
    Drive::Type(password);
    Drive::Press(Qt::Key_Tab);
    Drive::Type(password);
    Drive::Press(Qt::Key_Return);
    EXPECT_EQ(wizard.NextButton->Caption(), "&Finish");

    // Finishing over an existing file tells where the old one was kept, and opening the new file
    // asks for its password. Both answers have to be waiting before Return is pressed.
    Drive::WhenMessage("OK");
    Drive::WhenModal<EnterPasswordWindow>([&password](EnterPasswordWindow&) {
      EXPECT_EQ(App().NextFile(), File("Our house.qmd").AbsolutePath()) << "forgotten when this is cancelled";
      Drive::Type(password);
      Drive::Press(Qt::Key_Return);
    });
    {
      Errors errors;
      // The copy to the final place fails for lack of room. The wizard must stay open and the old
      // file keep its 11 bytes, so that the next Return can try again.
      const FullDisk disk(1000);
      Drive::Press(Qt::Key_Return);
      EXPECT_EQ(errors.Take(), "Error copying new file.");
    }
    EXPECT_FALSE(wizard.IsClosed());
    EXPECT_EQ(File("Our house.qmd").Length(), 11);
    Drive::Press(Qt::Key_Return);
    EXPECT_TRUE(wizard.IsClosed());
    const std::vector<FolderItem> kept = Data::GetBackupFolder().Children();
    // The file that was replaced is now the one entry in the backup folder, with its old length.
    ASSERT_EQ(kept.size(), 1u);
    EXPECT_EQ(kept[0].Length(), 11);
    EXPECT_TRUE(Drive::LastMessage().contains(kept[0].Name()));
  });
  // The handler above does its work inside this call, so what follows sees the finished file
  // opened.
  UI::OpenWizardWindow();

  ASSERT_TRUE(App().MainDatabase);
  EXPECT_TRUE(App().MainWindowPointer->Visible());
  EXPECT_EQ(App().LastFile(), File("Our house.qmd").AbsolutePath());
  EXPECT_EQ(App().BaseDecimalPlaces(), 0);
  const auto count = [](const QString& rows) {
    return App().MainDatabase->SQLSelectSafe("SELECT COUNT(*) FROM " + rows)->FieldAt(0).Integer();
  };
  // Choosing the yen must leave one base currency, not add a second beside the dollar.
  EXPECT_EQ(count("Currencies WHERE BaseCurrency = 1"), 1);
  EXPECT_EQ(count("Currencies WHERE BaseCurrency = 1 AND Code = 'JPY' AND Rate = 1"), 1);
  EXPECT_EQ(count("Accounts WHERE Name = 'Everyday' AND Type = 0"), 1);
  // Nobody typed these accounts in; the new file comes with them.
  EXPECT_GT(count("Accounts WHERE Type = 10"), 10);
}

TEST_F(Wizard, CancelLeavesNoFile) {
  const auto wizard = Make<WizardWindow>();
  wizard->Show();
  Drive::Type("Half made");
  Drive::Click(wizard->NextButton);
  ASSERT_EQ(wizard->MainPanel->Value(), WizardWindow::BaseCurrency);

  // The click falls on the panel's tab row and must not turn the page, which the buttons alone may
  // do.
  Drive::Click(wizard->MainPanel, 20, 10);  // a tab
  EXPECT_EQ(wizard->MainPanel->Value(), WizardWindow::BaseCurrency);
  Drive::Click(wizard->BackButton);
  EXPECT_EQ(wizard->MainPanel->Value(), WizardWindow::Welcome);
  // The file has been made under this name by now, so the name can't be changed any more.
  EXPECT_FALSE(wizard->FilenameField->Enabled());
  Drive::Press(Qt::Key_Return);  // makes no second file and asks nothing
  EXPECT_EQ(wizard->MainPanel->Value(), WizardWindow::BaseCurrency);

  Drive::WhenMessage("No");
  Drive::CloseByUser(*wizard);
  EXPECT_EQ(Drive::LastMessage(), "Are you sure you want to cancel setting up your new file?");
  EXPECT_FALSE(wizard->IsClosed());
  Cancel(*wizard);
  // A cancel both closes the half-made database and removes its file.
  EXPECT_FALSE(App().MainDatabase);
  EXPECT_FALSE(File("Half made.qmd").Exists());
}

TEST_F(Wizard, RefusesBadNamesAndAsksBeforeItOverwrites) {
  const FolderItem old = File("Old.qmd");
  Write(old, "my own work");
  const auto wizard = Make<WizardWindow>();
  wizard->Show();
  Drive::Type("   ");
  Drive::WhenMessage("OK");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(Drive::LastMessage(), "Please enter a name for your new Tallywicke file.");

  Errors errors;
  // A name that points out of the data folder is refused with an error, and the wizard stays on
  // its first page.
  wizard->FilenameField->SetText("../elsewhere");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(errors.Take(), "Error getting folder item.");

  wizard->FilenameField->SetText("Old");
  Drive::WhenDialog([](QDialog&) { Drive::Press(Qt::Key_Return); });  // alone it replaces nothing
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(wizard->MainPanel->Value(), WizardWindow::Welcome);
  EXPECT_EQ(old.Length(), 11);
  Drive::WhenMessage("Yes");
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(wizard->MainPanel->Value(), WizardWindow::BaseCurrency);
  // Yes only gave leave to replace the file. Cancelled before the end, the old one still has its
  // 11 bytes.
  Cancel(*wizard);
  EXPECT_EQ(old.Length(), 11);
}

TEST_F(Wizard, FinishReplacesNothingWhileAnImportIsOpen) {
  const FolderItem old = File("Replaced.qmd");
  Write(old, "my own work");
  const auto wizard = Make<WizardWindow>();
  wizard->Show();
  Drive::Type("Replaced");
  Drive::WhenMessage("Yes");
  Drive::Press(Qt::Key_Return);
  // The first Return accepted the name, this one the currency.
  Drive::Press(Qt::Key_Return);
  AddAccount(*wizard, "Everyday");
  Drive::Click(wizard->ImportQifButton);
  const auto import = App().FrontWindow().As<ImportQifWindow>();
  while (wizard->MainPanel->Value() < WizardWindow::Done) Drive::Click(wizard->NextButton);

  // Finish is refused with a message while the QIF window is open, and that window comes to the
  // front again.
  Drive::WhenMessage("OK");
  Drive::Click(wizard->NextButton);
  EXPECT_FALSE(wizard->IsClosed());
  EXPECT_EQ(App().FrontWindow().Get(), import.Get());
  // Once the import is gone, the wizard can be cancelled in the usual way.
  Drive::Click(import->OKCancelButtonsContainer1->CancelButton);
  Cancel(*wizard);
  EXPECT_EQ(old.Length(), 11);
}

TEST_F(Wizard, AccountsCanComeFromAnotherProgram) {
  const FolderItem file = File("Other.qif");
  // One account with one transaction. The account it creates is what lets Next go on below,
  // without one being entered by hand.
  Write(file, "!Account\nNOld Bank\nTBank\n^\n!Type:Bank\nD1/31/2016\nT5.00\n^\n");
  Drive::WhenModal<WizardWindow>([&file](WizardWindow& wizard) {
    Drive::Type("Moved in");
    Drive::Press(Qt::Key_Return);
    Drive::Press(Qt::Key_Return);
    Drive::Click(wizard.ImportQifButton);
    const auto import = App().FrontWindow().As<ImportQifWindow>();
    EXPECT_TRUE(import->PackageRadio->Value());
    Drive::Type(file.AbsolutePath());
    Drive::WhenModal<WebImportDateWindow>([](WebImportDateWindow& dates) { Drive::Click(dates.OKButton); });
    Drive::Click(import->OKCancelButtonsContainer1->OKButton);

    // Two messages follow each other: the question whether to cancel gets Yes, then the notice
    // that the import is still open gets OK. LastMessage() is the second.
    Drive::WhenMessage("Yes");
    Drive::WhenMessage("OK");
    wizard.Close();
    EXPECT_EQ(Drive::LastMessage(), "Please close the QIF Assistant before canceling setup.");
    EXPECT_FALSE(wizard.IsClosed());
    Drive::Click(import->OKCancelButtonsContainer1->CancelButton);
    Drive::Click(wizard.NextButton);
    EXPECT_EQ(wizard.MainPanel->Value(), WizardWindow::Reminders);
    Cancel(wizard);
  });
  UI::OpenWizardWindow();
}

}  // namespace
