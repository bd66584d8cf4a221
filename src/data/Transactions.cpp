/*
 * Turns rows of Transactions and Reminders into one form, with signed amounts and a list of lines,
 * and hands them one by one to the caller's function. A Reader first loads the names and the split
 * lines, then fills in what both tables share; the columns of one table alone are read in between,
 * and Finish derives cash and lines at the end. For reminders Plan follows, which rounds and sets
 * present rates. Nothing is written to the database.
 */
#include "data/Transactions.h"

#include "base/SqlStatement.h"
#include "data/Codes.h"
#include "data/InvestmentActions.h"
#include "data/Names.h"

namespace Data {

namespace {

// What both tables give first, in this order.
enum Field {
  // These are the column positions in both SELECT lists below, counted from 0. A column that is
  // added or moved there must move here too.
  ID,
  AccountID,
  Day,
  Number,
  PayeeID,
  CategoryID,
  Withdrawal,
  Deposit,
  Memo,
  Status,  // from here on a reminder has none
  Status2,
  Rate,
  FiTId,
  IsInvestment,
  InvestmentID,
  Action,
  Quantity,
  Price,
  Dividend,
  Fee,
  // The query for reminders ends differently: its columns 9 and 10, where the other has Status and
  // Status2, are Repeat and EndDate.
  Repeat = Status,
  LastDay
};

// Keeps a missing amount apart from 0, which shows which of the two columns the file uses.
std::optional<Currency> Money(const Row& row, int column) {
  return row.IsNull(column) ? std::nullopt : std::optional(row.Money(column));
}

// Null only where the file has none, since LIKE finds an empty memo and not a missing one.
QString MemoOf(const Row& row, int column) {
  const QString memo = row.Text(column);
  return memo.isNull() && !row.IsNull(column) ? QStringLiteral("") : memo;
}

// What stands around the rows of one pass: all accounts and categories, and the lines of the splits.
class Reader {
 public:
  // Reads the lines up front, so that the walk needs no query for each row. The owner column is
  // TransactionID or ReminderID; an id of 0 loads the lines of all owners of that kind.
  Reader(Database& database, const QString& ownerOfLines, int64_t id = 0) : mNames(database) {
    database.ForEachSafe("SELECT " + ownerOfLines +
                             ", ID, CategoryID, Withdrawal, Deposit, Memo, Status, Rate FROM Splits WHERE " +
                             ownerOfLines + (id != 0 ? " = ?" : " IS NOT NULL"),
                         id != 0 ? Values{id} : Values(), [&](const Row& row) {
                           Line& line = mSplits[row.Integer(0)].emplace_back();
                           line.SplitID = row.Integer(1);
                           SetMoney(line, row, 2, 3, 4);
                           line.Memo = MemoOf(row, 5);
                           line.Status2 = row.Integer(6);
                           // Comes after SetMoney, since SetRate looks up the decimals through
                           // CategoryID.
                           if (!row.IsNull(7)) SetRate(line, row.Double(7));
                         });
  }

  // Assigns every shared field even when the row has nothing there, because ForEachTransaction
  // uses the same object for row after row.
  void ReadShared(Transaction& transaction, const Row& row) {
    transaction.ID = row.Integer(ID);
    transaction.AccountID = row.Integer(AccountID);
    transaction.Day = row.DateValue(Day).AtMidnight();
    transaction.Number = row.Text(Number);
    transaction.PayeeID = row.Integer(PayeeID);
    transaction.Memo = MemoOf(row, Memo);
    SetMoney(transaction, row, CategoryID, Withdrawal, Deposit);
  }

  void SetRate(Line& line, double rate) {
    line.Rate = rate;
    line.RateDecimals = mNames.GetAccountDecimalPlaces(line.CategoryID);
  }
  // As a reminder will record it: at the present rates, and in whole units of the account's money, line by line.
  void Plan(Transaction& transaction) {
    // Needs the lines, so Finish has to run before it.
    const int64_t decimals = mNames.GetAccountDecimalPlaces(transaction.AccountID);
    const auto plan = [&](Line& line) {
      line.Amount = Currency::Rounded(line.Amount.ToDouble(), decimals);
      // Where no present rate is known, the one from the file stays.
      if (const auto rate = mNames.GetTransferRate(transaction.AccountID, line.CategoryID)) SetRate(line, *rate);
    };
    // The whole needs its own rate; its amount is replaced by the sum of the lines. In money
    // without decimals two lines of 1.40 become 1 each and the total 2, while rounding 2.80 would
    // give 3 and no longer match them.
    plan(transaction);
    transaction.Amount = 0;
    for (Line& line : transaction.Lines) {
      plan(line);
      transaction.Amount += line.Amount;
    }
    // Set again because Finish took the amount from before the rounding.
    transaction.Cash = transaction.Amount;
  }

  // Comes last: the cash and the lines follow from everything else.
  void Finish(Transaction& transaction) {
    const bool movesCash =
        MovesCash(transaction.IsInvestment, transaction.InvestmentAction, mNames.Exists(transaction.CategoryID));
    transaction.Cash = movesCash ? transaction.Amount : 0;
    // Without rows in Splits the list gets one line, a copy of the Line part of the transaction,
    // with SplitID 0. So Lines is never empty here, which IsSplit relies on, and a field of the
    // whole that is set later doesn't reach the copy.
    const auto lines = mSplits.find(transaction.ID);
    if (lines == mSplits.end())
      transaction.Lines.assign(1, transaction);
    else
      transaction.Lines = lines->second;
  }

 private:
  void SetMoney(Line& line, const Row& row, int category, int withdrawal, int deposit) {
    line.CategoryID = row.Integer(category);
    line.IsTransfer = mNames.IsAccountId(line.CategoryID);
    line.Withdrawal = Money(row, withdrawal);
    line.Deposit = Money(row, deposit);
    // A withdrawal of 25 gives -25, and a missing side counts as 0.
    line.Amount = line.Deposit.value_or(0) - line.Withdrawal.value_or(0);
  }

  Names mNames;
  std::unordered_map<int64_t, std::vector<Line>> mSplits;
};

}  // namespace

bool Line::HasMemoLike(const QString& pattern) const {
  // A missing memo matches nothing, not even "%", as NULL does in SQL. The last argument 0 means
  // that there is no escape character.
  return !Memo.isNull() && sqlite3_strlike(pattern.toUtf8().constData(), Memo.toUtf8().constData(), 0) == 0;
}

bool Transaction::IsCash() const {
  return !IsInvestment || InvestmentAction == InvestmentAction::Withdrawal ||
         InvestmentAction == InvestmentAction::Deposit;
}

double Transaction::Shares() const {
  // The kind of action supplies the factor for the quantity, 0 where the number of shares stays
  // the same.
  return KindOf(InvestmentAction).Shares * Quantity;
}

// With another account that pays, the amount is written as that account sees it. What is reinvested was never paid.
Currency Transaction::SharesCost() const {
  if (KindOf(InvestmentAction).Shares == 0 || InvestmentAction == InvestmentAction::ReinvestDividend) return 0;
  // A purchase paid from the account's own cash has an amount of -500 and so a cost of 500.
  return CategoryID == 0 ? -Amount : Amount;
}

// SQL narrows the rows first, then the day is checked again in the program. An empty filter passes
// everything.
void ForEachTransaction(Database& database, const TransactionFilter& filter,
                        const std::function<void(const Transaction&)>& use) {
  // A condition that is true for all rows lets the others simply follow with AND.
  QString where = " WHERE 1";
  Values values;
  const auto limit = [&](const QString& condition, std::initializer_list<Variant> bound) {
    where += " AND " + condition;
    // Values are bound by position, so they must be added in the order of their question marks.
    values.insert(values.end(), bound);
  };
  if (filter.ID != 0) limit("ID = ?", {filter.ID});
  // DATE drops the time of day; otherwise a transaction at 15:00 on the last day would be left
  // out.
  if (filter.Start) limit("DATE(TransactionDate) >= ?", {filter.Start.SqlText()});
  if (filter.End) limit("DATE(TransactionDate) <= ?", {filter.End.SqlText()});
  if (filter.AccountID != 0)
    limit("(? IN (AccountID, CategoryID) OR ID IN (SELECT TransactionID FROM Splits WHERE CategoryID = ?))",
          {filter.AccountID, filter.AccountID});

  // SQLite takes more for a date than the program does, and moves a time with a zone to another day. Callers count on a
  // day within the limits.
  const Date first = filter.Start.AtMidnight(), last = filter.End.AtMidnight();
  // With a limit set, a row without a readable day is outside; without limits such a row passes
  // too.
  const auto isOutside = [&](const Date& day) {
    return (first || last) && (!day || day < first || (last && day > last));
  };

  // Only the ID narrows the lines that are loaded. With an account filter a split still arrives
  // with all of its lines.
  Reader reader(database, "TransactionID", filter.ID);
  Transaction transaction;
  database.ForEachSafe(
      "SELECT ID, AccountID, TransactionDate, Number, PayeeID, CategoryID, Withdrawal, Deposit, Memo, Status, Status2, "
      "Rate, FiTId, InvestmentTransaction, InvestmentID, InvestmentAction, InvestmentQuantity, InvestmentPrice, "
      "InvestmentDividend, InvestmentFee FROM Transactions" +
          where + " ORDER BY ID",
      values, [&](const Row& row) {
        reader.ReadShared(transaction, row);
        if (isOutside(transaction.Day)) return;
        transaction.Status = row.Integer(Status);
        transaction.Status2 = row.Integer(Status2);
        // The object still holds the previous row's rate, which would otherwise pass to a row that
        // has none.
        transaction.Rate.reset();
        if (!row.IsNull(Rate)) reader.SetRate(transaction, row.Double(Rate));
        transaction.FiTId = row.Text(FiTId);
        transaction.IsInvestment = row.Integer(IsInvestment) != 0;
        transaction.InvestmentID = row.Integer(InvestmentID);
        transaction.InvestmentAction = row.Integer(Action);
        transaction.Quantity = row.Double(Quantity);
        transaction.Price = row.Double(Price);
        transaction.Dividend = row.Double(Dividend);
        transaction.Fee = row.Double(Fee);
        reader.Finish(transaction);
        use(transaction);
      });
}

void ForEachPlannedTransaction(Database& database, const std::function<void(const PlannedTransaction&)>& use) {
  Reader reader(database, "ReminderID");
  database.ForEachSafe(
      "SELECT ID, AccountID, ReminderDate, Number, PayeeID, CategoryID, Withdrawal, Deposit, Memo, Repeat, EndDate "
      "FROM Reminders WHERE TransactionReminder = 1 ORDER BY ID",
      {}, [&](const Row& row) {
        // Made anew for each row, so a rate that Plan set can't carry over to the next reminder.
        PlannedTransaction transaction;
        reader.ReadShared(transaction, row);
        transaction.Repeat = Repetition(row.Text(Repeat));
        transaction.LastDay = row.DateValue(LastDay).AtMidnight();
        reader.Finish(transaction);
        reader.Plan(transaction);
        use(transaction);
      });
}

}  // namespace Data
