/*
 * Takes the statement that the OFX library holds into one account. HeldKind picks the kind of
 * statement, and its table of names lets a single StatementReader serve all three.
 * ParseOfxTransactions first reads all rows without writing, tells KnownLines of them, and then
 * adds those that aren't known yet through ImportedRecords. The opening balance comes last,
 * because it is what remains of the statement's balance after all transactions.
 */
#include "exchange/OfxStatement.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/InvestmentActions.h"
#include "data/KnownLines.h"
#include "exchange/ImportedRecords.h"
#include "exchange/ImportedText.h"
#include "exchange/OfxLibrary.h"
#include "prefs/Preferences.h"

namespace ImportExport::OfxImport {

namespace {

// What each kind of statement calls the same things.
struct Kind {
  // Halves of function names in the library. The three constants are told apart by their
  // addresses, so pass a Kind by reference or pointer: a copy would match none of them.
  const char *Name, *Account, *Balance, *Date, *Payee, *Amount;
};
constexpr Kind Bank{"BankStatement", "AccountId", "LedgerBalance", "TxDatePosted", "TxPayeeName", "TxAmount"};
constexpr Kind Card{"CCStatement", "CardNumber", "LedgerBalance", "TxDatePosted", "TxPayeeName", "TxAmount"};
constexpr Kind Investments{"InvStatement", "AccountId", "AvailableCash", "TxDate", "TxName", "TxTotal"};

// One without transactions can still tell the balance.
const Kind* HeldKind() {
  const Kind* held = nullptr;
  for (const Kind* kind : {&Bank, &Card, &Investments}) {
    const OfxComponent statement(kind->Name);
    // Transactions decide at once; a mere balance is only remembered, as a later kind may still
    // have transactions.
    if (statement.Integer("TxCount") > 0) return kind;
    if (!held && !statement.Text(kind->Balance).isEmpty()) held = kind;
  }
  return held;
}

// The library writes a full stop, whatever the user's decimal mark is.
Currency ReadMoney(const QString& text) {
  const double value = Val(text);
  // Checked before the conversion, so that an amount beyond the range of Currency ends the import
  // instead of being stored.
  if (!Currency::Holds(value)) RefuseAmount(text);
  return value;
}

// Many banks write letters by their number, and some of them encode that a second time: "M&#252;ller &#38; Co".
QString StripHtml(const QString& text) {
  // The limits on the digits keep both numbers well inside 32 bits.
  static const QRegularExpression reference("&#(?:([0-9]{2,7})|[xX]([0-9a-fA-F]{2,6}));");
  QString plain;
  qsizetype done = 0;
  for (const QRegularExpressionMatch& match : reference.globalMatch(text)) {
    const char32_t letter = match.hasCaptured(1) ? match.captured(1).toUInt() : match.captured(2).toUInt(nullptr, 16);
    // The end of the copied part doesn't move here, so a reference to a control character or an
    // impossible letter stays in the text as it was written.
    if (letter < ' ' || letter > QChar::LastValidCodePoint) continue;
    plain += text.sliced(done, match.capturedStart() - done);
    // The places of control characters have those of Windows, as in a browser: &#146; is an apostrophe.
    plain += letter < 0x100 ? Decode(QByteArray(1, static_cast<char>(letter)), TextEncoding::SystemDefault)
                            : QString::fromUcs4(&letter, 1);
    done = match.capturedEnd();
  }
  // Also the whole text when it has no references.
  return plain + text.sliced(done);
}

// Check numbers without their leading zeros; words stay.
QString PlainNumber(const QString& number) {
  // "00123.00" gives "123", "000" gives "0", and "12A" doesn't match and stays as it is.
  static const QRegularExpression form("^0*([0-9]+?)(\\.0*)?$");
  const auto match = form.match(number);
  return match.hasMatch() ? match.captured(1) : number;
}

// Maps the library's type numbers to the program's actions. An empty result makes ReadInvestment
// leave out the row.
std::optional<int64_t> ActionOf(int64_t type, Currency total, Currency units) {
  using namespace Data::InvestmentAction;
  constexpr int64_t Transfer = 19, Cash = 20;
  if (type >= 0 && type <= 4) return Buy;
  if (type >= 13 && type <= 17) return Sell;
  switch (type) {
    case 6:   // income
    case 12:  // return of capital
      return Dividend;
    case 7:   // expense
    case 10:  // interest for a margin
      return Withdrawal;
    case 11:
      return ReinvestDividend;
    case Transfer:
      // Shares leave if money came in for them or their number is negative; when both are 0 they
      // count as coming in.
      return total > 0 || units < 0 ? SharesOut : SharesIn;
    case Cash:
      return total > 0 ? Deposit : Withdrawal;
    default:
      return {};  // expired options, moves inside the account, splits
  }
}

// Reads the rows of one statement. Reading changes nothing in the database; only AddSecurity does,
// which is why it is a separate step for lines that will really be added.
class StatementReader {
 public:
  StatementReader(const Kind& kind, ImportedRecords& records, int64_t decimals)
      : mKind(kind), mStatement(kind.Name), mRecords(records), mDecimals(decimals) {}

  QString Balance() const { return Text(mKind.Balance); }
  bool BalanceIsLater() const { return mStatement.Integer("BalanceIsLater") != 0; }  // than the statement

  std::map<int, ImportedTransaction> ReadAll(bool isInvestment) const {
    // By row number, because rows can be missing and AddSecurity needs the number to ask the
    // library again.
    std::map<int, ImportedTransaction> lines;
    const int64_t count = mStatement.Integer("TxCount");
    for (int row = 0; row < count; ++row)
      if (auto line = isInvestment ? ReadInvestment(row) : ReadCash(row)) lines.emplace(row, std::move(*line));
    return lines;
  }
  void AddSecurity(int row, ImportedTransaction& transaction) {
    if (!transaction.IsCash()) transaction.InvestmentID = SecurityOf(row);
  }

 private:
  template <class... Row>
  QString Text(const char* field, Row... row) const {
    return Trim(mStatement.Text(field, row...));
  }

  std::optional<ImportedTransaction> ReadCash(int row) const {
    ImportedTransaction transaction = ReadShared(row);
    // An investment statement also comes through here when the chosen account is none for
    // investments.
    transaction.Number = PlainNumber(NumberOf(row));
    transaction.Payee = StripHtml(Text(mKind.Payee, row));
    transaction.IsCleared = !Preferences::DontClearImportedTransaction;
    return transaction;
  }

  // None for what has no counterpart in an investment account.
  std::optional<ImportedTransaction> ReadInvestment(int row) const {
    using namespace Data::InvestmentAction;
    ImportedTransaction transaction = ReadShared(row);
    const Currency total = transaction.Amount, units = ReadMoney(Text("TxUnits", row));
    const std::optional<int64_t> action = ActionOf(mStatement.Integer("TxType", row), total, units);
    // Left out before shares are read, so a row without an action needs no sensible price.
    if (!action) return {};
    transaction.IsInvestment = true;
    transaction.InvestmentAction = *action;
    transaction.IsCleared = true;
    if (*action == Dividend) transaction.Dividend = total.ToDouble();
    // Other actions keep the default price, quantity and fee.
    if (Data::KindOf(*action).Shares != 0) ReadShares(row, units, transaction);
    return transaction;
  }

  ImportedTransaction ReadShared(int row) const {
    ImportedTransaction transaction;
    transaction.Day = Date::FromInstitution(Text(mKind.Date, row)).AtMidnight();
    transaction.Amount = ReadMoney(Text(mKind.Amount, row));
    // Brings a foreign amount into the account's currency: 100.00 at a rate of 1.2345 is 123.45
    // with two decimals.
    if (const double rate = Rate(row); rate != 1)
      transaction.Amount = Currency::Rounded(transaction.Amount.ToDouble() * rate, mDecimals);
    transaction.Memo = StripHtml(Text("TxMemo", row));
    transaction.FiTId = Text("TxFITID", row);
    return transaction;
  }

  double Rate(int row) const {
    const double rate = Val(Text("TxRate", row));
    // A rate that is missing or not above zero counts as 1, so that it can't wipe out an amount or
    // turn its sign.
    return rate > 0 ? rate : 1;
  }

  // Cuts a value out of the raw text of the row: in "<CHECKNUM>1001<MEMO>" it takes what follows
  // the first tag, up to the next "<", which gives "1001". It needs no end tag, and an element
  // that isn't there gives an empty text.
  QString Detail(int row, const char* element) const {
    return Trim(Text("TxAggregate", row).section(QString("<%1>").arg(element), 1, 1).section('<', 0, 0));
  }

  // Most institutions write the price of a bond in percent, and that of an option for a single share.
  double UnitOfPrice(int row) const {
    constexpr int64_t BuyBond = 0, BuyOption = 2, SellBond = 13, SellOption = 15;
    const int64_t type = mStatement.Integer("TxType", row);
    if (type == BuyBond || type == SellBond) return 0.01;
    if (type != BuyOption && type != SellOption) return 1;
    const double shares = Val(Detail(row, "SHPERCTRCT"));
    // Without a number in the statement, a contract counts as 100 shares.
    return shares > 0 ? shares : 100;
  }

  // Works out the fee as what the total leaves after units times price, and uses it to choose
  // between two readings of the price. For 10,000 units of a bond at 98.5 and a total of 9,860,
  // the price in percent is 0.985 and leaves 10, while 98.5 would leave -975,140. The smaller
  // remainder wins, so the price is 0.985 and the fee 10.
  void ReadShares(int row, Currency units, ImportedTransaction& transaction) const {
    using namespace Data::InvestmentAction;
    const int64_t action = transaction.InvestmentAction;
    const Currency total = transaction.Amount.Abs();
    const auto feeAt = [&](double price) { return total - (units * price).Abs(); };
    const double written = ReadMoney(Text("TxUnitPrice", row)).ToDouble() * Rate(row);
    const double usual = written * UnitOfPrice(row);
    transaction.Price = feeAt(usual).Abs() < feeAt(written).Abs() ? usual : written;
    transaction.Quantity = units.Abs().ToDouble();
    // What the institution has rounded is none.
    const Currency fee = Currency::Rounded(feeAt(transaction.Price).ToDouble(), mDecimals);
    // A fee lowers what a sale brings in: 1,000 in shares and a total of 990 leave -10, which is
    // turned into a fee of 10. Without a total nothing can be said of a fee.
    if (total != 0) transaction.Fee = (action == Sell || action == SharesOut ? -fee : fee).ToDouble();
  }

  QString NumberOf(int row) const {
    if (&mKind == &Investments) return Detail(row, "CHECKNUM");
    // Cards are never asked for a check number; they and bank rows without one show the type of
    // the transaction.
    const QString number = &mKind == &Bank ? Text("TxCheckNumber", row) : QString();
    return number.isEmpty() ? Text("TxTypeDescription", row) : number;
  }

  int64_t SecurityOf(int row) {
    // Filled at the first security and kept for the rows after it.
    if (mTickers.empty())
      for (int i = 0; i < mStatement.Integer("SecCount"); ++i)
        mTickers.try_emplace(Fold(mStatement.Text("SecSecurityId", i)), Text("SecTicker", i));
    const QString id = mStatement.Text("TxSecurityId", row);
    const auto ticker = mTickers.find(Fold(id));
    // A security without an entry in the list goes by its identifier, in the place of the
    // institution's name.
    return mRecords.AddListedSecurity(ticker == mTickers.end() ? QString() : ticker->second, id);
  }

  const Kind& mKind;
  const OfxComponent mStatement;
  ImportedRecords& mRecords;
  // Amounts that a rate has changed, and fees, are rounded to these.
  const int64_t mDecimals;              // of the account
  std::map<QString, QString> mTickers;  // by the identifier of the security
};

// By way of the opening balance. Not every statement tells one, and that of a later day is worth less than a typed one.
void SetBalance(int64_t accountId, const StatementReader& statement, Data::ImportRun& run) {
  const QString balance = statement.Balance();
  if (balance.isEmpty()) return;
  Data::Database& database = *App().MainDatabase;
  const Currency typed =
      database.SQLSelectSafe("SELECT InitialBalance FROM Accounts WHERE ID = ?", {accountId})->FieldAt(0).Money();
  // Nothing has been written up to here, so the typed balance stays as it was.
  if (typed != 0 && statement.BalanceIsLater()) return;
  // Set to 0 first, so that the balance asked for next comes from the transactions alone. If the
  // statement says 500 and they add up to 120, the opening balance becomes 380.
  database.SQLExecuteSafe("UPDATE Accounts SET InitialBalance = 0 WHERE ID = ?", {accountId});
  const Currency opening = ReadMoney(balance) - database.GetAccountBalance(accountId);
  database.SQLExecuteSafe("UPDATE Accounts SET InitialBalance = ? WHERE ID = ?", {opening, accountId});
  // Only the replacement of a typed balance by a different one is reported, not the first one that
  // an account gets.
  if (typed != 0 && typed != opening) run.NewOpening = {typed, opening};
}

}  // namespace

QString GetAccountNumber() {
  const Kind* kind = HeldKind();
  // Empty without a statement, which FindAccount takes as no match.
  return kind ? Trim(OfxComponent(kind->Name).Text(kind->Account)) : QString();
}

int64_t CountStatements() {
  const Kind* kind = HeldKind();
  return kind ? OfxComponent(kind->Name).Integer("StatementCount") : 0;
}

void ParseOfxTransactions(int64_t accountId, const Date& startDate, Data::ImportRun& run, const Date& lastCovered) {
  const Kind* kind = HeldKind();
  // The library holds neither transactions nor a balance, so there is nothing to bring in.
  if (!kind) return;
  Data::Database& database = *App().MainDatabase;
  Data::KnownLines known(database, accountId, run);
  ImportedRecords records(database, run);
  records.FromBank = true;
  StatementReader statement(*kind, records, database.GetAccountDecimalPlaces(accountId));
  // Both have to fit: the investment statement of an account of another type is read as plain
  // payments.
  const bool isInvestment = kind == &Investments && database.GetAccountType(accountId) == Data::AccountType::Investment;
  std::map<int, ImportedTransaction> lines = statement.ReadAll(isInvestment);
  // KnownLines hears of every line before it is asked about the first, including those that the
  // start date will exclude.
  for (const auto& [row, line] : lines) known.Expect(line);
  for (auto& [row, line] : lines) {
    // A line before the start date is passed over without being asked about. The order of the
    // tests matters, since Take and TakeTransfer are called on an object that they may change.
    if ((startDate && line.Day < startDate) || known.Take(line)) continue;
    if (lastCovered && line.Day <= lastCovered && known.TakeTransfer(line)) continue;
    line.AccountID = accountId;
    // Only lines that get this far add a security, so a skipped row leaves no new investment
    // behind.
    statement.AddSecurity(row, line);
    records.AddTransaction(std::move(line));
  }

  // Has to follow the loop, because the opening balance is reckoned from the transactions that are
  // in the account by now.
  if (known.IsNewAccount()) SetBalance(accountId, statement, run);
}

}  // namespace ImportExport::OfxImport
