#include "data/ReminderSchedule.h"

#include "base/Text.h"
#include "data/Codes.h"
#include "data/Deletes.h"
#include "data/Names.h"
#include "data/WorkingCopy.h"

namespace Data {

namespace {

Date Today() {
  Date today;
  today.SetMidnight();
  return today;
}

Date Day(RecordSet& rows, const char* field) {
  Date day = rows.Field(field).DateValue();
  if (day) day.SetMidnight();
  return day;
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
  Date next = occurrence;
  next.SetMidnight();
  if (mUnit == Days || mUnit == Weeks) {
    next.SetDay(next.Day() + mCount * (mUnit == Weeks ? 7 : 1));
  } else {
    next.SetMonth(next.Month() + mCount * (mUnit == Years ? 12 : 1));
    if (next.Day() < occurrence.Day()) next.SetDay(0);  // it ran over into the following month
  }
  return next > Date(9999, 12, 31) ? Date::None() : next;
}

// On a day after its end date a reminder goes: what is recorded then is the last.
static void MoveOn(Database& database, int64_t reminderId, const Date& next, const Date& end) {
  if (next && !(end && Today() > end))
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

// The transaction of a reminder, to be written once for each of its dates.
class Recording {
 public:
  Recording(Database& database, Names& names, RecordSet& reminder);
  void Write(Database& database, const Date& day, std::map<int64_t, int64_t>& checkNumbers);

  int64_t AccountID() const { return mTransaction.Value("AccountID").Integer(); }

 private:
  void ReadLines(Database& database, Names& names, int64_t reminderId);

  DatabaseRecord mTransaction;
  std::vector<DatabaseRecord> mLines;
};

// What names a payee or category that is gone stays empty.
Recording::Recording(Database& database, Names& names, RecordSet& reminder) {
  const int64_t payee = reminder.Field("PayeeID").Integer(), category = reminder.Field("CategoryID").Integer();
  mTransaction.Set("AccountID", reminder.Field("AccountID").Integer());
  mTransaction.Set("Number", Trim(reminder.Field("Number").Text()));
  mTransaction.Set("PayeeID", names.GetPayeeName(payee).isEmpty() ? Variant() : Variant(payee));
  mTransaction.Set("Memo", Trim(reminder.Field("Memo").Text()));
  mTransaction.Set("Status", ClearedStatus::Uncleared);
  mTransaction.Set("Status2", ClearedStatus::Uncleared);
  ReadLines(database, names, reminder.Field("ID").Integer());
  if (!mLines.empty()) return;

  mTransaction.Set("CategoryID", names.Exists(category) ? Variant(category) : Variant());
  mTransaction.Set("Rate", names.GetTransferRate(AccountID(), category));
  const char* column = reminder.Field("Withdrawal").IsNull() ? "Deposit" : "Withdrawal";
  mTransaction.Set(column, reminder.Field(column).Value());
}

void Recording::ReadLines(Database& database, Names& names, int64_t reminderId) {
  const auto setAmount = [](DatabaseRecord& record, Currency amount) {
    record.Set("Withdrawal", amount > 0 ? Variant() : Variant(-amount));
    record.Set("Deposit", amount > 0 ? Variant(amount) : Variant());
  };
  Currency total;
  const auto lines = database.SQLSelectSafe(
      "SELECT CategoryID, Withdrawal, Deposit, Memo FROM Splits WHERE ReminderID = ?", {reminderId});
  for (; !lines->AtEnd(); lines->MoveNext()) {
    const auto withdrawal = lines->Field("Withdrawal");
    const Currency amount = withdrawal.IsNull() ? lines->Field("Deposit").Money() : -withdrawal.Money();
    const int64_t category = lines->Field("CategoryID").Integer();
    DatabaseRecord& line = mLines.emplace_back();
    line.Set("CategoryID", category);
    line.Set("Memo", lines->Field("Memo").Text());
    line.Set("Rate", names.GetTransferRate(AccountID(), category));
    setAmount(line, amount);
    total += amount;
  }
  if (!mLines.empty()) setAmount(mTransaction, total);
}

void Recording::Write(Database& database, const Date& day, std::map<int64_t, int64_t>& checkNumbers) {
  DatabaseRecord transaction = mTransaction;
  transaction.Set("TransactionDate", day);
  if (Equal(transaction.Value("Number").Text(), "Next Check Number")) {
    int64_t& number = checkNumbers[AccountID()];
    if (number == 0) number = database.GetNextCheckNum(AccountID());
    transaction.Set("Number", QString::number(number++));
  }
  database.InsertRecordSafe("Transactions", transaction);
  const int64_t id = database.LastRowID();
  for (DatabaseRecord& line : mLines) {
    line.Set("TransactionID", id);
    database.InsertRecordSafe("Splits", line);
  }
  // For the user's next entries, as after one of his own
  database.SaveLastAccountTransactionDateToDB(AccountID(), day);
  const Variant payee = transaction.Value("PayeeID"), category = transaction.Value("CategoryID");
  if (!payee.IsNone() && !category.IsNone()) database.SaveLastPayeeCategoryToDB(payee.Integer(), category.Integer());
}

}  // namespace

void ProcessAutoRecordReminders(Database& database) {
  const OwnDoing doing(database.Copy);
  const Date today = Today();
  Names names(database);
  std::multimap<Date, std::shared_ptr<Recording>> due;  // so that the transactions are written in their order

  Change change(database);
  const auto reminders = database.SQLSelectSafe("SELECT * FROM Reminders WHERE AutoRecord = 1 ORDER BY ID");
  for (; !reminders->AtEnd(); reminders->MoveNext()) {
    Date next = Day(*reminders, "ReminderDate");
    if (!next || next > today) continue;
    std::shared_ptr<Recording> recording;
    if (reminders->Field("TransactionReminder").Boolean()) {
      if (!names.IsAccountId(reminders->Field("AccountID").Integer())) continue;  // the user has to choose another one
      recording = std::make_shared<Recording>(database, names, *reminders);
    }
    const Repetition repetition(reminders->Field("Repeat").Text());
    const Date end = Day(*reminders, "EndDate");
    for (; next && next <= today && !(repetition.Repeats() && end && next > end); next = repetition.After(next))
      if (recording) due.emplace(next, recording);
    MoveOn(database, reminders->Field("ID").Integer(), next, end);
  }

  std::map<int64_t, int64_t> checkNumbers;  // the next one of each account
  for (const auto& [day, recording] : due) recording->Write(database, day, checkNumbers);
  change.Commit();
}

}  // namespace Data
