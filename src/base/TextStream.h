// Text files line by line, as bytes: their encoding is the caller's business.
#pragma once

#include "base/FolderItem.h"
#include "base/Object.h"
#include "base/Replacement.h"

class TextInputStream : public Object {
 public:
  // Empty when the file can't be opened; the item then has the error code.
  static Ref<TextInputStream> Open(const FolderItem& file);

  explicit TextInputStream(std::unique_ptr<QFile> file);
  QByteArray ReadLine();  // up to LF, CR LF or CR, without it
  QByteArray ReadAll();
  bool AtEnd() const;  // true right after the last line
  int64_t Position() const { return mStart + mAt; }
  void SetPosition(int64_t position);
  int64_t Length() const { return mFile->size(); }
  bool ReadError() const { return mError; }

 private:
  bool Fill() const;  // false at the end of the file

  std::unique_ptr<QFile> mFile;
  mutable QByteArray mBuffer;
  mutable int64_t mAt = 0;     // next byte of the buffer
  mutable int64_t mStart = 0;  // place of the buffer in the file
  mutable bool mError = false;
};

// Writes under a temporary name and takes the file's place at Close. A failed write raises FileException; a stream that
// is dropped without Close leaves the old file.
class TextOutputStream : public Object {
 public:
  // Empty when no file can be written there; the item then has the error code.
  static Ref<TextOutputStream> Create(const FolderItem& file);

  explicit TextOutputStream(const FolderItem& file);
  void Write(const QByteArray& bytes);
  void Close();

 private:
  void Flush();

  QString mName;
  std::unique_ptr<Replacement> mFile;  // gone after Close
  QByteArray mBuffer;
};
