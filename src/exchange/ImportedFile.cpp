/*
 * Opens a text file for an import and runs the import so that a reported failure ends in -1 and an
 * empty list of added transactions. OpenText gives a stream on the file itself or on a UTF-8 copy,
 * set to its start. ImportFile passes it to the callback inside ImportWhole, which catches the
 * RuntimeException that ReadTextLine raises for a file without text.
 */
#include "exchange/ImportedFile.h"

#include <QTemporaryFile>

#include "app/App.h"
#include "base/Encoding.h"
#include "base/Exceptions.h"
#include "base/Text.h"
#include "data/Database.h"
#include "exchange/CodePage.h"

namespace ImportExport {

Ref<TextInputStream> OpenText(const FolderItem& file) {
  const Ref<TextInputStream> stream = TextInputStream::Open(file);
  if (!stream) return stream;
  const TextEncoding encoding = GuessEncoding(stream->ReadLine());
  const bool isUtf16 = encoding == TextEncoding::Utf16LE || encoding == TextEncoding::Utf16BE;
  stream->SetPosition(0);
  const std::optional<QByteArray> text = isUtf16 ? Decode(stream->ReadAll(), encoding).toUtf8() : FromCodePage(*stream);
  // Where no converted text comes back, the caller gets this same stream, which has been read and
  // must start over.
  stream->SetPosition(0);
  if (!text || stream->ReadError()) return stream;  // who reads it again learns of the error
  auto copy = std::make_unique<QTemporaryFile>();
  if (copy->open() && copy->write(*text) == text->size() && copy->seek(0))
    return Make<TextInputStream>(std::move(copy));
  file.SetLastErrorCode(ENOSPC);
  return {};
}

std::optional<QByteArray> ReadTextLine(TextInputStream& stream) {
  constexpr int64_t MostStray = 2;  // control characters that slip into the texts of careless programs
  if (stream.AtEnd()) {
    // A read error can end the stream too; unchecked, half a file would pass for a whole one.
    if (stream.ReadError()) throw FileException("Error reading line from import file.", EIO);
    return {};
  }
  const QByteArray line = stream.ReadLine();
  // Where char is signed, the bytes of letters beyond ASCII are negative, and the first test keeps
  // them from counting.
  const auto isControl = [](char c) { return c >= 0 && c < ' ' && c != '\t'; };
  if (line.contains('\0') || std::ranges::count_if(line, isControl) > MostStray)
    throw RuntimeException("This is not a text file.");
  return line;
}

int64_t ImportWhole(const QString& place, Data::ImportRun& run, const std::function<int64_t()>& import) {
  try {
    return import();
  } catch (const Data::DatabaseException&) {
    // The user has seen the report.
  } catch (const RuntimeException& problem) {
    App().ShowError(problem.Message, problem.ErrorNumber, place);
  }
  run.Added.clear();
  return -1;
}

int64_t ImportFile(const FolderItem& file, const QString& name, const QString& place, Data::ImportRun& run,
                   const std::function<int64_t(const Ref<TextInputStream>&)>& import) {
  if (const Ref<TextInputStream> stream = OpenText(file))
    return ImportWhole(place, run, [&] { return import(stream); });
  App().ShowError("Error opening " + name + " file.", file.LastErrorCode(), place);
  return -1;
}

}  // namespace ImportExport
