/*
 * Runs an entry from its opening to the recorded row. Event_Open remembers what the fields say
 * once they are filled, and that snapshot later decides which columns of a stored row are written
 * and whether the entry counts as edited. Changing the account updates the rate field. The record
 * buttons lead through Record, which validates and then inserts or updates under one change, and
 * Finish closes the host only when that succeeded.
 */
#include "transactions/EntryPanel.h"

#include <QLineEdit>

#include "app/App.h"
#include "base/Text.h"
#include "controls/PopupRows.h"
#include "data/Codes.h"
#include "data/Recording.h"
#include "framework/ComboBox.h"
#include "framework/Dialogs.h"
#include "register/RegisterFill.h"

// The order of the conditions matters: List and Row are used only for a stored item inside a row.
// A window has no clicked column, so mColumn is -1 there.
EntryPanel::EntryPanel(ButtonResultWindow& host, const UI::ItemOptions& options, bool isInline)
    : mHost(host),
      mInline(isInline),
      mAccountID(options.AccountId),
      mCleared(options.Cleared),
      mColumn(isInline ? options.Column : -1),
      mIsReconciled(isInline && options.ItemId.Integer() != -1 && UI::IsReconciled(*options.List, options.Row)),
      mItemId(options.ItemId) {}

int64_t EntryPanel::TransactionID() const {
  return mItemId.Integer();
}

void EntryPanel::CreateControls() {
  // RateField and RateLabel are dereferenced here, so the derived class must have made its
  // controls before it calls this.
  mRate = std::make_unique<TransferRate>(*RateField, *RateLabel);
  AccountPopup->Change = [this] { AccountPopup_Change(); };
  RecordButtonsContainer1->RecordAction = [this] { RecordButtonsContainer1_RecordAction(); };
  RecordButtonsContainer1->AddMoreAction = [this] {
    if (Record()) Finish(ButtonResultWindow::SavedAddMore);
  };
  RecordButtonsContainer1->CancelAction = [this] { Finish(ButtonResultWindow::Cancelled); };
}

void EntryPanel::Prepare() {
  ReconciledLabel->SetVisible(mIsReconciled);
  ClearedBox->SetVisible(mInline && !mIsReconciled);
  if (mInline) DressForRow();
}

void EntryPanel::Event_Open() {
  mHost.SetTitle((IsNew() ? "Add " : "Edit ") + mHost.Title());
  if (App().CurrentAccountID == mAccountID) {
    if (!mInline) mHost.SetHeight(Height() - 45);
    AccountPopup->SetVisible(false);
    AccountLabel->SetVisible(false);
  }
  // The snapshots come last and need fields that are already filled; a value shown later would
  // count as a change by the user. For a new entry mOpened stays empty.
  if (!IsNew()) mOpened = Fields();
  mOpenedCleared = ClearedBox->Value();
  mOpenedTexts = Texts();
}

QStringList EntryPanel::Texts() const {
  QStringList texts;
  // The search goes through nested controls too, but takes in only the text of line edits; the
  // tick of the cleared box is not part of it.
  for (const QLineEdit* field : Widget()->findChildren<QLineEdit*>()) texts += field->text();
  return texts;
}

void EntryPanel::ChooseFirstFocus() {
  Control* clicked = TransactionDate;
  if (mInline) {
    // Without a clicked column the field of column 0 is sought. If no field stands under the
    // column, the date keeps the focus.
    const int64_t column = std::max<int64_t>(mColumn, 0);
    for (const ColumnField& place : ColumnFields())
      if (place.Column == column) clicked = place.Field;
  }
  Control* first = FirstFocus(clicked);
  first->SetFocus();
  if (mColumn == -1) return;
  // So that the user can type over the value at once.
  if (auto* combo = dynamic_cast<ComboBox*>(first)) combo->SelectAll();
  if (auto* text = dynamic_cast<TextField*>(first)) text->SelectAll();
}

void EntryPanel::ShowStored(RecordSet& row, const QString& dateColumn) {
  UI::SelectTag(*AccountPopup, mAccountID);
  // A row without a valid date leaves the date control as it is.
  if (const Date date = row.Field(dateColumn).DateValue()) TransactionDate->SetSafeDateValue(date);
  MemoField->SetText(row.Field("Memo").Text());
}

void EntryPanel::ShowStoredRate(RecordSet& row) {
  const auto rate = row.Field("Rate");
  // A stored NULL is shown as a rate of 1. OtherEnd must already give the chosen account, since
  // the rate is shown for the pair.
  mRate->ShowStored(mAccountID, OtherEnd(), rate.IsNull() ? 1 : rate.Double());
  CheckShowRate();
}

void EntryPanel::AccountPopup_Change() {
  // With no row selected the entry keeps the account it had.
  if (AccountPopup->ListIndex() == -1) return;
  mAccountID = UI::SelectedID(*AccountPopup);
  CheckShowRate();
}

void EntryPanel::CheckShowRate() {
  mRate->ShowFor(mAccountID, OtherEnd());
  if (mInline) {
    RateLabel->SetPlainText(ReplaceFirst(RateLabel->Text(), ":", ""));
  } else {
    MakeRoomForRate();
  }
}

bool EntryPanel::ValidateAccount() {
  if (App().MainDatabase->IsAccountId(mAccountID)) return true;
  // The deleted account is taken out of the popup so that it can't be chosen again. Popup and
  // label are made visible because Event_Open hides them when the entry belongs to the current
  // account.
  const int64_t row = UI::GetPopupRowFromTag(*AccountPopup, mAccountID);
  if (row != -1) AccountPopup->RemoveRow(row);
  for (Control* control : std::initializer_list<Control*>{AccountLabel, AccountPopup}) control->SetVisible(true);
  return Refuse(*AccountPopup, "The account of this transaction has been deleted. Please choose another account.");
}

// --- Recording

void EntryPanel::RecordButtonsContainer1_RecordAction() {
  // The Control key turns Record into Add More, but not where that button is hidden.
  const bool addMore = RecordButtonsContainer1->AddMoreButton->Visible() && Application::ControlKeyDown();
  if (Record()) Finish(addMore ? ButtonResultWindow::SavedAddMore : ButtonResultWindow::Saved);
}

void EntryPanel::Finish(int64_t result) {
  mHost.ButtonResult = result;
  mHost.Close();
}

bool EntryPanel::Record() {
  // Both checks come before the change is opened, so a refused entry touches no data. False also
  // keeps the host open, with what the user typed.
  if (!Validate() || !mRate->Complete()) return false;

  Data::Database& database = *App().MainDatabase;
  int64_t transactionId = TransactionID();
  try {
    Data::Change change(database);
    if (!IsNew()) {
      UpdateTransaction(database);
    } else {
      DatabaseRecord record = Fields();
      record.Set("Status", ClearedBox->Value() ? Data::ClearedStatus::Cleared : Data::ClearedStatus::Uncleared);
      record.Set("Status2", Data::ClearedStatus::Uncleared);
      database.InsertRecordSafe("Transactions", record);
      // Read right after the insert, because SaveMore may insert rows of its own and needs this ID
      // for them.
      transactionId = database.LastRowID();
      database.SaveLastAccountTransactionDateToDB(mAccountID, TransactionDate->SafeDateValue());
    }
    SaveMore(database, transactionId);
    change.Commit();
  } catch (const Data::DatabaseException&) {
    return false;
  }
  // Set only after the commit, so it doesn't name a row that failed to be saved.
  if (IsNew()) App().LastAddedTransactionID = transactionId;
  return true;
}

DatabaseRecord EntryPanel::Fields() const {
  DatabaseRecord record;
  record.Set("AccountID", mAccountID);
  record.Set("TransactionDate", TransactionDate->SafeDateValue());
  record.Set("Memo", Trim(MemoField->Text()));
  // A hidden rate field gives NULL, whatever number it still holds.
  record.Set("Rate", mRate->Visible() ? Variant(mRate->Rate()) : Variant());
  return record;
}

void EntryPanel::UpdateTransaction(Data::Database& database) {
  const Ref<RecordSet> row = Data::StoredTransaction(database, TransactionID());
  Data::EditSafe(row, database);

  const DatabaseRecord fields = Fields();
  // The rate belongs to the two accounts. Between others that of the field counts, and none where it is hidden: an
  // expense can have one that nobody sees, and which would count in a transfer.
  const bool otherAccounts = HasChanged(fields, "AccountID") || HasChanged(fields, "CategoryID");
  // If only the memo was changed, only Memo is written, and the other columns keep what the fields
  // can't show. MustWrite lets a kind of entry add columns. Rate is also written when either
  // account differs, even if its number is the same.
  for (const auto& [column, value] : fields.Columns()) {
    const bool write = HasChanged(fields, column) || MustWrite(column, fields) || (column == "Rate" && otherAccounts);
    if (write) row->Field(column).Set(value);
  }
  // No statement of another account has it.
  for (const auto& [account, status] : {std::pair("AccountID", "Status"), std::pair("CategoryID", "Status2")})
    if (HasChanged(fields, account)) row->Field(status).Set(Data::ClearedStatus::Uncleared);

  // In the column where the register that is shown looks for it. Read it before the account changes.
  if (mInline && !mIsReconciled && ClearedBox->Value() != mOpenedCleared)
    database.SetTransactionStatus(mItemId.Text(), App().CurrentAccountID,
                                  ClearedBox->Value() ? Data::ClearedStatus::Cleared : Data::ClearedStatus::Uncleared);
  Data::UpdateSafe(row, database);
}
