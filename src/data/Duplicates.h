// Transactions that an import has brought although the file had them already: entered by hand, imported before without
// the bank's names, or recorded as a transfer in the other account.
//
//   const std::vector<Data::Duplicate> pairs = Data::FindDuplicates(database, checking, run);
//   ...  // the user ticks those that are one
//   Data::RemoveDuplicates(database, ticked, true, run);
//
// What can be one moves the same money through the same account, or the same shares where no money moves, and
//
//   - has the same check number, or lies close together: the user's entry from seven days before the bank's day to
//     three days after it, the two ends of a transfer up to seven days apart;
//   - hasn't two different names by the bank, on two different days or in one file. A line that waited at the bank has
//     none yet: it is missing in the next file, which has it booked on another day, with another text.
//
// Two ends in different currencies may also differ by 5 %, unless this one is reconciled: the bank had another rate.
// And what the bank itself calls the same can have got another amount within the week, at a like payee: a tip, a petrol
// pump.
//
// Of all such pairs the likeliest come first, and each transaction has one partner.
#pragma once

#include "data/KnownLines.h"

namespace Data {

struct Duplicate {
  // A transaction as one account sees it: a row of its own, or the end of a transfer that reaches it.
  struct Entry {
    int64_t ID = 0, SplitID = 0;
    int64_t AccountID = 0;
    bool IsOwn = true;  // the account's own row
    Date Day = Date::None();
    QString Number, FiTId;
    Movement Moved{Currency()};
    Currency Amount;     // as the account sees it
    Currency RowAmount;  // as the row has it
    int64_t PayeeID = 0, SecurityID = 0;
    int64_t Status = 0;         // in the account
    bool IsReconciled = false;  // in any account
    bool HasRate = false;       // the two ends are in different currencies, and this one can still change
    bool IsReplaced = false;    // it waited at the bank, and isn't in the new file, which covers its day
  };
  Entry Imported, Original;
  bool HasNewAmount = false;

  // The imported one goes. Only a new transfer stays, for the plain row that its other account had.
  bool OriginalGoes() const { return !Imported.IsOwn; }
};

// In the order in which the import has added its transactions.
std::vector<Duplicate> FindDuplicates(Database& database, int64_t accountId, const ImportRun& run);

// Makes one of each pair. What stays takes over what the bank knows better: its name, the number of a check that waits
// to be printed, an earlier day, a new amount or rate. It becomes cleared, if asked for; a reconciled one stays as it
// is. Payees and securities that came for the deleted rows alone go with them.
void RemoveDuplicates(Database& database, const std::vector<Duplicate>& duplicates, bool clearOriginals,
                      const ImportRun& run);

}  // namespace Data
