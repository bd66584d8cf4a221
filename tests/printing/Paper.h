// What came out of the printer.
//
//   Paper paper;                                // Letter
//   paper.WhenPrinter();                        // the next printer dialog prints here
//   PrintCustomListBox::Print(list, "List");
//   EXPECT_EQ(paper.Lines(1)[0], "Date Payee Amount");
#pragma once

#include <QTemporaryDir>

#include "framework/Printing.h"
#include "support/Drive.h"

class Paper {
 public:
  explicit Paper(bool landscape = false);
  ~Paper();

  // The user presses Print in the dialog, after he has chosen something there.
  void WhenPrinter(std::function<void(QDialog&)> choose = {});

  struct Word {
    QString Text;
    double Left, Right, Bottom;  // in inches, within the printable area
  };
  int Pages();
  std::vector<Word> Words(int page);  // page 1 is the first
  QStringList Lines(int page);        // the words of each line, from top to bottom

 private:
  void Read();

  QTemporaryDir mFolder;
  QPointF mCorner;  // of the printable area, in points
  std::vector<std::vector<Word>> mPages;
};
