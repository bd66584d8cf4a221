#include "base/Replacement.h"

#include <QFileInfo>
#include <QRandomGenerator>

#include <fcntl.h>
#include <sys/sendfile.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

QByteArray FolderOf(const QByteArray& path) {
  return QFile::encodeName(QFileInfo(QFile::decodeName(path)).path());
}

}  // namespace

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
  // Without a name until it is whole, where the file system can do that: a kill then leaves nothing behind.
  handle_ = open(FolderOf(target_).constData(), O_TMPFILE | O_RDWR | O_CLOEXEC, 0600);
  if (handle_ < 0) OpenNamed();
  // Only root can give a file away. Everybody keeps the group if he can, else the others of a shared folder are locked
  // out.
  if (handle_ >= 0 && permissions_ && fchown(handle_, old.st_uid, old.st_gid) != 0 &&
      fchown(handle_, static_cast<uid_t>(-1), old.st_gid) != 0)
    errno = 0;
}

Replacement::~Replacement() {
  if (handle_ >= 0) close(handle_);
  if (!name_.isEmpty()) unlink(name_.constData());
}

int64_t Replacement::Fail() {
  return error_ = errno ? errno : EIO;
}

void Replacement::OpenNamed() {
  name_ = target_ + ".XXXXXX";
  handle_ = mkostemp(name_.data(), O_CLOEXEC);
  if (handle_ >= 0) return;
  Fail();
  name_.clear();
}

bool Replacement::GiveName() {
  if (!name_.isEmpty()) return true;
  const QByteArray file = "/proc/self/fd/" + QByteArray::number(handle_);
  for (int tries = 0; tries < 100; ++tries) {
    const QByteArray name = target_ + '.' + QByteArray::number(QRandomGenerator::global()->generate(), 36);
    if (linkat(AT_FDCWD, file.constData(), AT_FDCWD, name.constData(), AT_SYMLINK_FOLLOW) == 0) {
      name_ = name;
      return true;
    }
    if (errno != EEXIST) break;
  }
  // Some file systems make a file without a name and then refuse it one.
  const int unnamed = handle_;
  OpenNamed();
  if (handle_ >= 0 && lseek(unnamed, 0, SEEK_SET) == 0) Receive(unnamed);
  close(unnamed);
  return error_ == 0;
}

FolderItem Replacement::File() {
  return error_ == 0 && GiveName() ? FolderItem::FromPath(QFile::decodeName(name_)) : FolderItem();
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

void Replacement::TakePermissions(const FolderItem& file) {
  struct stat kind;
  if (!permissions_ && stat(QFile::encodeName(file.AbsolutePath()).constData(), &kind) == 0)
    permissions_ = kind.st_mode & 0777;
}

int64_t Replacement::CopyFrom(const FolderItem& source) {
  if (error_ != 0) return error_;
  // Without waiting: a pipe would keep the program until somebody writes into it.
  const int from = open(QFile::encodeName(source.AbsolutePath()).constData(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
  if (from < 0) return Fail();
  struct stat kind;
  if (fstat(from, &kind) != 0) {
    Fail();
  } else if (!S_ISREG(kind.st_mode)) {
    error_ = S_ISDIR(kind.st_mode) ? EISDIR : EINVAL;
  } else {
    TakePermissions(source);
    Receive(from);
  }
  close(from);
  return error_;
}

void Replacement::Receive(int from) {
  ssize_t copied = 1;
  while (copied > 0) {
    copied = sendfile(handle_, from, nullptr, 1 << 30);
    if (copied < 0 && errno == EINTR) copied = 1;
  }
  if (copied < 0) Fail();
}

int64_t Replacement::Commit() {
  if (error_ != 0) return error_;
  if (!permissions_) {
    const mode_t mask = umask(0);
    umask(mask);
    permissions_ = 0666 & ~mask;
  }
  // Some network and foreign file systems know no permissions, or can't be waited for. The file is written all the
  // same.
  if (fchmod(handle_, *permissions_) != 0) errno = 0;
  if (fsync(handle_) != 0 && errno != EINVAL && errno != ENOSYS && errno != EOPNOTSUPP) return Fail();
  if (!GiveName()) return error_;
  // What a crash left of an older database would be played back into the new one.
  for (const char* rest : {"-journal", "-wal", "-shm"}) unlink((target_ + rest).constData());
  if (rename(name_.constData(), target_.constData()) != 0) return Fail();
  name_.clear();
  const int folder = open(FolderOf(target_).constData(), O_RDONLY | O_CLOEXEC);
  if (folder >= 0) {
    fsync(folder);
    close(folder);
  }
  return 0;
}
