#include "data/HeldFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <string_view>

#include "base/PlainFile.h"
#include "data/Host.h"

namespace Data {

namespace {

bool LiesAt(const FolderItem& file, int handle) {
  struct stat there, here;
  return handle >= 0 && fstat(handle, &here) == 0 &&
         stat(QFile::encodeName(file.AbsolutePath()).constData(), &there) == 0 && there.st_dev == here.st_dev &&
         there.st_ino == here.st_ino;
}

}  // namespace

// Network drives that know no locks let everybody in. On a Windows share nobody could read a locked file.
bool HeldFile::Lock(int handle) {
  return LiesOnWindowsShare(handle) || flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

bool HeldFile::Hold(const FolderItem& file) {
  if (LiesAt(file, mHandle)) {
    Hold(file, std::exchange(mHandle, -1));
    return true;
  }
  for (int tries = 1;; ++tries) {
    int handle = OpenPlain(file, O_RDWR);  // NFS locks nothing else
    if (handle < 0) handle = OpenPlain(file);
    if (handle >= 0 && !Lock(handle)) {
      close(handle);
      Program().Tell("The file '" + file.Name() +
                     "' is already open in another running Tallywicke. Please close it there first.");
      return false;
    }
    if (handle < 0 || LiesAt(file, handle) || tries == 10) {
      Hold(file, handle);
      return true;
    }
    close(handle);  // another program has saved in between: its new file counts
  }
}

void HeldFile::Hold(const FolderItem& file, int handle) {
  LetGo();
  mFile = file;
  mHandle = handle;
  mContents = Read(handle);
  if (LiesOnWindowsShare(handle)) LetGo();  // other programs couldn't replace or delete an open file
}

void HeldFile::Swap(HeldFile& other) {
  std::swap(mFile, other.mFile);
  std::swap(mHandle, other.mHandle);
  std::swap(mContents, other.mContents);
}

void HeldFile::LetGo() {
  if (mHandle >= 0) close(std::exchange(mHandle, -1));
}

// The sum makes sure: the times of a file on a network drive change by themselves.
HeldFile::Contents HeldFile::Read(int handle) {
  Contents contents;
  struct stat state;
  if (handle < 0 || fstat(handle, &state) != 0) return contents;
  contents = {state.st_size, state.st_mtim.tv_sec, state.st_mtim.tv_nsec, 0};
  std::string part(1 << 20, '\0');
  off_t place = 0;
  for (ssize_t read; (read = pread(handle, part.data(), part.size(), place)) > 0; place += read)
    contents.Sum = contents.Sum * 31 + std::hash<std::string_view>()({part.data(), static_cast<size_t>(read)});
  return contents;
}

// Opened anew: what a network drive tells of a name can be half a minute old.
std::optional<bool> HeldFile::IsForeign() const {
  const int handle = OpenPlain(mFile);
  if (handle < 0) return errno == ENOENT ? std::optional(false) : std::nullopt;
  struct stat state;
  const bool isSame = fstat(handle, &state) == 0 && state.st_size == mContents.Length &&
                      state.st_mtim.tv_sec == mContents.Seconds && state.st_mtim.tv_nsec == mContents.Nanoseconds;
  // NFS would read from memory what this program has open to write.
  if (!isSame) posix_fadvise(handle, 0, 0, POSIX_FADV_DONTNEED);
  const Contents now = isSame ? mContents : Read(handle);
  close(handle);
  return now.Length != mContents.Length || now.Sum != mContents.Sum;
}

}  // namespace Data
