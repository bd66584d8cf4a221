/*
 * Hands the command line to the application and returns its exit code.
 */
#include "app/App.h"

int main(int argc, char** argv) {
  return TallywickeApp(argc, argv).Run();
}
