/*
 * Fills register lists from the data file, refreshes the rows of single transactions, and works
 * out the balance columns and cleared marks. A Filling reads own transactions, then transfers that
 * arrive whole, then split lines that arrive. Row tags tie rows to records: "12" is a transaction,
 * "12;5" a line of it. The amount cells carry signed numbers in their tags, which
 * PopulateRegisterListBalances adds up, so the list must be filled before the balances are.
 */
#include "register/RegisterFill.h"

#include "app/App.h"
#include "data/BulkChange.h"
#include "data/InvestmentActions.h"
#include "data/Names.h"
#include "prefs/Preferences.h"
#include "register/RegisterColumns.h"
#include "ui/Format.h"

namespace UI {

namespace {

// A reconciled row shows the letter R and no box; the others have a box, ticked if cleared. The
// tag keeps the mark as stored, so MarkTransactionsCleared can put a box back after a write that
// didn't take place.
void SetClearedCell(CustomListBox& list, int64_t row, int64_t column, int64_t status) {
  const bool reconciled = status == Data::ClearedStatus::Reconciled, cleared = status == Data::ClearedStatus::Cleared;
  const QString mark = reconciled ? QStringLiteral("R") : cleared ? QStringLiteral("C") : QString();
  list.SetCellType(row, column, reconciled ? ListBox::PlainCell : ListBox::CheckBoxCell);
  list.SetCell(row, column, reconciled ? mark : QString());
  list.SetCellCheck(row, column, cleared);
  list.SetCellTag(row, column, mark);
}

// One filling of a list. Each of the three kinds of rows is one pass over the file.
class Filling {
 public:
  // Column positions are read once, when the object is made, so the list must have been laid out
  // with the same preferences.
  Filling(CustomListBox& list, int64_t accountId, const RegisterChoice& choice)
      : mList(list),
        mAccount(accountId),
        mChoice(choice),
        mDatabase(*App().MainDatabase),
        mNames(mDatabase),
        mDecimals(mNames.GetAccountDecimalPlaces(accountId)) {}

  // Only these transactions, whose rows may be in the list.
  void LimitTo(const std::set<int64_t>& transactionIds) {
    // Keeps a pointer to the caller's set, which has to outlive the filling. The rows are noted
    // before anything is inserted; RowFor and RemoveOld correct for what is added above them
    // later.
    mOnly = &transactionIds;
    for (int64_t row = 0; row < mList.ListCount(); ++row) {
      const Variant tag = mList.RowTag(row);
      if (transactionIds.contains(tag.Integer())) mOld.emplace(tag.Text(), row);
    }
  }

  // RemoveOld has to wait for both passes, as either can claim an old row. Sorting comes last
  // because it would upset the noted row numbers.
  void Fill() {
    const int64_t sorted = mList.SortedColumn();
    // With an ascending sort the own transactions are appended, otherwise they are put on top. A
    // list without a sorted column counts as not ascending.
    mNewestLast = sorted >= 0 && mList.SortDirection(sorted) == ListBox::Ascending;
    AddOwn();
    AddIncoming();
    RemoveOld();
    mList.Sort();
  }

 private:
  // What all queries select first, in this order; and what each one adds.
  enum Field {
    ID,
    TransactionDate,
    Number,
    PayeeID,
    OtherID,
    Withdrawal,
    Deposit,
    Memo,
    Status,
    IsInvestment,
    Action,
    InvestmentID,  // own transactions
    // Shares index 9 with IsInvestment, and LineID shares 10 with Action, because the queries
    // differ after the status. A change to a SELECT must keep these places.
    Rate = IsInvestment,
    LineID  // transfers and lines
  };

  // Hands over the records that the choice allows. The text goes up to the condition for the account.
  void ForEach(QString select, const QString& status, const std::function<void(const Row&)>& use) {
    // The values must stand in the order of the question marks: the account, then the dates, then
    // the IDs.
    Values values = {mAccount};
    const auto [start, end] = mChoice.Dates;
    if (start || end) {
      select += " AND DATE(TransactionDate) BETWEEN ? AND ?";
      // An open side gets the earliest or latest date, so one condition serves both. With neither
      // side given there is no condition.
      values.insert(values.end(), {start ? start.SqlText() : "0001-01-01", end ? end.SqlText() : "9999-12-31"});
    }
    if (mOnly && !mOnly->empty()) {
      // Narrows the reading to the span of the IDs; the callback then picks exactly. For 3 and 90
      // the query also finds those between, which are dropped.
      select += " AND Transactions.ID BETWEEN ? AND ?";
      values.insert(values.end(), {*mOnly->begin(), *mOnly->rbegin()});
    }
    // The conditions say IS NOT rather than <>, so that a record with no status at all is kept.
    if (mChoice.HideReconciled) select += " AND " + status;
    mDatabase.ForEachSafe(select, values, [&](const Row& record) {
      if (!mOnly || mOnly->contains(record.Integer(ID))) use(record);
    });
  }

  void AddOwn() {
    // Counted beforehand in one go, which spares a query for each split transaction.
    const std::unordered_map<int64_t, int64_t> lines = CountLines();
    ForEach(
        "SELECT ID, TransactionDate, Number, PayeeID, CategoryID, Withdrawal, Deposit, Memo, Status, "
        "InvestmentTransaction, InvestmentAction, InvestmentID FROM Transactions WHERE AccountID = ?",
        "Status IS NOT 2", [&](const Row& record) {
          const int64_t other = record.Integer(OtherID);
          const int64_t row = RowFor(record.Integer(ID), mNewestLast);
          SetShared(row, record);

          const bool investment = record.Integer(IsInvestment) != 0;
          QString category = NameOf(other);
          bool split = false;
          // No category can mean a split or merely an empty field. It is a split only if lines
          // were counted: three of them give "3 Splits".
          if (record.IsNull(OtherID) && !investment) {
            const auto found = lines.find(record.Integer(ID));
            split = found != lines.end();
            if (split) category = QString::number(found->second) + " Splits";
          }
          mList.SetCell(row, mCategory, category);
          mList.SetCellTag(row, mCategory, split ? Variant("split") : Variant());

          std::optional<double> debit = Amount(record, Withdrawal);
          // Replaces the number and payee that SetShared has just written, so it must come after
          // it.
          if (investment) {
            mList.SetCell(row, mNumber, Data::KindOf(record.Integer(Action)).Name);
            mList.SetCell(row, mPayee, mNames.GetInvestmentName(record.Integer(InvestmentID)));
            // An investment without an amount shows a zero instead of an empty cell, unless it has
            // a credit.
            debit = debit.value_or(0);
          }
          // An action that moves no cash still shows its amount, but its tag is 0 and the balance
          // stays as it was.
          SetAmount(row, debit, Amount(record, Deposit),
                    Data::MovesCash(investment, record.Integer(Action), mNames.Exists(other)));
        });
  }

  // How many lines each split transaction has.
  std::unordered_map<int64_t, int64_t> CountLines() {
    std::unordered_map<int64_t, int64_t> lines;
    // Without a limit the range covers the IDs from 0 upwards.
    const int64_t first = mOnly && !mOnly->empty() ? *mOnly->begin() : 0;
    const int64_t last = mOnly && !mOnly->empty() ? *mOnly->rbegin() : std::numeric_limits<int64_t>::max();
    mDatabase.ForEachSafe("SELECT TransactionID FROM Splits WHERE TransactionID BETWEEN ? AND ?", {first, last},
                          [&](const Row& line) { ++lines[line.Integer(0)]; });
    return lines;
  }

  // What another account gives arrives here: the sides change, and the rate makes it this account's money.
  void AddIncoming() {
    const auto add = [this](const Row& record, const Variant& tag) {
      const int64_t row = RowFor(tag, true);
      SetShared(row, record);
      mList.SetCell(row, mCategory, NameOf(record.Integer(OtherID)));
      mList.SetCellTag(row, mCategory, {});
      const std::optional<double> rate = Amount(record, Rate);
      // An empty amount stays empty, and without a rate the amount is taken over unchanged. A
      // withdrawal of 100 at a rate of 0.9 arrives as 90.
      const auto converted = [&](Field field) {
        const std::optional<double> amount = Amount(record, field);
        return amount && rate ? record.Money(field).Exchanged(*rate, mDecimals).ToDouble() : amount;
      };
      // The deposit goes in as the debit and the withdrawal as the credit, since money that leaves
      // the other account comes in here.
      SetAmount(row, converted(Deposit), converted(Withdrawal), true);
    };
    ForEach(
        "SELECT ID, TransactionDate, Number, PayeeID, AccountID, Withdrawal, Deposit, Memo, Status2, Rate "
        "FROM Transactions WHERE CategoryID = ?",
        "Status2 IS NOT 2", [&](const Row& record) { add(record, record.Integer(ID)); });
    // Lines of split transactions that name this account. One transaction can have several, so the
    // line's ID joins the tag and each gets a row of its own.
    ForEach(
        "SELECT Transactions.ID, TransactionDate, Number, PayeeID, AccountID, Splits.Withdrawal, Splits.Deposit, "
        "Splits.Memo, Splits.Status, Splits.Rate, Splits.ID "
        "FROM Splits CROSS JOIN Transactions ON Transactions.ID = Splits.TransactionID WHERE Splits.CategoryID = ?",
        "Splits.Status IS NOT 2", [&](const Row& record) { add(record, record.Text(ID) + ';' + record.Text(LineID)); });
  }

  int64_t RowFor(const Variant& tag, bool atEnd) {
    if (!mOld.empty()) {
      if (const auto known = mOld.find(tag.Text()); known != mOld.end()) {
        // Rows inserted on top have pushed the old ones down: row 4 is now row 6 after two of
        // them. Rows added at the end change nothing.
        const int64_t row = known->second + mOnTop;
        // A row still in mOld at the end is removed, so one that is used again must leave it.
        mOld.erase(known);
        return row;
      }
    }
    mList.InsertRow(atEnd ? mList.ListCount() : 0, {});
    if (!atEnd) ++mOnTop;
    mList.SetRowTag(mList.LastIndex(), tag);
    return mList.LastIndex();
  }

  // Rows of the transactions that no record stands behind any more.
  void RemoveOld() {
    // From the bottom up, because removing a row would shift those below it.
    std::set<int64_t, std::greater<>> rows;
    for (const auto& [tag, row] : mOld) rows.insert(row + mOnTop);
    for (const int64_t row : rows) mList.RemoveRow(row);
  }

  void SetShared(int64_t row, const Row& record) {
    const DateTexts& date = TextsOf(record.Text(TransactionDate));
    mList.SetCell(row, mDate, date.Short);
    // The tag holds the SQL form, whose text order is the order of the days; the balances compare
    // it with their date range.
    mList.SetCellTag(row, mDate, date.Sql);
    mList.SetCell(row, mNumber, record.Text(Number));
    mList.SetCell(row, mPayee, mNames.GetPayeeName(record.Integer(PayeeID)));
    mList.SetCell(row, mMemo, record.Text(Memo));
    SetClearedCell(mList, row, mCleared, record.Integer(Status));
  }

  // Keeps an empty field apart from a zero, which is shown as an amount.
  static std::optional<double> Amount(const Row& record, Field field) {
    return record.IsNull(field) ? std::nullopt : std::optional(record.Double(field));
  }

  // One side shows the amount, the other is empty. Should both be given, the credit wins.
  void SetAmount(int64_t row, std::optional<double> debit, std::optional<double> credit, bool movesCash) {
    // Debits become negative, so that the two tags of a row add up to its effect on the balance. A
    // withdrawal of 25 gives -25 and 0, a deposit of 25 gives 0 and 25.
    if (debit) *debit = -*debit;
    if (credit) debit.reset();
    const auto set = [&](int64_t column, const std::optional<double>& amount) {
      mList.SetCell(row, column, amount ? FormatAmount(*amount, false, mDecimals) : QString());
      mList.SetCellTag(row, column,
                       !debit && !credit     ? Variant()
                       : movesCash && amount ? Variant(*amount)
                                             : Variant(0));
    };
    set(mDebit, debit);
    set(mCredit, credit);
  }

  // The same few names and dates stand in many rows, which share their texts.
  const QString& NameOf(int64_t accountOrCategory) {
    // The reference stays valid while the map grows, since an unordered_map doesn't move its
    // elements.
    const auto [known, isNew] = mTexts.try_emplace(accountOrCategory);
    if (isNew) known->second = mNames.GenerateAccountOrCategoryName(accountOrCategory);
    return known->second;
  }
  struct DateTexts {
    QString Short, Sql;
  };
  const DateTexts& TextsOf(const QString& stored) {
    const auto [known, isNew] = mDates.try_emplace(stored);
    // A known text skips the parsing. One that yields no date leaves both forms empty, and they
    // are remembered like that.
    if (const Date date = isNew ? Date::FromSql(stored) : Date::None())
      known->second = {SafeShortDate(date), SafeSQLDate(date)};
    return known->second;
  }

  CustomListBox& mList;
  const int64_t mAccount;
  const RegisterChoice& mChoice;
  Data::Database& mDatabase;
  Data::Names mNames;
  const int64_t mDecimals;
  const int64_t mDate = Preferences::Columns.Date, mNumber = Preferences::Columns.Number,
                mPayee = Preferences::Columns.Payee, mCategory = Preferences::Columns.Category,
                mDebit = Preferences::Columns.Debit, mCredit = Preferences::Columns.Credit,
                mCleared = Preferences::Columns.Cleared, mMemo = Preferences::Columns.Memo;

  bool mNewestLast = false;
  int64_t mOnTop = 0;                        // rows inserted above all others
  const std::set<int64_t>* mOnly = nullptr;  // the transactions asked for; null: all
  std::multimap<QString, int64_t> mOld;      // their rows that no record has filled yet, as they stood at first
  std::unordered_map<int64_t, QString> mTexts;
  std::unordered_map<QString, DateTexts> mDates;
};

}  // namespace

void PopulateRegisterList(CustomListBox& list, int64_t accountId, const RegisterChoice& choice) {
  const WaitCursor wait;
  // This empties the list, so the filling finds no old rows and inserts one for each record.
  SetUpRegisterList(list, accountId);
  Filling(list, accountId, choice).Fill();
}

void RefreshRegisterTransactions(CustomListBox& list, int64_t accountId, const std::set<int64_t>& transactionIds,
                                 const RegisterChoice& choice) {
  // With an empty set the ID condition would be left out, and the whole account would be read for
  // nothing.
  if (transactionIds.empty()) return;
  Filling filling(list, accountId, choice);
  // Has to come before Fill. Known rows are then overwritten, new ones inserted, and those whose
  // transaction is gone or no longer matches the choice are removed.
  filling.LimitTo(transactionIds);
  filling.Fill();
}

// Prefers the very row, then the first one of the same transaction, else -1. If "12;5" is gone but
// "12;6" is there, that one is found.
int64_t GetRegisterRow(const CustomListBox& list, const Variant& tag) {
  int64_t first = -1;
  for (int64_t row = 0; row < list.ListCount(); ++row) {
    const Variant other = list.RowTag(row);
    if (other == tag) return row;
    if (first < 0 && other.Integer() == tag.Integer()) first = row;
  }
  return first;
}

void PopulateRegisterListBalances(CustomListBox& list, int64_t accountId, const DateRange& dates,
                                  const std::optional<Data::AccountTotals>& known) {
  Data::Database& database = *App().MainDatabase;
  const int64_t decimals = database.GetAccountDecimalPlaces(accountId);
  const Preferences::RegisterColumns& columns = Preferences::Columns;
  // The dates are compared as text. An empty start comes before every day, and "9" comes after
  // those whose year begins with a lower digit.
  const QString first = dates.Start ? dates.Start.SqlText() : QString(), last = dates.End ? dates.End.SqlText() : "9";
  const auto isInRange = [&](int64_t row) {
    if (!dates.Start && !dates.End) return true;
    const QString day = list.CellTag(row, columns.Date).Text().left(10);
    return first <= day && day <= last;
  };

  // Starts from the totals at the end of the range. The known ones are used only without an end
  // date, because with one they could include later transactions.
  auto [running, cleared] = known && !dates.End ? *known : Data::GetAccountTotals(database, accountId, dates.End);
  const int64_t count = list.ListCount(), sorted = list.SortedColumn();
  const bool fromEnd = sorted >= 0 && list.SortDirection(sorted) == ListBox::Ascending;
  for (int64_t i = 0; i < count; ++i) {
    // Goes from the newest row to the oldest, which with an ascending sort means from the bottom
    // up.
    const int64_t row = fromEnd ? count - 1 - i : i;
    const bool counts = isInRange(row);
    list.SetCell(row, columns.Balance, counts ? FormatAmount(running, false, decimals) : QString());
    list.SetCell(row, columns.ClearedBalance, counts ? FormatAmount(cleared, false, decimals) : QString());
    // A row outside the range has empty balances and leaves the running totals alone.
    if (!counts) continue;
    const Currency amount = list.CellTag(row, columns.Debit).Money() + list.CellTag(row, columns.Credit).Money();
    // Subtracted after the cells are written, so a row shows the balance including itself. From a
    // total of 100, a newest row of -25 shows 100 and the next older one 125.
    running -= amount;
    // Reconciled rows have no tick but count as cleared, so both are asked.
    if (list.CellCheck(row, columns.Cleared) || IsReconciled(list, row)) cleared -= amount;
  }
}

bool IsReconciled(const CustomListBox& list, int64_t row) {
  // Relies on SetClearedCell, which writes the letter into the cell text for reconciled rows and
  // leaves it empty for the others.
  return list.Cell(row, Preferences::Columns.Cleared) == u"R";
}

void MarkTransactionsCleared(CustomListBox& list, const std::vector<int64_t>& rows, bool cleared, int64_t accountId) {
  const int64_t column = Preferences::Columns.Cleared;
  const int64_t status = cleared ? Data::ClearedStatus::Cleared : Data::ClearedStatus::Uncleared;
  std::vector<Variant> tags;
  for (const int64_t row : rows)
    if (!cleared || !IsReconciled(list, row)) tags.push_back(list.RowTag(row));
  const std::set<QString> written = Data::SetBulkTransactionStatus(*App().MainDatabase, accountId, status, tags);
  for (const int64_t row : rows) {
    if (cleared && IsReconciled(list, row)) continue;
    // The screen follows what was really written.
    if (written.contains(list.RowTag(row).Text())) {
      SetClearedCell(list, row, column, status);
    } else {
      list.SetCellCheck(row, column, list.CellTag(row, column).Text() == u"C");
    }
  }
}

}  // namespace UI
