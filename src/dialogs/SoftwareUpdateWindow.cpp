/*
 * Loads a page about the new version and hides both buttons until the page has arrived, has failed
 * or five seconds have passed. All three ways end in ShowButtons, which also takes back the wait
 * cursor set on opening. The caller learns the choice from ButtonResult, which becomes Saved only
 * for the download; the download itself isn't started here.
 */
#include "dialogs/SoftwareUpdateWindow.h"

#include "app/Addresses.h"
#include "app/App.h"

void SoftwareUpdateWindow::Layout() {
  SetUpDialog("Tallywicke Software Update Available", 500, 400);
  SetCloseButton(false);
}

void SoftwareUpdateWindow::CreateControls() {
  HTMLViewer1 = Add<HTMLViewer>({0, 0, 500, 352});
  DownloadButton = Add<PushButton>("Download now", {230, 364, 120, 22});
  RemindLaterButton = Add<PushButton>("Remind Later", {360, 364, 120, 22});
  DownloadButton->SetDefault(true);
  DownloadButton->SetVisible(false);
  RemindLaterButton->SetVisible(false);

  HTMLViewer1->DocumentComplete = [this] { ShowButtons(); };
  HTMLViewer1->DocumentFailed = [this] { ShowButtons(); };
  mPatience.Action = [this] { ShowButtons(); };
  DownloadButton->Action = [this] {
    ButtonResult = Saved;
    Close();
  };
  RemindLaterButton->Action = [this] { Close(); };
}

void SoftwareUpdateWindow::Event_Open() {
  App().ShowWaitCursor(true);
  HTMLViewer1->Load(Addresses::UpdateServer() + "autoupdate/com.tallywicke.2016.php?os=linux");
  mPatience.Start(5000);  // the buttons are the only way out, also when the page never comes
}

void SoftwareUpdateWindow::ShowButtons() {
  // Stops the timer when the page was faster. A page that arrives after the five seconds brings
  // control here again, and the buttons simply stay visible.
  mPatience.SetMode(Timer::Off);
  DownloadButton->SetVisible(true);
  RemindLaterButton->SetVisible(true);
  App().ShowWaitCursor(false);
}
