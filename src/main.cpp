#include "app/App.h"

int main(int argc, char** argv) {
  QCoreApplication::setApplicationName("Tallywicke");  // the title of messages
  return TallywickeApp(argc, argv).Run();
}
