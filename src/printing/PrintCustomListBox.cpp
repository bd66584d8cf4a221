/*
 * Prints a list as a table that may be wider and longer than a page. The columns are first split
 * into bands that fit the width; each band is then printed from top to bottom before the next
 * begins. A page of the table normally is one sheet, but very low labels spread it over several.
 * One Table serves all copies, since it remembers whether a sheet has been started and turns the
 * page before every sheet but the first.
 */
#include "printing/PrintCustomListBox.h"

#include "framework/Application.h"
#include "prefs/Preferences.h"
#include "printing/ChoosePrinter.h"
#include "ui/GraphicsUtils.h"

namespace PrintCustomListBox {

namespace {

struct Column {
  int64_t Index, Left, Width;
};
using Band = std::vector<Column>;  // what stands beside each other on a page

// Measures are in dots of the printer.
class Table {
 public:
  Table(const CustomListBox& list, PrinterGraphics& page);
  void GridCellLoop();  // prints one copy

 private:
  void ArrangeColumns();
  void DrawPage(const Band& band, int64_t firstRow);
  void DrawRules(const Band& band, int64_t rows);
  void DrawCell(const Column& column, const QString& text, int64_t alignment, int64_t top);

  const CustomListBox& mList;
  PrinterGraphics& mPage;
  // The initialisers from here on use mList, mPage and each other and run in the order of
  // declaration, which must stay.
  const int64_t mScale = GraphicsUtils::ResolutionModifier();
  const int64_t mHeadings = mList.HasHeading() ? 1 : 0;
  // Two and a half times the font size: size 10 at scale 4 gives 100 dots.
  const int64_t mCellHeight = std::max<int64_t>(Preferences::PrintFontSize, 1) * 5 * mScale / 2;
  // On labels that are lower than a heading and a row, several sheets make up a page of the table.
  const int64_t mSheets = (2 * mCellHeight - 1) / mPage.Height() + 1;
  // mSheets leaves room for at least two cells, so there is always at least one row and the page
  // loop moves on. Cells of 100 dots on a page of 150 give 2 sheets and, below a heading, 2 rows.
  const int64_t mRowsPerPage = mSheets * mPage.Height() / mCellHeight - mHeadings;
  std::vector<Band> mBands;
  bool mStarted = false;
};

Table::Table(const CustomListBox& list, PrinterGraphics& page) : mList(list), mPage(page) {
  mPage.SetForeColor(Qt::black);
  mPage.SetTextSize(GraphicsUtils::GetPlatformFontSize(Preferences::PrintFontSize));
  ArrangeColumns();
}

// Columns that the list hides keep their place, but make no page of their own.
void Table::ArrangeColumns() {
  // A full page to begin with makes the first column open a band. On 1000 dots, widths of 400, 500
  // and 300 put the third column into a new one.
  int64_t left = mPage.Width();
  for (int64_t index = 0; index < mList.ColumnCount(); ++index) {
    const int64_t measured = mList.SmartColumnWidth(index, Preferences::PrintFontSize) * mScale;
    const int64_t width = std::clamp<int64_t>(measured, 0, mPage.Width() - 1);
    if (left + width >= mPage.Width()) {
      left = 0;
      mBands.emplace_back();
    }
    if (mList.WidthActual(index) > 0) mBands.back().push_back({index, left, width});
    left += width;
  }
  std::erase_if(mBands, [](const Band& band) { return band.empty(); });
}

void Table::GridCellLoop() {
  int64_t number = 0;
  for (const Band& band : mBands) {
    int64_t row = 0;
    // Runs once even for an empty list, so that its headings are printed. The user's page range
    // counts pages across the bands, starting anew with each copy.
    do {
      if (++number > mPage.LastPage()) return;
      if (number >= mPage.FirstPage()) DrawPage(band, row);
      row += mRowsPerPage;
    } while (row < mList.ListCount());
  }
}

void Table::DrawPage(const Band& band, int64_t firstRow) {
  const int64_t rows = std::min(mRowsPerPage, mList.ListCount() - firstRow);
  QPainter& painter = *mPage.Painter();
  for (int64_t sheet = 0; sheet < mSheets; ++sheet) {
    if (std::exchange(mStarted, true)) mPage.NextPage();
    painter.save();
    painter.setClipRect(QRectF(0, 0, static_cast<double>(mPage.Width()), static_cast<double>(mPage.Height())));
    // Moves the page of the table up by the sheets done. The clip was set before, so it stays with
    // the paper.
    painter.translate(0, static_cast<double>(-sheet * mPage.Height()));
    DrawRules(band, mHeadings + rows);
    for (const Column& column : band) {
      if (mHeadings) DrawCell(column, mList.Heading(column.Index), ListBox::AlignLeft, 0);
      const int64_t alignment = mList.ColumnAlignment(column.Index);
      for (int64_t i = 0; i < rows; ++i) {
        const int64_t row = firstRow + i;
        const bool ticked =
            mList.CellType(row, column.Index) == ListBox::CheckBoxCell && mList.CellCheck(row, column.Index);
        DrawCell(column, ticked ? "C" : mList.Cell(row, column.Index), alignment, (mHeadings + i) * mCellHeight);
      }
    }
    painter.restore();
  }
}

// Neighbours share a rule. The last ones stay on the page where it ends with the table.
void Table::DrawRules(const Band& band, int64_t rows) {
  const int64_t bottom = std::min(rows * mCellHeight, mSheets * mPage.Height() - mScale);
  for (const Column& column : band) {
    const int64_t right = std::min(column.Left + column.Width, mPage.Width() - mScale);
    mPage.FillRect(column.Left, 0, mScale, bottom);
    mPage.FillRect(right, 0, mScale, bottom);
    for (int64_t row = 0; row <= rows; ++row)
      mPage.FillRect(column.Left, std::min(row * mCellHeight, bottom), right - column.Left + mScale, mScale);
  }
}

void Table::DrawCell(const Column& column, const QString& text, int64_t alignment, int64_t top) {
  using GraphicsUtils::Align;
  if (text.isEmpty()) return;
  QString line = text;
  line.replace(u'\n', u' ');
  Align align = Align::Centre;
  if (alignment == ListBox::AlignRight) {
    // The added space keeps the text off the rule.
    line += u' ';
    align = Align::Right;
  } else if (alignment != ListBox::AlignCentre) {
    line.prepend(u' ');
    align = Align::Left;
  }
  const int64_t textHeight = mPage.TextHeight();
  // With text 40 high in a cell of 100 the baseline is 61 below the top: 1 + 30 + 30.
  const int64_t baseline = top + 1 + textHeight * 3 / 4 + (mCellHeight - textHeight) / 2;
  GraphicsUtils::DrawString(mPage, line, column.Left, baseline, column.Width, mCellHeight, align, true);
}

}  // namespace

void Print(const CustomListBox& list, const QString& name) {
  if (const auto page = ChoosePrinter(name, true)) Print(list, *page);
}

void Print(const CustomListBox& list, PrinterGraphics& page) {
  const WaitCursor wait;
  Table table(list, page);
  for (int64_t copy = 0; copy < page.Copies(); ++copy) table.GridCellLoop();
}

}  // namespace PrintCustomListBox
