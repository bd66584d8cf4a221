/*
 * Writes one value into the selected rows of a register. OpenSetBulkWindow collects the row tags,
 * runs the window modally and, if it ended with Saved, hands the answer to the data function for
 * that field and reports the changed transactions. The window leaves its answer in ID for a payee
 * or category and in Text for a memo or number, so the two places that tell the fields apart must
 * agree.
 */
#include "register/BulkWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/CustomListBox.h"
#include "data/BulkChange.h"
#include "data/Database.h"
#include "framework/Dialogs.h"
#include "mainwindow/TransactionsChanged.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"
#include "ui/TypedNames.h"

using UI::BulkField;

void BulkWindow::Layout() {
  SetUpDialog({}, 554, 128);  // Prepare gives the title
}

void BulkWindow::CreateControls() {
  FieldLabel = Add<ColonLabel>({20, 14, 518, 20});
  // Field and Combo take the same place, and Prepare shows one of them. mCategoryCombo stays null
  // unless a category is asked for, which ChooseRow uses to tell which check applies.
  Field = Add<TextField>({20, 38, 518, 22});
  const Place place{20, 38, 518, 20};
  if (mType == BulkField::Category) mCategoryCombo = Add<CategoryComboBox>(place);
  Combo = mCategoryCombo ? mCategoryCombo : Add<CustomComboBox>(place);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({317, 83, 221, 32}, Lock::Right | Lock::Bottom);
  Combo->SetAutoComplete(true);

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void BulkWindow::Prepare() {
  QString name;
  switch (mType) {
    case BulkField::Memo:
      name = "Memo";
      break;
    case BulkField::Payee:
      name = "Payee";
      UI::FillPayees(*Combo);
      break;
    case BulkField::Category:
      name = "Category";
      UI::FillCategories(*mCategoryCombo, UI::AccountNames::Plain);
      break;
    case BulkField::Number:
      name = "Number";
      UI::PopulateNumberPopup(*Combo);
      break;
  }
  SetTitle("Set " + name);
  FieldLabel->SetDesignText(name);
  Field->SetVisible(mType == BulkField::Memo);
  Combo->SetVisible(mType != BulkField::Memo);
  (Combo->Visible() ? static_cast<Control*>(Combo) : Field)->SetFocus();
}

void BulkWindow::OKAction() {
  if (mType == BulkField::Payee || mType == BulkField::Category) {
    // This must come before the ID is read: it may refuse the entry or create the payee, and
    // SelectedID needs the row that results.
    if (!ChooseRow()) return;
    ID = UI::SelectedID(*Combo);
  } else {
    // What was typed counts, whether or not the list has it. An empty text passes too and is
    // written as it is.
    Text = Trim(mType == BulkField::Memo ? Field->Text() : Combo->Text());
  }
  // Set before closing, because OpenSetBulkWindow writes nothing unless the window ended with
  // Saved.
  ButtonResult = Saved;
  Close();
}

bool BulkWindow::ChooseRow() {
  return mCategoryCombo ? UI::ValidateOtherEnd(*mCategoryCombo, App().CurrentAccountID)
                        : UI::ValidatePayeeCombo(*Combo);
}

void UI::OpenSetBulkWindow(CustomListBox& list, BulkField field) {
  if (!CheckSelected(list)) return;
  std::vector<Variant> transactions;
  for (const int64_t row : list.SelectedRows()) transactions.push_back(list.RowTag(row));

  const auto window = Make<BulkWindow>(field);
  if (OpenWindow(window, IsModal, OneOnly) != ButtonResultWindow::Saved) return;

  Data::Database& database = *App().MainDatabase;
  switch (field) {
    case BulkField::Memo:
      Data::SetBulkTransactionMemo(database, window->Text, transactions);
      break;
    case BulkField::Payee:
      Data::SetBulkTransactionPayee(database, window->ID, transactions);
      break;
    case BulkField::Category:
      Data::SetBulkTransactionCategory(database, window->ID, transactions);
      break;
    case BulkField::Number:
      Data::SetBulkTransactionNumber(database, window->Text, transactions);
      break;
  }

  // Several selected rows can be lines of one transaction.
  std::set<int64_t> changed;
  // The number before the semicolon identifies the transaction, so the tags "12;5" and "12;6" put
  // 12 into the set once.
  for (const Variant& row : transactions) changed.insert(row.Integer());
  TransactionsChanged({changed.begin(), changed.end()});
}
