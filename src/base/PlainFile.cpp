#include "base/PlainFile.h"

#include <QFile>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

int OpenPlain(const FolderItem& file) {
  const int handle = open(QFile::encodeName(file.AbsolutePath()).constData(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
  struct stat kind;
  if (handle < 0 || (fstat(handle, &kind) == 0 && S_ISREG(kind.st_mode))) return handle;
  close(handle);
  errno = S_ISDIR(kind.st_mode) ? EISDIR : EINVAL;
  return -1;
}
