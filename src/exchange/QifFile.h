// A QIF file as it stands: lists of categories, securities and accounts, and for each account its transactions. Lines
// begin with a code, "^" ends a record, "!" a section:
//
//   !Type:Bank
//   D1/31/16
//   T-25.00
//   PCorner Shop
//   LFood:Groceries
//   ^
//
// The lists are read at once. The transactions, of which there can be a hundred thousand, are streamed.
#pragma once

#include "base/TextStream.h"
#include "exchange/ImportedText.h"

namespace ImportExport {

struct QifLine {
  QString Category;  // or "[Checking]", the other account of a transfer
  QString Memo;
  Currency Amount{};
};

struct QifSplit : QifLine {
  bool HasAmount = false;
};

struct QifTransaction : QifLine {
  QString Date, Number, Payee;
  int64_t Status = 0;  // as Data::ClearedStatus
  std::vector<QifSplit> Splits;
  // In an investment account. Number is then the action.
  QString Security;
  Currency Price{}, Quantity{}, Commission{};
};

class QifFile {
 public:
  struct Category {
    QString Path;
    bool IsExpense = true;
  };
  struct Security {
    QString Name, Symbol;
  };
  static constexpr int64_t UnknownType = -1;  // only while the lists are read
  struct Account {
    QString Name{}, Notes{};
    int64_t Type = UnknownType;
    int64_t Start = -1;  // where its transactions begin; -1 without any
    // Not told by the file: its row in the data file, and the decimals of its currency
    int64_t ID = 0, Decimals = 2;
  };

  // Reads to the end of the file. Raises FileException when it can't be read, and RuntimeException for one of another
  // kind.
  explicit QifFile(Ref<TextInputStream> stream);

  std::vector<Category> Categories;
  std::vector<Security> Securities;
  std::vector<Account> Accounts;  // none in the file of a bank

  // In the order of the file, until the function answers false. In a file without accounts all transactions belong to
  // the one that the user chooses: an account without a name. What was bought and sold needs one of investments.
  void ForEachTransaction(const Account& account, const std::function<bool(QifTransaction&)>& use);

 private:
  enum class Section { Other, Categories, Securities, Account, AccountDone };

  bool ReadLine();  // the next line that isn't empty; false at the end of the file
  char Code() const;
  QString Value() const { return mLine.sliced(1); }
  void BeginSection();
  void BeginTransactions(int64_t type);
  void ReadListLine();
  void EndListRecord();
  void SetField(QifTransaction& transaction, int64_t decimals);

  Ref<TextInputStream> mStream;
  QString mLine;
  AmountReader mAmounts;
  Section mSection = Section::Other;
  bool mHasCategories = false, mHasSecurities = false;
  Category mCategory;
  Security mSecurity;
  Account mAccount;
};

}  // namespace ImportExport
