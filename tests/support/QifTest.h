// Brings QIF files in through the assistant, as the user does, and tells what came of them.
#pragma once

#include "app/App.h"
#include "exchange/ImportQifWindow.h"
#include "exchange/SelectAccountWindow.h"
#include "support/ImportTest.h"

class Qif : public ImportTest {
 protected:
  // What the windows that may come up on the way are answered; none: they aren't expected.
  struct Answers {
    bool FromBank = false;
    QString Account{};                 // of a file that names none
    QString DateOrder = "(mm/dd/yy)";  // "none": it isn't asked for; "message": a message comes instead
    bool Comes = true;                 // else nothing does, and the assistant says so
  };
  static void Import(const FolderItem& file, const Answers& answers) {
    Drive::WhenModal<ImportQifWindow>([&](ImportQifWindow& window) {
      Drive::Type(file.AbsolutePath());
      Drive::Click(answers.FromBank ? window.BankRadio : window.PackageRadio);
      if (!answers.Account.isEmpty())
        Drive::WhenModal<SelectQifAccountWindow>([&](SelectQifAccountWindow& choice) {
          Drive::Choose(choice.AccountPopup, answers.Account);
          Drive::Click(choice.OKButton);
        });
      if (answers.DateOrder == "message") {
        Drive::WhenMessage("OK");
      } else if (answers.DateOrder != "none") {
        ChooseOrder(answers.DateOrder);
      }
      Drive::Click(window.OKCancelButtonsContainer1->OKButton);
      EXPECT_EQ(window.StatusText->Text(), answers.Comes ? "Finished" : "Nothing was imported");
      Drive::Click(window.OKCancelButtonsContainer1->CancelButton);
    });
    App().Dispatch("FileImportQIF");
  }
  void DeleteEverything() {
    for (const char* table : {"Accounts", "Payees", "Transactions", "Splits", "Investments"})
      program.File->SQLExecuteSafe(QString("DELETE FROM ") + table);
    program.Window->RefreshWindowContents(true, true);
  }

  // Every transaction as each account that it moves has it: "Savings 2016-03-07 300 [Checking 1234] 1". The last number
  // is the cleared state. A transfer looks the same whichever account's row it is.
  static QStringList Entries(Data::Database& database) {
    Data::Names names(database);
    QStringList entries;
    Data::ForEachTransaction(database, {}, [&](const Data::Transaction& transaction) {
      const auto add = [&](int64_t account, Currency amount, int64_t other, int64_t status, const QStringList& more) {
        QStringList parts{names.GenerateAccountName(account, false),
                          transaction.Day.SqlText(),
                          ToPlainText(amount),
                          names.IsAccountId(other) ? '[' + names.GenerateAccountName(other, false) + ']'
                                                   : names.GenerateCategoryName(other),
                          QString::number(status),
                          names.GetPayeeName(transaction.PayeeID)};
        parts += more;
        parts.removeAll({});
        entries += parts.join(' ');
      };
      for (const Data::Line& line : transaction.Lines) {
        QStringList own{transaction.Number, line.Memo};
        if (transaction.IsSplit()) own += {"of", ToPlainText(transaction.Amount), transaction.Memo};
        if (transaction.Shares() != 0)
          own += {QString::number(transaction.Shares()),
                  names.GetInvestmentSymbol(transaction.InvestmentID),
                  "for",
                  QString::number(transaction.Price),
                  "fee",
                  QString::number(transaction.Fee)};
        add(transaction.AccountID, line.Amount, line.CategoryID, transaction.Status, own);
        if (line.IsTransfer)
          add(line.CategoryID, line.Arriving(), transaction.AccountID, line.Status2, {transaction.Number, line.Memo});
      }
    });
    entries.sort();
    return entries;
  }
};
