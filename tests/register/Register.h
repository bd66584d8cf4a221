// The register of one account, in front of the user.
#pragma once

#include <gtest/gtest.h>

#include "prefs/Preferences.h"
#include "register/RegisterPage.h"
#include "support/Program.h"

// Opens the program with Checking in the register. The member program is built before the
// constructor body runs, so the preferences are set on a running program, and Choose comes last to
// show the account under them. They outlive a single test, hence the reset.
class Register : public testing::Test {
 protected:
  Register() {
    Preferences::RegisterSortColumn = Preferences::Columns.Date;
    Preferences::RegisterSortDescending = false;
    Preferences::RegisterTxRange = Preferences::AllDates;
    Preferences::RegisterHideReconciled = false;
    program.Choose("Checking");
  }

  RegisterPage& Page() { return *program.Window->RegisterView; }
  TransactionListBox& List() { return *Page().RegisterList; }
  DataFile& File() { return program.File; }

  // A tag is a transaction id, or "transaction;line" for a split line seen from the account it
  // names. A tag that is not shown gives -1.
  int64_t RowOf(const Variant& tag) {
    for (int64_t row = 0; row < List().ListCount(); ++row)
      if (List().RowTag(row) == tag) return row;
    return -1;
  }
  void Select(const std::vector<Variant>& tags) {
    List().SetListIndex(-1);
    for (const Variant& tag : tags) List().SetSelected(RowOf(tag), true);
    // Key presses such as cut and copy go to the control with the focus.
    List().SetFocus();
  }
  // Row by row, without the two balances.
  QStringList Rows() {
    QStringList rows;
    for (int64_t row = 0; row < List().ListCount(); ++row) {
      QStringList cells;
      for (const int64_t column :
           {Preferences::Columns.Date, Preferences::Columns.Number, Preferences::Columns.Payee,
            Preferences::Columns.Category, Preferences::Columns.Debit, Preferences::Columns.Credit,
            Preferences::Columns.Memo, Preferences::Columns.Cleared})
        cells += List().Cell(row, column);
      // Cleared is the last column read, so the last cell is the one replaced. A ticked row reads
      // "3/2/2016||Green Grocer|Food:Groceries|-84.35|||x".
      if (List().CellCheck(row, Preferences::Columns.Cleared)) cells.back() = "x";
      rows += cells.join('|');
    }
    return rows;
  }
  // Chooses from the menu of the Edit button; the message that follows is answered with a button.
  void EditMenu(const QString& item, const QString& button = {}) {
    Drive::WhenMenu(item);
    if (!button.isEmpty()) Drive::WhenMessage(button);
    Drive::Click(Page().EditTxButton);
  }

  Program program;
};
