/*
 * Starts the running executable again with a marker and a name among its arguments; in the copy,
 * Run finds the function registered under that name and calls it. The table must be filled before
 * Run looks, which constructors of file-level Program objects do.
 */
#include "support/SecondProcess.h"

namespace {

std::map<QString, std::function<void(const QStringList&)>>& Programs() {
  // Made at the first call, so file-level objects of other sources can register whichever is
  // initialized first.
  static std::map<QString, std::function<void(const QStringList&)>> programs;
  return programs;
}

}  // namespace

SecondProcess::Program::Program(const QString& name, std::function<void(const QStringList&)> run) {
  Programs()[name] = std::move(run);
}

SecondProcess::SecondProcess(const QString& program, const QStringList& arguments) {
  mProcess.setProcessChannelMode(QProcess::ForwardedErrorChannel);
  mProcess.start(QCoreApplication::applicationFilePath(), QStringList{"--second-process", program} + arguments);
}

bool SecondProcess::WaitForOutput(const QByteArray& text, int milliseconds) {
  QByteArray output;
  // Text may arrive in pieces, so they are joined before the search. The time limit starts anew
  // with each piece.
  while (!output.contains(text)) {
    if (!mProcess.waitForReadyRead(milliseconds)) return false;
    output += mProcess.readAllStandardOutput();
  }
  return true;
}

void SecondProcess::Kill() {
  mProcess.kill();
  mProcess.waitForFinished();
}

bool SecondProcess::WaitForEnd() {
  return mProcess.waitForFinished(20000) && mProcess.exitCode() == 0;
}

bool SecondProcess::Run(const QStringList& arguments) {
  if (arguments.size() < 3 || arguments[1] != "--second-process") return false;
  // Of {path, "--second-process", "saver", "a"} the function named saver gets {"a"}. A name that
  // nobody registered makes at() throw.
  Programs().at(arguments[2])(arguments.mid(3));
  return true;
}
