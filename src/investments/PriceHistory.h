// The earlier prices of a security, as the data file keeps them: one behind the other, each with the day that it was
// the price of, in the user's number format: "2016-01-08=11;2016-01-04=10,5;".
#pragma once

#include "base/Currency.h"
#include "base/Date.h"

namespace PriceHistory {

struct Entry {
  QString Day;  // as SQL writes it
  Currency Price;
};
std::vector<Entry> Read(const QString& history);  // in the order in which they were filed

// The history with one more price. Without a day there is nothing to file.
QString Append(const QString& history, const Date& day, Currency price);

}  // namespace PriceHistory
