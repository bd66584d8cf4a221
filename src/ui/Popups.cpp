/*
 * Turns records into popup rows and asks the short questions that come before an edit. Accounts,
 * categories, currencies and payees are collected as Choice entries, which AddChoices sorts and
 * adds to the popup, to the list of names or to both. The fillings read App().MainDatabase, so a
 * file must be open when they run.
 */
#include "ui/Popups.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/CustomComboBox.h"
#include "data/Codes.h"
#include "data/Names.h"
#include "data/NumberItems.h"
#include "framework/Dialogs.h"
#include "framework/ListBox.h"

namespace UI {

namespace {

// Name is the sort key and Text is what the row shows. They differ for currencies only: "Euro" is
// sorted, "Euro (EUR)" is shown.
struct Choice {
  QString Name;
  int64_t Id;
  QString Text;
};

// Adds the rows by name. Two records of one name keep their own identifiers.
void AddChoices(std::vector<Choice> choices, PopupMenu* popup, Choices* names) {
  // The sort is stable, so records whose names compare equal keep the order in which the query
  // gave them.
  std::stable_sort(choices.begin(), choices.end(),
                   [](const Choice& a, const Choice& b) { return Compare(a.Name, b.Name) < 0; });
  for (const Choice& choice : choices) {
    if (popup) popup->AddRow(choice.Text, choice.Id);
    if (names) names->emplace_back(choice.Text, choice.Id);
  }
}

// Reads the first column of each row. No values are bound, so a caller has to write its numbers
// into the statement itself.
std::vector<int64_t> Identifiers(const QString& statement) {
  std::vector<int64_t> ids;
  App().MainDatabase->ForEachSafe(statement, {}, [&ids](const Row& row) { ids.push_back(row.Integer(0)); });
  return ids;
}

void AddAccounts(Data::Names& data, PopupMenu* popup, Choices* names, const AccountChoice& choice) {
  // The Accounts table holds the categories too, as Type 10; PopulateCategoryPopup reads those.
  QString statement = QStringLiteral("SELECT ID FROM Accounts WHERE Type <> 10");
  if (choice.OnlineBanking) statement += QStringLiteral(" AND OfxUser <> ''");
  if (choice.BillPay) statement += QStringLiteral(" AND OfxBillPayUrl <> ''");
  // Stored lifts only this condition, not the ones before it, hence the brackets. With Stored 57
  // it reads "AND (Type <> 6 OR ID = 57)", so a record that names this account still finds its
  // row.
  if (!choice.Investments) statement += " AND (Type <> 6 OR ID = " + QString::number(choice.Stored) + ')';

  std::vector<Choice> choices;
  for (const int64_t id : Identifiers(statement)) {
    const QString name =
        (choice.Transfer ? CategoryComboBox::TransferPrefix : QString()) + data.GenerateAccountName(id, false);
    choices.push_back({name, id, name});
  }
  AddChoices(std::move(choices), popup, names);
}

}  // namespace

void PopulateAccountPopup(PopupMenu* popup, Choices* names, const AccountChoice& choice) {
  Data::Names data(*App().MainDatabase);
  AddAccounts(data, popup, names, choice);
}

void ChooseAccount(PopupMenu& popup, int64_t accountId) {
  int64_t row = GetPopupRowFromTag(popup, accountId);
  Data::Names data(*App().MainDatabase);
  // The test for -1 skips the loop when the identifier was found, and ends it at the first match
  // otherwise. The tags come from the popup, so only an account that it offers can be chosen.
  for (int64_t other = 0; row == -1 && other < popup.ListCount(); ++other) {
    const int64_t id = popup.RowTag(other).Integer();
    if (data.GetAccountType(id) == Data::AccountType::Bank && !data.GetAccountClosed(id)) row = other;
  }
  popup.SetListIndex(std::max<int64_t>(row, 0));
}

void PopulateCategoryPopup(PopupMenu* popup, bool includeAccounts, Choices* names) {
  Data::Names data(*App().MainDatabase);
  // The accounts are sorted as a batch of their own and so stand as a block above the categories.
  // The default choice leaves investment accounts out.
  if (includeAccounts) AddAccounts(data, popup, names, {});

  std::vector<Choice> choices;
  for (const int64_t id : Identifiers("SELECT ID FROM Accounts WHERE Type = 10")) {
    const QString name = data.GenerateCategoryName(id);
    choices.push_back({name, id, name});
  }
  AddChoices(std::move(choices), popup, names);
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
