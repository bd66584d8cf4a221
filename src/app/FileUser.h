// Whoever keeps something of the open data file beside it, like typed notes or copied rows, derives from this and is
// told in time.
#pragma once

class FileUser {
 public:
  virtual void StoreInFile() {}  // before the file is saved or backed up
  virtual void FileCloses() {}   // and every window but the main one

  static std::vector<FileUser*> All();

 protected:
  FileUser();
  virtual ~FileUser();
  FileUser(const FileUser&) = delete;
  FileUser& operator=(const FileUser&) = delete;
};
