#include "app/App.h"

#include "framework/Dialogs.h"

TallywickeApp& App() {
  auto* app = dynamic_cast<TallywickeApp*>(&Application::Instance());
  if (!app) throw TypeMismatchException();
  return *app;
}

void TallywickeApp::ShowError(const QString& message, int64_t code, const QString& place) {
  if (ErrorHandler) return ErrorHandler(message, code, place);
  MessageBox(message + " (" + QString::number(code) + ")");
}

std::optional<QString> TallywickeApp::AskPassword(const QString& fileName) {
  return PasswordHandler(fileName);
}
