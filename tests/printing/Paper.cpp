/*
 * Stands in for the printer: it answers the printer dialog with a PDF file and turns that file
 * back into words and lines by running pdftotext. WhenPrinter arms the next dialog, and Pages,
 * Words and Lines read the file when first asked and keep the result in mPages.
 */
#include "printing/Paper.h"

#include <QDialog>
#include <QLineEdit>
#include <QPrinter>
#include <QProcess>
#include <QXmlStreamReader>

#include "prefs/Preferences.h"

Paper::Paper(bool landscape) {
  const auto setup = Make<PrinterSetup>();
  setup->Printer().setPageSize(QPageSize(QPageSize::Letter));
  setup->SetLandscape(landscape);
  Preferences::PrinterSettings = setup->SetupText();
  // pdftotext measures from the corner of the sheet, so this corner is taken off later to get
  // places within the printable area.
  mCorner = setup->Printer().pageLayout().paintRectPoints().topLeft();
}

Paper::~Paper() {
  Preferences::PrinterSettings.clear();
}

void Paper::WhenPrinter(std::function<void(QDialog&)> choose) {
  // Without this, Read would keep the pages of the print before, as the file name stays the same.
  mPages.clear();
  Drive::WhenDialog([this, choose = std::move(choose)](QDialog& dialog) {
    dialog.findChild<QLineEdit*>("filename")->setText(mFolder.filePath("paper.pdf"));
    if (choose) choose(dialog);
    dialog.accept();
  });
}

int Paper::Pages() {
  Read();
  return static_cast<int>(mPages.size());
}

std::vector<Paper::Word> Paper::Words(int page) {
  Read();
  return mPages.at(static_cast<size_t>(page - 1));
}

QStringList Paper::Lines(int page) {
  std::vector<Word> words = Words(page);
  std::stable_sort(words.begin(), words.end(), [](const Word& a, const Word& b) {
    // Bottoms up to 0.03 inches apart count as one line: 1.00 and 1.02 are ordered by their left
    // edges.
    return std::abs(a.Bottom - b.Bottom) > 0.03 ? a.Bottom < b.Bottom : a.Left < b.Left;
  });
  QStringList lines;
  // Lies above the page, so the first word opens a line and lines.back() is not called on an empty
  // list.
  double bottom = -1;
  for (const Word& word : words) {
    if (std::abs(word.Bottom - bottom) > 0.03) {
      lines.append(word.Text);
    } else {
      lines.back() += ' ' + word.Text;
    }
    bottom = word.Bottom;
  }
  return lines;
}

void Paper::Read() {
  if (!mPages.empty()) return;
  QProcess reader;
  reader.start("pdftotext", {"-bbox", mFolder.filePath("paper.pdf"), "-"});
  ASSERT_TRUE(reader.waitForFinished()) << "pdftotext is missing";
  QXmlStreamReader xml(reader.readAllStandardOutput());
  while (!xml.atEnd()) {
    if (xml.readNext() != QXmlStreamReader::StartElement) continue;
    if (xml.name() == u"page") mPages.emplace_back();
    if (xml.name() != u"word") continue;
    const auto inches = [&xml, this](const char* name, double corner) {
      // 72 points are an inch: 90 points with the corner at 18 give 1.00.
      return (xml.attributes().value(QLatin1String(name)).toDouble() - corner) / 72;
    };
    // Read before readElementText, which moves the reader past the attributes.
    const double left = inches("xMin", mCorner.x()), right = inches("xMax", mCorner.x()),
                 bottom = inches("yMax", mCorner.y());
    mPages.back().push_back({xml.readElementText(), left, right, bottom});
  }
}
