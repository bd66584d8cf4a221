/*
 * Turns a list into text with a tab between cells and a line feed after each row, and puts it on
 * the clipboard. CopyToSpreadsheet writes the heading, if there is one, and then the rows through
 * the same addLine, while CellText prepares the content of a cell.
 */
#include "ui/CopyToSpreadsheet.h"

#include <QRegularExpression>

#include "base/Number.h"
#include "framework/Dialogs.h"
#include "framework/ListBox.h"

namespace UI {

namespace {

// A spreadsheet takes the thousands marks of many languages for text.
QString CellText(const ListBox& list, int64_t row, int64_t column) {
  if (list.CellType(row, column) == ListBox::CheckBoxCell)
    return list.CellCheck(row, column) ? QStringLiteral("C") : QString();
  const QString text = list.Cell(row, column);
  // Only numbers in right-aligned columns lose their group marks: with a comma as the mark,
  // "1,234.56" becomes "1234.56". Other text stays as it is shown.
  const bool isAmount = list.ColumnAlignment(column) == ListBox::AlignRight && IsNumber(text);
  return isAmount ? QString(text).remove(SystemGroupSeparator()) : text;
}

}  // namespace

void CopyToSpreadsheet(const ListBox& list, bool selectedOnly) {
  static const QRegularExpression marks("[\t\r\n]+");  // they would begin another cell or row
  QString text;
  const auto addLine = [&](const auto& cell) {
    // A run of marks becomes a single space, so a cell with a line break inside still fills one
    // cell.
    for (int64_t column = 0; column < list.ColumnCount(); ++column)
      text += (column ? "\t" : "") + QString(cell(column)).replace(marks, " ");
    text += '\n';
  };
  if (list.HasHeading()) addLine([&](int64_t column) { return list.Heading(column); });
  for (int64_t row = 0; row < list.ListCount(); ++row) {
    if (selectedOnly && !list.Selected(row)) continue;
    addLine([&](int64_t column) { return CellText(list, row, column); });
  }
  SetClipboardText(text);
}

}  // namespace UI
