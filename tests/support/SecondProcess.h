// Runs a function of the test program in a process of its own: for what happens when two programs meet, or when one is
// killed.
//
//   const SecondProcess::Program saver("saver", [](const QStringList& arguments) { ... });   // at file level
//   SecondProcess process("saver", {path});
//   process.WaitForOutput("ready");    // the function writes a line with puts
//   process.Kill();
#pragma once

#include <QProcess>

class SecondProcess {
 public:
  struct Program {
    Program(const QString& name, std::function<void(const QStringList&)> run);
  };

  SecondProcess(const QString& program, const QStringList& arguments);
  ~SecondProcess() { Kill(); }

  bool WaitForOutput(const QByteArray& text, int milliseconds = 20000);
  void Kill();  // at once, as a crash would
  bool WaitForEnd();

  // For main: runs what the arguments ask for; false when they ask for nothing.
  static bool Run(const QStringList& arguments);

 private:
  QProcess mProcess;
};
