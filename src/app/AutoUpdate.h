// Asks the update server for a newer version, and downloads it if the user wants it. What was downloaded is never
// opened or run.
#pragma once

#include "base/HTTPSocket.h"

class DownloadUpdateWindow;

class AutoUpdate : public HTTPSocket {
 public:
  // When quitting, nothing is said if there is none.
  void CheckVersion(bool quitting);

 private:
  void Update(const FolderItem& file);

  Ref<DownloadUpdateWindow> mUpdateWindow;
  QString UpdateURL;
};
