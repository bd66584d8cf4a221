#include "transactions/TransferRate.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Database.h"

void TransferRate::ShowFor(int64_t accountId, int64_t categoryId) {
  Data::Database& database = *App().MainDatabase;
  const bool isStored = mStored == std::pair(accountId, categoryId);
  const bool counts = isStored && mStoredRate != 1 && database.IsAccountId(categoryId);
  if (!counts && !database.IsForeignAccount(accountId, categoryId)) return Hide();
  // What stands for a missing rate doesn't go on to another transfer.
  if (!isStored && mStoredRate == 1 && mField.Text() == "1") mField.SetText({});
  const auto code = [&](int64_t id) { return database.GetCurrencyCode(database.GetAccountCurrencyId(id)); };
  Show(code(accountId), code(categoryId));
}

void TransferRate::ShowStored(int64_t accountId, int64_t categoryId, double rate) {
  mStored = {accountId, categoryId};
  mStoredRate = rate;
  ShowFor(accountId, categoryId);
  if (Visible()) SetRate(rate);
}

void TransferRate::Show(const QString& ownCode, const QString& otherCode) {
  const bool samePair = ownCode == mOwnCode && otherCode == mOtherCode;
  mOwnCode = ownCode;
  mOtherCode = otherCode;
  mLabel.SetText("Rate (" + ownCode + '/' + otherCode + ')');
  if (!samePair || mField.Text().isEmpty()) SetRate(Proposal());
  mField.SetVisible(true);
  mLabel.SetVisible(true);
}

void TransferRate::Hide() {
  mField.SetVisible(false);
  mLabel.SetVisible(false);
}

double TransferRate::Rate() const {
  if (!Visible()) return 0;
  const QString text = Trim(mField.Text());
  const double proposal = Proposal(), rate = IsNumber(text) ? ToNumberNear(text, proposal) : 0;
  return rate > 0 ? rate : proposal;
}

void TransferRate::SetRate(double rate) {
  mField.SetText(ToText(rate));
}

double TransferRate::Proposal() const {
  return App().MainDatabase->DetermineRate(mOtherCode, mOwnCode);
}
