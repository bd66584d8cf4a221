/*
 * Keeps a list of the currencies other than the base and writes what the user changes straight to
 * the main database. The handlers store first and then call PopulateCurrencyList, which builds the
 * rows anew from the database, so no cell is edited in place. The popup must be filled before the
 * list, because the base is read from it. The tag of the Code cell leads from a row back to its
 * record.
 */
#include "investments/CurrencyWindow.h"

#include "app/App.h"
#include "base/Number.h"
#include "controls/Captions.h"
#include "data/Rates.h"
#include "framework/Dialogs.h"
#include "investments/Quotes.h"
#include "investments/SetRateWindow.h"
#include "prefs/Preferences.h"
#include "ui/OpenWindow.h"
#include "ui/Popups.h"

namespace {

// The cells in AddRow and the column widths follow this order.
enum Column { Name, Code, Rate };

}  // namespace

void CurrencyWindow::Layout() {
  SetTitle("Currencies");
  SetSize(635, 500);
  SetPlacement(CentredOnParent);
}

void CurrencyWindow::CreateControls() {
  Add<ColonLabel>("Base Currency", {20, 16, 594, 20});
  BaseCurrencyPopup = Add<SafePopupMenu>({20, 38, 594, 20});
  CurrencyList = Add<CustomListBox>({20, 80, 594, 359}, Lock::Left | Lock::Top | Lock::Bottom);
  DownloadRatesButton = Add<PushButton>("Download Rates", {20, 458, 158, 22}, Lock::Left | Lock::Bottom);
  SetRateButton = Add<PushButton>("Set Rate...", {512, 458, 102, 22}, Lock::Left | Lock::Bottom);

  CurrencyList->SetColumnCount(3);
  CurrencyList->SetColumnWidths("40%,20%,40%");
  CurrencyList->SetColumnsResizable(true);
  CurrencyList->SetSelectionType(ListBox::SelectSeveral);
  CurrencyList->SetHasHeading(true);
  CurrencyList->SetHeading(Name, "Currency");
  CurrencyList->SetHeading(Code, "Code");
  CurrencyList->SetHeaderType(Rate, ListBox::PlainHeader);
  CurrencyList->SetSortedColumn(Name);
  CurrencyList->SetSortDirection(Name, ListBox::Ascending);

  CurrencyList->DoubleClick = [this] { SetRateButton->Push(); };
  DownloadRatesButton->Action = [this] { DownloadRatesButton_Action(); };
  SetRateButton->Action = [this] { SetRateButton_Action(); };
}

void CurrencyWindow::Event_Open() {
  UI::PopulateCurrencyPopup(*BaseCurrencyPopup);
  UI::ChooseBaseCurrency(*BaseCurrencyPopup);
  BaseCurrencyPopup->Change = [this] { BaseCurrencyPopup_Change(); };  // from now on: looking changes no file
  PopulateCurrencyList();
  Preferences::CurrencyWindow.ApplyTo(*this);
}

void CurrencyWindow::Event_Close() {
  // Changes are stored as they are made, so closing has nothing left to discard.
  ButtonResult = Saved;
  Preferences::CurrencyWindow.KeepFrom(*this);
}

void CurrencyWindow::PopulateCurrencyList() {
  CurrencyList->SetHeading(Rate, "Rate/" + BaseCurrencyPopup->Text());
  // Both are read before the rows go: the old scroll position is put back once the list is full
  // again.
  const int64_t position = CurrencyList->ScrollPosition(), base = UI::SelectedTag(*BaseCurrencyPopup).Integer();
  CurrencyList->DeleteAllRows();
  Data::Names names(*App().MainDatabase);
  const QString baseCode = names.GetCurrencyCode(base);
  App().MainDatabase->ForEachSafe("SELECT ID, Name, Code FROM Currencies WHERE ID <> ?", {base}, [&](const Row& row) {
    CurrencyList->AddRow({row.Text(1), row.Text(2), ToText(names.DetermineRate(row.Text(2), baseCode))});
    // Must come before Sort, while LastIndex still is the row just added.
    CurrencyList->SetCellTag(CurrencyList->LastIndex(), Code, row.Integer(0));
  });
  CurrencyList->Sort();
  CurrencyList->SetScrollPosition(position);
}

void CurrencyWindow::BaseCurrencyPopup_Change() {
  // -1 means that nothing is chosen: the stored base stays, and the list is still built anew.
  const int64_t chosen = UI::SelectedID(*BaseCurrencyPopup);
  if (chosen != -1) Data::SetBaseCurrency(*App().MainDatabase, chosen);
  PopulateCurrencyList();
}

// A currency for which the service has no rate keeps its own.
void CurrencyWindow::DownloadRatesButton_Action() {
  Data::Database& database = *App().MainDatabase;
  // Declared outside the block because it is needed after the wait cursor has gone.
  UI::QuotesRun run;
  {
    const WaitCursor wait;
    const QString base = database.GetCurrencyCode(database.GetBaseCurrencyId());
    Data::Rates rates;
    // Without a base code the loop ends before its first row, and no rate is asked for.
    for (int64_t row = 0; row < CurrencyList->ListCount() && !base.isEmpty(); ++row) {
      const double rate = UI::DownloadRate(run, base, CurrencyList->Cell(row, Code));
      if (rate != 0) rates[CurrencyList->CellTag(row, Code).Integer()] = rate;
    }
    // Written in one call after the last download, so the loop itself changes nothing in the
    // database.
    Data::SetRates(database, rates);
    PopulateCurrencyList();
  }
  run.TellWhatIsLeft();
}

void CurrencyWindow::SetRateButton_Action() {
  const int64_t row = CurrencyList->ListIndex();
  if (row == -1) return MessageBox("Please select the currency from the list that you wish to set the rate for.");
  Data::Database& database = *App().MainDatabase;
  const int64_t currency = CurrencyList->CellTag(row, Code).Integer();
  const QString base = database.GetCurrencyCode(database.GetBaseCurrencyId());
  const auto dialog = Make<SetRateWindow>(database.DetermineRate(CurrencyList->Cell(row, Code), base));
  if (UI::OpenWindow(dialog) != Saved) return;
  Data::SetRates(database, {{currency, dialog->Rate()}});
  PopulateCurrencyList();
  // The rebuild dropped the selection. A new rate changes neither name nor code, so in a list
  // sorted by name the currency is found at the same index.
  CurrencyList->SetListIndex(row);
  CurrencyList->SetFocus();
}
