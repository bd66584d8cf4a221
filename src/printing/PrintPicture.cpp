/*
 * Scales a picture, or what lies right of the given left edge, to fill one page per copy; the
 * first copy uses the page already open.
 */
#include "printing/PrintPicture.h"

#include "framework/Picture.h"
#include "printing/ChoosePrinter.h"

void PrintPicture(const Picture& picture, const QString& name) {
  if (const auto page = ChoosePrinter(name, Make<PrinterSetup>())) PrintPicture(picture, *page);
}

void PrintPicture(const Picture& picture, PrinterGraphics& page, int64_t left) {
  for (int64_t copy = 0; copy < page.Copies(); ++copy) {
    if (copy > 0) page.NextPage();
    page.DrawPicture(picture, 0, 0, page.Width(), page.Height(), left, 0, picture.Width() - left, picture.Height());
  }
}
