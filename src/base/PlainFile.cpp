#include "base/PlainFile.h"

#include <QFile>

#include <sys/stat.h>
#include <sys/vfs.h>
#include <unistd.h>

namespace {

int Open(const char* path, int access) {
  const int handle = open(path, access | O_CLOEXEC | O_NONBLOCK);
  struct stat kind;
  if (handle < 0) return handle;
  const bool isThere = fstat(handle, &kind) == 0;
  if (isThere && S_ISREG(kind.st_mode)) return handle;
  const int error = !isThere ? errno : S_ISDIR(kind.st_mode) ? EISDIR : EINVAL;
  close(handle);
  errno = error;
  return -1;
}

}  // namespace

int OpenPlain(const FolderItem& file, int access) {
  const QByteArray path = QFile::encodeName(file.AbsolutePath());
  const int handle = Open(path.constData(), access);
  if (handle >= 0 || errno != ESTALE) return handle;
  // On NFS another computer has replaced the file. Asked by name the drive finds the new one.
  struct stat state;
  stat(path.constData(), &state);
  return Open(path.constData(), access);
}

bool LiesOnWindowsShare(int handle) {
  struct statfs system;
  if (handle < 0 || fstatfs(handle, &system) != 0) return false;
  const auto type = static_cast<uint32_t>(system.f_type);
  return type == 0x517B || type == 0xFF534D42 || type == 0xFE534D42;  // SMB in its versions
}
