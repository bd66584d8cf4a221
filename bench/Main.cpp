/*
 * Starts the application, makes the ledger and runs the benchmarks.
 */
#include "Ledger.h"

#include "app/App.h"

int main(int argc, char** argv) {
  // Takes the benchmark flags out of argv before the application reads it.
  benchmark::Initialize(&argc, argv);
  // Has to be set before the application is constructed, when Qt picks its platform.
  if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
  TallywickeApp application(argc, argv);
  // Made here, so that no benchmark bears the cost of building it.
  Ledger();
  benchmark::RunSpecifiedBenchmarks();
}
