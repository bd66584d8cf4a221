#include "base/Replacement.h"

#include <QFileInfo>

#include <fcntl.h>
#include <sys/sendfile.h>
#include <sys/stat.h>
#include <unistd.h>

Replacement::Replacement(const FolderItem& target) {
  const QFileInfo place(target.AbsolutePath());
  target_ = QFile::encodeName(place.exists() ? place.canonicalFilePath() : place.absoluteFilePath());
  struct stat old;
  if (stat(target_.constData(), &old) == 0) {
    if (S_ISDIR(old.st_mode)) {
      error_ = EISDIR;
      return;
    }
    permissions_ = old.st_mode & 0777;
  }
  name_ = target_ + ".XXXXXX";
  handle_ = mkostemp(name_.data(), O_CLOEXEC);
  if (handle_ < 0) {
    Fail();
    name_.clear();
    return;
  }
  // Only root can give a file away; for everybody else the owner is right already.
  if (permissions_ && fchown(handle_, old.st_uid, old.st_gid) != 0) errno = 0;
}

Replacement::~Replacement() {
  if (handle_ >= 0) close(handle_);
  if (!name_.isEmpty()) unlink(name_.constData());
}

int64_t Replacement::Fail() {
  return error_ = errno ? errno : EIO;
}

int64_t Replacement::Write(const QByteArray& bytes) {
  for (qsizetype done = 0; error_ == 0 && done < bytes.size();) {
    const ssize_t written = write(handle_, bytes.constData() + done, static_cast<size_t>(bytes.size() - done));
    if (written >= 0)
      done += written;
    else if (errno != EINTR)
      Fail();
  }
  return error_;
}

int64_t Replacement::CopyFrom(const FolderItem& source) {
  if (error_ != 0) return error_;
  const int from = open(QFile::encodeName(source.AbsolutePath()).constData(), O_RDONLY | O_CLOEXEC);
  if (from < 0) return Fail();
  struct stat kind;
  if (fstat(from, &kind) != 0) Fail();
  if (S_ISDIR(kind.st_mode)) error_ = EISDIR;
  if (!permissions_) permissions_ = kind.st_mode & 0777;
  ssize_t copied = error_ == 0 ? 1 : 0;
  while (copied > 0) {
    copied = sendfile(handle_, from, nullptr, 1 << 30);
    if (copied < 0 && errno == EINTR) copied = 1;
  }
  if (copied < 0) Fail();
  close(from);
  return error_;
}

int64_t Replacement::Commit() {
  if (error_ != 0) return error_;
  if (!permissions_) {
    const mode_t mask = umask(0);
    umask(mask);
    permissions_ = 0666 & ~mask;
  }
  if (fchmod(handle_, *permissions_) != 0 || fsync(handle_) != 0) return Fail();
  // What a crash left of an older database would be played back into the new one.
  for (const char* rest : {"-journal", "-wal", "-shm"}) unlink((target_ + rest).constData());
  if (rename(name_.constData(), target_.constData()) != 0) return Fail();
  name_.clear();
  const int folder =
      open(QFile::encodeName(QFileInfo(QFile::decodeName(target_)).path()).constData(), O_RDONLY | O_CLOEXEC);
  if (folder >= 0) {
    fsync(folder);
    close(folder);
  }
  return 0;
}
