#include "data/WorkingCopy.h"

#include <QRegularExpression>
#include <QTemporaryFile>
#include <QtEndian>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "base/PlainFile.h"
#include "base/Replacement.h"
#include "data/Backup.h"
#include "data/Folders.h"

namespace Data {

namespace {

const QString Prefix = "tallywicke-";

FolderItem TemporaryFolder() {
  return FolderItem::FromPath(QDir::tempPath());
}

int OpenFolder(const QString& path) {
  return open(QFile::encodeName(path).constData(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
}

// Each change of a database is seen in its first bytes, also after a power cut. The time of a file can reach the disk a
// day late.
constexpr qint64 HeadLength = 100;
QByteArray HeadOf(const FolderItem& file) {
  QFile head;
  const int handle = OpenPlain(file);
  if (handle < 0 || !head.open(handle, QIODevice::ReadOnly, QFile::AutoCloseHandle)) return {};
  return head.read(HeadLength);
}

const QString MarkEnd = "-mark";

// A kill can leave such a file alone in the folder, before the copy is there or after it has gone.
bool IsCopy(const FolderItem& file) {
  static const QRegularExpression rest("-(mark|journal|wal)(\\.\\w+)?$");
  return !file.Name().contains(rest) || QFile::exists(file.AbsolutePath() + MarkEnd);
}

// Beside the copy lies its mark: what the copy held, how it began then, and the path of the user's file.
void WriteMark(const WorkingCopy& copy, WorkingCopy::News news, const QByteArray& head) {
  Replacement mark(FolderItem::FromPath(copy.File.AbsolutePath() + MarkEnd));
  mark.Write(QByteArray::number(news) + head + QFile::encodeName(copy.Original.File().AbsolutePath()));
  mark.Commit();
}

WorkingCopy::News HoldsNews(const FolderItem& copy) {
  const QByteArray head = HeadOf(copy);
  if (head.isEmpty()) return WorkingCopy::Work;  // deleted under the open database
  QFile mark(copy.AbsolutePath() + MarkEnd);
  if (!mark.open(QIODevice::ReadOnly)) {
    // Earlier versions marked a copy by a time in 1970.
    const bool isMarked = QFileInfo(copy.AbsolutePath()).lastModified().toSecsSinceEpoch() < 2;
    return isMarked ? WorkingCopy::Nothing : WorkingCopy::Work;
  }
  const int news = mark.read(1).toInt();
  return mark.read(head.size()) == head ? static_cast<WorkingCopy::News>(news) : WorkingCopy::Work;
}

// None for a new file that was never saved.
FolderItem OriginalOf(const FolderItem& copy) {
  QFile mark(copy.AbsolutePath() + MarkEnd);
  const bool isThere = mark.open(QIODevice::ReadOnly) && mark.seek(1 + HeadLength);
  return isThere ? FolderItem::FromPath(QFile::decodeName(mark.readAll())) : FolderItem();
}

// What the user is told of his work that a kill left.
QString MessageOn(const FolderItem& version, const FolderItem& original) {
  const QString message = "The last time, Tallywicke ended before your work was saved. ";
  if (const int64_t error = version.LastErrorCode())
    return message + "It can't be copied to the backups: " + qt_error_string(static_cast<int>(error)) +
           ". The next start tries it again.";
  const QString kept =
      message + "It is kept with the backups as '" + version.Name() + "'. To open it, choose File > Restore.";
  // Restored, it lies in the data folder.
  if (!original || original.Parent().SameFile(GetDataFolder())) return kept;
  return kept + " To put it back in its place after that, choose File > Save As and then '" + original.AbsolutePath() +
         "'.";
}

// As SQLite does it: first to read, then to write. Windows shares take the one and refuse the other.
bool TakesLocks(const QString& folder) {
  QTemporaryFile trial(folder + "/lock");
  const auto takes = [&trial](short type) {
    struct flock lock = {};
    lock.l_type = type;
    return fcntl(trial.handle(), F_SETLK, &lock) == 0;
  };
  return trial.open() && takes(F_RDLCK) && takes(F_WRLCK);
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

// Some homes on a network take no locks, and others nothing more at all. Most systems empty the temporary folder when
// they start.
WorkingCopy::WorkingCopy(const QString& name) {
  if (!Settle(GetWorkingFolder(), name)) Settle(TemporaryFolder(), name);
}

bool WorkingCopy::Settle(const FolderItem& place, const QString& name) {
  if (!place) return false;
  // The lock tells others that the folder is in use: the next start of the program, and the system, which deletes what
  // lies unused in the temporary folder for days. One of them may come before it.
  struct stat state;
  do {
    if (mKept >= 0) close(mKept);
    mFolder = std::make_unique<QTemporaryDir>(place.Child(Prefix + "XXXXXX").AbsolutePath());
    mKept = OpenFolder(mFolder->path());
    if (mKept >= 0) flock(mKept, LOCK_SH);
  } while (mKept >= 0 && fstat(mKept, &state) == 0 && state.st_nlink == 0);
  File = FolderItem::FromPath(mFolder->path()).Child(name);
  return mKept >= 0 && TakesLocks(mFolder->path());
}

WorkingCopy::~WorkingCopy() {
  File.Delete();  // before its mark: alone it would count as work
  mFolder = nullptr;
  if (mKept >= 0) close(mKept);
}

int64_t WorkingCopy::CopyFrom(const FolderItem& original) {
  if (!File) return ENOENT;
  const int64_t error = Fill(original);
  return error != 0 && Settle(TemporaryFolder(), File.Name()) ? Fill(original) : error;
}

int64_t WorkingCopy::Fill(const FolderItem& original) {
  // Before the copy is there: a kill can come at any moment.
  WriteMark(*this, Nothing, HeadOf(original));
  if (!original.CopyTo(File)) return original.LastErrorCode();
  if (File.Locked()) File.Unlock();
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
  WriteMark(*this, news, HeadOf(File));
}

OwnDoing::OwnDoing(const Ref<WorkingCopy>& copy) {
  if (copy && copy->Holds() != WorkingCopy::Work) mCopy = copy;
}

OwnDoing::~OwnDoing() {
  if (mCopy && mCopy->Holds() == WorkingCopy::Work) mCopy->Mark(WorkingCopy::Trifles);
}

namespace {

void Clear(const FolderItem& folder, QStringList& messages) {
  // Beside the copy lies only what bears its name and more.
  const std::vector<FolderItem> files = folder.Children();
  FolderItem copy = files.empty() ? FolderItem() : files.front();
  if (copy && IsCopy(copy) && HoldsNews(copy) == WorkingCopy::Work) {
    const FolderItem original = OriginalOf(copy), version = KeepVersion(copy, (original ? original : copy).Name());
    messages += MessageOn(version, original);
    if (version.LastErrorCode() != 0) return;
  }
  copy.Delete();  // before its mark: alone it would count as work
  QDir(folder.AbsolutePath()).removeRecursively();
}

}  // namespace

QStringList WorkingCopy::ClearLeftOvers() {
  QStringList messages;
  for (const FolderItem& place : {GetWorkingFolder(), TemporaryFolder()}) {
    for (const FolderItem& folder : place.Children()) {
      if (!folder.Name().startsWith(Prefix)) continue;
      const int handle = OpenFolder(folder.AbsolutePath());
      if (handle < 0) continue;
      struct stat state;
      // A running program keeps its folder locked. The folder of another user is his.
      if (fstat(handle, &state) == 0 && state.st_uid == geteuid() && flock(handle, LOCK_EX | LOCK_NB) == 0)
        Clear(folder, messages);
      close(handle);
    }
  }
  return messages;
}

}  // namespace Data
