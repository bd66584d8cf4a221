/*
 * Makes a local folder behave like a Windows share by replacing rename, fstatfs and flock for the
 * whole process. While a WindowsShare lives, share holds its folder's path, which rename and
 * fstatfs check; flock's rule holds for regular files everywhere.
 */
#include "support/NetworkDrive.h"

#include <QDir>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/vfs.h>
#include <unistd.h>

namespace {

QByteArray share;

bool IsShared(const QByteArray& path) {
  return !share.isEmpty() && path.startsWith(share);
}

QByteArray PathOf(int handle) {
  return QFile::symLinkTarget("/proc/self/fd/" + QString::number(handle)).toUtf8();
}

bool IsOpen(const QByteArray& path) {
  for (const QString& handle : QDir("/proc/self/fd").entryList(QDir::Files | QDir::System))
    if (PathOf(handle.toInt()) == path) return true;
  return false;
}

}  // namespace

WindowsShare::WindowsShare(const FolderItem& folder) {
  // The slash keeps /tmp/ab from counting as part of /tmp/a.
  share = folder.AbsolutePath().toUtf8() + '/';
}

WindowsShare::~WindowsShare() {
  share.clear();
}

// These take the place of the system's own in the whole test program.
extern "C" {

int rename(const char* from, const char* to) noexcept {
  // If this process has the target open, the rename fails and the target is gone as well.
  if (IsShared(to) && IsOpen(to)) {
    unlink(to);
    errno = EACCES;
    return -1;
  }
  // Calling rename here would call this function again.
  return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

int fstatfs(int handle, struct statfs* state) noexcept {
  const auto result = static_cast<int>(syscall(SYS_fstatfs, handle, state));
  if (result == 0 && IsShared(PathOf(handle))) state->f_type = 0xFF534D42;
  return result;
}

int flock(int handle, int operation) noexcept {
  struct stat state;
  const bool isFile = fstat(handle, &state) == 0 && S_ISREG(state.st_mode);
  // An exclusive lock needs a handle that can write.
  if (isFile && (operation & LOCK_EX) && (fcntl(handle, F_GETFL) & O_ACCMODE) == O_RDONLY) {
    errno = EBADF;
    return -1;
  }
  return static_cast<int>(syscall(SYS_flock, handle, operation));
}
}
