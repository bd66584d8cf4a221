/*
 * Offers four ways to get a data file and quits the program if the window is closed without taking
 * one. The flag mCanceled tells the two apart: it starts as true, and CloseAndGoOn clears it
 * before closing. Three buttons close the window first and then open the next one. The demo button
 * stays until its file is open, so that after a failure the user can choose again.
 */
#include "dialogs/WelcomeWindow.h"

#include "app/Addresses.h"
#include "app/App.h"
#include "data/DataFile.h"
#include "data/DemoFile.h"
#include "data/Folders.h"
#include "framework/Dialogs.h"
#include "framework/Label.h"
#include "mainwindow/MainWindow.h"
#include "ui/DataFileOpeners.h"

void WelcomeWindow::Layout() {
  SetTitle("Welcome to Tallywicke");
  SetSize(564, 299);
  SetResizeable(false);
  SetPlacement(CentredOnScreen);
}

void WelcomeWindow::CreateControls() {
  auto* title = Add<Label>("Tallywicke 2016", {20, 14, 524, 50});
  title->SetTextSize(30);
  title->SetTextAlign(Label::AlignCentre);
  auto* invitation = Add<Label>(
      "Welcome to Tallywicke. Please choose an option below\n(new users should choose the first or second option):",
      {20, 72, 524, 44});
  invitation->SetMultiline(true);
  invitation->SetTextAlign(Label::AlignCentre);

  const auto addButton = [this](const char* caption, const char* help, int64_t top) {
    auto* button = Add<PushButton>(caption, {107, top, 350, 22});
    button->SetHelpTag(help);
    // The buttons are left out of the tab order.
    button->SetTabStop(false);
    return button;
  };
  SetupButton = addButton("Setup Tallywicke for the first time",
                          "Click here to setup a new data file with your own accounts.", 132);
  DemoButton = addButton("Open a demo file so you can get a feel",
                         "Click here to open a demo file so you can see how everything works.", 170);
  OpenButton = addButton("Open an existing Tallywicke data file", "Click here to open an existing data file.", 208);
  RestoreButton = addButton("Restore a Tallywicke backup file", "Click here to restore a previous backup file.", 246);

  SetupButton->Action = [this] {
    CloseAndGoOn();
    UI::OpenWizardWindow();
  };
  DemoButton->Action = [this] { DemoButton_Action(); };
  OpenButton->Action = [this] {
    CloseAndGoOn();
    UI::OpenOpenFileWindow(true, true);
  };
  RestoreButton->Action = [this] {
    CloseAndGoOn();
    UI::OpenRestoreFileWindow({}, true);
  };
}

void WelcomeWindow::Event_Open() {
  // Each button grows from 22 to 27. They stand 38 apart, so 11 remain between them.
  for (PushButton* button : {SetupButton, DemoButton, OpenButton, RestoreButton})
    button->SetHeight(button->Height() + 5);
}

// Quitting closes this window like any other, which it can't while the window is already on its way out.
bool WelcomeWindow::Event_CancelClose(bool quitting) {
  // False lets the window close: either the whole program is quitting, or a choice was made.
  if (quitting || !mCanceled) return false;
  // The close is refused now and Quit runs later. It then comes back here with quitting set, and
  // the window goes.
  App().Later([] { App().Quit(); });
  return true;
}

void WelcomeWindow::CloseAndGoOn() {
  // Must come before Close, or Event_CancelClose would take the choice for a wish to quit.
  mCanceled = false;
  Close();
}

void WelcomeWindow::DemoButton_Action() {
  const FolderItem demo = Data::GetDataFolder().Child(Data::DemoFileName);
  // The one that is there can hold the user's own work.
  if (!demo.Exists()) Data::GetResourcesFolder().Child(Data::DemoFileName).CopyTo(demo);
  // Asked a second time because the copy may have failed.
  if (!demo.Exists()) {
    MessageBox("Error locating demo database. Please contact us at " + Addresses::Support + " for assistance.");
    return;
  }
  App().MainDatabase = Data::OpenDatabaseFile(demo.AbsolutePath());
  if (!App().MainDatabase) return;
  try {
    // Done at every opening of the demo, also for a file that was there already.
    Data::MoveDemoDates(*App().MainDatabase, Date());
  } catch (const Data::DatabaseException&) {
    // Puts things back as they were before the click: no database is open, and mCanceled is still
    // true.
    App().MainDatabase->Close();
    App().MainDatabase = nullptr;
    return;
  }
  App().MainWindowPointer->InitiateLoadedFile();
  CloseAndGoOn();
}
