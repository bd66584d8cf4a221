#include "base/FolderItem.h"

#include <QDir>
#include <QProcess>
#include <QStandardPaths>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "base/Replacement.h"

namespace {

FolderItem ExistingFolder(const QString& path) {
  const FolderItem folder = FolderItem::FromPath(path);
  return folder.IsFolder() ? folder : FolderItem();
}

bool IsPlainName(const QString& name) {
  return !name.isEmpty() && name != u"." && name != u".." && !name.contains('/') && !name.contains(QChar(u'\0'));
}

}  // namespace

FolderItem FolderItem::FromPath(const QString& path) {
  if (!path.startsWith('/') || path.contains(QChar(u'\0'))) return {};
  return FolderItem(QDir::cleanPath(path));
}

FolderItem FolderItem::ProgramFolder() {
  return ExistingFolder(QCoreApplication::applicationDirPath());
}

FolderItem FolderItem::AppDataFolder() {
  const QString path = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation);
  QDir().mkpath(path);  // a new user has none yet
  return ExistingFolder(path);
}

FolderItem FolderItem::HomeFolder() {
  return ExistingFolder(QDir::homePath());
}

bool FolderItem::Done(int64_t errorCode) const {
  error_ = errorCode;
  return errorCode == 0;
}

bool FolderItem::Exists() const {
  return !IsNone() && QFileInfo::exists(path_);
}

bool FolderItem::IsFolder() const {
  return !IsNone() && QFileInfo(path_).isDir();
}

QString FolderItem::Name() const {
  return QFileInfo(path_).fileName();
}

FolderItem FolderItem::Parent() const {
  return IsNone() || path_ == u"/" ? FolderItem() : FolderItem(QFileInfo(path_).path());
}

FolderItem FolderItem::Child(const QString& name) const {
  if (IsNone() || !IsPlainName(name)) return {};
  return FolderItem(path_.endsWith('/') ? path_ + name : path_ + '/' + name);
}

std::vector<FolderItem> FolderItem::Children() const {
  std::vector<FolderItem> children;
  if (IsNone()) return children;
  const QDir::Filters everything = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
  for (const QString& name : QDir(path_).entryList(everything, QDir::Name | QDir::IgnoreCase))
    children.push_back(Child(name));
  return children;
}

int64_t FolderItem::Length() const {
  return IsNone() ? 0 : QFileInfo(path_).size();
}

bool FolderItem::SameFile(const FolderItem& other) const {
  if (IsNone() || other.IsNone()) return false;
  const QString here = QFileInfo(path_).canonicalFilePath(), there = QFileInfo(other.path_).canonicalFilePath();
  return here.isEmpty() && there.isEmpty() ? path_ == other.path_ : here == there;
}

bool FolderItem::Rename(const QString& name) {
  if (IsNone()) return Done(ENOENT);
  const FolderItem place = Parent().Child(name);
  if (!place) return Done(EINVAL);
  if (place.path_ == path_) return Done(Exists() ? 0 : ENOENT);
  const QByteArray from = QFile::encodeName(path_), to = QFile::encodeName(place.path_);
  int result = renameat2(AT_FDCWD, from.constData(), AT_FDCWD, to.constData(), RENAME_NOREPLACE);
  if (result != 0 && (errno == EINVAL || errno == ENOSYS)) {  // some file systems can't refuse to replace
    if (place.Exists()) return Done(EEXIST);
    result = rename(from.constData(), to.constData());
  }
  if (result != 0) return Done(errno);
  path_ = place.path_;
  return Done(0);
}

bool FolderItem::Locked() const {
  struct stat file;
  return !IsNone() && stat(QFile::encodeName(path_).constData(), &file) == 0 && !(file.st_mode & S_IWUSR);
}

void FolderItem::Unlock() {
  struct stat file;
  const QByteArray path = QFile::encodeName(path_);
  const bool done =
      stat(path.constData(), &file) == 0 && chmod(path.constData(), (file.st_mode & 07777) | S_IWUSR) == 0;
  Done(done ? 0 : errno);
}

bool FolderItem::Delete() {
  return Done(remove(QFile::encodeName(path_).constData()) == 0 ? 0 : errno);
}

bool FolderItem::CreateFolder(bool ownerOnly) {
  return Done(mkdir(QFile::encodeName(path_).constData(), ownerOnly ? 0700 : 0777) == 0 ? 0 : errno);
}

bool FolderItem::CopyTo(const FolderItem& target) const {
  if (IsNone() || target.IsNone()) return Done(ENOENT);
  Replacement copy(target);
  copy.CopyFrom(*this);
  return Done(copy.Commit());
}

void FolderItem::OpenOnDesktop() const {
  if (!IsNone()) QProcess::startDetached(QStringLiteral("xdg-open"), {path_});
}
