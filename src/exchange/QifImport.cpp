/*
 * Imports a QIF file into the open data file under a single change. ImportFrom reads the lists,
 * settles the account and the order of dates with the user, and then lets Importer write. Importer
 * adds the lists first and goes through the transactions twice: once to learn the transfers, once
 * to record. Both passes have to meet the same transfers in the same order, because the second
 * takes the matched results one after the other.
 */
#include "exchange/QifImport.h"

#include "app/App.h"
#include "data/InvestmentActions.h"
#include "exchange/ImportedFile.h"
#include "exchange/ImportedRecords.h"
#include "exchange/QifActions.h"
#include "exchange/QifFile.h"
#include "exchange/QifTransfers.h"
#include "exchange/SelectAccountWindow.h"
#include "exchange/WebImportDateWindow.h"
#include "framework/Dialogs.h"
#include "ui/OpenWindow.h"

namespace ImportExport::QIFImport {

namespace {

using Data::AccountType::Investment;

class Importer {
 public:
  Importer(Data::Database& database, QifFile& file, DateOrder order, Data::ImportRun& run)
      : Records(database, run), mDatabase(database), mFile(file), mOrder(order) {}

  // Public because ImportFrom sets the start date and the origin here before anything is added.
  ImportedRecords Records;

  void AddLists();
  // Has to run before AddTransactions, which matches all that was learned.
  void LearnStoredTransfers() { mTransfers.AddStored(mDatabase); }
  void AddTransactions(std::vector<QifFile::Account> accounts);

 private:
  using Use = void (Importer::*)(const QifTransaction&, ImportedTransaction&);
  void ForEachRecord(const QifFile::Account& account, Use use);
  void LearnTransfers(const QifTransaction& transaction, ImportedTransaction& record);
  QifTransfers::Half TransferOf(const QifLine& line);
  void Add(const QifTransaction& transaction, ImportedTransaction& record);
  bool SetCategory(const QifTransaction& transaction, ImportedTransaction& record);
  bool SetLines(const QifTransaction& transaction, ImportedTransaction& record);
  void SetShares(const QifTransaction& transaction, ImportedTransaction& record);

  Data::Database& mDatabase;
  QifFile& mFile;
  const DateOrder mOrder;
  QifTransfers mTransfers;
};

void Importer::AddLists() {
  for (const auto& [path, isExpense] : mFile.Categories) Records.AddCategory(path, isExpense);
  for (const auto& [name, symbol] : mFile.Securities) Records.AddSecurity(name, symbol);
  for (const QifFile::Account& account : mFile.Accounts) Records.AddAccount(account.Name, account.Type, account.Notes);
}

// Takes a copy, since it fills in rows and decimals. An account without a name is the one the user
// chose and brings its row along. The decimals must be known before the first pass, as the amounts
// are read with them.
void Importer::AddTransactions(std::vector<QifFile::Account> accounts) {
  for (QifFile::Account& account : accounts) {
    if (!account.Name.isEmpty()) account.ID = Records.GetAccountID(account.Name);
    account.Decimals = mDatabase.GetAccountDecimalPlaces(account.ID);
  }
  // Every account is learned before the first is recorded, since the halves of a transfer stand in
  // different accounts: -100 in one, 100 in the other.
  for (const QifFile::Account& account : accounts) ForEachRecord(account, &Importer::LearnTransfers);
  mTransfers.Match(mDatabase);
  for (const QifFile::Account& account : accounts) ForEachRecord(account, &Importer::Add);
}

// What is skipped here is skipped in both passes, which keeps them in step. A filter needed in one
// pass only would shift the transfers of the other. Answering true goes on to the next
// transaction.
void Importer::ForEachRecord(const QifFile::Account& account, Use use) {
  mFile.ForEachTransaction(account, [&](QifTransaction& transaction) {
    ImportedTransaction record;
    record.AccountID = account.ID;
    record.Day = ReadDate(transaction.Date, mOrder);
    if (Records.IsTooEarly(record.Day)) return true;  // nor are its categories or securities wanted
    if (account.Type == Investment) {
      // This also sets the sign of the amount, so it must precede the use. Each pass gets the
      // transaction freshly read, and the sign is set once.
      const std::optional<int64_t> action = TakeAction(transaction);
      if (!action) return true;
      record.IsInvestment = true;
      record.InvestmentAction = *action;
    }
    (this->*use)(transaction, record);
    return true;
  });
}

// Adds one entry for each line that names another account. With splits, only their categories
// count, not that of the transaction. The total goes along with each line: a split of -30 is
// learned together with the -100 it belongs to.
void Importer::LearnTransfers(const QifTransaction& transaction, ImportedTransaction& record) {
  using enum QifTransfers::Kind;
  const auto learn = [&](const QifLine& line, QifTransfers::Kind kind) {
    if (const std::optional<QString> other = AccountIn(line.Category))
      mTransfers.Add({record.AccountID, Records.GetAccountID(*other), record.Day, line.Amount, transaction.Status, kind,
                      transaction.Amount});
  };
  if (transaction.Splits.empty())
    learn(transaction, !record.IsInvestment ? Payment : record.IsCash() ? Cash : Investment);
  for (const QifSplit& split : transaction.Splits) learn(split, SplitLine);
}

// Next may be called only for lines that LearnTransfers has added, hence the same test. One call
// more or less would give all later transfers the result of another.
QifTransfers::Half Importer::TransferOf(const QifLine& line) {
  return AccountIn(line.Category) ? mTransfers.Next() : QifTransfers::Half();
}

void Importer::Add(const QifTransaction& transaction, ImportedTransaction& record) {
  record.Amount = transaction.Amount;
  record.Memo = transaction.Memo;
  record.Status = transaction.Status;
  const bool isLeft = transaction.Splits.empty() ? SetCategory(transaction, record) : SetLines(transaction, record);
  // The transfers of this transaction have been taken from the queue by now, so leaving it out
  // doesn't disturb those that follow.
  if (!isLeft) return;
  if (record.IsInvestment) {
    SetShares(transaction, record);
  } else {
    // In an investment account this field held the word for the action, which has been turned into
    // a code already.
    record.Number = transaction.Number;
    record.Payee = transaction.Payee;
  }
  Records.AddTransaction(std::move(record));
}

// False when nothing is left to record.
bool Importer::SetCategory(const QifTransaction& transaction, ImportedTransaction& record) {
  const QifTransfers::Half transfer = TransferOf(transaction);
  if (!transfer.IsSecond) {
    record.CategoryID = Records.AddCategoryOrAccount(transaction.Category);
    record.OtherStatus = transfer.OtherStatus;
    record.Rate = transfer.Rate;
    return true;
  }
  // The money has moved already. What it was for is still to be recorded: shares that were bought, a dividend.
  record.Amount = -record.Amount;
  // A dividend of 20 passed on to another account arrives as -20; with the transfer already
  // recorded it stays here as 20. Cash alone leaves nothing to record.
  return !record.IsCash();
}

// Keeps the lines whose money hasn't moved yet and lowers the total by the others. Of -100, split
// into -70 for food and -30 for a transfer already recorded, -70 with a single line remains. False
// when no line is left or one of them is mirrored.
bool Importer::SetLines(const QifTransaction& transaction, ImportedTransaction& record) {
  std::optional<int64_t> otherStatus;
  bool isMirrored = false;
  for (const QifSplit& split : transaction.Splits) {
    const QifTransfers::Half transfer = TransferOf(split);
    // The loop goes on after a mirrored line, because each remaining split still has to take its
    // own transfer.
    isMirrored |= transfer.IsMirrored;
    if (transfer.IsSecond) {
      record.Amount -= split.Amount;
      continue;
    }
    Data::Line& line = record.Lines.emplace_back();
    line.CategoryID = Records.AddCategoryOrAccount(split.Category);
    line.Memo = split.Memo;
    line.Amount = split.Amount;
    // Kept beside the line, where a missing status becomes uncleared. It is used only if a single
    // line remains, and is then the status of that line.
    otherStatus = transfer.OtherStatus;
    line.Status2 = otherStatus.value_or(Data::ClearedStatus::Uncleared);
    line.Rate = transfer.Rate;
  }
  if (isMirrored) return false;
  if (record.Lines.size() != 1) return !record.Lines.empty();
  // A single line isn't a split.
  record.CategoryID = record.Lines.front().CategoryID;
  record.OtherStatus = otherStatus;
  record.Rate = record.Lines.front().Rate;
  record.Lines.clear();
  return true;
}

void Importer::SetShares(const QifTransaction& transaction, ImportedTransaction& record) {
  using namespace Data::InvestmentAction;
  const int64_t action = record.InvestmentAction;
  if (!record.IsCash()) record.InvestmentID = Records.AddTradedSecurity(transaction.Security);
  // Stored without a sign; a dividend taken back shows only in the amount of the record.
  if (action == Dividend) record.Dividend = transaction.Amount.Abs().ToDouble();
  // Actions that move no shares end here and keep the price, quantity and fee of a new record.
  if (Data::KindOf(action).Shares == 0) return;
  record.Price = transaction.Price.ToDouble();
  record.Quantity = transaction.Quantity.ToDouble();
  record.Fee = transaction.Commission.ToDouble();
}

// Offers the transactions until the search has enough, and answers none if nothing suited it.
// Nothing is written.
std::optional<SampleTransaction> FindSample(QifFile& file, const std::vector<QifFile::Account>& accounts) {
  SampleSearch search;
  for (const QifFile::Account& account : accounts)
    file.ForEachTransaction(account, [&](QifTransaction& transaction) {
      // Called only for the sign of the amount; the action itself doesn't matter for a sample.
      if (account.Type == Investment) TakeAction(transaction);
      return search.Offer({transaction.Date, transaction.Payee, transaction.Amount, transaction.Memo, account.Name});
    });
  return search.Best;
}

// None when the file doesn't say whose its transactions are: a list of accounts alone doesn't.
std::vector<QifFile::Account> AccountsOf(QifFile& file) {
  const bool haveTransactions =
      std::ranges::any_of(file.Accounts, [](const QifFile::Account& account) { return account.Start >= 0; });
  // The account without a name stands for the whole file, and its type lets sections of
  // investments count too. If transactions turn up that belong to no listed account, the empty
  // answer makes ImportFrom ask for one.
  if (!haveTransactions && FindSample(file, {{.Type = Investment}})) return {};
  return file.Accounts;
}

// Nothing is written before the user has answered everything, so that no window ever waits with the file half changed.
int64_t ImportFrom(const Ref<TextInputStream>& stream, Window& window, bool fromBank, Data::ImportRun& run) {
  Data::Database& database = *App().MainDatabase;
  QifFile file(stream);
  std::vector<QifFile::Account> accounts = AccountsOf(file);

  Ref<SelectQifAccountWindow> choice;  // of the account, when the file names none
  if (accounts.empty()) {
    choice = Make<SelectQifAccountWindow>(fromBank);
    if (UI::OpenWindow(choice) != ButtonResultWindow::Saved) return -1;
    accounts = {{.Type = database.GetAccountType(choice->AccountID),
                 .ID = choice->AccountID,
                 .Decimals = database.GetAccountDecimalPlaces(choice->AccountID)}};
  }
  std::optional<DateOrder> order = DateOrder::Today;
  if (std::optional<SampleTransaction> sample = FindSample(file, accounts)) {
    // The sample was taken under an account without a name, so the name is filled in for display.
    if (choice) sample->Account = database.GenerateAccountName(choice->AccountID, false);
    order = AskDateOrder(window, *sample);
    if (!order) return -1;
  } else if (choice) {
    // The import goes on, as the file can still hold categories and securities.
    MessageBox("There are no transactions for this account in this file.");
  }

  const WaitCursor wait;
  // All writing lies between here and Commit; an exception on the way leaves without committing.
  Data::Change change(database);
  Importer importer(database, file, *order, run);
  if (choice) importer.Records.StartDate = choice->StartDate;
  importer.Records.FromBank = fromBank;
  // Only with a bank's file and a chosen account do the stored transfers stay out of the matching.
  const bool asksAboutDuplicates = choice && fromBank;
  if (!asksAboutDuplicates) importer.LearnStoredTransfers();
  importer.AddLists();
  importer.AddTransactions(accounts);
  change.Commit();
  const bool hasLists = !file.Categories.empty() || !file.Securities.empty() || !file.Accounts.empty();
  // -1 stands for nothing imported, as it does when the user cancels. Lists count as a result even
  // if no transaction was added.
  if (run.Added.empty() && !hasLists) return -1;
  // 0 when the file named its accounts itself, since there can be several.
  return choice ? choice->AccountID : 0;
}

}  // namespace

int64_t Import(const FolderItem& file, Window& window, bool fromBank, Data::ImportRun& run) {
  return ImportFile(file, "QIF", "ImportQif", run,
                    [&](const Ref<TextInputStream>& stream) { return ImportFrom(stream, window, fromBank, run); });
}

}  // namespace ImportExport::QIFImport
