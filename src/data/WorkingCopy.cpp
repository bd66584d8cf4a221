#include "data/WorkingCopy.h"

#include <QtEndian>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "data/Backup.h"

namespace Data {

namespace {

const QString Prefix = "tallywicke-";

int OpenFolder(const QString& path) {
  return open(QFile::encodeName(path).constData(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
}

// The mark is the copy's time, a full second of 1970: whatever writes into the file takes it away, and it outlives a
// kill.
WorkingCopy::News HoldsNews(const FolderItem& file) {
  struct stat state;
  const bool isMarked = stat(QFile::encodeName(file.AbsolutePath()).constData(), &state) == 0 &&
                        state.st_mtim.tv_nsec == 0 && state.st_mtim.tv_sec < WorkingCopy::Work;
  return isMarked ? static_cast<WorkingCopy::News>(state.st_mtim.tv_sec) : WorkingCopy::Work;
}

// The journal of a change to several files ends with the name of a file that they share, and a number that marks it.
// SQLite deletes that file in the end, whatever it is. The copy has none to share, and who wrote the journal isn't
// known.
bool LeaveShared(const FolderItem& journal) {
  constexpr QByteArrayView Mark("\xD9\xD5\x05\xF9\x20\xA1\x63\xD7");
  QFile file(journal.AbsolutePath());
  if (!file.open(QIODevice::ReadWrite)) return false;
  file.seek(std::max<qint64>(file.size() - 1024, 0));
  const QByteArray end = file.readAll();
  if (end.size() < 16 || !end.endsWith(Mark)) return true;
  const auto length = qFromBigEndian<quint32>(end.constData() + end.size() - 16);
  const QByteArray name = end.chopped(16).right(length);
  // Without it the change was finished, and SQLite passes over the journal.
  if (access(name.constData(), F_OK) != 0) return true;
  return file.seek(file.size() - Mark.size()) && file.write(QByteArray(Mark.size(), '\0')) == Mark.size();
}

}  // namespace

WorkingCopy::WorkingCopy(const QString& name) {
  // The lock tells others that the folder is in use: the next start of the program, and the system, which deletes what
  // lies unused in the temporary folder for days. One of them may come before it.
  struct stat state;
  do {
    if (mKept >= 0) close(mKept);
    mFolder = std::make_unique<QTemporaryDir>(QDir::tempPath() + '/' + Prefix + "XXXXXX");
    mKept = OpenFolder(mFolder->path());
    if (mKept >= 0) flock(mKept, LOCK_SH);
  } while (mKept >= 0 && fstat(mKept, &state) == 0 && state.st_nlink == 0);
  File = FolderItem::FromPath(mFolder->path()).Child(name);
}

WorkingCopy::~WorkingCopy() {
  mFolder = nullptr;
  if (mKept >= 0) close(mKept);
}

int64_t WorkingCopy::CopyFrom(const FolderItem& original) {
  if (!File) return ENOENT;
  if (!original.CopyTo(File)) return original.LastErrorCode();
  if (File.Locked()) File.Unlock();
  Mark(Nothing);
  // What a crash left beside the file belongs to it: without them it would be half written. The mended file is news.
  for (const QString rest : {"-journal", "-wal"}) {
    const FolderItem part = FolderItem::FromPath(original.AbsolutePath() + rest);
    if (!part.Exists()) continue;
    FolderItem copy = FolderItem::FromPath(File.AbsolutePath() + rest);
    if (!part.CopyTo(copy)) return part.LastErrorCode();
    copy.Unlock();
    if (!LeaveShared(copy)) return EIO;
    Mark(Work);
  }
  return 0;
}

WorkingCopy::News WorkingCopy::Holds() const {
  return HoldsNews(File);
}

void WorkingCopy::Mark(News news) {
  const timespec times[] = {{0, UTIME_NOW}, {news, news == Work ? UTIME_NOW : 0}};
  utimensat(AT_FDCWD, QFile::encodeName(File.AbsolutePath()).constData(), times, 0);
}

OwnDoing::OwnDoing(const Ref<WorkingCopy>& copy) {
  if (copy && copy->Holds() != WorkingCopy::Work) mCopy = copy;
}

OwnDoing::~OwnDoing() {
  if (mCopy && mCopy->Holds() == WorkingCopy::Work) mCopy->Mark(WorkingCopy::Trifles);
}

void WorkingCopy::ClearLeftOvers() {
  const QString place = QDir::tempPath() + '/';
  for (const QString& name : QDir(place).entryList({Prefix + "*"}, QDir::Dirs | QDir::CaseSensitive)) {
    const int handle = OpenFolder(place + name);
    if (handle < 0) continue;
    struct stat state;
    // A running program keeps its folder locked. The folder of another user is his.
    if (fstat(handle, &state) == 0 && state.st_uid == geteuid() && flock(handle, LOCK_EX | LOCK_NB) == 0) {
      // Beside the copy lies only what bears its name and more.
      const std::vector<FolderItem> files = FolderItem::FromPath(place + name).Children();
      if (files.empty() || HoldsNews(files.front()) != Work || KeepVersion(files.front()) == 0)
        QDir(place + name).removeRecursively();
    }
    close(handle);
  }
}

}  // namespace Data
