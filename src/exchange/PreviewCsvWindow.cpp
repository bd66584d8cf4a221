/*
 * Reads a CSV file to its end, decodes it line by line and shows the text in a read-only field of
 * a new window; no columns are split.
 */
#include "exchange/PreviewCsvWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "exchange/ImportedFile.h"
#include "exchange/ImportedText.h"

void PreviewCsvWindow::Open(const QString& path) {
  const FolderItem file = FolderItem::FromPath(path);
  const Ref<TextInputStream> stream = ImportExport::OpenText(file);
  // The window is made only after the file has been read, so a failed opening leaves just the
  // message.
  if (!stream) return App().ShowError("Error opening CSV file.", file.LastErrorCode(), "PreviewCsvWindow.Open");
  QStringList lines;
  while (!stream->AtEnd()) lines += ImportExport::DecodeLine(stream->ReadLine());
  const auto window = Make<PreviewCsvWindow>();
  window->CsvField->SetText(lines.join(LineEnd));
  window->Show();
}

void PreviewCsvWindow::Layout() {
  SetTitle("Preview CSV File");
  SetSize(750, 400);
  SetMinimizeButton(false);
}

void PreviewCsvWindow::CreateControls() {
  CsvField = Add<TextArea>({20, 14, 710, 366}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);
  CsvField->SetReadOnly(true);
  CsvField->SetHorizontalScrollBar(true);
}
