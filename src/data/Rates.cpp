/*
 * Stores the worth of currencies and converts it when the base changes. Both public setters take
 * the known rates into memory, reset or rescale what is stored, and write inside one Change, so a
 * failure halfway leaves the old rates. KnownRates and Store translate between real rates and the
 * markers in the file.
 */
#include "data/Rates.h"

#include "base/Number.h"

namespace Data {

namespace {

// All that were set, and the 1 of the base, unless it tells nothing of the others.
Rates KnownRates(Database& database) {
  Rates rates;
  database.ForEachSafe("SELECT ID, Rate FROM Currencies WHERE Rate NOT IN (0, 1)", {},
                       [&rates](const Row& row) { rates[row.Integer(0)] = Worth(row.Double(1)); });
  // Runs second so that the base counts as 1 whatever number its row holds.
  database.ForEachSafe("SELECT ID FROM Currencies WHERE BaseCurrency = 1 AND Rate IS NOT NULL", {},
                       [&rates](const Row& row) { rates[row.Integer(0)] = 1; });
  return rates;
}

void Store(Database& database, int64_t currencyId, double rate) {
  // A plain 1 would read as never set, and KnownRates would then leave the currency out.
  database.SQLExecuteSafe("UPDATE Currencies SET Rate = ? WHERE ID = ?", {rate == 1 ? SameAsBase : rate, currencyId});
}

// Reckoned there and back, 3.87 is 3.8700000000000006.
double WithoutTrace(double rate) {
  const double typed = QString::number(rate, 'g', 12).toDouble();
  // 3.8700000000000006 lies within the limit of 3.87 and becomes it. A third differs from its
  // twelve digits by about 3e-13, far more than the limit, and keeps them all.
  return std::abs(typed - rate) < 2e-15 * rate ? typed : rate;
}

void Divide(Database& database, const Rates& rates, double divisor) {
  for (const auto& [currency, rate] : rates) Store(database, currency, WithoutTrace(rate / divisor));
}

}  // namespace

void SetRates(Database& database, const Rates& rates) {
  if (rates.empty()) return;
  Change change(database);
  if (database.HasRowSafe("SELECT ID FROM Currencies WHERE BaseCurrency = 1 AND Rate IS NULL")) {
    const Rates known = KnownRates(database);
    const auto both = std::ranges::find_if(rates, [&](const auto& rate) { return known.contains(rate.first); });
    database.SQLExecuteSafe("UPDATE Currencies SET Rate = 1");
    // One currency known on both sides ties the old scale to the new. With A at 2 and B at 6,
    // setting A to 4 gives the divisor 0.5, and B becomes 12, still three times A. With no such
    // currency all stay at 1, never set.
    if (both != rates.end()) Divide(database, known, known.at(both->first) / both->second);
  }
  for (const auto& [currency, rate] : rates) Store(database, currency, rate);
  change.Commit();
}

double ReadRate(const QString& text, double present) {
  const double rate = ToNumberNear(text, present);
  // Up to ten times more or less than the present rate counts as near. With a present rate of 0 no
  // positive number passes, and the text is read without a guide.
  const bool isNear = rate <= 10 * present && present <= 10 * rate;
  return isNear ? rate : ToNumber(text);
}

void SetBaseCurrency(Database& database, int64_t currencyId) {
  Change change(database);
  Rates rates = KnownRates(database);
  // Taken out of the map, so that Divide leaves its row alone. If the new base stood at 4, the old
  // base goes from 1 to 0.25 and a currency at 2 to 0.5.
  const auto ofNewBase = rates.extract(currencyId);
  const bool tellsNothing = !ofNewBase && rates.size() > 1;
  database.SQLExecuteSafe("UPDATE Currencies SET Rate = 1 WHERE BaseCurrency = 1");
  if (ofNewBase || tellsNothing) Divide(database, rates, ofNewBase ? ofNewBase.mapped() : 1);
  database.SQLExecuteSafe("UPDATE Currencies SET BaseCurrency = (ID = ?)", {currencyId});
  // Must follow the change of BaseCurrency, since it means the new base, while the reset to 1
  // above means the old one.
  if (tellsNothing) database.SQLExecuteSafe("UPDATE Currencies SET Rate = NULL WHERE BaseCurrency = 1");
  change.Commit();
  database.BaseDecimalPlaces = database.GetCurrencyDecimalPlaces(currencyId);
}

}  // namespace Data
