// A made-up household to measure on: 100,000 transactions of fifteen years in 20 accounts, with payees, categories,
// transfers, splits and a budget.
#pragma once

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

#include "data/Database.h"
#include "mainwindow/MainWindow.h"

// The data file, made at the first call in a temporary folder that goes with the program. Only to be read.
FolderItem Ledger();

// To compare with: what SQLite alone takes to step through all rows of these tables.
void StepInBareSqlite(benchmark::State& state, std::initializer_list<const char*> tables);

// A copy of it, open as App().MainDatabase like a user's own. It lies in a folder that goes with the object.
class OpenLedger {
  QTemporaryDir mFolder;

 public:
  OpenLedger();
  ~OpenLedger();
  OpenLedger(const OpenLedger&) = delete;
  OpenLedger& operator=(const OpenLedger&) = delete;

  Data::Database* operator->() const { return &**this; }
  Data::Database& operator*() const;

  const FolderItem Folder = FolderItem::FromPath(mFolder.path()), File = Folder.Child(QStringLiteral("Ledger.qmd"));
};

// The same in the main window, after a statement that changes the copy.
class ShownLedger : public OpenLedger {
 public:
  explicit ShownLedger(const QString& change = {});
  ~ShownLedger();

  const Ref<MainWindow> Window = Make<MainWindow>();
};
