/*
 * Prints through PrinterSetup, PrinterDialog and PrinterGraphics into PDF files in temporary
 * folders and looks at what arrives there. A setup holds the paper and the printer, the dialog
 * turns it into a page to draw on when accepted and into nothing when rejected, and letting go of
 * the page ends the print. Answers to dialogs are arranged before the call that opens them,
 * because that call returns only after the dialog is answered.
 */
#include "framework/Printing.h"

#include <gtest/gtest.h>

#include <QDialog>
#include <QPrinter>
#include <QRadioButton>
#include <QTemporaryDir>

#include "support/Drive.h"
#include "support/FullDisk.h"

namespace {

// The line end is part of the pattern so that the "/Type /Pages" node of the page tree isn't
// counted.
int CountPages(const QByteArray& pdf) {
  return static_cast<int>(pdf.count("/Type /Page\n"));
}

// A file that can't be opened reads as empty, which then counts as 0 pages.
QByteArray Contents(const QString& path) {
  QFile file(path);
  return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

}  // namespace

TEST(Printing, DrawsPagesIntoAFile) {
  QTemporaryDir folder;
  auto setup = Make<PrinterSetup>();
  setup->SetMaxResolution(300);
  setup->SetLandscape(true);
  setup->Printer().setPageSize(QPageSize(QPageSize::Letter));
  setup->Printer().setOutputFileName(folder.filePath("out.pdf"));
  Drive::WhenDialog([](QDialog& dialog) { dialog.accept(); });
  auto page = PrinterDialog(setup);
  ASSERT_TRUE(page);
  EXPECT_EQ(setup->HorizontalResolution(), 300);
  EXPECT_EQ(page->Copies(), 1);
  EXPECT_EQ(page->FirstPage(), 1);
  EXPECT_GT(page->LastPage(), 100'000);
  EXPECT_EQ(page->Width(), setup->PageWidth());
  EXPECT_GT(page->Width(), page->Height());
  // Letter in landscape is 11 inches wide, which makes 3300 pixels at 300 per inch.
  EXPECT_GT(page->Width(), 3000);  // 11 inches less the margins
  page->DrawString("One", 100, 100);
  page->NextPage();
  page->DrawString("Two", 100, 100);
  // The file is complete only when the page object is gone, so it has to go before the file is
  // read.
  page = nullptr;
  const QByteArray pdf = Contents(folder.filePath("out.pdf"));
  EXPECT_EQ(CountPages(pdf), 2);
  // In points of 1/72 inch the sheet measures 11 * 72 = 792 by 8.5 * 72 = 612. The numbers may be
  // written with or without decimals.
  EXPECT_TRUE(pdf.contains("/MediaBox [0 0 792 612]") || pdf.contains("/MediaBox [0 0 792.000000 612.000000]"))
      << pdf.mid(pdf.indexOf("/MediaBox"), 60).toStdString();
}

TEST(Printing, AFullDiskIsNoSuccess) {
  QTemporaryDir folder;
  auto setup = Make<PrinterSetup>();
  setup->Printer().setOutputFileName(folder.filePath("out.pdf"));
  const auto page = Make<PrinterGraphics>(setup);
  const FullDisk disk(20'000);
  const auto print = [&page] {
    // The count is just an upper bound: the exception is expected to end the loop long before,
    // while pages are still being drawn.
    for (int i = 0; i < 1000; ++i) {
      page->DrawString(QString("Page %1").arg(i), 100, 100);
      page->NextPage();
    }
  };
  EXPECT_THROW(print(), RuntimeException);
}

TEST(Printing, AFullDiskIsNoticedOnTheOnlyPageToo) {
  QTemporaryDir folder;
  for (const bool isFull : {false, true}) {
    auto setup = Make<PrinterSetup>();
    setup->Printer().setOutputFileName(folder.filePath("out.pdf"));
    const FullDisk disk(isFull ? 500 : 1'000'000);
    // The temporary page ends with this statement, and only then is the single sheet finished.
    // There is no later call that could throw, so the failure is looked for among the reported
    // errors. The pass with plenty of room shows that a good print reports none.
    Make<PrinterGraphics>(setup)->DrawString("One", 100, 100);
    Drive::Settle();
    EXPECT_EQ(Drive::TakeErrors().size(), isFull ? 1 : 0);
  }
}

TEST(Printing, AFileIsNamedAfterWhatIsPrinted) {
  for (const bool hasPageRange : {true, false}) {
    auto setup = Make<PrinterSetup>();
    setup->SetDocumentName("Visa/Gold 5.1");
    setup->HasPageRange = hasPageRange;
    Drive::WhenDialog([&](QDialog& dialog) {
      // The slash would start a folder and becomes a hyphen, while ".1" isn't mistaken for a file
      // extension: ".pdf" is added after it.
      EXPECT_EQ(QFileInfo(dialog.findChild<QLineEdit*>("filename")->text()).fileName(), "Visa-Gold 5.1.pdf");
      EXPECT_EQ(dialog.findChild<QRadioButton*>("printRange")->isEnabled(), hasPageRange);
      dialog.reject();
    });
    EXPECT_FALSE(PrinterDialog(setup));
  }
}

TEST(Printing, ACancelledDialogPrintsNothing) {
  QTemporaryDir folder;
  auto setup = Make<PrinterSetup>();
  setup->Printer().setOutputFileName(folder.filePath("out.pdf"));
  Drive::WhenDialog([](QDialog& dialog) { dialog.reject(); });
  EXPECT_FALSE(PrinterDialog(setup));
  EXPECT_FALSE(QFile::exists(folder.filePath("out.pdf")));
}

TEST(Printing, PageSetupTakesWhatTheUserChose) {
  auto setup = Make<PrinterSetup>();
  Drive::WhenDialog([](QDialog& dialog) {
    dialog.findChild<QRadioButton*>("landscape")->click();
    // A rejected dialog must drop the choice, so the page is still upright below.
    dialog.reject();
  });
  EXPECT_FALSE(setup->PageSetupDialog());
  EXPECT_LT(setup->PageWidth(), setup->PageHeight());

  Drive::WhenDialog([](QDialog& dialog) {
    dialog.findChild<QRadioButton*>("landscape")->click();
    dialog.accept();
  });
  EXPECT_TRUE(setup->PageSetupDialog());
  EXPECT_GT(setup->PageWidth(), setup->PageHeight());
}

TEST(Printing, SetupTextKeepsThePage) {
  auto setup = Make<PrinterSetup>();
  setup->SetSetupText("");
  setup->Printer().setPageSize(QPageSize(QPageSize::A5));
  // Four different margins, so that two exchanged sides would change the text or the page size.
  setup->Printer().setPageMargins({30, 40, 50, 60}, QPageLayout::Point);
  setup->SetLandscape(true);
  const QString text = setup->SetupText();
  auto other = Make<PrinterSetup>();
  other->SetSetupText(text);
  EXPECT_EQ(other->SetupText(), text);
  EXPECT_EQ(other->PageWidth(), setup->PageWidth());
  EXPECT_EQ(other->PageHeight(), setup->PageHeight());
  // Text that can't be read as a set-up leaves the former one in place.
  other->SetSetupText("no set-up at all");
  EXPECT_EQ(other->SetupText(), text);
}
