#include "base/Replacement.h"

#include <QFileInfo>
#include <QRandomGenerator>

#include <fcntl.h>
#include <sys/sendfile.h>
#include <sys/stat.h>
#include <unistd.h>

#include "base/PlainFile.h"

namespace {

QByteArray FolderOf(const QByteArray& path) {
  return QFile::encodeName(QFileInfo(QFile::decodeName(path)).path());
}

}  // namespace

Replacement::Replacement(const FolderItem& target) {
  const QFileInfo place(target.AbsolutePath());
  mTarget = QFile::encodeName(place.exists() ? place.canonicalFilePath() : place.absoluteFilePath());
  struct stat old;
  if (stat(mTarget.constData(), &old) == 0) {
    if (S_ISDIR(old.st_mode)) {
      mError = EISDIR;
      return;
    }
    mPermissions = old.st_mode & 0777;
  }
  // Without a name until it is whole, where the file system can do that: a kill then leaves nothing behind.
  mHandle = open(FolderOf(mTarget).constData(), O_TMPFILE | O_RDWR | O_CLOEXEC, 0600);
  if (mHandle < 0) OpenNamed();
  // Only root can give a file away. Everybody keeps the group if he can, else the others of a shared folder are locked
  // out.
  if (mHandle >= 0 && mPermissions && fchown(mHandle, old.st_uid, old.st_gid) != 0 &&
      fchown(mHandle, static_cast<uid_t>(-1), old.st_gid) != 0)
    errno = 0;
}

Replacement::~Replacement() {
  if (mHandle >= 0) close(mHandle);
  if (!mName.isEmpty()) unlink(mName.constData());
}

int64_t Replacement::Fail() {
  return mError = errno ? errno : EIO;
}

void Replacement::OpenNamed() {
  mName = mTarget + ".XXXXXX";
  mHandle = mkostemp(mName.data(), O_CLOEXEC);
  if (mHandle >= 0) return;
  Fail();
  mName.clear();
}

bool Replacement::GiveName() {
  if (!mName.isEmpty()) return true;
  const QByteArray file = "/proc/self/fd/" + QByteArray::number(mHandle);
  for (int tries = 0; tries < 100; ++tries) {
    const QByteArray name = mTarget + '.' + QByteArray::number(QRandomGenerator::global()->generate(), 36);
    if (linkat(AT_FDCWD, file.constData(), AT_FDCWD, name.constData(), AT_SYMLINK_FOLLOW) == 0) {
      mName = name;
      return true;
    }
    if (errno != EEXIST) break;
  }
  // Some file systems make a file without a name and then refuse it one.
  const int unnamed = mHandle;
  OpenNamed();
  if (mHandle >= 0 && lseek(unnamed, 0, SEEK_SET) == 0) Receive(unnamed);
  close(unnamed);
  return mError == 0;
}

FolderItem Replacement::File() {
  return mError == 0 && GiveName() ? FolderItem::FromPath(QFile::decodeName(mName)) : FolderItem();
}

int64_t Replacement::Write(const QByteArray& bytes) {
  for (qsizetype done = 0; mError == 0 && done < bytes.size();) {
    const ssize_t written = write(mHandle, bytes.constData() + done, static_cast<size_t>(bytes.size() - done));
    if (written >= 0)
      done += written;
    else if (errno != EINTR)
      Fail();
  }
  return mError;
}

void Replacement::TakePermissions(const FolderItem& file) {
  struct stat kind;
  if (!mPermissions && stat(QFile::encodeName(file.AbsolutePath()).constData(), &kind) == 0)
    mPermissions = kind.st_mode & 0777;
}

int64_t Replacement::CopyFrom(const FolderItem& source) {
  if (mError != 0) return mError;
  const int from = OpenPlain(source);
  if (from < 0) return Fail();
  TakePermissions(source);
  Receive(from);
  close(from);
  return mError;
}

void Replacement::Receive(int from) {
  ssize_t copied = 1;
  while (copied > 0) {
    copied = sendfile(mHandle, from, nullptr, 1 << 30);
    if (copied < 0 && errno == EINTR) copied = 1;
  }
  if (copied < 0) Fail();
}

// A Windows share would delete an old file that somebody reads, and refuse to replace it. To rename it is allowed.
bool Replacement::TakePlace() {
  const bool isAside = LiesOnWindowsShare(mHandle);
  const QByteArray old = mName + ".old";
  if (isAside && rename(mTarget.constData(), old.constData()) != 0 && errno != ENOENT) return false;
  if (rename(mName.constData(), mTarget.constData()) == 0) {
    if (isAside) unlink(old.constData());
    return true;
  }
  const int error = errno;
  if (isAside) rename(old.constData(), mTarget.constData());
  errno = error;
  return false;
}

int64_t Replacement::Commit() {
  if (mError != 0) return mError;
  if (!mPermissions) {
    const mode_t mask = umask(0);
    umask(mask);
    mPermissions = 0666 & ~mask;
  }
  // Some network and foreign file systems know no permissions, or can't be waited for. The file is written all the
  // same.
  if (fchmod(mHandle, *mPermissions) != 0) errno = 0;
  if (fsync(mHandle) != 0 && errno != EINVAL && errno != ENOSYS && errno != EOPNOTSUPP) return Fail();
  if (!GiveName()) return mError;
  // What a crash left of an older database would be played back into the new one.
  for (const char* rest : {"-journal", "-wal", "-shm"}) unlink((mTarget + rest).constData());
  if (!TakePlace()) return Fail();
  mName.clear();
  fsync(mHandle);  // FAT writes where a renamed file lies only with the file itself
  const int folder = open(FolderOf(mTarget).constData(), O_RDONLY | O_CLOEXEC);
  if (folder >= 0) {
    fsync(folder);
    close(folder);
  }
  return 0;
}
