// The hold that this program has on a file of the user. While it lasts, no other running Tallywicke opens the file or
// writes over it: whoever saved last would wipe out the work of the other. What other programs do to the file can't be
// prevented, but it is noticed.
#pragma once

#include "base/FolderItem.h"

namespace Data {

class HeldFile {
 public:
  HeldFile() = default;
  ~HeldFile() { LetGo(); }
  HeldFile(const HeldFile&) = delete;
  HeldFile& operator=(const HeldFile&) = delete;

  // In place of the file held before. False when another running program has it; the user has been told. A place where
  // no file is yet can be held too.
  bool Hold(const FolderItem& file);
  // The file that takes the place now, open and locked since before it did.
  void Hold(const FolderItem& file, int handle);
  const FolderItem& File() const { return mFile; }

  // Whether another file lies there than the one that was there when it was taken hold of. None, with errno, when it
  // can't be read: a network drive may be away for a moment.
  std::optional<bool> IsForeign() const;
  void StaysForeign() { mContents = {}; }  // though it is held now

  void Swap(HeldFile& other);

  static bool Lock(int handle);  // false when another program has it

 private:
  void LetGo();

  struct Contents {
    int64_t Length = -1, Seconds = 0, Nanoseconds = 0;
    size_t Sum = 0;
  };
  static Contents Read(int handle);

  FolderItem mFile;
  int mHandle = -1;
  Contents mContents;
};

}  // namespace Data
