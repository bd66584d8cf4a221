/*
 * Wraps a cleaned absolute path and asks the file system anew at each call, so that an item holds
 * nothing but its path and last error. Paths enter through FromPath or are derived from another
 * item by Parent and Child. Deleting, creating, unlocking and copying pass 0 or an error code to
 * Done, which stores it and turns it into the result.
 */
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
  // A zero character would end the path early in the system calls below.
  if (!path.startsWith('/') || path.contains(QChar(u'\0'))) return {};
  // Works on the text alone: "/a/../b/" becomes "/b", links unresolved. Name needs the trailing
  // slash gone.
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
  mError = errorCode;
  return errorCode == 0;
}

bool FolderItem::Exists() const {
  return !IsNone() && QFileInfo::exists(mPath);
}

bool FolderItem::IsFolder() const {
  return !IsNone() && QFileInfo(mPath).isDir();
}

QString FolderItem::Name() const {
  return QFileInfo(mPath).fileName();
}

FolderItem FolderItem::Parent() const {
  return IsNone() || mPath == u"/" ? FolderItem() : FolderItem(QFileInfo(mPath).path());
}

FolderItem FolderItem::Child(const QString& name) const {
  if (IsNone() || !IsPlainName(name)) return {};
  // The root already ends with its slash.
  return FolderItem(mPath.endsWith('/') ? mPath + name : mPath + '/' + name);
}

std::vector<FolderItem> FolderItem::Children() const {
  std::vector<FolderItem> children;
  if (IsNone()) return children;
  const QDir::Filters everything = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
  for (const QString& name : QDir(mPath).entryList(everything, QDir::Name | QDir::IgnoreCase))
    children.push_back(Child(name));
  return children;
}

int64_t FolderItem::Length() const {
  return IsNone() ? 0 : QFileInfo(mPath).size();
}

bool FolderItem::SameFile(const FolderItem& other) const {
  if (IsNone() || other.IsNone()) return false;
  const QString here = QFileInfo(mPath).canonicalFilePath(), there = QFileInfo(other.mPath).canonicalFilePath();
  // A missing file has no canonical path. Two missing ones are compared by their text; if only one
  // is missing, they differ.
  return here.isEmpty() && there.isEmpty() ? mPath == other.mPath : here == there;
}

bool FolderItem::Locked() const {
  struct stat file;
  // Looks at the owner's write bit, not at whether this user may write.
  return !IsNone() && stat(QFile::encodeName(mPath).constData(), &file) == 0 && !(file.st_mode & S_IWUSR);
}

void FolderItem::Unlock() {
  struct stat file;
  const QByteArray path = QFile::encodeName(mPath);
  // The mask keeps the permission bits and drops the file type: 0444 becomes 0644.
  const bool done =
      stat(path.constData(), &file) == 0 && chmod(path.constData(), (file.st_mode & 07777) | S_IWUSR) == 0;
  Done(done ? 0 : errno);
}

bool FolderItem::Delete() {
  // A folder goes only when it is empty.
  return Done(remove(QFile::encodeName(mPath).constData()) == 0 ? 0 : errno);
}

bool FolderItem::CreateFolder() {
  return Done(mkdir(QFile::encodeName(mPath).constData(), 0700) == 0 ? 0 : errno);
}

bool FolderItem::CopyTo(const FolderItem& target) const {
  if (IsNone() || target.IsNone()) return Done(ENOENT);
  Replacement copy(target);
  copy.CopyFrom(*this);
  // The error code lands in this item, the source, not in the target.
  return Done(copy.Commit());
}

void FolderItem::OpenOnDesktop() const {
  if (!IsNone()) QProcess::startDetached(QStringLiteral("xdg-open"), {mPath});
}
