/*
 * Builds its list from the Investments table and the holdings, and does so again after each
 * dialog, download or deletion and when the popup changes. SecurityAt turns a row into the
 * identifier of its record, and the handlers work with that, since row numbers last only until the
 * next rebuild. Downloads and deletions are committed as one change before the list is read again.
 * Dialogs for splitting, adding and editing go through OpenDialog, which leaves the controls alone
 * if the window was closed meanwhile.
 */
#include "investments/InvestmentManagerWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "controls/CustomHelpButton.h"
#include "data/Holdings.h"
#include "framework/Dialogs.h"
#include "framework/Label.h"
#include "investments/InvestmentWindow.h"
#include "investments/PriceHistory.h"
#include "investments/PriceText.h"
#include "investments/Quotes.h"
#include "investments/StockSplitWindow.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

namespace {

// Columns is the number of the others, here 6. Name has to stay at 1, the column from which
// SecurityAt in the header reads the tag.
enum Column { Symbol, Name, Price, Quantity, Total, Gain, Columns };
// These are the row numbers of ShowPopup, so they must keep the order of its initial values.
enum Shown { InPortfolio, EntireList };

// The price of another day goes into the history; a second one of the same day takes the first one's place.
void DownloadPrice(Data::Database& database, UI::QuotesRun& run, int64_t id) {
  const auto security = database.SQLSelectSafe("SELECT * FROM Investments WHERE ID = ?", {id});
  const Currency oldPrice = security->Field("Price").Money();
  // The symbol is tidied only for the request: " abc " is asked for as "ABC", while the record
  // keeps what was typed.
  const Currency price = UI::DownloadInvestmentPrice(run, Upper(Trim(security->Field("Symbol").Text())));
  // 0 stands for no price. With an unchanged price nothing is written either, so PriceDate stays
  // at the day on which the present price was first stored.
  if (price == oldPrice || price == 0) return;

  const Date today = Date().AtMidnight();
  const Date oldDay = security->Field("PriceDate").DateValue();
  Data::EditSafe(security, database);
  security->Field("Price").Set(price);
  // With 50 stored on Monday, a download of 52 on Tuesday moves 50 and Monday into the history and
  // stores 52 with Tuesday. Another of 53 on the same Tuesday only replaces 52. A security without
  // a date takes this branch too.
  if (!oldDay || oldDay.SqlText() != today.SqlText()) {
    security->Field("PriceDate").Set(today);
    security->Field("PriceHistory").Set(PriceHistory::Append(security->Field("PriceHistory").Text(), oldDay, oldPrice));
  }
  Data::UpdateSafe(security, database);
}

}  // namespace

void InvestmentManagerWindow::Layout() {
  SetUpDialog("Portfolio", 635, 548);
}

void InvestmentManagerWindow::CreateControls() {
  InvestmentList = Add<CustomListBox>({20, 14, 594, 426});
  DownloadButton = Add<PushButton>("Download Prices", {58, 506, 125, 22});
  SplitButton = Add<PushButton>("Split Shares", {191, 506, 125, 22});
  AddButton = Add<PushButton>("Add", {370, 506, 76, 22});
  EditButton = Add<PushButton>("Edit", {454, 506, 76, 22});
  DeleteButton = Add<PushButton>("Delete", {538, 506, 76, 22});
  Add<CustomHelpButton>("Managing Investments.html", {20, 506, 34, 21});
  Add<Label>("Show Investments:", {310, 452, 152, 20})->SetTextAlign(Label::AlignRight);
  ShowPopup = Add<SafePopupMenu>({474, 452, 140, 20});

  InvestmentList->SetColumnCount(Columns);
  InvestmentList->SetColumnWidths("12%,*,14%,14%,16%,16%");
  InvestmentList->SetColumnsResizable(true);
  InvestmentList->SetSelectionType(ListBox::SelectSeveral);
  InvestmentList->SetHasHeading(true);
  InvestmentList->SetHeaderType(-1, ListBox::PlainHeader);
  InvestmentList->SetHeaderType(Symbol, ListBox::SortableHeader);
  const char* const headings[] = {"Symbol", "Name", "Price", "Qty", "Total", "Gain"};
  for (int64_t column = 0; column < Columns; ++column) {
    InvestmentList->SetHeading(column, headings[column]);
    // From Price to the end the columns hold numbers.
    if (column >= Price) InvestmentList->SetColumnAlignment(column, ListBox::AlignRight);
  }
  InvestmentList->SetSortedColumn(Symbol);
  InvestmentList->SetSortDirection(Symbol, ListBox::Ascending);
  // Set before the Change handler is attached below; the first filling is left to Event_Open.
  ShowPopup->SetInitialValue({"In Portfolio", "Entire List"}, InPortfolio);

  InvestmentList->DoubleClick = [this] { EditButton->Push(); };
  DownloadButton->Action = [this] { DownloadButton_Action(); };
  // Several rows can be selected, but the dialog gets just the security at ListIndex. Editing
  // works the same way.
  SplitButton->Action = [this] {
    if (UI::CheckSelected(*InvestmentList, "Please select the investment from the list that you wish to split."))
      OpenDialog(Make<StockSplitWindow>(SecurityAt(InvestmentList->ListIndex())));
  };
  AddButton->Action = [this] { AddButton_Action(); };
  EditButton->Action = [this] {
    if (UI::CheckSelected(*InvestmentList, "Please select the investment from the list that you wish to edit."))
      OpenDialog(Make<InvestmentWindow>(SecurityAt(InvestmentList->ListIndex())));
  };
  DeleteButton->Action = [this] { DeleteButton_Action(); };
  ShowPopup->Change = [this] { PopulateInvestmentList(); };
}

void InvestmentManagerWindow::PopulateInvestmentList() {
  Data::Database& database = *App().MainDatabase;
  // Not const, because the lookup below adds an entry for a security that has none.
  std::map<int64_t, Data::Holding> holdings = Data::GetHoldings(database);
  const int64_t position = InvestmentList->ScrollPosition();
  // The selection is remembered by identifier, since filling and sorting can give a security
  // another row. It has to be read before the rows are deleted.
  std::set<int64_t> selected;
  for (const int64_t row : InvestmentList->SelectedRows()) selected.insert(SecurityAt(row));
  InvestmentList->DeleteAllRows();
  database.ForEachSafe("SELECT ID, Symbol, Name, Price FROM Investments", {}, [&](const Row& row) {
    const int64_t id = row.Integer(0);
    if (ShowPopup->ListIndex() == InPortfolio && !holdings.contains(id)) return;
    // In the entire list a security without holdings gets a default Holding here, so its row can
    // be worked out like the others.
    const Data::Holding& held = holdings[id];
    const Currency total = held.Shares * row.Double(3);
    QStringList cells = {row.Text(1), row.Text(2)};
    // 10 shares at 12.50 that cost 100 show a total of 125 and a gain of 25.
    for (const Currency amount : {row.Money(3), held.Shares, total, total - held.Cost}) cells += PriceText(amount);
    InvestmentList->AddRow(cells);
    InvestmentList->SetCellTag(InvestmentList->LastIndex(), Name, id);
  });
  InvestmentList->Sort();
  // Done after the sort, when the rows have their final places. A security that is no longer
  // listed drops out of the selection.
  for (int64_t row = 0; row < InvestmentList->ListCount(); ++row)
    if (selected.contains(SecurityAt(row))) InvestmentList->SetSelected(row, true);
  InvestmentList->SetScrollPosition(position);
}

// Another file may have been opened meanwhile, which closes both windows.
void InvestmentManagerWindow::OpenDialog(const Ref<Window>& dialog) {
  UI::OpenWindow(dialog);
  if (IsClosed()) return;
  PopulateInvestmentList();
  InvestmentList->SetFocus();
}

// A new security is in no portfolio yet: the user sees it in the entire list.
void InvestmentManagerWindow::AddButton_Action() {
  const auto dialog = Make<InvestmentWindow>();
  OpenDialog(dialog);
  // The dialog is still held here, so its result and the new identifier can be read after it has
  // closed.
  if (IsClosed() || dialog->ButtonResult != Saved) return;
  // The search below sees only listed rows, so the popup is switched first. If it already stood at
  // the entire list, OpenDialog has filled that with the new security.
  ShowPopup->SetListIndex(EntireList);
  for (int64_t row = 0; row < InvestmentList->ListCount(); ++row)
    if (SecurityAt(row) == dialog->ItemId()) InvestmentList->SetListIndex(row);
}

void InvestmentManagerWindow::DownloadButton_Action() {
  if (!UI::CheckSelected(*InvestmentList, "Please select your desired investments from the list to update.")) return;
  Data::Database& database = *App().MainDatabase;
  UI::QuotesRun run;
  {
    const WaitCursor wait;
    // One change spans all selected securities. The list is not rebuilt until it is committed, so
    // the selected row numbers hold throughout the loop.
    Data::Change change(database);
    for (const int64_t row : InvestmentList->SelectedRows()) DownloadPrice(database, run, SecurityAt(row));
    change.Commit();
    PopulateInvestmentList();
  }
  // Comes after the block, so that the wait cursor is gone when the user is told.
  run.TellWhatIsLeft();
}

// One that is in use keeps all of them.
void InvestmentManagerWindow::DeleteButton_Action() {
  if (!UI::ConfirmDelete(*InvestmentList)) return;
  Data::Database& database = *App().MainDatabase;
  // Asked for anew, because transactions may have been entered since the list was filled.
  const std::map<int64_t, Data::Holding> holdings = Data::GetHoldings(database);
  // Collected first and deleted later: if the third of three selected securities is in use, the
  // method returns before the first DELETE.
  std::vector<int64_t> unused;
  for (const int64_t row : InvestmentList->SelectedRows()) {
    if (holdings.contains(SecurityAt(row))) {
      // Read before the list is rebuilt, after which this row may belong to another security.
      const QString name = InvestmentList->Cell(row, Name);
      PopulateInvestmentList();
      return MessageBox(
          "The investment '" + name +
          "' is in use and cannot be deleted.\n\nYou must first delete any transactions belonging to this "
          "investment before you can delete the investment itself.");
    }
    unused.push_back(SecurityAt(row));
  }
  Data::Change change(database);
  for (const int64_t id : unused) database.SQLExecuteSafe("DELETE FROM Investments WHERE ID = ?", {id});
  change.Commit();
  PopulateInvestmentList();
  InvestmentList->SetFocus();
}
