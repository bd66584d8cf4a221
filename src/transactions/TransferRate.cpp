/*
 * Decides whether a transfer needs a rate and keeps a separate text of the rate field for each
 * pair of currencies. ShowFor picks the pair and Show swaps the texts through mTexts; ShowStored
 * goes the same way and then puts in the rate of the saved transfer. Before saving, Complete fills
 * a blank field and checks what Rate reads from it.
 */
#include "transactions/TransferRate.h"

#include "app/App.h"
#include "base/Number.h"
#include "base/Text.h"
#include "data/Rates.h"
#include "framework/Dialogs.h"

TransferRate::TransferRate(CustomAmountField& field, ColonLabel& label) : mField(field), mLabel(label) {
  field.AllowNegative = true;  // is refused, not turned round
}

void TransferRate::ShowFor(int64_t accountId, int64_t categoryId) {
  Data::Database& database = *App().MainDatabase;
  const bool isStored = mStored == std::pair(accountId, categoryId);
  // A stored rate other than 1 keeps the field on show even if both accounts have the same
  // currency by now.
  const bool counts = isStored && mStoredRate && database.IsAccountId(categoryId);
  if (!counts && !database.IsForeignAccount(accountId, categoryId)) return Hide();
  const auto code = [&](int64_t id) { return database.GetCurrencyCode(database.GetAccountCurrencyId(id)); };
  Show({code(accountId), code(categoryId), isStored && !mStoredRate});
}

void TransferRate::ShowStored(int64_t accountId, int64_t categoryId, double rate) {
  mStored = {accountId, categoryId};
  if (rate != 1) mStoredRate = rate;
  ShowFor(accountId, categoryId);
  if (Visible()) mField.SetText(ToText(rate));
}

void TransferRate::Show(const Pair& pair) {
  // The text on show is filed under the old pair before mPair moves on. Proposal reads mPair, so
  // it must be the new one by then.
  mTexts[mPair] = mField.Text();
  mPair = pair;
  const QString& text = mTexts[pair];
  mField.SetText(text.isEmpty() ? Proposal() : text);
  mLabel.SetText("Rate (" + pair.OwnCode + '/' + pair.OtherCode + ')');
  mField.SetVisible(true);
  mLabel.SetVisible(true);
}

void TransferRate::Hide() {
  mField.SetVisible(false);
  mLabel.SetVisible(false);
}

void TransferRate::Clear() {
  Hide();
  // Emptied together with the map: the next Show files the field's text under mPair, and a
  // leftover would come back as that pair's rate.
  mField.SetText({});
  mTexts.clear();
}

double TransferRate::Rate() const {
  if (!Visible() || !IsNumber(mField.Text())) return 0;
  Data::Database& database = *App().MainDatabase;
  const bool isKnown = database.HasRate(mPair.OwnCode) && database.HasRate(mPair.OtherCode);
  return Data::ReadRate(mField.Text(), isKnown ? database.DetermineRate(mPair.OtherCode, mPair.OwnCode) : 0);
}

bool TransferRate::Complete() {
  // A hidden field needs no rate; without this return, the 0 from Rate would be refused.
  if (!Visible()) return true;
  const QString text = Trim(mField.Text());
  if (text.isEmpty() || (IsNumber(text) && ToNumber(text) == 0)) mField.SetText(Proposal());
  return Rate() > 0 || Refuse(mField, "Please enter a rate greater than 0.");
}

QString TransferRate::Proposal() const {
  return ToText(App().MainDatabase->DetermineRate(mPair.OtherCode, mPair.OwnCode));
}
