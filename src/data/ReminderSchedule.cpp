#include "data/ReminderSchedule.h"

#include "base/Text.h"
#include "data/Checks.h"
#include "data/Deletes.h"
#include "data/Recording.h"
#include "data/WorkingCopy.h"

namespace Data {

namespace {

Date Day(RecordSet& rows, const char* field) {
  return rows.Field(field).DateValue().AtMidnight();
}

}  // namespace

Repetition::Repetition(const QString& text) {
  const QStringList parts = Split(text, ",");
  if (parts.size() != 2) return;
  bool isUnit = false;
  mUnit = parts[1].toInt(&isUnit);
  if (isUnit && mUnit >= Days && mUnit <= Years) mCount = std::max(parts[0].toInt(), 0);
}

Date Repetition::After(const Date& occurrence) const {
  if (!Repeats() || occurrence.IsNone()) return Date::None();
  Date next = occurrence.AtMidnight();
  if (mUnit == Days || mUnit == Weeks) {
    next.SetDay(next.Day() + mCount * (mUnit == Weeks ? 7 : 1));
  } else {
    next.SetMonth(next.Month() + mCount * (mUnit == Years ? 12 : 1));
    if (next.Day() < occurrence.Day()) next.SetDay(0);  // it ran over into the following month
  }
  return next > Date(9999, 12, 31) ? Date::None() : next;
}

static void MoveOn(Database& database, int64_t reminderId, const Date& next, const Date& end) {
  if (next && !(end && next > end))
    database.SQLExecuteSafe("UPDATE Reminders SET ReminderDate = ? WHERE ID = ?", {next, reminderId});
  else
    DeleteReminderFromDB(database, reminderId);
}

void UpdateReminder(Database& database, int64_t reminderId) {
  try {
    Change change(database);
    const auto reminder =
        database.SQLSelectSafe("SELECT ReminderDate, Repeat, EndDate FROM Reminders WHERE ID = ?", {reminderId});
    const Date next = Repetition(reminder->Field("Repeat").Text()).After(Day(*reminder, "ReminderDate"));
    MoveOn(database, reminderId, next, Day(*reminder, "EndDate"));
    change.Commit();
  } catch (const DatabaseException&) {
    // The user has seen the report, and the reminder is as it was.
  }
}

// --- Recording without the user

namespace {

// What each reminder records, by its identifier. A category that is gone stays empty; a payee who is gone is named all
// the same, since reports count him like this.
std::map<int64_t, Transaction> PlannedTransactions(Database& database, Names& names) {
  std::map<int64_t, Transaction> transactions;
  ForEachPlannedTransaction(database, [&](const PlannedTransaction& planned) {
    Transaction& transaction = transactions[planned.ID] = planned;
    transaction.Number = Trim(planned.Number);
    transaction.Memo = Trim(planned.Memo);
    if (planned.IsSplit()) {
      transaction.CategoryID = 0;
    } else {
      transaction.Lines.clear();
      if (!names.Exists(planned.CategoryID)) transaction.CategoryID = 0;
    }
  });
  return transactions;
}

// An account that is gone or closed would take the money out of the user's sight.
bool HasOpenAccounts(const Transaction& transaction, Names& names) {
  return names.IsAccountId(transaction.AccountID) && !names.GetAccountClosed(transaction.AccountID) &&
         !names.GetAccountClosed(transaction.CategoryID) &&
         std::ranges::none_of(transaction.Lines,
                              [&](const Line& line) { return names.GetAccountClosed(line.CategoryID); });
}

bool HaveRates(const Transaction& transaction, Names& names) {
  const auto isKnown = [&](const Line& line) { return names.HaveRates(transaction.AccountID, line.CategoryID); };
  return isKnown(transaction) && std::ranges::all_of(transaction.Lines, isKnown);
}

// The check numbers are the account's, read when the first one is asked for.
void Record(Database& database, Transaction transaction, const Date& day, std::optional<CheckNumbers>& checkNumbers) {
  transaction.Day = day;
  if (Equal(transaction.Number, NextCheckNumber)) {
    if (!checkNumbers) checkNumbers.emplace(database, transaction.AccountID);
    transaction.Number = QString::number(checkNumbers->Next());
  }
  AddTransaction(database, transaction);
  // For the user's next entries, as after one of his own
  database.SaveLastAccountTransactionDateToDB(transaction.AccountID, day);
  if (transaction.PayeeID != 0 && transaction.CategoryID != 0)
    database.SaveLastPayeeCategoryToDB(transaction.PayeeID, transaction.CategoryID);
}

}  // namespace

void ProcessAutoRecordReminders(Database& database) {
  const OwnDoing doing(database.Copy);
  const Date today = Date().AtMidnight();
  Names names(database);
  std::optional<std::map<int64_t, Transaction>> planned;  // read when the first one is due
  std::multimap<Date, const Transaction*> due;            // so that the transactions are written in their order

  Change change(database);
  const auto reminders = database.SQLSelectSafe(
      "SELECT ID, ReminderDate, Repeat, EndDate, OfxPayeeListId <> '' AND AccountID IN "
      "(SELECT ID FROM Accounts WHERE OfxBillPayUrl <> '') AS PaysOnline "
      "FROM Reminders WHERE AutoRecord = 1 ORDER BY ID");
  for (; !reminders->AtEnd(); reminders->MoveNext()) {
    Date next = Day(*reminders, "ReminderDate");
    if (!next || next > today) continue;
    if (!planned) planned = PlannedTransactions(database, names);
    const int64_t id = reminders->Field("ID").Integer();
    const auto transaction = planned->find(id);
    const bool records = transaction != planned->end();  // else it only reminds
    const bool needsUser =
        records && (reminders->Field("PaysOnline").Boolean() || !HasOpenAccounts(transaction->second, names) ||
                    !HaveRates(transaction->second, names));
    if (needsUser) continue;
    const Repetition repetition(reminders->Field("Repeat").Text());
    const Date end = Day(*reminders, "EndDate");
    for (; next && next <= today && !(repetition.Repeats() && end && next > end); next = repetition.After(next))
      if (records) due.emplace(next, &transaction->second);
    MoveOn(database, id, next, end);
  }

  std::map<int64_t, std::optional<CheckNumbers>> checkNumbers;  // by account
  for (const auto& [day, transaction] : due) Record(database, *transaction, day, checkNumbers[transaction->AccountID]);
  change.Commit();
}

}  // namespace Data
