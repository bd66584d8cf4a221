/*
 * Keeps two lists of split lines: the working ones, and a copy of what was loaded, by which
 * Changed, Validate and Save tell what differs. Load or Copy fills the working lines, Edit
 * replaces them when the user accepts, and Save writes the difference. Show, Total and Save see
 * the lines through LinesFor, which adapts amounts and rates to the account given at that moment
 * and leaves the working lines as they are.
 */
#include "transactions/EditedSplits.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/CustomAmountField.h"
#include "data/Recording.h"
#include "framework/ComboBox.h"
#include "framework/Dialogs.h"
#include "transactions/SplitsWindow.h"
#include "ui/Format.h"
#include "ui/OpenWindow.h"
#include "ui/TypedNames.h"

namespace {

const QString SplitText = QStringLiteral("Split");

QString OwnerColumn(EditedSplits::Owner owner) {
  return owner == EditedSplits::Reminder ? "ReminderID" : "TransactionID";
}

// Whether a line still goes where the stored one does.
bool HaveOneEnd(const SplitLine& stored, const SplitLine& line) {
  return stored.ID == line.ID && stored.CategoryID == line.CategoryID;
}

}  // namespace

void EditedSplits::Read(Owner owner, int64_t ownerId) {
  App().MainDatabase->ForEachSafe(
      "SELECT ID, CategoryID, Withdrawal, Deposit, Memo, Rate FROM Splits WHERE " + OwnerColumn(owner) + " = ?",
      {ownerId}, [this](const Row& row) {
        // One signed amount stands for two columns: a Withdrawal of 40 is read as -40, and where
        // Withdrawal is NULL the Deposit is taken as it is.
        mLines.push_back(
            {row.Integer(1), row.IsNull(2) ? row.Money(3) : -row.Money(2), row.Text(4), row.Double(5), row.Integer(0)});
      });
}

void EditedSplits::Load(int64_t ownerId) {
  Read(mOwner, ownerId);
  mStored.assign(mLines.begin(), mLines.end());
  // For a reminder both accounts stay -1, as its lines carry no rates that depend on an account.
  if (mOwner == Transaction) mAccountID = mStoredAccountID = App().MainDatabase->GetTransactionAccountId(ownerId);
}

void EditedSplits::Copy(Owner owner, int64_t ownerId) {
  Read(owner, ownerId);
  for (SplitLine& line : mLines) {
    // An ID of -1 marks a line that is not in the database yet, so Save gives it its owner.
    // mAccountID is still -1 after a copy, which makes LinesFor look up present rates.
    line.ID = -1;
    line.Rate = 0;
  }
}

// In another currency than the lines were made for the transfers have the present rates, but the stored ones those that
// they were stored with.
std::vector<SplitLine> EditedSplits::LinesFor(int64_t accountId) const {
  std::vector<SplitLine> lines = mLines;
  Data::Names names(*App().MainDatabase);
  const auto keepsCurrencyOf = [&](int64_t other) {
    return other != -1 && names.GetAccountCurrencyId(other) == names.GetAccountCurrencyId(accountId);
  };
  // With mAccountID at -1 keepsCurrencyOf is false, so copied lines go through the loop below and
  // get their rates there.
  if (mOwner == Reminder || keepsCurrencyOf(mAccountID)) return lines;
  const bool isStoredCurrency = keepsCurrencyOf(mStoredAccountID);
  for (SplitLine& line : lines) {
    // The new currency may have fewer decimals: 10.55 becomes 11 where the account has none.
    line.Amount = Currency::Rounded(line.Amount.ToDouble(), names.GetAccountDecimalPlaces(accountId));
    // A stored rate is taken back only when the account has the currency of the stored one and the
    // line still has its ID and category. Otherwise a transfer gets the present rate, or 0 when
    // there is none.
    const auto stored = std::ranges::find_if(
        mStored, [&](const SplitLine& other) { return isStoredCurrency && HaveOneEnd(other, line); });
    if (stored != mStored.end())
      line.Rate = stored->Rate;
    else if (names.IsAccountId(line.CategoryID))
      line.Rate = names.GetTransferRate(accountId, line.CategoryID).value_or(0);
  }
  return lines;
}

bool EditedSplits::Edit(int64_t accountId, Currency total) {
  // The window works on this local list, so giving up leaves mLines as it was.
  std::vector<SplitLine> lines = LinesFor(accountId);
  const auto window = Make<SplitsWindow>(accountId, total, lines, mOwner == Reminder);
  if (UI::OpenWindow(window, UI::IsModal, UI::OneOnly) != ButtonResultWindow::Saved) return false;
  mLines = std::move(lines);
  mAccountID = accountId;
  // Appended, not assigned: the editor can be opened several times before Save, and rows deleted
  // in an earlier round must still go.
  mDeletedItemIDs.insert(mDeletedItemIDs.end(), window->DeletedItemIDs.begin(), window->DeletedItemIDs.end());
  return true;
}

bool EditedSplits::IsSplit(const ComboBox& category) {
  return Equal(category.Text(), SplitText);
}

void EditedSplits::Show(ComboBox& category, CustomAmountField& debit, CustomAmountField& credit,
                        int64_t accountId) const {
  const bool split = !mLines.empty();
  // Without lines, a category that doesn't read "Split" is the user's own choice and stays. If it
  // does read so, the last line has just gone: the fields are enabled again and the category is
  // emptied.
  if (!split && !IsSplit(category)) return;

  for (Control* field : std::initializer_list<Control*>{&debit, &credit, &category}) field->SetEnabled(!split);
  category.SetListIndex(-1);
  if (!split) return;

  category.SetText(SplitText);
  UI::ShowAmount(Total(accountId), debit, credit, UI::FieldDecimals(accountId));
}

Currency EditedSplits::Total(int64_t accountId) const {
  Currency total;
  for (const SplitLine& line : LinesFor(accountId)) total += line.Amount;
  return total;
}

bool EditedSplits::IsStored(const SplitLine& line) const {
  return std::find(mStored.begin(), mStored.end(), line) != mStored.end();
}

bool EditedSplits::Changed() const {
  // Both ends are given, so a different number of lines counts as a change, and so does a
  // different order.
  return !std::equal(mLines.begin(), mLines.end(), mStored.begin(), mStored.end());
}

// The source account may have changed since the lines were accepted, and categories may have been deleted.
bool EditedSplits::Validate(Control& button, int64_t accountId) const {
  Data::Names names(*App().MainDatabase);
  for (const SplitLine& line : mLines) {
    if (line.CategoryID == accountId) return Refuse(button, UI::OwnAccountRefusal);
    // A line that is just as it was loaded passes even if its category is gone, because Save
    // doesn't write it.
    if (!IsStored(line) && !names.Exists(line.CategoryID))
      return Refuse(button, "A category of the split has been deleted. Please choose another category.");
  }
  return true;
}

void EditedSplits::Save(Data::Database& database, int64_t ownerId, int64_t accountId) {
  for (const int64_t id : mDeletedItemIDs) database.SQLExecuteSafe("DELETE FROM Splits WHERE ID = ?", {id});
  // LinesFor comes before the comparison with the stored lines, so lines whose amount or rate
  // differs only because of another account are written too.
  for (const SplitLine& line : LinesFor(accountId)) {
    if (IsStored(line)) continue;

    DatabaseRecord record;
    record.Set("CategoryID", line.CategoryID);
    Data::SetAmount(record, line.Amount);
    record.Set("Memo", line.Memo);
    // A rate of 0 means that there is none and is stored as NULL.
    record.Set("Rate", line.Rate != 0 ? Variant(line.Rate) : Variant());

    if (line.ID == -1) record.Set(OwnerColumn(mOwner), ownerId);
    const auto goesThere = [&](const SplitLine& stored) { return HaveOneEnd(stored, line); };
    if (std::ranges::none_of(mStored, goesThere)) record.Set("Status", {});  // no statement of that account has it
    database.StoreRecordSafe("Splits", line.ID, record);
  }
}
