// The files that the program loads by name: its pictures and help pages.
#include <gtest/gtest.h>

#include <QDirIterator>
#include <QImage>
#include <QUrl>

#include "support/SourceText.h"

TEST(Resources, EveryPictureHasItsSizeAndADoubleSizeTwin) {
  const std::pair<int, QStringList> bySize[] = {
      {16,
       {"reminders16", "budget16", "reports16", "doc16", "credit16", "bank16", "cash16", "investments16", "loan16"}},
      {24, {"checkportrait_24", "checklandscape_24"}},
      {48, {"icon_48", "currency_48", "accounts_48", "reminders_48", "budget_48", "password_48", "check_48"}}};
  for (const auto& [size, names] : bySize) {
    for (const QString& name : names) {
      // An image that can't be loaded has the size 0 x 0, so this finds a missing picture as well
      // as one of the wrong size.
      EXPECT_EQ(QImage(":/pictures/" + name + ".png").size(), QSize(size, size)) << name.toStdString();
      EXPECT_EQ(QImage(":/pictures/" + name + "@2x.png").size(), QSize(2 * size, 2 * size)) << name.toStdString();
    }
  }
}

// Checks the links in both directions: from page to page, and from the names in the source code to
// the pages.
TEST(Resources, EveryHelpPageThatIsNamedExistsAndLeadsOn) {
  const QDir folder(SOURCE_FOLDER "/resources/TallywickeHelp");
  const QString start = "Tallywicke.html";
  const QStringList pages = folder.entryList({"*.html"});
  for (const QString& page : pages) {
    QStringList targets;
    // Links are percent-encoded but file names are not: "First%20Steps.html" must be looked up as
    // "First Steps.html". The whole target is taken as a file name in this folder, so a link with
    // an anchor or to a website would fail.
    for (const QStringList& link : FindAll(folder.filePath(page), "href=\"([^\"]*)\"")) {
      targets += QUrl::fromPercentEncoding(link[1].toUtf8());
      EXPECT_TRUE(folder.exists(targets.last())) << page.toStdString() << " -> " << targets.last().toStdString();
    }
    // Each page leads back to the start page, and that leads to all of them.
    for (const QString& other : page == start ? pages : QStringList(start))
      EXPECT_TRUE(other == page || targets.contains(other)) << page.toStdString() << " -> " << other.toStdString();
  }

  // Any string literal in the sources that ends in .html and has no slash counts as the name of a
  // help page.
  QDirIterator sources(SOURCE_FOLDER "/src", {"*.cpp", "*.h"}, QDir::Files, QDirIterator::Subdirectories);
  while (sources.hasNext()) {
    const QString source = sources.next();
    for (const QStringList& page : FindAll(source, "\"([^\"/]+\\.html)\""))
      EXPECT_TRUE(pages.contains(page[1])) << source.toStdString() << " -> " << page[1].toStdString();
  }
}
