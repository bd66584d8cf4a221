#include "data/Rates.h"

#include "base/Number.h"

namespace Data {

namespace {

using Rates = std::map<int64_t, double>;  // by currency

// All that were set, with the 1 of the currency in which they are told. That is the base or, while the base has no rate
// to the others, the one before it, which has none in the file.
Rates KnownRates(Database& database) {
  Rates rates;
  const auto add = [&rates](const Row& row) { rates[row.Integer(0)] = row.Double(1); };
  database.ForEachSafe(
      "SELECT ID, 1.0 FROM Currencies WHERE Rate IS NULL OR BaseCurrency = 1 ORDER BY BaseCurrency = 1 LIMIT 1", {},
      add);
  database.ForEachSafe("SELECT ID, Rate FROM Currencies WHERE BaseCurrency = 0 AND Rate NOT IN (0, 1)", {}, add);
  return rates;
}

void Store(Database& database, int64_t currencyId, double rate) {
  database.SQLExecuteSafe("UPDATE Currencies SET Rate = ? WHERE ID = ?", {rate == 1 ? SameAsBase : rate, currencyId});
}

// Reckoned there and back, 3.87 is 3.8700000000000006.
double WithoutTrace(double rate) {
  const double typed = QString::number(rate, 'g', 12).toDouble();
  return std::abs(typed - rate) < 1e-14 * rate ? typed : rate;
}

void Divide(Database& database, const Rates& rates, double divisor) {
  for (const auto& [currency, rate] : rates) Store(database, currency, WithoutTrace(rate / divisor));
}

}  // namespace

void SetRate(Database& database, int64_t currencyId, double rate) {
  Change change(database);
  if (database.HasRowSafe("SELECT ID FROM Currencies WHERE Rate IS NULL")) {
    const Rates rates = KnownRates(database);
    const auto known = rates.find(currencyId);
    database.SQLExecuteSafe("UPDATE Currencies SET Rate = 1 WHERE Rate IS NULL");
    if (known != rates.end()) Divide(database, rates, known->second / rate);
  }
  Store(database, currencyId, rate);
  change.Commit();
}

double ReadRate(const QString& text, double present) {
  const double rate = ToNumberNear(text, present);
  const bool isNear = rate <= 10 * present && present <= 10 * rate;
  return isNear ? rate : ToNumber(text);
}

void SetBaseCurrency(Database& database, int64_t currencyId) {
  Change change(database);
  Rates rates = KnownRates(database);
  const auto ofNewBase = rates.extract(currencyId);
  database.SQLExecuteSafe("UPDATE Currencies SET Rate = 1 WHERE BaseCurrency = 1 OR Rate IS NULL");
  database.SQLExecuteSafe("UPDATE Currencies SET BaseCurrency = (ID = ?)", {currencyId});
  if (ofNewBase) {
    Divide(database, rates, ofNewBase.mapped());
  } else if (rates.size() > 1) {
    for (const auto& [currency, rate] : rates)
      if (rate == 1) database.SQLExecuteSafe("UPDATE Currencies SET Rate = NULL WHERE ID = ?", {currency});
  }
  change.Commit();
  database.BaseDecimalPlaces = database.GetCurrencyDecimalPlaces(currencyId);
}

}  // namespace Data
