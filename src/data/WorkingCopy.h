// The copy of the user's file on which the program works, alone in a folder that only its owner can read. Both go with
// the object.
#pragma once

#include <QTemporaryDir>

#include "base/FolderItem.h"
#include "base/Object.h"

namespace Data {

class WorkingCopy : public Object {
 public:
  WorkingCopy();
  ~WorkingCopy() override;

  FolderItem File;  // has the name of the original

  // The error code of the file system, 0 when done.
  int64_t CopyFrom(const FolderItem& original);

  // Keeps other running programs from the user's file until the next claim or the end of the object: whoever saved last
  // would wipe out the work of the other. False when another one has it.
  bool Claim(const FolderItem& file);

 private:
  QTemporaryDir folder_;
  int kept_ = -1;
  int claimed_ = -1;
};

}  // namespace Data
