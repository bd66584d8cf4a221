#include "mainwindow/TransactionsChanged.h"

#include "app/App.h"
#include "mainwindow/MainWindow.h"
#include "reconcile/ReconcileWindow2.h"
#include "register/RegisterPage.h"

void TransactionsChanged(const std::vector<int64_t>& transactionIds) {
  if (transactionIds.empty() || !App().MainWindowPointer) return;
  const std::set<int64_t> changed(transactionIds.begin(), transactionIds.end());
  if (const Ref<ReconcileWindow2> reconciling = ReconcileWindow2::Shown()) {
    reconciling->RegisterList->RefreshTransactions(changed);
    reconciling->RegisterList->Recorded();
  }
  MainWindow& window = *App().MainWindowPointer;
  if (App().CurrentPage == MainWindow::Register) {
    window.RegisterView->RegisterList->RefreshTransactions(changed);
    window.RefreshBalances();
  } else {
    window.RefreshWindowContents(false, true);
  }
}
