#include "online/StatementDownload.h"

#include "app/Addresses.h"
#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"
#include "data/OnlineSettings.h"
#include "exchange/ImportedFile.h"
#include "exchange/OfxStatement.h"
#include "online/Requests.h"

namespace ImportExport::OfxImport {

namespace {

struct Period {
  Date Start, End;
};

// One institution's statements run ahead of its accounts.
void ShiftDates(const Data::OnlineSettings& account, Period& period) {
  const QString host = Addresses::DateShiftHost();
  const QString* const addresses[] = {&account.BankUrl, &account.CreditCardUrl, &account.InvestmentUrl};
  if (host.isEmpty() || std::none_of(std::begin(addresses), std::end(addresses),
                                     [&](const QString* address) { return Contains(*address, host); }))
    return;
  period.Start.SetDay(period.Start.Day() - 2);
  period.End.SetDay(period.End.Day() - 1);
}

// What a service is called in the account's settings and in the library, and its request.
struct Service {
  const char* Type;
  const char* Component;
  std::function<int64_t(const OfxComponent& component)> Request;
};

// Afterwards the library holds the statement.
bool GetStatement(const Data::OnlineSettings& account, const QString& name, Period period) {
  ShiftDates(account, period);
  const QString start = RequestDate(period.Start), end = RequestDate(period.End);
  const Service services[] = {
      {"BANKING", "BankStatement",
       [&](const OfxComponent& component) {
         return component.Integer("GetStatement", account.User, account.Password, account.AccountNumber,
                                  account.RoutingNumber, account.BankUrl, account.FiId, account.FiOrg, start, end,
                                  account.BankAccountTypeCode(), ApplicationId, ApplicationVersion);
       }},
      {"CREDITCARD", "CCStatement",
       [&](const OfxComponent& component) {
         return component.Integer("GetStatement", account.User, account.Password, account.AccountNumber,
                                  account.CreditCardUrl, account.FiId, account.FiOrg, start, end, ApplicationId,
                                  ApplicationVersion);
       }},
      {"INVESTMENT", "InvStatement",
       [&](const OfxComponent& component) {
         return component.Integer("GetStatement", account.User, account.Password, account.AccountNumber,
                                  account.InvestmentUrl, account.FiId, account.FiOrg, account.FiBrokerId, start, end,
                                  ApplicationId, ApplicationVersion);
       }},
  };
  QString error = "The account has no known kind of statement. Please configure Direct Connect again.";
  int64_t status = -1;
  for (const Service& service : services) {
    if (!Equal(account.AccountServiceType, service.Type)) continue;
    const OfxComponent component(service.Component);
    status = Send(
        component, [&] { return service.Request(component); }, "YYYYMMdd");
    if (status == 0) return true;
    error = component.Text("GetLastError2");
  }
  App().ShowError("The following error occurred while connecting to your financial institution (" + name + "):\n\n" +
                      error + " (" + QString::number(status) + ')',
                  0, "OFX.GetStatement");
  return false;
}

bool RecordStatement(int64_t accountId, const Date& lastCovered, Data::ImportRun& run) {
  const auto record = [&] {
    const WaitCursor wait;
    Data::Change change(*App().MainDatabase);
    ParseOfxTransactions(accountId, Date::None(), run, lastCovered);
    change.Commit();
    return accountId;
  };
  return ImportWhole("OFX.ImportDirectConnect", run, record) != -1;
}

// A day that the user has chosen comes without a time, one that a download has left with its own.
bool IsChosen(const Date& start) {
  return start == start.AtMidnight();
}

// What a clock that ran ahead has left, or a wrong year, would keep everything out for as long. The last line that came
// in tells how far the account really is.
Date StartOf(Data::Database& database, int64_t accountId, const Date& lastDate, const Date& now) {
  constexpr int64_t Month = 31, Journey = 1;  // a day soon to come was chosen on purpose, or it is later elsewhere
  Date start = now.AtMidnight();
  if (!lastDate) return start;
  if (lastDate.DayNumber() - now.DayNumber() <= (IsChosen(lastDate) ? Month : Journey)) return lastDate;
  const auto last = database.SQLSelectSafe(
      "SELECT MAX(TransactionDate) FROM Transactions WHERE AccountID = ? AND FiTId <> '' AND TransactionDate <= ?",
      {accountId, now});
  if (const Date day = last->FieldAt(0).DateValue()) return day;
  start.SetMonth(now.Month() - 2);
  return start;
}

}  // namespace

// What a bank books late has a day that the last download has covered. So the next one begins some days earlier, but
// never before the first of all: the opening balance holds what lies there.
bool ImportDirectConnect(int64_t accountId, const QString& name, Data::ImportRun& run) {
  constexpr int64_t LateDays = 5;
  Data::Database& database = *App().MainDatabase;
  const auto account = Data::GetOnlineSettings(database, accountId);
  if (!account) return false;
  OfxComponent::Initialize();
  const Date now;
  const Date start = StartOf(database, accountId, account->LastDate, now);
  Date lastCovered = Date::None(), next = now;
  if (!IsChosen(start)) {
    lastCovered = start;
    lastCovered.SetDay(start.Day() + LateDays);
  }
  next.SetDay(now.Day() - LateDays);
  next = std::max(start, next);  // a chosen day stays as it is: what lies before it was never covered
  if (!GetStatement(*account, name, {start, now}) || !RecordStatement(accountId, lastCovered, run)) return false;
  if (start > now) return true;  // its day is still to come

  try {
    database.SQLExecuteSafe("UPDATE Accounts SET OfxLastDate = ? WHERE ID = ?", {next.SqlTimeText(), accountId});
  } catch (const Data::DatabaseException&) {
    // The next download asks for these days again, and finds nothing new in them.
  }
  return true;
}

}  // namespace ImportExport::OfxImport
