/*
 * Turns the transactions of a database into QIF records, gathered by the account in whose section
 * they belong. The constructor does all the reading: AddOwn writes a transaction for its own
 * account, and AddTransfer writes each transfer line once more for the account at the other end.
 * Add files the finished text in mEntries with a group and a place, and TransactionsOf later sorts
 * and joins what one account has. The two ends of a transfer come from different methods, so a
 * change to amounts or decimals in one has to be matched in the other.
 */
#include "exchange/QifRegisters.h"

#include "base/Number.h"
#include "data/InvestmentActions.h"
#include "ui/Format.h"

namespace ImportExport {

namespace {

using namespace Data::InvestmentAction;

// TransactionsOf sorts by these values, so their order here is the order in the file.
enum Group { Opening, Own, Transfers, SplitLines };

constexpr int64_t InvestmentDecimals = 4;

// How the file names the actions. Cash that comes or goes has no entry.
struct ActionWord {
  int64_t Action;
  const char* Word;
  bool TellsTransfer;  // by an "X" behind the word
};
// WriteAction looks an action up here; one that is missing is written as cash.
constexpr ActionWord ActionWords[] = {
    {Buy, "Buy", true},
    {Sell, "Sell", true},
    {Dividend, "Div", true},
    {ReinvestDividend, "ReinvDiv", false},
    {ShortSell, "ShtSell", false},
    {CoverShort, "CvrShrt", true},
    {MiscIncome, "MiscInc", true},
    {MiscExpense, "MiscExp", true},
    {SharesIn, "ShrsIn", false},
    {SharesOut, "ShrsOut", false},
};

QString InvestmentAmount(Currency amount) {
  return UI::FormatAmount(amount, true, InvestmentDecimals);
}

// Any other status leaves no field at all.
void WriteStatus(QifRecords& record, int64_t status) {
  if (status == Data::ClearedStatus::Cleared) record.Field('C');
  if (status == Data::ClearedStatus::Reconciled) record.Field('R');
}

// Rounds half a step away from zero. The sign is set aside first, since adding half a step to a
// negative amount would round it differently. With 2 decimals 12.345 is 123450 units and the step
// is 100: (123450 + 50) / 100 * 100 gives 123500, so 12.35, and -12.345 becomes -12.35. From 4
// decimals on the step is 1 and the amount comes back unchanged, which AddTransfer needs to end
// its loop.
Currency Rounded(Currency amount, int64_t decimals) {
  constexpr int64_t Steps[] = {10000, 1000, 100, 10, 1};
  const int64_t step = Steps[std::clamp<int64_t>(decimals, 0, 4)];
  const int64_t units = (amount.Abs().Units() + step / 2) / step * step;
  return Currency::FromUnits(amount < 0 ? -units : units);
}

// With the digits that every program reads
QString DateText(const Date& day) {
  // Without a day the D field is still written, only empty.
  return day ? PlainDigits(UI::SafeShortDate(day)) : QString();
}

QString Formatted(Currency amount, int64_t decimals) {
  return UI::FormatAmount(amount, decimals == 0, decimals);  // "1,234" could be a little more than one
}

}  // namespace

QifRegisters::QifRegisters(Data::Database& database) : mNames(database) {
  // Accounts of type 10 get no opening record.
  database.ForEachSafe("SELECT ID, InitialBalance FROM Accounts WHERE Type <> 10", {},
                       [this](const Row& row) { AddOpeningBalance(row.Integer(0), row.Money(1)); });
  Data::ForEachTransaction(database, {}, [this](const Data::Transaction& transaction) {
    AddOwn(transaction);
    for (const Data::Line& line : transaction.Lines)
      if (line.IsTransfer) AddTransfer(transaction, line);
  });
}

QByteArray QifRegisters::TransactionsOf(int64_t accountId) {
  // The list is moved out, so a second call for the same account would find nothing.
  std::vector<Entry> entries = std::move(mEntries[accountId]);
  // Stable, so that transactions of one day keep the order in which they were read.
  std::stable_sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
    return std::pair(a.Group, a.Place) < std::pair(b.Group, b.Place);
  });
  QByteArray text;
  for (const Entry& entry : entries) text += entry.Text;
  return text;
}

// Ends the record and takes its text away, so the caller has to be done with it.
void QifRegisters::Add(int64_t accountId, int64_t group, int64_t place, QifRecords& record) {
  record.End();
  mEntries[accountId].push_back({group, place, std::move(record.Text)});
}

bool QifRegisters::HoldsInvestments(int64_t accountId) {
  return mNames.GetAccountType(accountId) == Data::AccountType::Investment;
}

// The brackets tell an account from a category: Savings becomes [Savings], while Food:Groceries
// stays as it is.
QString QifRegisters::CategoryText(int64_t id) {
  const QString name = mNames.GenerateAccountOrCategoryName(id);
  return mNames.IsAccountId(id) ? '[' + name + ']' : name;
}

// The group puts this record first, not its fixed day: even a transaction of 1960 comes behind it.
void QifRegisters::AddOpeningBalance(int64_t accountId, Currency balance) {
  QifRecords record;
  record.Field('D', DateText(Date(1969, 1, 1)));
  if (HoldsInvestments(accountId)) record.Field('N', "Cash");
  record.Field('M', "Tallywicke Initial Account Balance").Field('C').Field('R');
  record.Field('T', Formatted(balance, mNames.GetAccountDecimalPlaces(accountId)));
  Add(accountId, Opening, 0, record);
}

void QifRegisters::AddOwn(const Data::Transaction& transaction) {
  const int64_t account = transaction.AccountID;
  const auto amount = [&](Currency value) { return Formatted(value, mNames.GetAccountDecimalPlaces(account)); };
  QifRecords record;
  record.Field('D', DateText(transaction.Day)).Field('M', transaction.Memo);
  if (transaction.IsInvestment) {
    WriteAction(record, transaction);
  } else {
    // In an investment account the N field holds the action, so the transaction's number gives way
    // to "Cash" there.
    record.Field('T', amount(transaction.Amount))
        .Field('N', HoldsInvestments(account) ? "Cash" : transaction.Number)
        .Field('P', mNames.GetPayeeName(transaction.PayeeID));
  }
  if (transaction.IsSplit()) {
    // The three fields of a line belong together and must stay in this order, S first, as it
    // begins the next line.
    for (const Data::Line& line : transaction.Lines)
      record.Field('S', CategoryText(line.CategoryID)).Field('E', line.Memo).Field('$', amount(line.Amount));
  } else if (mNames.Exists(transaction.CategoryID)) {
    record.Field('L', CategoryText(transaction.CategoryID));
  }
  WriteStatus(record, transaction.Status);
  Add(account, Own, transaction.Day ? transaction.Day.DayNumber() : 0, record);
}

void QifRegisters::WriteAction(QifRecords& record, const Data::Transaction& transaction) {
  const auto action = std::find_if(std::begin(ActionWords), std::end(ActionWords),
                                   [&](const ActionWord& word) { return word.Action == transaction.InvestmentAction; });
  // The amount keeps its sign here, as no action word tells the direction.
  if (action == std::end(ActionWords)) {
    record.Field('N', "Cash").Field('T', InvestmentAmount(transaction.Amount));
    return;
  }
  // The X goes with the L field that AddOwn writes for the same category, so both ask whether it
  // exists. Buy becomes BuyX, while ReinvDiv never gets an X.
  const bool hasTransfer = action->TellsTransfer && mNames.Exists(transaction.CategoryID);
  const QString symbol = mNames.GetInvestmentSymbol(transaction.InvestmentID);
  record.Field('N', action->Word + QString(hasTransfer ? "X" : ""))
      .Field('Y', symbol.isEmpty() ? mNames.GetInvestmentName(transaction.InvestmentID) : symbol);
  if (Data::KindOf(action->Action).Shares != 0)
    record.Field('Q', InvestmentAmount(transaction.Quantity)).Field('I', InvestmentAmount(transaction.Price));
  Currency total = transaction.Withdrawal.value_or(transaction.Deposit.value_or(0));
  // For 2.5 shares at 10 with a fee of 1 the total is 26, even if only 0.40 is recorded.
  if (action->Action == ReinvestDividend)  // typed, its total is only what the new shares have left of the dividend
    total = std::max(total, Currency::Rounded(transaction.Quantity * transaction.Price + transaction.Fee,
                                              mNames.GetAccountDecimalPlaces(transaction.AccountID)));
  record.Field('O', InvestmentAmount(transaction.Fee)).Field('T', InvestmentAmount(total));
}

// In the account's own money. Where both ends have the same, they must show the same amount, or a reader takes them for
// two transfers: so this one has the decimals of its account, and more where the other end needs them.
void QifRegisters::AddTransfer(const Data::Transaction& transaction, const Data::Line& line) {
  // In a transfer line the category is the account at the other end.
  const int64_t account = line.CategoryID;
  // The decimals with which AddOwn or WriteAction writes the amount at the other end.
  const int64_t otherDecimals =
      transaction.IsInvestment ? InvestmentDecimals : mNames.GetAccountDecimalPlaces(transaction.AccountID);
  const Currency amount = line.Rate ? line.Arriving() : Rounded(-line.Amount, otherDecimals);
  // Adds decimals until none of the amount is lost: 12.50 in an account without decimals would
  // become 13, so it is written with one, as 12.5. It ends at 4 at the latest.
  int64_t decimals = mNames.GetAccountDecimalPlaces(account);
  while (Rounded(amount, decimals) != amount) ++decimals;

  QifRecords record;
  record.Field('D', DateText(transaction.Day))
      .Field('T', Formatted(amount, decimals))
      .Field('M', line.Memo)
      .Field('N', HoldsInvestments(account) ? "Cash" : transaction.Number)
      .Field('P', mNames.GetPayeeName(transaction.PayeeID))
      .Field('L', CategoryText(transaction.AccountID));
  // Each end has its own status; AddOwn writes the other one.
  WriteStatus(record, line.Status2);
  const bool isSplit = line.SplitID != 0;
  Add(account, isSplit ? SplitLines : Transfers,
      isSplit           ? line.SplitID
      : transaction.Day ? transaction.Day.DayNumber()
                        : 0,
      record);
}

}  // namespace ImportExport
