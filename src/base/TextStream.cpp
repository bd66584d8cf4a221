/*
 * Reads and writes files as bytes through buffers. For reading, Fill drops the bytes already taken
 * and appends the next block, while ReadLine, ReadAll and AtEnd move or test mAt within that
 * window. For writing, bytes collect until Flush hands them to a Replacement, which Close commits.
 */
#include "base/TextStream.h"

#include "base/PlainFile.h"

namespace {

constexpr qsizetype BufferSize = 1 << 16;

void CheckWritten(const QString& name, int64_t error) {
  if (error == 0) return;
  throw FileException(QStringLiteral("%1 can't be written: %2").arg(name, qt_error_string(static_cast<int>(error))),
                      error);
}

}  // namespace

Ref<TextInputStream> TextInputStream::Open(const FolderItem& file) {
  const int handle = OpenPlain(file);
  file.SetLastErrorCode(handle < 0 ? errno : 0);
  if (handle < 0) return {};
  auto opened = std::make_unique<QFile>(file.AbsolutePath());
  if (!opened->open(handle, QIODevice::ReadOnly | QIODevice::Unbuffered, QFileDevice::AutoCloseHandle)) return {};
  return Make<TextInputStream>(std::move(opened));
}

TextInputStream::TextInputStream(std::unique_ptr<QFile> file) : mFile(std::move(file)) {
  Fill();
}

bool TextInputStream::Fill() const {
  mBuffer.remove(0, mAt);
  mStart += mAt;
  mAt = 0;
  const QByteArray more = mFile->read(BufferSize);
  if (more.isEmpty() && mFile->error() != QFileDevice::NoError) mError = true;
  mBuffer += more;
  // A UTF-8 byte order mark is skipped just at the start of the file, also after SetPosition(0);
  // Position() is then 3.
  if (mStart == 0 && mBuffer.startsWith("\xEF\xBB\xBF")) mAt = 3;
  return !more.isEmpty();
}

QByteArray TextInputStream::ReadLine() {
  qsizetype end = mAt;
  while (true) {
    while (end < mBuffer.size() && mBuffer[end] != '\n' && mBuffer[end] != '\r') ++end;
    // A CR at the end of the buffer may have its LF behind it.
    if (end + 1 < mBuffer.size() || (end < mBuffer.size() && mBuffer[end] == '\n')) break;
    // Fill shifts the buffer and may skip the byte order mark, so the scan goes on from a distance
    // to mAt, not from an old index.
    const qsizetype length = end - mAt;
    const bool more = Fill();
    end = mAt + length;
    if (!more) break;
  }
  const QByteArray line = mBuffer.mid(mAt, end - mAt);
  // A last line without a line break ends at the buffer's size; the limit keeps mAt from going one
  // past it.
  mAt = std::min<int64_t>(end + (mBuffer.mid(end, 2) == "\r\n" ? 2 : 1), mBuffer.size());
  return line;
}

QByteArray TextInputStream::ReadAll() {
  while (Fill()) {
  }
  const QByteArray rest = mBuffer.mid(mAt);
  mAt = mBuffer.size();
  return rest;
}

bool TextInputStream::AtEnd() const {
  return mAt >= mBuffer.size() && !Fill();
}

void TextInputStream::SetPosition(int64_t position) {
  mBuffer.clear();
  mAt = 0;
  mStart = std::clamp<int64_t>(position, 0, Length());
  if (!mFile->seek(mStart)) mError = true;
}

Ref<TextOutputStream> TextOutputStream::Create(const FolderItem& file) {
  try {
    file.SetLastErrorCode(0);
    return Make<TextOutputStream>(file);
  } catch (const FileException& problem) {
    file.SetLastErrorCode(problem.ErrorNumber);
    return {};
  }
}

TextOutputStream::TextOutputStream(const FolderItem& file)
    : mName(file.AbsolutePath()), mFile(std::make_unique<Replacement>(file)) {
  // The buffer is still empty, but an error that Write returns turns up here, where Create can
  // catch it, and not after the first 64 KiB.
  Flush();
}

void TextOutputStream::Write(const QByteArray& bytes) {
  mBuffer += bytes;
  if (mBuffer.size() >= BufferSize) Flush();
}

void TextOutputStream::Flush() {
  if (!mFile) throw FileException(QStringLiteral("%1 is closed").arg(mName), EBADF);
  CheckWritten(mName, mFile->Write(mBuffer));
  mBuffer.clear();
}

void TextOutputStream::Close() {
  if (!mFile) return;
  Flush();
  // Moved out first, so the stream counts as closed even when Commit fails.
  const auto file = std::move(mFile);
  CheckWritten(mName, file->Commit());
}
