// Opens entries of transactions as the register does, and reads back what the data file holds afterwards.
#pragma once

#include <gtest/gtest.h>

#include "app/App.h"
#include "base/Number.h"
#include "data/Codes.h"
#include "support/DataFile.h"
#include "support/Drive.h"
#include "transactions/TransactionContainer.h"
#include "transactions/TransactionWindow.h"

namespace Entry {

// Every value of the rows as SQL writes it: two equal texts mean equal bytes.
inline QStringList Rows(Data::Database& database, const QString& table, const QString& condition = "1") {
  QStringList columns, rows;
  const auto names = database.SQLSelectSafe("PRAGMA table_info(" + table + ")");
  for (; !names->AtEnd(); names->MoveNext()) columns += "quote(" + names->Field("name").Text() + ")";
  const auto found = database.SQLSelectSafe("SELECT " + columns.join(" || ',' || ") + " AS Line FROM " + table +
                                            " WHERE " + condition + " ORDER BY ID");
  for (; !found->AtEnd(); found->MoveNext()) rows += found->Field("Line").Text();
  return rows;
}

// Chosen columns of one row, joined by blanks; NULL reads "-".
inline QString Read(Data::Database& database, const QString& table, int64_t id, const QString& columns) {
  const auto row = database.SQLSelectSafe("SELECT " + columns + " FROM " + table + " WHERE ID = ?", {id});
  if (row->AtEnd()) return "gone";
  QStringList values;
  for (int64_t i = 0; i < row->FieldCount(); ++i)
    values += row->FieldAt(i).IsNull() ? QStringLiteral("-") : row->FieldAt(i).Text();
  return values.join(' ');
}

inline UI::ItemOptions Stored(Data::Database& database, int64_t transactionId) {
  const auto row = database.SQLSelectSafe("SELECT AccountID, Status FROM Transactions WHERE ID = ?", {transactionId});
  return {.ItemId = QString::number(transactionId),
          .AccountId = row->Field("AccountID").Integer(),
          .Cleared = row->Field("Status").Integer() == Data::ClearedStatus::Cleared};
}

// Chooses a row by its text, as from the drop-down list.
inline void Choose(PopupMenu* popup, const QString& text) {
  for (int64_t row = 0; row < popup->ListCount(); ++row)
    if (popup->List(row) == text) return popup->SetListIndex(row);
  ADD_FAILURE() << "There is no " << text.toStdString();
}

}  // namespace Entry
