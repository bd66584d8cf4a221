#include "exchange/OfxImport.h"

#include "app/App.h"
#include "base/Exceptions.h"
#include "base/Text.h"
#include "data/Database.h"
#include "exchange/ImportedFile.h"
#include "exchange/OfxLibrary.h"
#include "exchange/OfxStatement.h"
#include "exchange/SelectAccountWindow.h"
#include "ui/OpenWindow.h"

namespace ImportExport::OfxImport {

namespace {

// What the library says to the file as a statement of one kind; empty when it has read one with transactions.
QString ReadFile(const OfxComponent& statement, const QString& path) {
  const int64_t status = statement.Run([&] { return statement.Integer("ReadOFXDataFile", path); });
  if (status != 0) return statement.Text("GetLastError2") + " (" + QString::number(status) + ')';
  return statement.Integer("TxCount") > 0 ? QString() : QStringLiteral("no transactions");
}

void ReadFile(const QString& path) {
  const WaitCursor wait;
  OfxComponent::Initialize();
  QStringList problems;
  for (const char* kind : {"BankStatement", "CCStatement", "InvStatement"}) {
    problems += ReadFile(OfxComponent(kind), path);
    if (problems.back().isEmpty()) return;
  }
  throw RuntimeException("Error reading import file:\n" + problems.join('\n'));
}

// -1 without one. The user may write the number in groups. An account that took the place of a closed one can have its
// number.
int64_t FindAccount(const QString& number) {
  int64_t account = -1;
  if (number.isEmpty()) return account;
  const auto find = [&](const Row& row) {
    const QString own = row.Text(1).remove(u'-').remove(u' ');
    if (account == -1 && Equal(Trim(own), number)) account = row.Integer(0);
  };
  App().MainDatabase->ForEachSafe(
      "SELECT ID, LastFourDigits FROM Accounts WHERE Type <> 10 ORDER BY COALESCE(Closed, 0), ID", {}, find);
  return account;
}

int64_t ImportFrom(const QString& path, Data::ImportRun& run) {
  ReadFile(path);
  int64_t account = FindAccount(GetAccountNumber());
  Date startDate = Date::None();
  if (account == -1) {
    const auto choice = Make<SelectOfxAccountWindow>();
    if (UI::OpenWindow(choice) != ButtonResultWindow::Saved) return -1;
    account = choice->AccountID;
    startDate = choice->StartDate;
  }
  const WaitCursor wait;
  Data::Change change(*App().MainDatabase);
  ParseOfxTransactions(account, startDate, run);
  change.Commit();
  return account;
}

}  // namespace

int64_t ImportOfx(const FolderItem& file, Data::ImportRun& run) {
  return ImportWhole("ReadOfxFile", run, [&] { return ImportFrom(file.AbsolutePath(), run); });
}

}  // namespace ImportExport::OfxImport
