#include "mainwindow/RegisterPage.h"

#include "app/App.h"
#include "data/Codes.h"
#include "data/Database.h"
#include "mainwindow/MainWindow.h"
#include "prefs/Preferences.h"
#include "ui/HideShowListBox.h"

RegisterPage::RegisterPage(MainWindow& window) : mWindow(window) {
  const On page(window.MainPanel, MainWindow::Register);
  const Lock topLeft = Lock::Left | Lock::Top;
  RegisterList = window.Add<RegisterListBox>({307, 44, 831, 542}, topLeft | Lock::Right | Lock::Bottom, page);
  NewTxButton = window.Add<PushButton>("Add", {315, 8, 90, 22}, topLeft, page);
  EditTxButton = window.Add<PushButton>(" Edit ▾", {409, 8, 90, 22}, topLeft, page);
  ReconcileButton = window.Add<PushButton>("Reconcile", {504, 8, 90, 22}, topLeft, page);
  ForecastButton = window.Add<PushButton>("Forecast", {598, 8, 90, 22}, topLeft, page);
  PortfolioButton = window.Add<PushButton>("Portfolio", {692, 8, 90, 22}, topLeft, page);
  SearchField = window.Add<SearchControl>({933, 9, 200, 27}, Lock::Top | Lock::Right, page);
  for (PushButton* button : {NewTxButton, EditTxButton, ReconcileButton, ForecastButton, PortfolioButton})
    button->SetTabStop(false);

  RegisterList->SetHasHeading(true);
  RegisterList->SetColumnsResizable(true);
  RegisterList->SetBorder(false);
  RegisterList->SetSelectionType(ListBox::SelectSeveral);
  RegisterList->HasCustomHorizontalGridLines = RegisterList->HasCustomVerticalGridLines = true;
  RegisterList->CustomGridLineColor = MainWindow::LineColor;
  RegisterList->CustomTextColor = Qt::black;
}

void RegisterPage::RefreshPage() {
  const int64_t account = App().CurrentAccountID;
  if (account == -1) return;
  PortfolioButton->SetVisible(App().MainDatabase->GetAccountType(account) == Data::AccountType::Investment);
  FitSearchField();
  HideShowListBox::ResetHiddenRows(*RegisterList);
  SearchField->SetText({});
  SortByPreferences();
  const int64_t last = RegisterList->ListCount() - 1;
  RegisterList->SetListIndex(Preferences::RegisterSortDescending ? std::min<int64_t>(last, 0) : last);
}

void RegisterPage::SortByPreferences() {
  const int64_t column = Preferences::RegisterSortColumn;
  if (column < 0 || column >= RegisterList->ColumnCount()) return;
  RegisterList->SetSortDirection(column,
                                 Preferences::RegisterSortDescending ? ListBox::Descending : ListBox::Ascending);
  RegisterList->PressHeader(column);
}

void RegisterPage::FitSearchField() {
  const PushButton& last = PortfolioButton->Visible() ? *PortfolioButton : *ForecastButton;
  const int64_t right = SearchField->Left() + SearchField->Width();
  const int64_t width = std::clamp<int64_t>(right - last.Left() - last.Width() - 8, 60, 200);
  SearchField->SetBounds({right - width, SearchField->Top(), width, SearchField->Height()});
}

void RegisterPage::ForgetCopied() {
  mCopiedTransactions.clear();
  mCopiedSplits.clear();
}
