#include "exchange/QifImport.h"

#include <unordered_set>

#include "app/App.h"
#include "base/Text.h"
#include "data/Codes.h"
#include "exchange/ImportedFile.h"
#include "exchange/ImportedRecords.h"
#include "exchange/QifActions.h"
#include "exchange/QifFile.h"
#include "exchange/SelectAccountWindow.h"
#include "exchange/WebImportDateWindow.h"
#include "framework/Dialogs.h"
#include "ui/OpenWindow.h"

namespace ImportExport::QIFImport {

namespace {

using Data::AccountType::Investment;

// A transfer between two accounts of the file stands in both. What was recorded from one account is known again in the
// other by that end's words for it.
class Transfers {
 public:
  // Whether the other end of this one was recorded before; if not, this one now counts as recorded.
  bool IsSecondCopy(const QString& account, const QString& otherAccount, Currency amount, const QString& date) {
    const QString ownAccount = '[' + account + ']';
    if (mRecorded.contains(Key(otherAccount, ownAccount, amount, date))) return true;
    mRecorded.insert(Key(ownAccount, otherAccount, -amount, date));
    return false;
  }

 private:
  static QString Key(const QString& recordedIn, const QString& otherAccount, Currency amount, const QString& date) {
    return Fold(QStringList{recordedIn, otherAccount, QString::number(amount.Units()), date}.join('\n'));
  }

  std::unordered_set<QString> mRecorded;
};

class Importer {
 public:
  Importer(Data::Database& database, QifFile& file, DateOrder order, std::vector<int64_t>& newTransactionIds)
      : Records(database, newTransactionIds), mDatabase(database), mFile(file), mOrder(order) {}

  void LearnTransfersTo(int64_t accountId);
  void AddLists();
  void AddAccount(const QifFile::Account& account, int64_t accountId);

  ImportedRecords Records;

 private:
  bool WasStored(const QString& otherAccount, Currency amount, const QString& date);
  bool DropSecondCopy(const QifFile::Account& account, QifTransaction& transaction, int64_t action);
  void Add(QifTransaction& transaction, ImportedTransaction& record);
  void SetPayment(const QifTransaction& transaction, ImportedTransaction& record);
  void SetShares(const QifTransaction& transaction, ImportedTransaction& record);

  Data::Database& mDatabase;
  QifFile& mFile;
  const DateOrder mOrder;
  Transfers mTransfers;
  std::map<std::tuple<int64_t, int64_t, int64_t>, int64_t> mStored;  // how many, by other account, day and amount
};

// A program that writes a file for each account has every transfer in two of them. Those that came in with the other
// account's are known by day and amount.
void Importer::LearnTransfersTo(int64_t accountId) {
  Data::ForEachTransaction(mDatabase, {.AccountID = accountId}, [&](const Data::Transaction& transaction) {
    for (const Data::Line& line : transaction.Lines)
      if (line.CategoryID == accountId && transaction.Day)
        ++mStored[{transaction.AccountID, transaction.Day.DayNumber(), line.Arriving().Units()}];
  });
}

bool Importer::WasStored(const QString& otherAccount, Currency amount, const QString& date) {
  const auto stored =
      mStored.find({Records.GetCategoryID(otherAccount), ReadDate(date, mOrder).DayNumber(), amount.Units()});
  if (stored == mStored.end()) return false;
  if (--stored->second == 0) mStored.erase(stored);
  return true;
}

void Importer::AddLists() {
  for (const auto& [path, isExpense] : mFile.Categories) Records.AddCategory(path, isExpense);
  for (const auto& [name, symbol] : mFile.Securities) Records.AddSecurity(name, symbol);
  for (const QifFile::Account& account : mFile.Accounts) Records.AddAccount(account.Name, account.Type, account.Notes);
}

void Importer::AddAccount(const QifFile::Account& account, int64_t accountId) {
  mFile.ForEachTransaction(account, [&](QifTransaction& transaction) {
    ImportedTransaction record;
    record.AccountID = accountId;
    if (account.Type == Investment) {
      const std::optional<int64_t> action = TakeAction(transaction);
      if (!action) return true;
      record.IsInvestment = true;
      record.InvestmentAction = *action;
    }
    if (!DropSecondCopy(account, transaction, record.InvestmentAction)) Add(transaction, record);
    return true;
  });
}

// True when nothing is left to record.
bool Importer::DropSecondCopy(const QifFile::Account& account, QifTransaction& transaction, int64_t action) {
  using namespace Data::InvestmentAction;
  const auto isSecondCopy = [&](const QString& other, Currency amount) {
    return ImportedRecords::IsAccount(other) &&
           (mTransfers.IsSecondCopy(account.Name, other, amount, transaction.Date) ||
            WasStored(other, amount, transaction.Date));
  };
  if (!transaction.Splits.empty()) {
    std::erase_if(transaction.Splits, [&](const QifSplit& split) {
      if (!isSecondCopy(split.Category, split.Amount)) return false;
      transaction.Amount -= split.Amount;
      return true;
    });
    return transaction.Splits.empty();
  }
  if (!isSecondCopy(transaction.Category, transaction.Amount)) return false;
  if (account.Type != Investment || action == Withdrawal || action == Deposit) return true;
  // The money has moved already. What it was for is still to be recorded: shares that were bought, a dividend.
  transaction.Category.clear();
  transaction.Amount = -transaction.Amount;
  return false;
}

void Importer::Add(QifTransaction& transaction, ImportedTransaction& record) {
  record.Day = ReadDate(transaction.Date, mOrder);
  if (Records.StartDate && record.Day < Records.StartDate) return;  // nor are its categories or securities wanted
  // A single line isn't a split.
  if (transaction.Splits.size() == 1) {
    transaction.Category = transaction.Splits.front().Category;
    transaction.Splits.clear();
  }
  record.Amount = transaction.Amount;
  record.CategoryID = Records.AddCategoryOrAccount(transaction.Category);
  record.Memo = transaction.Memo;
  record.IsCleared = transaction.IsCleared;
  if (record.IsInvestment) {
    SetShares(transaction, record);
  } else {
    SetPayment(transaction, record);
  }
  Records.AddTransaction(std::move(record));
}

void Importer::SetPayment(const QifTransaction& transaction, ImportedTransaction& record) {
  record.Number = transaction.Number;
  record.Payee = transaction.Payee;
  for (const QifSplit& split : transaction.Splits) {
    Data::Line& line = record.Lines.emplace_back();
    line.CategoryID = Records.AddCategoryOrAccount(split.Category);
    line.Memo = split.Memo;
    line.Amount = split.Amount;
  }
}

// Of what was sold short only the money is recorded.
void Importer::SetShares(const QifTransaction& transaction, ImportedTransaction& record) {
  using namespace Data::InvestmentAction;
  const int64_t action = record.InvestmentAction;
  if (action != Withdrawal && action != Deposit) record.InvestmentID = Records.AddTradedSecurity(transaction.Security);
  if (action == Dividend) record.Dividend = transaction.Amount.Abs().ToDouble();
  if (action != Buy && action != Sell && action != ReinvestDividend && action != SharesIn && action != SharesOut)
    return;
  record.Price = transaction.Price.ToDouble();
  record.Quantity = transaction.Quantity.ToDouble();
  record.Fee = transaction.Commission.ToDouble();
}

// What the user is asked about: the transaction whose date tells most about the order. An opening balance of 1 January
// tells nothing.
std::optional<SampleTransaction> FindSample(QifFile& file, const std::vector<QifFile::Account>& accounts) {
  std::optional<SampleTransaction> sample;
  OrderClue best = OrderClue::None;
  for (const QifFile::Account& account : accounts) {
    file.ForEachTransaction(account, [&](QifTransaction& transaction) {
      const OrderClue clue = ClueIn(transaction.Date);
      if (sample && clue <= best) return true;
      best = clue;
      if (account.Type == Investment) TakeAction(transaction);
      sample = {transaction.Date, transaction.Payee, transaction.Amount, transaction.Memo, account.Name};
      return best != OrderClue::Certain;
    });
    if (best == OrderClue::Certain) break;
  }
  return sample;
}

// In the order in which they are read. None when the file doesn't say whose its transactions are: a list of accounts
// alone doesn't.
std::vector<QifFile::Account> AccountsOf(QifFile& file) {
  std::vector<QifFile::Account> accounts = file.Accounts;
  const bool haveTransactions =
      std::any_of(accounts.begin(), accounts.end(), [](const auto& account) { return account.Start >= 0; });
  if (!haveTransactions && FindSample(file, std::vector<QifFile::Account>(1))) return {};
  std::stable_partition(accounts.begin(), accounts.end(),
                        [](const auto& account) { return account.Type == Investment; });
  return accounts;
}

// Nothing is written before the user has answered everything, so that no window ever waits with the file half changed.
int64_t ImportFrom(const Ref<TextInputStream>& stream, Window& window, bool fromBank,
                   std::vector<int64_t>& newTransactionIds) {
  Data::Database& database = *App().MainDatabase;
  QifFile file(stream);
  std::vector<QifFile::Account> accounts = AccountsOf(file);

  Ref<SelectQifAccountWindow> choice;  // of the account, when the file names none
  if (accounts.empty()) {
    choice = Make<SelectQifAccountWindow>(fromBank);
    if (UI::OpenWindow(choice) != ButtonResultWindow::Saved) return -1;
    accounts.emplace_back().Type = database.GetAccountType(choice->AccountID);
  }
  std::optional<DateOrder> order = DateOrder::Today;
  if (std::optional<SampleTransaction> sample = FindSample(file, accounts)) {
    if (choice) sample->Account = database.GenerateAccountName(choice->AccountID, false);
    order = AskDateOrder(window, *sample);
    if (!order) return -1;
  } else if (choice) {
    MessageBox("There are no transactions in this file.");
  }

  const WaitCursor wait;
  Data::Change change(database);
  Importer importer(database, file, *order, newTransactionIds);
  if (choice) importer.Records.StartDate = choice->StartDate;
  importer.Records.FromBank = fromBank;
  if (choice && !fromBank) importer.LearnTransfersTo(choice->AccountID);  // of a bank's, the user is asked afterwards
  importer.AddLists();
  for (const QifFile::Account& account : accounts)
    importer.AddAccount(account, choice ? choice->AccountID : importer.Records.GetAccountID(account.Name));
  change.Commit();
  return choice ? choice->AccountID : 0;
}

}  // namespace

int64_t Import(const FolderItem& file, Window& window, bool fromBank, std::vector<int64_t>& newTransactionIds) {
  return ImportFile(file, "QIF", "ImportQif", newTransactionIds, [&](const Ref<TextInputStream>& stream) {
    return ImportFrom(stream, window, fromBank, newTransactionIds);
  });
}

}  // namespace ImportExport::QIFImport
