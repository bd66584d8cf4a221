#include "ui/Popups.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/ButtonResultWindow.h"
#include "data/Names.h"
#include "data/NumberItems.h"
#include "framework/ComboBox.h"
#include "framework/Dialogs.h"
#include "framework/ListBox.h"
#include "ui/OpenItemWindow.h"

namespace UI {

namespace {

const QString TransferPrefix = QStringLiteral("Transfer:");

struct Choice {
  QString Name;
  int64_t Id;
  QString Text;
};

// Adds the rows by name. Two records of one name keep their own identifiers.
void AddChoices(std::vector<Choice> choices, PopupMenu* popup, Choices* names) {
  std::stable_sort(choices.begin(), choices.end(),
                   [](const Choice& a, const Choice& b) { return Compare(a.Name, b.Name) < 0; });
  for (const Choice& choice : choices) {
    if (popup) popup->AddRow(choice.Text, choice.Id);
    if (names) names->emplace_back(choice.Text, choice.Id);
  }
}

std::vector<int64_t> Identifiers(const QString& statement) {
  std::vector<int64_t> ids;
  App().MainDatabase->ForEachSafe(statement, {}, [&ids](const Row& row) { ids.push_back(row.Integer(0)); });
  return ids;
}

void AddAccounts(Data::Names& data, PopupMenu* popup, Choices* names, const AccountChoice& choice) {
  QString statement = QStringLiteral("SELECT ID FROM Accounts WHERE Type <> 10");
  if (choice.OnlineBanking) statement += QStringLiteral(" AND OfxUser <> ''");
  if (choice.BillPay) statement += QStringLiteral(" AND OfxBillPayUrl <> ''");
  if (!choice.Investments) statement += QStringLiteral(" AND Type <> 6");

  std::vector<Choice> choices;
  for (const int64_t id : Identifiers(statement)) {
    const QString name = (choice.Transfer ? TransferPrefix : QString()) + data.GenerateAccountName(id, false);
    choices.push_back({name, id, name});
  }
  AddChoices(std::move(choices), popup, names);
}

// Chooses the row of the typed text. False when there is none, or its record was deleted in the meantime.
bool ChooseStored(ComboBox& combo, const QString& table) {
  EnsureComboSelection(combo);
  return combo.ListIndex() != -1 &&
         App().MainDatabase->HasRowSafe("SELECT ID FROM " + table + " WHERE ID = ?", {SelectedTag(combo)});
}

// The list leaves investment accounts out, but a stored transfer to one can be saved again.
void OfferStored(ComboBox& combo, int64_t categoryId) {
  if (GetPopupRowFromTag(combo, categoryId) == -1 && App().MainDatabase->IsAccountId(categoryId))
    combo.AddRow(TransferPrefix + App().MainDatabase->GenerateAccountName(categoryId, false), categoryId);
}

// The investment account that the text means, with or without the digits of its number; empty when it means none.
QString FindInvestmentAccount(QString text) {
  if (text.startsWith(TransferPrefix, Qt::CaseInsensitive)) text = Trim(text.mid(TransferPrefix.size()));
  Data::Names data(*App().MainDatabase);
  for (const int64_t id : Identifiers("SELECT ID FROM Accounts WHERE Type = 6")) {
    const QString name = data.GenerateAccountName(id, false);
    if (Equal(name, text) || Equal(data.GenerateAccountName(id, true), text)) return name;
  }
  return {};
}

}  // namespace

void PopulateAccountPopup(PopupMenu* popup, Choices* names, const AccountChoice& choice) {
  Data::Names data(*App().MainDatabase);
  AddAccounts(data, popup, names, choice);
}

void PopulateCategoryPopup(PopupMenu* popup, bool includeAccounts, Choices* names, bool transfer) {
  Data::Names data(*App().MainDatabase);
  if (includeAccounts) AddAccounts(data, popup, names, {.Transfer = transfer});

  std::vector<Choice> choices;
  for (const int64_t id : Identifiers("SELECT ID FROM Accounts WHERE Type = 10")) {
    const QString name = data.GenerateCategoryName(id);
    choices.push_back({name, id, name});
  }
  AddChoices(std::move(choices), popup, names);
}

void ChooseCategory(ComboBox& combo, int64_t categoryId) {
  OfferStored(combo, categoryId);
  SelectTag(combo, categoryId);
}

void PopulateCurrencyPopup(PopupMenu& popup) {
  std::vector<Choice> choices;
  App().MainDatabase->ForEachSafe("SELECT ID, Name, Code FROM Currencies", {}, [&choices](const Row& row) {
    choices.push_back({row.Text(1), row.Integer(0), row.Text(1) + " (" + row.Text(2) + ')'});
  });
  AddChoices(std::move(choices), &popup, nullptr);
}

void ChooseBaseCurrency(PopupMenu& popup) {
  SelectTag(popup, App().MainDatabase->GetBaseCurrencyId());
}

void PopulatePayeePopup(PopupMenu* popup, Choices* names) {
  std::vector<Choice> choices;
  App().MainDatabase->ForEachSafe("SELECT ID, Name FROM Payees", {}, [&choices](const Row& row) {
    choices.push_back({row.Text(1), row.Integer(0), row.Text(1)});
  });
  AddChoices(std::move(choices), popup, names);
}

void PopulateNumberPopup(PopupMenu& popup, const QStringList& more) {
  popup.AddRows(Data::GetNumberItems(*App().MainDatabase, more));
}

bool ValidateCategoryCombo(ComboBox& combo, bool includeAccounts, bool transfer) {
  const auto refill = [&] {
    const int64_t last = combo.ListCount() == 0 ? -1 : combo.RowTag(combo.ListCount() - 1).Integer();
    combo.DeleteAllRows();
    PopulateCategoryPopup(&combo, includeAccounts, nullptr, transfer);
    if (includeAccounts) OfferStored(combo, last);
  };
  const auto askAgain = [&] {
    combo.SetText({});
    combo.SetFocus();
    return false;
  };
  if (ChooseStored(combo, "Accounts")) return true;
  refill();
  EnsureComboSelection(combo);
  if (combo.ListIndex() != -1) return true;
  if (const QString broker = FindInvestmentAccount(Trim(combo.Text())); includeAccounts && !broker.isEmpty())
    return Refuse(combo, '\'' + broker +
                             "' is an investment account. Please enter the transfer in its own register, as a Deposit "
                             "or a Withdrawal.");
  if (!AskYesNo("That category does not exist, would you like to add it now?", "Add Category?")) return askAgain();

  QString name = Trim(combo.Text());
  bool added = false;
  for (;;) {
    const int64_t result = OpenItemWindow(Item::Category, {.InitialName = name});
    if (result == ButtonResultWindow::Cancelled) return added || askAgain();
    added = true;
    refill();
    SelectTag(combo, App().LastAddedCategoryID);
    if (result != ButtonResultWindow::SavedAddMore) return true;
    name.clear();
  }
}

bool ValidateOtherEnd(ComboBox& combo, int64_t accountId) {
  if (Trim(combo.Text()).isEmpty()) return Refuse(combo, "Please enter a category.");
  if (!ValidateCategoryCombo(combo, true, true)) return false;
  return SelectedID(combo) != accountId || Refuse(combo, OwnAccountRefusal);
}

bool ValidatePayeeCombo(ComboBox& combo) {
  if (ChooseStored(combo, "Payees")) return true;
  const QString name = Trim(combo.Text());
  int64_t payee = App().MainDatabase->GetPayeeID(name);
  if (payee == -1) payee = App().MainDatabase->AddPayeeToDB(name);
  if (payee == -1) return false;
  combo.AddRow(name, payee);
  combo.SetListIndex(combo.ListCount() - 1);
  return true;
}

bool CheckSelected(const ListBox& list, const QString& nothingSelected) {
  if (list.ListIndex() != -1) return true;
  MessageBox(nothingSelected);
  return false;
}

bool ConfirmDelete(const ListBox& list, const QString& nothingSelected) {
  return CheckSelected(list, nothingSelected) &&
         AskYesNo("Are you sure you want to delete the selected item(s)?", "Delete Item(s)?");
}

bool ConfirmClosed(int64_t accountId) {
  return !App().MainDatabase->GetAccountClosed(accountId) ||
         AskYesNo("This account has been closed. Are you sure you want to continue?", {});
}

}  // namespace UI
