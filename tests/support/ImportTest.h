// What the tests of all imports need: the program, a file of another program, and the register that it becomes.
#pragma once

#include "base/Number.h"
#include "base/TextStream.h"
#include "data/Names.h"
#include "data/Transactions.h"
#include "exchange/WebImportDateWindow.h"
#include "support/Program.h"

#include <gtest/gtest.h>

class ImportTest : public testing::Test {
 protected:
  FolderItem Write(const QByteArray& text, const QString& name = "Other.txt") {
    const FolderItem file = program.File.Folder.Child(name);
    const auto stream = TextOutputStream::Create(file);
    stream->Write(text);
    stream->Close();
    return file;
  }

  // By the end of its text, "(mm/dd/yy)"; cancels without one.
  static void ChooseOrder(const QString& order) {
    Drive::WhenModal<WebImportDateWindow>([order](WebImportDateWindow& window) {
      if (order.isEmpty()) return Drive::Click(window.CancelButton);
      for (int64_t row = 0; row < window.DatePopup->ListCount(); ++row)
        if (window.DatePopup->List(row).endsWith(order)) window.DatePopup->SetListIndex(row);
      Drive::Click(window.OKButton);
    });
  }

  // Every transaction of an account, from its side: "2016-03-02 -84.35 Green Grocer Food:Groceries memo".
  QStringList Register(const QString& account) {
    Data::Names names(*program.File);
    QStringList lines;
    Data::ForEachTransaction(*program.File, {}, [&](const Data::Transaction& transaction) {
      if (names.GenerateAccountName(transaction.AccountID, false) != account) return;
      QStringList parts{transaction.Day.SqlText(), ToPlainText(transaction.Amount), transaction.Number,
                        names.GetPayeeName(transaction.PayeeID)};
      for (const Data::Line& line : transaction.Lines) {
        if (transaction.IsSplit()) parts += ToPlainText(line.Amount);
        parts += names.GenerateAccountOrCategoryName(line.CategoryID);
        parts += line.Memo;
      }
      parts.removeAll({});
      lines += parts.join(' ');
    });
    return lines;
  }
  int64_t Count(const QString& table) {
    return program.File->SQLSelectSafe("SELECT COUNT(*) FROM " + table)->FieldAt(0).Integer();
  }

  Program program;
};
