#include "exchange/QifFile.h"

#include "base/Text.h"
#include "data/Codes.h"
#include "exchange/ImportedFile.h"

namespace ImportExport {

namespace {

// What stands in an account's record, and behind "!Type:" before its transactions.
constexpr struct {
  const char* Word;
  int64_t Type;
} TypeWords[] = {{"Bank", Data::AccountType::Bank},
                 {"CCard", Data::AccountType::CreditCard},
                 {"Cash", Data::AccountType::Cash},
                 {"OtherA", Data::AccountType::OtherAsset},
                 {"Other A", Data::AccountType::OtherAsset},
                 {"Oth A", Data::AccountType::OtherAsset},
                 {"OtherL", Data::AccountType::OtherLiability},
                 {"Other L", Data::AccountType::OtherLiability},
                 {"Oth L", Data::AccountType::OtherLiability},
                 {"Invst", Data::AccountType::Investment},
                 {"Port", Data::AccountType::Investment},
                 {"Mutual", Data::AccountType::Investment}};

int64_t TypeOf(const QString& word) {
  for (const auto& [known, type] : TypeWords)
    if (Equal(word, known)) return type;
  return QifFile::UnknownType;
}

constexpr QLatin1StringView TypeHeader("!Type:");

bool IsList(const QString& header) {
  for (const char* list :
       {"!Type:Cat", "!Type:Class", "!Type:Tag", "!Type:Security", "!Type:Prices", "!Type:Memorized"})
    if (Equal(header, list)) return true;
  return false;
}

// They say how the other program is to read the file, and end nothing.
bool IsSwitch(const QString& header) {
  return StartsWith(header, "!Option") || StartsWith(header, "!Clear");
}

// A transfer from an account to itself is none; an opening balance is written so, whatever the account is called here.
// In an investment account money comes and goes by transfer only, and in one piece.
void DropMeaningless(QifTransaction& transaction, const QifFile::Account& account) {
  const auto isOwn = [&](const QString& category) {
    const std::optional<QString> other = AccountIn(category);
    return other && Equal(*other, account.Name);
  };
  if (account.Type == Data::AccountType::Investment) {
    transaction.Splits.clear();
    if (!AccountIn(transaction.Category)) transaction.Category.clear();
  }
  const bool isOpening = account.Name.isEmpty() && Equal(transaction.Payee, "Opening Balance");
  if (isOpening || isOwn(transaction.Category)) transaction.Category.clear();
  for (QifSplit& split : transaction.Splits)
    if (isOwn(split.Category)) split.Category.clear();
}

}  // namespace

QifFile::QifFile(Ref<TextInputStream> stream) : mStream(std::move(stream)) {
  while (ReadLine()) {
    if (Code() == '!') {
      BeginSection();
    } else if (mSection != Section::Other) {
      ReadListLine();
    }
    if (std::string_view("T$IQO").find(Code()) != std::string_view::npos) mAmounts.Learn(Value());
  }
  // What a list of the accounts didn't tell, the one with the transactions did.
  const auto unknown = std::stable_partition(Accounts.begin(), Accounts.end(),
                                             [](const Account& account) { return account.Type != UnknownType; });
  std::for_each(unknown, Accounts.end(), [](Account& account) { account.Type = Data::AccountType::Bank; });
}

bool QifFile::ReadLine() {
  do {
    const std::optional<QByteArray> line = ReadTextLine(*mStream);
    if (!line) return false;
    mLine = DecodeLine(line->trimmed());
  } while (mLine.isEmpty());
  return true;
}

char QifFile::Code() const {
  return mLine[0].toUpper().toLatin1();
}

// The first list of categories counts, and the first of securities, which can have its header before each of them. Of
// the accounts behind one "!Account" only the first counts: each that has transactions comes again with its own.
void QifFile::BeginSection() {
  if (IsSwitch(mLine)) return;
  const Section before = std::exchange(mSection, Section::Other);
  mCategory = {};
  mSecurity = {};
  if (Equal(mLine, "!Type:Cat")) {
    if (!std::exchange(mHasCategories, true)) mSection = Section::Categories;
  } else if (Equal(mLine, "!Type:Security")) {
    if (!std::exchange(mHasSecurities, true) || before == Section::Securities) mSection = Section::Securities;
  } else if (Equal(mLine, "!Account")) {
    mSection = Section::Account;
    mAccount = {};
  } else if (before == Section::AccountDone && StartsWith(mLine, TypeHeader) && !IsList(mLine)) {
    BeginTransactions(TypeOf(mLine.sliced(TypeHeader.size())));
  }
}

// Some programs call every account's transactions "Cash", or have types of their own for accounts. What was bought and
// sold makes it one of investments.
void QifFile::BeginTransactions(int64_t type) {
  Account& account = Accounts.back();
  if (account.Type == UnknownType || type == Data::AccountType::Investment) account.Type = type;
  account.Start = mStream->Position();
}

void QifFile::ReadListLine() {
  const char code = Code();
  if (code == '^') return EndListRecord();
  switch (mSection) {
    case Section::Categories:
      if (code == 'N') mCategory.Path = Value();
      if (code == 'E' || code == 'I') mCategory.IsExpense = code == 'E';
      break;
    case Section::Securities:
      if (code == 'N') mSecurity.Name = Trim(Value());
      if (code == 'S') mSecurity.Symbol = Trim(Value());
      break;
    case Section::Account:
      if (code == 'N') mAccount.Name = Trim(Value());
      if (code == 'D') mAccount.Notes = Value();
      if (code == 'T') mAccount.Type = TypeOf(Value());
      break;
    default:
      mSection = Section::Other;
  }
}

void QifFile::EndListRecord() {
  switch (mSection) {
    case Section::Categories:
      if (!mCategory.Path.isEmpty()) Categories.push_back(mCategory);
      mCategory = {};
      break;
    case Section::Securities:
      if (!mSecurity.Name.isEmpty() || !mSecurity.Symbol.isEmpty()) Securities.push_back(mSecurity);
      mSecurity = {};
      break;
    case Section::Account:
      mSection = mAccount.Name.isEmpty() ? Section::Other : Section::AccountDone;
      if (mSection == Section::AccountDone) Accounts.push_back(mAccount);
      break;
    default:
      mSection = Section::Other;
  }
}

void QifFile::ForEachTransaction(const Account& account, const std::function<bool(QifTransaction&)>& use) {
  const bool isWholeFile = account.Name.isEmpty();
  if (!isWholeFile && account.Start < 0) return;
  mStream->SetPosition(isWholeFile ? 0 : account.Start);
  const auto counts = [&account](const QString& header) {
    const bool isInvestment =
        StartsWith(header, TypeHeader) && TypeOf(header.sliced(TypeHeader.size())) == Data::AccountType::Investment;
    return !IsList(header) && !Equal(header, "!Account") &&
           (!isInvestment || account.Type == Data::AccountType::Investment);
  };
  bool isRead = true;
  QifTransaction transaction;
  const auto finish = [&] {
    QifTransaction finished = std::exchange(transaction, {});
    DropMeaningless(finished, account);
    // Without a date it is something else: a payment that the other program knows by heart, say.
    return !HasDigit(finished.Date) || use(finished);
  };
  while (ReadLine()) {
    if (Code() == '!') {
      if (IsSwitch(mLine)) continue;
      if (!isWholeFile) break;
      isRead = counts(mLine);
      transaction = {};
    } else if (Code() != '^') {
      if (isRead) SetField(transaction, account.Decimals);
    } else if (!finish()) {
      return;
    }
  }
  if (transaction.Amount != Currency()) finish();  // some programs don't end the last one
}

void QifFile::SetField(QifTransaction& transaction, int64_t decimals) {
  const QString value = Trim(Value());
  std::vector<QifSplit>& splits = transaction.Splits;
  switch (Code()) {
    case 'D':
      transaction.Date = value;
      break;
    case 'T':
      transaction.Amount = mAmounts.Read(value, decimals);
      break;
    case 'N':
      transaction.Number = value;
      break;
    case 'P':
      transaction.Payee = value;
      break;
    case 'M':
      transaction.Memo = value;
      break;
    case 'L':
      transaction.Category = value;
      break;
    case 'C':
      transaction.Status = Data::ClearedStatus::Cleared;
      break;
    case 'R':  // in this program's own files
      transaction.Status = Data::ClearedStatus::Reconciled;
      break;
    case 'S':
      splits.emplace_back().Category = value;
      break;
    case 'E':
      if (!splits.empty()) splits.back().Memo = value;
      break;
    case '$':
      if (!splits.empty() && !std::exchange(splits.back().HasAmount, true))
        splits.back().Amount = mAmounts.Read(value, decimals);
      break;
    case 'Y':
      transaction.Security = value;
      break;
    case 'I':
      transaction.Price = mAmounts.ReadPrice(value);
      break;
    case 'Q':
      transaction.Quantity = mAmounts.Read(value);
      break;
    case 'O':
      transaction.Commission = mAmounts.Read(value, decimals);
      break;
    default:
      break;
  }
}

}  // namespace ImportExport
