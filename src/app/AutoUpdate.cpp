/*
 * Fetches a small text of tagged values from the update server, compares the version in it with
 * the running one, and on the user's wish loads the archive into a file he chooses. CheckVersion
 * leads to Update, whose callbacks drive the progress window.
 */
#include "app/AutoUpdate.h"

#include "app/Addresses.h"
#include "app/App.h"
#include "dialogs/DownloadUpdateWindow.h"
#include "dialogs/SoftwareUpdateWindow.h"
#include "framework/Dialogs.h"
#include "ui/OpenWindow.h"

namespace {

// The text between <key> and </key>.
QString ValueOf(const QString& versions, const QString& key) {
  // In "<a>1</a>" the first section leaves "1</a>" and the second "1". A missing key gives an
  // empty text.
  return versions.section('<' + key + '>', 1, 1).section("</" + key + '>', 0, 0).trimmed();
}

}  // namespace

void AutoUpdate::CheckVersion(bool quitting) {
  QString versions;
  {
    const WaitCursor wait;
    versions = QString::fromUtf8(Get(Addresses::UpdateServer() + "autoupdate/com.tallywicke.2016.txt", 5));
  }

  // Arrays compare from the left, so 16.1.0 is newer than 16.0.45. An empty answer gives 0.0.0,
  // which counts as no update.
  const std::array<int, 3> offered{ValueOf(versions, "major-linux").toInt(), ValueOf(versions, "minor-linux").toInt(),
                                   ValueOf(versions, "bug-linux").toInt()};
  if (offered <= App().VersionNumbers()) {
    if (!quitting) MessageBox("There were no updates found for your software, please check again later.");
    return;
  }
  QUrl archive(ValueOf(versions, "download-linux"));
  if (Addresses::UpdateServer().startsWith("https:")) archive.setScheme("https");
  UpdateURL = archive.toString();
  if (UI::OpenWindow(Make<SoftwareUpdateWindow>()) != ButtonResultWindow::Saved) return;

  SaveAsDialog dialog;
  dialog.Title = "Save Update";
  dialog.PromptText = "Specify the location to save the update file to";
  dialog.SuggestedFileName = "tallywicke_update.zip";
  dialog.InitialDirectory = FolderItem::HomeFolder();
  if (FolderItem file = dialog.ShowModal()) {
    if (file.Exists()) file.Delete();
    Update(file);
  }
}

void AutoUpdate::Update(const FolderItem& file) {
  mUpdateWindow = Make<DownloadUpdateWindow>();
  // The callbacks hold this, so the object has to outlive the transfer.
  ReceiveProgress = [this](int64_t received, int64_t total) { mUpdateWindow->ShowProgress(received, total); };
  DownloadComplete = [this] { mUpdateWindow->Close(); };
  Error = [this](int64_t code) {
    App().ShowError("Error downloading update.", code, "cAutoUpdate.Error");
    mUpdateWindow->Close();
  };
  Get(UpdateURL, file);
  if (UI::OpenWindow(mUpdateWindow) == ButtonResultWindow::Cancelled) {
    Close();
    mUpdateWindow->Close();
  }
}
