// The two lists that answer where money went: sums for each month, and the transactions behind them. Each reads the
// file before it touches the list, so a failure leaves the list as it is. The result is the line to stand above it:
// "Income: $ 2,500.00 | Expenses: $ -299.85 | Difference: $ 2,200.15".
#pragma once

#include "reports/Reporting.h"

class CustomListBox;

namespace Reporting {

// A row for each key, which is its tag, and a column for each period. The columns are headed by their month, or by both
// days of a custom range.
QString ShowSummary(Data::Database& database, CustomListBox& list, const Selection& selection, bool isCustomRange);

// The lines of each key by date, with their sum below. Their rows have the transaction's ID as tag, all others none.
QString ShowDetails(Data::Database& database, CustomListBox& list, const Selection& selection);

}  // namespace Reporting
