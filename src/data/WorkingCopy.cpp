#include "data/WorkingCopy.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Data {

WorkingCopy::WorkingCopy() : folder_(QDir::tempPath() + "/tallywicke-XXXXXX") {
  // The system deletes what lies unused in the temporary folder for days, but passes over a locked folder.
  kept_ = open(QFile::encodeName(folder_.path()).constData(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (kept_ >= 0) flock(kept_, LOCK_SH);
}

WorkingCopy::~WorkingCopy() {
  if (kept_ >= 0) close(kept_);
  if (claimed_ >= 0) close(claimed_);
}

int64_t WorkingCopy::CopyFrom(const FolderItem& original) {
  File = FolderItem::FromPath(folder_.path()).Child(original.Name());
  if (!File) return ENOENT;
  if (!original.CopyTo(File)) return original.LastErrorCode();
  if (File.Locked()) File.Unlock();
  // What a crash left beside the file belongs to it: without them it would be half written.
  for (const QString rest : {"-journal", "-wal"}) {
    const FolderItem part = FolderItem::FromPath(original.AbsolutePath() + rest);
    if (part.Exists() && !part.CopyTo(FolderItem::FromPath(File.AbsolutePath() + rest))) return part.LastErrorCode();
  }
  return 0;
}

bool WorkingCopy::Claim(const FolderItem& file) {
  const int handle = open(QFile::encodeName(file.AbsolutePath()).constData(), O_RDONLY | O_CLOEXEC);
  if (handle < 0) return true;  // a new file, or one whose failure shows when it is read
  struct stat now, before;
  const bool same = claimed_ >= 0 && fstat(handle, &now) == 0 && fstat(claimed_, &before) == 0 &&
                    now.st_dev == before.st_dev && now.st_ino == before.st_ino;
  if (same || (flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)) {
    close(handle);
    return same;
  }
  if (claimed_ >= 0) close(claimed_);
  claimed_ = handle;
  return true;
}

}  // namespace Data
