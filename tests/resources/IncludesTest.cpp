// The README's table of folders, from its first row to its last, is the order in which headers know each other.
#include <gtest/gtest.h>

#include <QDirIterator>

#include "support/SourceText.h"

TEST(Includes, HeadersKnowOnlyTheirOwnFolderAndThoseAbove) {
  const QString source = SOURCE_FOLDER;
  std::map<QString, int> rows;
  int row = 0;
  for (const QStringList& line : FindAll(source + "/README.md", "^\\| (`src/[^|]*)\\|")) {
    ++row;
    for (const QString& folder : line[1].split('`'))
      if (folder.startsWith("src/")) rows[folder.mid(4)] = row;
  }

  QDirIterator headers(source + "/src", {"*.h"}, QDir::Files, QDirIterator::Subdirectories);
  while (headers.hasNext()) {
    const QString header = headers.next().mid(source.size() + 5), own = header.section('/', 0, 0);
    EXPECT_TRUE(rows.contains(own)) << "The README's table lacks src/" << own.toStdString();
    for (const QStringList& include : FindAll(headers.filePath(), "^#include \"(\\w+)/.*\""))
      EXPECT_TRUE(include[1] == own || rows[include[1]] < rows[own])
          << header.toStdString() << ": " << include[0].toStdString();
  }
}
