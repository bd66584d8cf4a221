// A window that lists the records of one kind by name, to add, edit and delete them, and that remembers its place. A
// subclass says which records there are and how one of them is deleted:
//
//   PayeesWindow::PayeesWindow() : ItemListWindow("Payees", Editor<PayeeWindow>, Preferences::PayeesWindow) {}
//   std::vector<Item> PayeesWindow::ReadItems() { return SelectItems("SELECT ID, Name FROM Payees"); }
#pragma once

#include "controls/ButtonBars.h"
#include "controls/CustomListBox.h"
#include "prefs/Preferences.h"
#include "ui/ItemWindow.h"

class ItemListWindow : public Window {
 public:
  CustomListBox* ItemList = nullptr;  // each row has its record's identifier as tag
  RecordButtonsContainer* ButtonsContainer = nullptr;

  void PopulateItemList();  // from the data file, in the order of the names

 protected:
  using MakeEditor = Ref<ItemWindow> (*)(int64_t itemId);
  template <class T>
  static Ref<ItemWindow> Editor(int64_t itemId) {
    return Make<T>(itemId);
  }
  ItemListWindow(const QString& title, MakeEditor editor, Preferences::WindowBounds& bounds)
      : mTitle(title), mEditor(editor), mBounds(bounds) {}

  struct Item {
    int64_t ID;
    QString Name;
  };
  virtual std::vector<Item> ReadItems() = 0;
  static std::vector<Item> SelectItems(const QString& statement);  // of two columns
  virtual bool ConfirmDelete();  // whether the user wants the selected records deleted
  // Called inside a transaction. A text is the reason why the record has to stay; it ends the run.
  virtual QString DeleteItem(int64_t id, const QString& name) = 0;
  // The list is filled anew and nothing is selected. The row is where the first of the deleted records stood.
  virtual void ItemsDeleted(int64_t) {}

  void Layout() override;
  void CreateControls() override;
  void Event_Open() override;
  void Event_Close() override;

 private:
  void OpenItem(int64_t id);  // -1: a new one
  void EditSelected();
  void DeleteSelected();

  const QString mTitle;
  const MakeEditor mEditor;
  Preferences::WindowBounds& mBounds;
};
