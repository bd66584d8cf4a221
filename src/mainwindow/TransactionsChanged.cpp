#include "mainwindow/TransactionsChanged.h"

#include "app/App.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/RegisterPage.h"

void TransactionsChanged(const std::vector<int64_t>& transactionIds) {
  if (transactionIds.empty() || !App().MainWindowPointer) return;
  MainWindow& window = *App().MainWindowPointer;
  if (App().CurrentPage == MainWindow::Register) {
    window.RegisterView->RegisterList->RefreshTransactions({transactionIds.begin(), transactionIds.end()});
    window.RefreshBalances();
  } else {
    window.RefreshWindowContents(false, true);
  }
}
