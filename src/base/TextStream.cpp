#include "base/TextStream.h"

#include <fcntl.h>

namespace {

constexpr qsizetype BufferSize = 1 << 16;

void CheckWritten(const QString& name, int64_t error) {
  if (error == 0) return;
  throw FileException(QStringLiteral("%1 can't be written: %2").arg(name, qt_error_string(static_cast<int>(error))),
                      error);
}

}  // namespace

Ref<TextInputStream> TextInputStream::Open(const FolderItem& file) {
  file.SetLastErrorCode(file.IsFolder() ? EISDIR : 0);
  if (file.IsFolder()) return {};
  const int handle = open(QFile::encodeName(file.AbsolutePath()).constData(), O_RDONLY | O_CLOEXEC);
  if (handle < 0) {
    file.SetLastErrorCode(errno);
    return {};
  }
  auto opened = std::make_unique<QFile>(file.AbsolutePath());
  opened->open(handle, QIODevice::ReadOnly | QIODevice::Unbuffered, QFileDevice::AutoCloseHandle);
  return Make<TextInputStream>(std::move(opened));
}

TextInputStream::TextInputStream(std::unique_ptr<QFile> file) : file_(std::move(file)) {
  Fill();
}

bool TextInputStream::Fill() const {
  if (!file_->isOpen()) return false;
  buffer_.remove(0, at_);
  start_ += at_;
  at_ = 0;
  const QByteArray more = file_->read(BufferSize);
  if (more.isEmpty() && file_->error() != QFileDevice::NoError) error_ = true;
  buffer_ += more;
  if (start_ == 0 && buffer_.startsWith("\xEF\xBB\xBF")) at_ = 3;
  return !more.isEmpty();
}

QByteArray TextInputStream::ReadLine() {
  qsizetype end = at_;
  while (true) {
    while (end < buffer_.size() && buffer_[end] != '\n' && buffer_[end] != '\r') ++end;
    // A CR at the end of the buffer may have its LF behind it.
    if (end + 1 < buffer_.size() || (end < buffer_.size() && buffer_[end] == '\n')) break;
    const qsizetype length = end - at_;
    const bool more = Fill();
    end = at_ + length;
    if (!more) break;
  }
  const QByteArray line = buffer_.mid(at_, end - at_);
  at_ = std::min<int64_t>(end + (buffer_.mid(end, 2) == "\r\n" ? 2 : 1), buffer_.size());
  return line;
}

QByteArray TextInputStream::ReadAll() {
  while (Fill()) {
  }
  const QByteArray rest = buffer_.mid(at_);
  at_ = buffer_.size();
  return rest;
}

bool TextInputStream::AtEnd() const {
  return at_ >= buffer_.size() && !Fill();
}

void TextInputStream::SetPosition(int64_t position) {
  buffer_.clear();
  at_ = 0;
  start_ = std::clamp<int64_t>(position, 0, Length());
  if (!file_->seek(start_)) error_ = true;
}

void TextInputStream::Close() {
  file_->close();
  start_ += at_;
  at_ = 0;
  buffer_.clear();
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
    : name_(file.AbsolutePath()), file_(std::make_unique<Replacement>(file)) {
  Flush();
}

void TextOutputStream::Write(const QByteArray& bytes) {
  buffer_ += bytes;
  if (buffer_.size() >= BufferSize) Flush();
}

void TextOutputStream::WriteLine(const QByteArray& line) {
  Write(line);
  Write("\n");
}

void TextOutputStream::Flush() {
  if (!file_) throw FileException(QStringLiteral("%1 is closed").arg(name_), EBADF);
  CheckWritten(name_, file_->Write(buffer_));
  buffer_.clear();
}

void TextOutputStream::Close() {
  if (!file_) return;
  Flush();
  const auto file = std::move(file_);
  CheckWritten(name_, file->Commit());
}
