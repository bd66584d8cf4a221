// What a search has found: a row for each transaction, and one for each line of a split that was found on its own. A
// double-click opens the transaction. Rows stay as they were found, whatever happens to their transactions.
#pragma once

#include "controls/CustomListBox.h"
#include "data/Names.h"
#include "data/Transactions.h"

class FoundListBox : public CustomListBox {
 public:
  enum Column { DateColumn, NumberColumn, PayeeColumn, CategoryColumn, AmountColumn, MemoColumn, AccountColumn };

  FoundListBox();

  // On top of the others: a file tells its transactions from the oldest to the newest, and the newest are to stand
  // first. The line is the transaction itself or one of its split.
  void AddFound(const Data::Transaction& transaction, const Data::Line& found, Data::Names& names);

 protected:
  void Event_Open() override;
  void Event_DoubleClick() override;
  bool Event_CompareRows(int64_t row1, int64_t row2, int64_t column, int64_t& result) override;
  QColor CellTextColor(int64_t row, int64_t column) const override;

 private:
  bool IsDebit(int64_t row) const { return Cell(row, AmountColumn).contains('-'); }

  std::unordered_map<int64_t, QString> mDates;  // by day: thousands of rows share a few texts
};
