/*
 * Shows a download's progress as a bar and as text, both renewed by each call of ShowProgress.
 */
#include "dialogs/DownloadUpdateWindow.h"

#include "base/Number.h"

void DownloadUpdateWindow::Layout() {
  SetUpDialog("Downloading Update", 400, 121);
  SetCloseButton(false);
}

void DownloadUpdateWindow::CreateControls() {
  Add<Label>("Please wait while the update is being downloaded...", {20, 10, 360, 20});
  DownloadProgress = Add<ProgressBar>({20, 38, 360, 18});
  ProgressLabel = Add<Label>({20, 62, 360, 18});
  ProgressLabel->SetTextSize(10);
  CancelButton = Add<PushButton>("Cancel", {300, 88, 80, 22});

  // Who waits for the window goes on when it is hidden, and ends the download.
  CancelButton->Action = [this] {
    ButtonResult = Cancelled;
    Hide();
  };
}

void DownloadUpdateWindow::ShowProgress(int64_t received, int64_t total) {
  // Rounded down, so 1999 of 2000 bytes give 99. Without a known total the bar stays at 0 and the
  // text names only what has arrived.
  const int64_t percent = total > 0 ? received * 100 / total : 0;
  if (DownloadProgress->Value() != percent) DownloadProgress->SetValue(percent);

  // Dividing by a hundredth of 1048576 rounds to two decimals: 1572864 bytes give 150, then 1.5.
  const auto megabytes = [](int64_t bytes) { return ToText(std::round(static_cast<double>(bytes) / 10485.76) / 100); };
  const QString text = megabytes(received) + " MB" + (total > 0 ? " of " + megabytes(total) + " MB" : QString());
  if (ProgressLabel->Text() != text) ProgressLabel->SetText(text);
}
