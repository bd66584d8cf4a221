#include "support/SecondProcess.h"

namespace {

std::map<QString, std::function<void(const QStringList&)>>& Programs() {
  static std::map<QString, std::function<void(const QStringList&)>> programs;
  return programs;
}

}  // namespace

SecondProcess::Program::Program(const QString& name, std::function<void(const QStringList&)> run) {
  Programs()[name] = std::move(run);
}

SecondProcess::SecondProcess(const QString& program, const QStringList& arguments) {
  process_.setProcessChannelMode(QProcess::ForwardedErrorChannel);
  process_.start(QCoreApplication::applicationFilePath(), QStringList{"--second-process", program} + arguments);
}

bool SecondProcess::WaitForOutput(const QByteArray& text, int milliseconds) {
  QByteArray output;
  while (!output.contains(text)) {
    if (!process_.waitForReadyRead(milliseconds)) return false;
    output += process_.readAllStandardOutput();
  }
  return true;
}

void SecondProcess::Kill() {
  process_.kill();
  process_.waitForFinished();
}

bool SecondProcess::WaitForEnd() {
  return process_.waitForFinished(20000) && process_.exitCode() == 0;
}

bool SecondProcess::Run(const QStringList& arguments) {
  if (arguments.size() < 3 || arguments[1] != "--second-process") return false;
  Programs().at(arguments[2])(arguments.mid(3));
  return true;
}
