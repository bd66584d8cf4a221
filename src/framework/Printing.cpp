/*
 * Keeps a printer's settings, shows Qt's dialogs for them, and runs print jobs that are drawn on
 * as Graphics. PrinterSetup owns the QPrinter; a PrinterGraphics holds the setup and a painter on
 * that printer, so the job starts in its constructor and ends in its destructor. PrinterDialog
 * takes copies and page range off the printer before it starts the job.
 */
#include "framework/Printing.h"

#include <QFileInfo>
#include <QLineEdit>
#include <QPageSetupDialog>
#include <QPrintDialog>
#include <QPrinter>

#include "framework/Application.h"
#include "framework/ModalLoop.h"
#include "framework/Window.h"

PrinterSetup::PrinterSetup() : mPrinter(std::make_unique<QPrinter>(QPrinter::HighResolution)) {
  SetMaxResolution(300);
  // A printer knows its paper; without one Qt takes A4 everywhere.
  if (mPrinter->outputFormat() == QPrinter::PdfFormat && QLocale().measurementSystem() == QLocale::ImperialUSSystem)
    mPrinter->setPageSize(QPageSize(QPageSize::Letter));
}

PrinterSetup::~PrinterSetup() = default;

// Width and height of the paper, orientation, four margins, colour, duplex and the printer's name. Lengths in points.
QString PrinterSetup::SetupText() const {
  // The size is that of the upright sheet, with the orientation beside it: A4 begins with "595
  // 842" in landscape too.
  const QPageLayout layout = mPrinter->pageLayout();
  const QSize paper = layout.pageSize().sizePoints();
  const QMargins margins = layout.marginsPoints();
  QStringList texts;
  for (int number : {paper.width(), paper.height(), int(layout.orientation()), margins.left(), margins.top(),
                     margins.right(), margins.bottom(), int(mPrinter->colorMode()), int(mPrinter->duplex())}) {
    texts.append(QString::number(number));
  }
  return texts.join(' ') + ' ' + mPrinter->printerName();
}

void PrinterSetup::SetSetupText(const QString& text) {
  const QStringList texts = text.split(' ');
  // Nine numbers and a name make ten parts; an empty name still leaves an empty tenth. A shorter
  // text, "" too, changes nothing.
  if (texts.size() < 10) return;
  const auto number = [&texts](int index) { return texts[index].toInt(); };
  // The name can contain spaces, so it is all that follows the ninth one. Set first, it lets
  // layout, colour and duplex reach the printer just chosen.
  if (const QString printer = text.section(' ', 9); !printer.isEmpty()) mPrinter->setPrinterName(printer);
  mPrinter->setPageLayout(QPageLayout(QPageSize(QSize(number(0), number(1))), QPageLayout::Orientation(number(2)),
                                      QMarginsF(number(3), number(4), number(5), number(6)), QPageLayout::Point));
  mPrinter->setColorMode(QPrinter::ColorMode(number(7)));
  mPrinter->setDuplex(QPrinter::DuplexMode(number(8)));
}

void PrinterSetup::SetMaxResolution(int64_t dotsPerInch) {
  mPrinter->setResolution(static_cast<int>(std::max<int64_t>(dotsPerInch, 96)));
}

int64_t PrinterSetup::HorizontalResolution() const {
  return mPrinter->logicalDpiX();
}

int64_t PrinterSetup::VerticalResolution() const {
  return mPrinter->logicalDpiY();
}

void PrinterSetup::SetLandscape(bool landscape) {
  mPrinter->setPageOrientation(landscape ? QPageLayout::Landscape : QPageLayout::Portrait);
}

void PrinterSetup::SetDocumentName(const QString& name) {
  mPrinter->setDocName(name);
}

int64_t PrinterSetup::PageWidth() const {
  return mPrinter->width();
}

int64_t PrinterSetup::PageHeight() const {
  return mPrinter->height();
}

bool PrinterSetup::PageSetupDialog() {
  QPageSetupDialog dialog(mPrinter.get());
  if (RunDialog(dialog) != QDialog::Accepted) return false;
  // The choice reaches the printer only at the end of the dialog's own exec: a second run, unseen.
  dialog.setAttribute(Qt::WA_DontShowOnScreen);
  QTimer::singleShot(0, &dialog, &QDialog::accept);
  dialog.exec();
  return true;
}

[[noreturn]] static void ThrowFailure() {
  throw RuntimeException("Printing has failed. Please check the printer, or the folder of the file, and try again.");
}

PrinterGraphics::PrinterGraphics(const Ref<PrinterSetup>& setup)
    : PrinterGraphics(setup, std::make_unique<QPainter>(&setup->Printer())) {}

// The base takes the raw pointer before the painter is moved away. Declared after mSetup, the
// painter is destroyed before its printer can be.
PrinterGraphics::PrinterGraphics(const Ref<PrinterSetup>& setup, std::unique_ptr<QPainter> painter)
    : Graphics(painter.get(), setup->PageWidth(), setup->PageHeight(), false),
      mSetup(setup),
      mOwnPainter(std::move(painter)) {
  if (!mOwnPainter->isActive() || Width() <= 0 || Height() <= 0) ThrowFailure();
}

// The last page is written when nobody can be told any more but by the application.
PrinterGraphics::~PrinterGraphics() {
  const QString path = mSetup->Printer().outputFileName();
  // A painter that NextPage has ended was reported there. Otherwise end() has to finish the file
  // before it is read below.
  if (!mOwnPainter->isActive() || !mOwnPainter->end() || path.isEmpty()) return;
  QFile file(path);
  // A complete PDF has %%EOF in its last bytes, one cut short doesn't. A file under 16 bytes is
  // read from its start.
  const bool isWhole = file.open(QIODevice::ReadOnly) && file.seek(std::max<qint64>(file.size() - 16, 0)) &&
                       file.readAll().contains("%%EOF");
  // An exception that left a destructor would end the program.
  if (!isWhole) Application::Instance().Later(ThrowFailure);
}

void PrinterGraphics::NextPage() {
  if (mSetup->Printer().newPage()) return;
  // Ended here, the painter is inactive in the destructor, which then reports no second failure.
  mOwnPainter->end();
  ThrowFailure();
}

Ref<PrinterGraphics> PrinterDialog(const Ref<PrinterSetup>& setup) {
  QPrinter& printer = setup->Printer();
  const int resolution = printer.resolution();
  QPrintDialog dialog(&printer);
  // Qt has an option for the one and a rule for the other, but follows them only here and there.
  if (auto* range = dialog.findChild<QWidget*>("gbPrintRange")) range->setEnabled(setup->HasPageRange);
  auto* file = dialog.findChild<QLineEdit*>("filename");
  // A job named "Bill 3/4" is offered as "Bill 3-4.pdf" in the folder the dialog proposes; a slash
  // would name another folder.
  if (QString name = printer.docName(); file && !name.isEmpty() && printer.outputFileName().isEmpty())
    file->setText(QFileInfo(file->text()).path() + '/' + name.replace('/', '-') + ".pdf");
  if (RunDialog(dialog) != QDialog::Accepted) return {};
  printer.setResolution(resolution);

  // Read before the printer is set back to one copy of all pages. The caller repeats the output,
  // so 3 copies left on the printer too could give 9.
  const int copies = printer.copyCount(), from = printer.fromPage(), to = printer.toPage();
  const bool hasRange = printer.printRange() == QPrinter::PageRange && from > 0;
  printer.setCopyCount(1);
  printer.setPrintRange(QPrinter::AllPages);
  auto page = Make<PrinterGraphics>(setup);
  page->mCopies = std::max(copies, 1);
  if (hasRange) {
    page->mFirstPage = from;
    // From 5 to 2 gives page 5 alone.
    page->mLastPage = std::max(from, to);
  }
  return page;
}
