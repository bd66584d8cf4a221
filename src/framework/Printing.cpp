#include "framework/Printing.h"

#include <QPageSetupDialog>
#include <QPrintDialog>
#include <QPrinter>

#include "framework/ModalLoop.h"
#include "framework/Window.h"

PrinterSetup::PrinterSetup() : printer_(std::make_unique<QPrinter>(QPrinter::HighResolution)) {
  SetMaxResolution(300);
  // A printer knows its paper; without one Qt takes A4 everywhere.
  if (printer_->outputFormat() == QPrinter::PdfFormat && QLocale().measurementSystem() == QLocale::ImperialUSSystem)
    printer_->setPageSize(QPageSize(QPageSize::Letter));
}

PrinterSetup::~PrinterSetup() = default;

// Width and height of the paper, orientation, four margins, colour, duplex and the printer's name. Lengths in points.
QString PrinterSetup::SetupText() const {
  const QPageLayout layout = printer_->pageLayout();
  const QSize paper = layout.pageSize().sizePoints();
  const QMargins margins = layout.marginsPoints();
  QStringList texts;
  for (int number : {paper.width(), paper.height(), int(layout.orientation()), margins.left(), margins.top(),
                     margins.right(), margins.bottom(), int(printer_->colorMode()), int(printer_->duplex())}) {
    texts.append(QString::number(number));
  }
  return texts.join(' ') + ' ' + printer_->printerName();
}

void PrinterSetup::SetSetupText(const QString& text) {
  const QStringList texts = text.split(' ');
  if (texts.size() < 10) return;
  const auto number = [&texts](int index) { return texts[index].toInt(); };
  if (const QString printer = text.section(' ', 9); !printer.isEmpty()) printer_->setPrinterName(printer);
  printer_->setPageLayout(QPageLayout(QPageSize(QSize(number(0), number(1))), QPageLayout::Orientation(number(2)),
                                      QMarginsF(number(3), number(4), number(5), number(6)), QPageLayout::Point));
  printer_->setColorMode(QPrinter::ColorMode(number(7)));
  printer_->setDuplex(QPrinter::DuplexMode(number(8)));
}

void PrinterSetup::SetMaxResolution(int64_t dotsPerInch) {
  printer_->setResolution(static_cast<int>(std::max<int64_t>(dotsPerInch, 96)));
}

int64_t PrinterSetup::HorizontalResolution() const {
  return printer_->logicalDpiX();
}

int64_t PrinterSetup::VerticalResolution() const {
  return printer_->logicalDpiY();
}

void PrinterSetup::SetLandscape(bool landscape) {
  printer_->setPageOrientation(landscape ? QPageLayout::Landscape : QPageLayout::Portrait);
}

int64_t PrinterSetup::PageWidth() const {
  return printer_->width();
}

int64_t PrinterSetup::PageHeight() const {
  return printer_->height();
}

bool PrinterSetup::PageSetupDialog() {
  QPageSetupDialog dialog(printer_.get());
  if (RunDialog(dialog) != QDialog::Accepted) return false;
  // The choice reaches the printer only at the end of the dialog's own exec: a second run, unseen.
  dialog.setAttribute(Qt::WA_DontShowOnScreen);
  QTimer::singleShot(0, &dialog, &QDialog::accept);
  dialog.exec();
  return true;
}

PrinterGraphics::PrinterGraphics(const Ref<PrinterSetup>& setup)
    : PrinterGraphics(setup, std::make_unique<QPainter>(&setup->Printer())) {}

PrinterGraphics::PrinterGraphics(const Ref<PrinterSetup>& setup, std::unique_ptr<QPainter> painter)
    : Graphics(painter.get(), setup->PageWidth(), setup->PageHeight(), false),
      setup_(setup),
      ownPainter_(std::move(painter)) {
  if (!ownPainter_->isActive() || Width() <= 0 || Height() <= 0) throw RuntimeException("The printer can't be used");
}

PrinterGraphics::~PrinterGraphics() = default;

void PrinterGraphics::NextPage() {
  if (!setup_->Printer().newPage()) throw RuntimeException("The printer can't be used");
}

Ref<PrinterGraphics> PrinterDialog(const Ref<PrinterSetup>& setup, Window* parent) {
  QPrinter& printer = setup->Printer();
  const int resolution = printer.resolution();
  QPrintDialog dialog(&printer);
  dialog.setOption(QAbstractPrintDialog::PrintPageRange);
  if (RunDialog(dialog, parent) != QDialog::Accepted) return {};
  printer.setResolution(resolution);

  const int copies = printer.copyCount(), from = printer.fromPage(), to = printer.toPage();
  const bool hasRange = printer.printRange() == QPrinter::PageRange && from > 0;
  printer.setCopyCount(1);
  printer.setPrintRange(QPrinter::AllPages);
  auto page = Make<PrinterGraphics>(setup);
  page->copies_ = std::max(copies, 1);
  if (hasRange) {
    page->firstPage_ = from;
    page->lastPage_ = std::max(from, to);
  }
  return page;
}
