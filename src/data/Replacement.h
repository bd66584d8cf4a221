// The only way in which files of the user are replaced: the new one is written beside the old one and takes its place
// when it is complete. Whatever fails before leaves the old file as it was.
//
//   Data::Replacement replacement(target);
//   int64_t error = replacement.CopyFrom(source);      // or write replacement.File yourself
//   if (!error) error = replacement.PutInPlace();
#pragma once

#include "framework/FolderItem.h"

namespace Data {

class Replacement {
 public:
  explicit Replacement(const FolderItem& target);
  ~Replacement();  // removes what was not put in place
  Replacement(const Replacement&) = delete;
  Replacement& operator=(const Replacement&) = delete;

  const FolderItem File;  // in the target's folder, under a name that nobody else has

  // Both give the error code of the file system, 0 when done. The target keeps its permissions; what a crash left
  // beside it ("-journal" and kin) goes, since it belongs to the old file.
  int64_t CopyFrom(const FolderItem& source);
  int64_t PutInPlace();

 private:
  QString target_;
};

// Both steps at once.
int64_t ReplaceFile(const FolderItem& source, const FolderItem& target);

}  // namespace Data
