/*
 * Starts a program detached and returns at once, or waits without limit and keeps its standard
 * output as local text.
 */
#include "base/Shell.h"

#include <QProcess>

void Shell::Execute(const QString& program, const QStringList& arguments) {
  result_.clear();
  if (mode_ == Background) {
    QProcess::startDetached(program, arguments);
    return;
  }
  QProcess process;
  process.start(program, arguments, QIODevice::ReadOnly);
  process.waitForFinished(-1);
  result_ = QString::fromLocal8Bit(process.readAllStandardOutput());
}
