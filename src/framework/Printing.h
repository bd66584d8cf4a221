// Printing: the set-up that the user chose, the printer dialog, and the pages that are drawn on.
//
//   auto setup = Make<PrinterSetup>();
//   if (auto page = PrinterDialog(setup)) page->DrawString("Hello", 100, 100);
#pragma once

#include "framework/Graphics.h"

class QPrinter;

class PrinterSetup : public Object {
 public:
  PrinterSetup();
  ~PrinterSetup() override;
  QString SetupText() const;  // paper, orientation, margins, printer; "" gives the defaults
  void SetSetupText(const QString& text);
  void SetMaxResolution(int64_t dotsPerInch);  // before the dialog
  int64_t HorizontalResolution() const;        // after it: 300 whenever possible, never below 96
  int64_t VerticalResolution() const;
  void SetLandscape(bool landscape);
  int64_t PageWidth() const;  // printable area in dots
  int64_t PageHeight() const;
  bool PageSetupDialog();

  // For the printer dialog
  void SetDocumentName(const QString& name);  // of the job, and of a file that is printed into
  bool HasPageRange = false;                  // the user can choose pages, and gets only these

  QPrinter& Printer() { return *mPrinter; }

 private:
  std::unique_ptr<QPrinter> mPrinter;
};

// Draws on the pages of one print job. The first page is open; the job ends with the last holder.
class PrinterGraphics : public Graphics {
 public:
  // This and NextPage raise RuntimeException when the printer, or the file that it prints into, can't be used.
  explicit PrinterGraphics(const Ref<PrinterSetup>& setup);
  ~PrinterGraphics() override;
  int64_t Copies() const { return mCopies; }  // the program repeats its output itself
  int64_t FirstPage() const { return mFirstPage; }
  int64_t LastPage() const { return mLastPage; }  // a huge number for all pages
  void NextPage();

 private:
  friend Ref<PrinterGraphics> PrinterDialog(const Ref<PrinterSetup>& setup);
  PrinterGraphics(const Ref<PrinterSetup>& setup, std::unique_ptr<QPainter> painter);

  Ref<PrinterSetup> mSetup;
  std::unique_ptr<QPainter> mOwnPainter;
  int64_t mCopies = 1, mFirstPage = 1, mLastPage = 1'000'000;
};

// Empty when the user cancels.
Ref<PrinterGraphics> PrinterDialog(const Ref<PrinterSetup>& setup);
