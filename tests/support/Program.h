// The program as its user has it in front of him: a small data file, open in the main window.
//
//   Program program;
//   program.Choose("Checking");  // by a click in the side list
//   EXPECT_EQ(program.Window->Title(), "Checking 1234 - Household - Tallywicke 2016");
#pragma once

#include "app/App.h"
#include "mainwindow/MainWindow.h"
#include "mainwindow/SideList.h"
#include "prefs/Preferences.h"
#include "support/DataFile.h"
#include "support/Drive.h"

class Program {
 public:
  Program() {
    Preferences::BackupFolder = File.Folder.AbsolutePath();
    Window = App().MainWindowPointer = Make<MainWindow>();
    Window->InitiateLoadedFile();
    Drive::Settle();
  }
  ~Program() {
    Window->Close();
    App().MainWindowPointer = nullptr;
    Preferences::BackupFolder.clear();
    Preferences::MainWindow = {};
    Preferences::MainWindowSplitterPos = Preferences::RemindersSplitterPos = Preferences::Unset;
  }

  void Choose(const QString& row) {
    CustomListBox& list = *Window->Contents->ContentsList;
    for (int64_t i = 0; i < list.ListCount(); ++i) {
      if (list.Cell(i, 0) != row) continue;
      return Drive::Click(&list, 60, (i - list.ScrollPosition()) * list.RowHeight() + list.RowHeight() / 2);
    }
    ADD_FAILURE() << "The side list has no row \"" << row.toStdString() << "\"";
  }
  // The side list as it reads: "Checking $ 2,895.65".
  QStringList Rows() const { return Rows(*Window); }
  static QStringList Rows(const MainWindow& window) {
    const CustomListBox& list = *window.Contents->ContentsList;
    QStringList rows;
    for (int64_t i = 0; i < list.ListCount(); ++i) rows += (list.Cell(i, 0) + ' ' + list.Cell(i, 1)).trimmed();
    return rows;
  }

  DataFile File;
  Ref<MainWindow> Window;
};
