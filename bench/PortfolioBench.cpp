// The portfolio of somebody who has traded 500 securities in 100,000 transactions.
#include "Ledger.h"

#include "app/App.h"
#include "investments/InvestmentManagerWindow.h"

namespace {

void OpenPortfolio(benchmark::State& state) {
  const OpenLedger ledger;
  // The transactions below count on these rows getting the IDs 1 to 500.
  ledger->SQLExecuteSafe(
      "WITH RECURSIVE Numbers(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Numbers WHERE N < 500) "
      "INSERT INTO Investments (Name, Symbol, Price) SELECT 'Security ' || N, 'S' || N, N FROM Numbers");
  // Spreads the entries evenly, 200 to a security. Transaction 1234, for instance, gets action 10
  // and security 235. As 12 and 500 share the factor 4, each security meets three of the twelve
  // actions.
  ledger->SQLExecuteSafe(
      "UPDATE Transactions SET InvestmentTransaction = 1, InvestmentAction = ID % 12, InvestmentQuantity = 10, "
      "InvestmentID = 1 + ID % 500");
  for (auto _ : state) {
    const auto window = Make<InvestmentManagerWindow>();
    window->Show();
    App().PaintPending();
    window->Close();
  }
}
BENCHMARK(OpenPortfolio)->Unit(benchmark::kMillisecond);

}  // namespace
