#include "printing/PrintCustomListBox.h"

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

  const CustomListBox& list_;
  PrinterGraphics& page_;
  const int64_t scale_ = GraphicsUtils::ResolutionModifier();
  const int64_t headings_ = list_.HasHeading() ? 1 : 0;
  const int64_t cellHeight_ = Preferences::PrintFontSize * 5 * scale_ / 2;
  const int64_t pitch_ = std::max(list_.RowHeight() * scale_, cellHeight_);  // the room that a row takes
  // On labels that are lower than a heading and a row, several sheets make up a page of the table.
  const int64_t sheets_ = (2 * pitch_ - 1) / page_.Height() + 1;
  const int64_t rowsPerPage_ = sheets_ * page_.Height() / pitch_ - headings_;
  std::vector<Band> bands_;
  bool started_ = false;
};

Table::Table(const CustomListBox& list, PrinterGraphics& page) : list_(list), page_(page) {
  page_.SetForeColor(Qt::black);
  page_.SetTextSize(GraphicsUtils::GetPlatformFontSize(Preferences::PrintFontSize));
  ArrangeColumns();
}

// Columns that the list hides keep their place, but make no page of their own.
void Table::ArrangeColumns() {
  int64_t left = page_.Width();
  for (int64_t index = 0; index < list_.ColumnCount(); ++index) {
    const int64_t measured = list_.SmartColumnWidth(index, Preferences::PrintFontSize) * scale_;
    const int64_t width = std::clamp<int64_t>(measured, 0, page_.Width() - 1);
    if (left + width >= page_.Width()) {
      left = 0;
      bands_.emplace_back();
    }
    if (list_.WidthActual(index) > 0) bands_.back().push_back({index, left, width});
    left += width;
  }
  std::erase_if(bands_, [](const Band& band) { return band.empty(); });
}

void Table::GridCellLoop() {
  int64_t number = 0;
  for (const Band& band : bands_) {
    int64_t row = 0;
    do {
      if (++number > page_.LastPage()) return;
      if (number >= page_.FirstPage()) DrawPage(band, row);
      row += rowsPerPage_;
    } while (row < list_.ListCount());
  }
}

void Table::DrawPage(const Band& band, int64_t firstRow) {
  const int64_t rows = std::min(rowsPerPage_, list_.ListCount() - firstRow);
  QPainter& painter = *page_.Painter();
  for (int64_t sheet = 0; sheet < sheets_; ++sheet) {
    if (std::exchange(started_, true)) page_.NextPage();
    painter.save();
    painter.setClipRect(QRectF(0, 0, static_cast<double>(page_.Width()), static_cast<double>(page_.Height())));
    painter.translate(0, static_cast<double>(-sheet * page_.Height()));
    DrawRules(band, headings_ + rows);
    for (const Column& column : band) {
      if (headings_) DrawCell(column, list_.Heading(column.Index), ListBox::AlignLeft, 0);
      const int64_t alignment = list_.ColumnAlignment(column.Index);
      for (int64_t i = 0; i < rows; ++i) {
        const int64_t row = firstRow + i;
        const bool ticked =
            list_.CellType(row, column.Index) == ListBox::CheckBoxCell && list_.CellCheck(row, column.Index);
        DrawCell(column, ticked ? "C" : list_.Cell(row, column.Index), alignment, (headings_ + i) * cellHeight_);
      }
    }
    painter.restore();
  }
}

// Neighbours share a rule. The last ones stay on the page where it ends with the table.
void Table::DrawRules(const Band& band, int64_t rows) {
  const int64_t bottom = std::min(rows * cellHeight_, sheets_ * page_.Height() - scale_);
  for (const Column& column : band) {
    const int64_t right = std::min(column.Left + column.Width, page_.Width() - scale_);
    page_.FillRect(column.Left, 0, scale_, bottom);
    page_.FillRect(right, 0, scale_, bottom);
    for (int64_t row = 0; row <= rows; ++row)
      page_.FillRect(column.Left, std::min(row * cellHeight_, bottom), right - column.Left + scale_, scale_);
  }
}

void Table::DrawCell(const Column& column, const QString& text, int64_t alignment, int64_t top) {
  using GraphicsUtils::Align;
  if (text.isEmpty()) return;
  QString line = text;
  line.replace(u'\n', u' ');
  Align align = Align::Centre;
  if (alignment == ListBox::AlignRight) {
    line += u' ';
    align = Align::Right;
  } else if (alignment != ListBox::AlignCentre) {
    line.prepend(u' ');
    align = Align::Left;
  }
  const int64_t textHeight = page_.TextHeight();
  const int64_t baseline = top + 1 + textHeight * 3 / 4 + (cellHeight_ - textHeight) / 2;
  GraphicsUtils::DrawString(page_, line, column.Left, baseline, column.Width, cellHeight_, align, true);
}

}  // namespace

void Print(const CustomListBox& list) {
  const auto setup = Make<PrinterSetup>();
  setup->SetSetupText(Preferences::PrinterSettings);
  if (const auto page = ChoosePrinter(setup)) Print(list, *page);
  Preferences::PrinterSettings = setup->SetupText();
}

void Print(const CustomListBox& list, PrinterGraphics& page) {
  Table table(list, page);
  for (int64_t copy = 0; copy < page.Copies(); ++copy) table.GridCellLoop();
}

}  // namespace PrintCustomListBox
