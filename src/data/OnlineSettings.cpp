/*
 * Carries the online settings of an account between its row in Accounts and an OnlineSettings, and
 * answers whether two accounts share their payees. Reading and writing walk the same table of
 * columns, so what Of reads, Store puts back under the same names. The functions at the end work
 * on stored accounts and reminders by identifier.
 */
#include "data/OnlineSettings.h"

#include "base/Text.h"
#include "data/Database.h"

namespace Data {

namespace {

// A further text setting needs only its member and a row here to be both read and stored. LastDate
// stands apart in Of and Store because it is a date.
constexpr std::pair<const char*, QString OnlineSettings::*> Columns[] = {
    {"OfxUser", &OnlineSettings::User},
    {"OfxPassword", &OnlineSettings::Password},
    {"OfxFiOrg", &OnlineSettings::FiOrg},
    {"OfxFiId", &OnlineSettings::FiId},
    {"OfxFiBrokerId", &OnlineSettings::FiBrokerId},
    {"OfxAccountNumber", &OnlineSettings::AccountNumber},
    {"OfxRoutingNumber", &OnlineSettings::RoutingNumber},
    {"OfxBankAccountType", &OnlineSettings::BankAccountType},
    {"OfxAccountServiceType", &OnlineSettings::AccountServiceType},
    {"OfxBankUrl", &OnlineSettings::BankUrl},
    {"OfxCreditCardUrl", &OnlineSettings::CreditCardUrl},
    {"OfxInvestmentUrl", &OnlineSettings::InvestmentUrl},
    {"OfxBillPayUrl", &OnlineSettings::BillPayUrl},
};

}  // namespace

// The code is the position in the array, so its order matters: "SAVINGS" gives 1. An empty or
// unknown type gives 0, the same as "CHECKING".
int OnlineSettings::BankAccountTypeCode() const {
  const char* const types[] = {"CHECKING", "SAVINGS", "MONEYMRKT", "CREDITLINE"};
  for (int code = 0; code < 4; ++code)
    if (Equal(BankAccountType, types[code])) return code;
  return 0;
}

bool OnlineSettings::SharesPayees(const OnlineSettings& other) const {
  return BillPayUrl == other.BillPayUrl && User == other.User && FiOrg == other.FiOrg && FiId == other.FiId;
}

// Reads the row on which the record set stands, so the caller checks first that there is one, as
// GetOnlineSettings does.
OnlineSettings OnlineSettings::Of(RecordSet& account) {
  OnlineSettings settings;
  for (const auto& [column, value] : Columns) settings.*value = account.Field(column).Text();
  settings.LastDate = account.Field("OfxLastDate").DateValue();
  return settings;
}

void OnlineSettings::Store(DatabaseRecord& account) const {
  for (const auto& [column, value] : Columns) account.Set(column, this->*value);
  // No date becomes a null, which also replaces a date that the record held before.
  account.Set("OfxLastDate", LastDate ? Variant(LastDate.SqlTimeText()) : Variant());
}

std::optional<OnlineSettings> GetOnlineSettings(Database& database, int64_t accountId) {
  const auto account = database.SQLSelectSafe("SELECT * FROM Accounts WHERE ID = ?", {accountId});
  if (account->AtEnd()) return std::nullopt;
  return OnlineSettings::Of(*account);
}

bool SharePayees(Database& database, int64_t accountId, int64_t otherAccountId) {
  // An account shares with itself without a look at the database, even when it has no row. Of two
  // different ones, both must exist.
  if (accountId == otherAccountId) return true;
  const auto account = GetOnlineSettings(database, accountId), other = GetOnlineSettings(database, otherAccountId);
  return account && other && account->SharesPayees(*other);
}

QStringList ForgetOnlinePayees(Database& database, int64_t accountId) {
  const QString ofAccount = " WHERE AccountID = ? AND OfxPayeeListId <> ''";
  QStringList reminders;
  // The descriptions are read first: the update empties OfxPayeeListId, by which both statements
  // find the reminders, so afterwards none would be found.
  database.ForEachSafe("SELECT Description FROM Reminders" + ofAccount, {accountId},
                       [&](const Row& row) { reminders += row.Text(0); });
  database.SQLExecuteSafe(
      "UPDATE Reminders SET OfxPayeeListId = '', OfxPayeeAccountNumber = '', OfxPaymentMemo = ''" + ofAccount,
      {accountId});
  return reminders;
}

}  // namespace Data
