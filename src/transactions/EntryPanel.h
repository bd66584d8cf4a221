// What the entries of all kinds of transactions have in common. An entry stands in a window of its own or inside a row
// of the register, and tells its host how it ended. It belongs to an account, names another one in a transfer, with a
// rate between two currencies, and records one row of Transactions. Of a stored row only that is written which the user
// has changed.
//
// A kind of entry makes its controls, those of this class too, and ends CreateControls and Event_Open by calling the
// ones here. It says where its fields stand in a row and what they mean.
#pragma once

#include "base/SqlDatabase.h"
#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "controls/Captions.h"
#include "controls/CustomDateControl.h"
#include "controls/CustomHelpButton.h"
#include "controls/SafePopupMenu.h"
#include "framework/CheckBox.h"
#include "transactions/TransferRate.h"
#include "ui/OpenItemWindow.h"

class CustomListBox;
namespace Data {
class Database;
}

class EntryPanel : public ContainerControl {
 public:
  EntryPanel(ButtonResultWindow& host, const UI::ItemOptions& options, bool isInline);

  // One line of fields under the headings of the register, in the user's order, and below it those that have none.
  virtual void ArrangeOverColumns(const CustomListBox& list);
  void ChooseFirstFocus();  // before the host is shown, and when the fields have their places
  virtual bool IsEdited() const { return Texts() != mOpenedTexts; }

  CustomDateControl* TransactionDate = nullptr;
  CustomAmountField* RateField = nullptr;
  TextField* MemoField = nullptr;
  SafePopupMenu* AccountPopup = nullptr;
  CheckBox* ClearedBox = nullptr;    // in a row only
  Label* ReconciledLabel = nullptr;  // takes the place of the box
  CustomHelpButton* HelpButton = nullptr;
  RecordButtonsContainer* RecordButtonsContainer1 = nullptr;

 protected:
  // A field with the column of the register that it stands under. The heading takes the place of its caption.
  struct ColumnField {
    Control* Field;
    Label* Caption;
    int64_t Column;
  };
  // A field below others, from the first to the last of them, with its caption under it.
  struct LowerField {
    Control* Field;
    ColonLabel* Caption;
    const Control *First, *Last;
  };
  virtual std::vector<ColumnField> ColumnFields() const = 0;
  virtual std::vector<LowerField> LowerFields() const = 0;
  virtual Control* FirstFocus(Control* clicked) { return clicked; }  // the field under the column that was clicked

  // The account or category that the entry names as its other end; -1: none. Between two currencies it takes a rate,
  // and a window makes room for that.
  virtual int64_t OtherEnd() const = 0;
  virtual void MakeRoomForRate() {}

  // Validate and Record are false when the user was told why.
  virtual bool Validate() = 0;
  virtual DatabaseRecord Fields() const;  // what the fields say, by the columns of Transactions; here what all have
  // Whether a column of a stored row is written although its field is as it was.
  virtual bool MustWrite(const QString&, const DatabaseRecord&) const { return false; }
  bool HasChanged(const DatabaseRecord& fields, const QString& column) const { return fields.Differs(mOpened, column); }
  virtual void SaveMore(Data::Database&, int64_t) {}  // what else belongs to the transaction, under the same change
  virtual bool Record();

  void CreateControls() override;
  void Prepare() override;
  void Event_Open() override;
  // What all kinds show of a stored row. The rate comes last, when both accounts are chosen.
  void ShowStored(RecordSet& row, const QString& dateColumn);
  void ShowStoredRate(RecordSet& row);
  void CheckShowRate();
  virtual void AccountPopup_Change();
  bool ValidateAccount();  // false, after telling the user, when it was deleted while the entry stood open
  void Finish(int64_t result);

  bool IsNew() const { return TransactionID() == -1; }
  int64_t TransactionID() const;

  ButtonResultWindow& mHost;
  const bool mInline;
  int64_t mAccountID;
  const bool mCleared;
  const int64_t mColumn;  // of the register, where the user clicked; -1: none
  ColonLabel* RateLabel = nullptr;
  ColonLabel* AccountLabel = nullptr;
  std::unique_ptr<TransferRate> mRate;

 private:
  void RecordButtonsContainer1_RecordAction();

  QStringList Texts() const;  // of all fields
  void DressForRow();
  void UpdateTransaction(Data::Database& database);

  const bool mIsReconciled;  // in the register that it stands in
  const Variant mItemId;     // -1, a transaction, or a line of its split: "12;34"
  DatabaseRecord mOpened;    // what the fields of a stored transaction said at first
  bool mOpenedCleared = false;
  QStringList mOpenedTexts;
};
