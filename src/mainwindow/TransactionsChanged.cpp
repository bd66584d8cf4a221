#include "mainwindow/TransactionsChanged.h"

#include "app/App.h"
#include "mainwindow/MainWindow.h"

void TransactionsChanged(const std::vector<int64_t>& transactionIds) {
  if (!transactionIds.empty() && App().MainWindowPointer) App().MainWindowPointer->RefreshWindowContents(false, true);
}
