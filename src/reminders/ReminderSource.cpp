#include "reminders/ReminderSource.h"

#include "app/App.h"
#include "data/Checks.h"
#include "data/Codes.h"

namespace UI {

std::optional<Data::Transaction> ReminderSource(int64_t transactionId) {
  Data::Database& database = *App().MainDatabase;
  const auto isInvestment = [&](int64_t account) {
    return database.GetAccountType(account) == Data::AccountType::Investment;
  };
  std::optional<Data::Transaction> source;
  Data::ForEachTransaction(database, {.ID = transactionId}, [&](const auto& transaction) { source = transaction; });
  if (!source) return source;

  if (isInvestment(source->AccountID)) {
    if (!source->IsCash() || !source->IsTransfer || isInvestment(source->CategoryID)) return std::nullopt;
    source->Amount = source->Arriving();
    std::swap(source->AccountID, source->CategoryID);
  }
  // Each check has a number of its own.
  static const QRegularExpression digits("^\\s*\\d+\\s*$");
  if (source->Number.contains(digits)) source->Number = source->Amount < Currency() ? Data::NextCheckNumber : QString();
  return source;
}

}  // namespace UI
