// The copy of the user's file on which the program works, alone in a folder that only its owner can read. Both go with
// the object; after a kill or a power cut the next start finds them.
#pragma once

#include <QTemporaryDir>

#include "base/Object.h"
#include "data/HeldFile.h"

namespace Data {

class WorkingCopy : public Object {
 public:
  explicit WorkingCopy(const QString& name);  // no file is there yet
  ~WorkingCopy() override;

  FolderItem File;
  HeldFile Original;  // the user's file, or the place where it will be

  int64_t CopyFrom(const FolderItem& original);  // the error code of the file system, 0 when done

  // What the copy holds beyond the user's file: nothing, what the program does again by itself, or work of the user.
  enum News { Nothing, Trifles, Work };
  News Holds() const;
  void Mark(News news);  // until the next change, which makes it Work

  // At the start of the program: clears away the copies of runs that were killed. What one of them holds beyond the
  // user's file goes to the backups; a message for each tells the user.
  static QStringList ClearLeftOvers();

 private:
  bool Settle(const FolderItem& place, const QString& name);  // false where it can't work
  int64_t Fill(const FolderItem& original);

  std::unique_ptr<QTemporaryDir> mFolder;
  int mKept = -1;
};

// While it lives, the program changes the file by itself, and would do so again the next time: no work of the user.
class OwnDoing {
 public:
  explicit OwnDoing(const Ref<WorkingCopy>& copy);  // none for a file that was opened where it lies
  ~OwnDoing();
  OwnDoing(const OwnDoing&) = delete;
  OwnDoing& operator=(const OwnDoing&) = delete;

 private:
  Ref<WorkingCopy> mCopy;
};

}  // namespace Data
