// What stands in the source's own files, for tests that hold them together.
#pragma once

#include <gtest/gtest.h>

#include <QFile>
#include <QRegularExpression>

// Each finding of an expression in a file: what its groups hold, with the whole first.
inline std::vector<QStringList> FindAll(const QString& path, const char* expression) {
  QFile file(path);
  EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << path.toStdString();
  std::vector<QStringList> found;
  const QRegularExpression form(expression, QRegularExpression::MultilineOption);
  for (auto matches = form.globalMatch(QString::fromUtf8(file.readAll())); matches.hasNext();)
    found.push_back(matches.next().capturedTexts());
  return found;
}
