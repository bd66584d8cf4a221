// The one way in which files of the user are written: into a new file in the target's folder, which then takes the
// target's place. Until Commit has succeeded the old file is whole; without it the new one vanishes.
#pragma once

#include "base/FolderItem.h"

class Replacement {
 public:
  // The new file, empty and readable by its owner only. A target that is a link stays one: its file is replaced.
  explicit Replacement(const FolderItem& target);
  ~Replacement();
  Replacement(const Replacement&) = delete;
  Replacement& operator=(const Replacement&) = delete;

  // All answer the error code of the file, 0 when done.
  int64_t Error() const { return mError; }
  int64_t Write(const QByteArray& bytes);
  int64_t CopyFrom(const FolderItem& source);  // contents, and the permissions where there was no target
  int64_t Commit();

  FolderItem File();                             // the new file by a name of its own, for who can't write it here
  void TakePermissions(const FolderItem& file);  // where there was no target
  // The open new file, also after Commit: a lock on it lasts until it is closed, which Release leaves to the caller.
  int Handle() const { return mHandle; }
  int Release() { return std::exchange(mHandle, -1); }

 private:
  int64_t Fail();
  void OpenNamed();
  bool GiveName();
  void Receive(int from);
  bool TakePlace();

  QByteArray mTarget, mName;
  int mHandle = -1;
  int64_t mError = 0;
  std::optional<unsigned> mPermissions;
};
