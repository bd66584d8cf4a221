// The one way in which files of the user are written: under a temporary name in the target's folder, then renamed over
// the target. Until Commit has succeeded the old file is whole; without it the new one vanishes.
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
  int64_t Error() const { return error_; }
  int64_t Write(const QByteArray& bytes);
  int64_t CopyFrom(const FolderItem& source);  // contents, and the permissions where there was no target
  int64_t Commit();

  FolderItem File() const { return FolderItem::FromPath(QFile::decodeName(name_)); }

 private:
  int64_t Fail();

  QByteArray target_, name_;
  int handle_ = -1;
  int64_t error_ = 0;
  std::optional<unsigned> permissions_;
};
