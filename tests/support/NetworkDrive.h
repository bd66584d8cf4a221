// While it lives, a folder lies on a Windows share: to replace a file that anybody has open is refused there, and
// deletes the file. And as on NFS, all tests can lock only what is open to write.
#pragma once

#include "base/FolderItem.h"

class WindowsShare {
 public:
  explicit WindowsShare(const FolderItem& folder);
  ~WindowsShare();
  WindowsShare(const WindowsShare&) = delete;
  WindowsShare& operator=(const WindowsShare&) = delete;
};
