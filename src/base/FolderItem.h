// A file or folder by its place, whether it exists or not. Every operation leaves its result in LastErrorCode, 0 when
// it was done. Items are values; an item that refers to nothing is "none".
#pragma once

class FolderItem {
 public:
  FolderItem() = default;  // none
  // None for "" and for a path that is not absolute.
  static FolderItem FromPath(const QString& path);
  static FolderItem ProgramFolder();  // the folder of the program file
  static FolderItem AppDataFolder();
  static FolderItem HomeFolder();

  bool IsNone() const { return mPath.isEmpty(); }
  explicit operator bool() const { return !mPath.isEmpty(); }

  bool Exists() const;
  bool IsFolder() const;
  QString Name() const;
  FolderItem Parent() const;
  QString AbsolutePath() const { return mPath; }
  // Need not exist. None for an empty name, ".", ".." and a name with "/": nothing outside the folder is reached.
  FolderItem Child(const QString& name) const;
  std::vector<FolderItem> Children() const;  // what the folder holds, by name
  int64_t Length() const;
  bool SameFile(const FolderItem& other) const;  // links resolved

  bool Locked() const;  // write protection; a copy takes it over
  void Unlock();
  bool Delete();
  bool CreateFolder();  // for its owner alone
  // Puts a copy at the target, by way of a temporary file beside it: after a failure the old file is whole. The target
  // keeps its permissions.
  bool CopyTo(const FolderItem& target) const;
  void OpenOnDesktop() const;

  int64_t LastErrorCode() const { return mError; }
  void SetLastErrorCode(int64_t code) const { mError = code; }

 private:
  explicit FolderItem(QString path) : mPath(std::move(path)) {}
  bool Done(int64_t errorCode) const;

  QString mPath;
  mutable int64_t mError = 0;
};
