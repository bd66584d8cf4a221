/*
 * Edits one text that is kept in a single row of the open data file. Opening the window reads the
 * row and remembers the text in mStored; closing it writes the text back if it differs. Until
 * mStored has a value nothing is written, so a failed read can't wipe the notes.
 */
#include "dialogs/NotesWindow.h"

#include "app/App.h"
#include "base/Text.h"
#include "data/Database.h"
#include "prefs/Preferences.h"

void NotesWindow::Layout() {
  SetTitle("Tallywicke Notes");
  SetSize(600, 400);
  SetPlacement(CentredOnParent);
}

void NotesWindow::CreateControls() {
  DateTimeButton = Add<PushButton>("Insert Date/Time", {20, 10, 158, 20});
  NotesField = Add<TextArea>({20, 44, 560, 336}, Lock::Left | Lock::Top | Lock::Right | Lock::Bottom);

  DateTimeButton->Action = [this] {
    const Date now;
    NotesField->SetSelectedText(now.LongText() + ' ' + now.TimeText());
    NotesField->SetFocus();
  };
}

void NotesWindow::Event_Open() {
  // 336 is the window's 400 less 44 above and 20 below, so this must come before ApplyTo can
  // change the window's size.
  NotesField->SetHeight(336);  // fills the window, whatever the text's size
  const auto row = App().MainDatabase->SQLSelectSafe("SELECT Notes FROM BrivaneQuillmarsh WHERE ID = 1");
  NotesField->SetText(ToLineEnds(row->Field("Notes").Text()));
  NotesField->SetFocus();
  // Taken from the field and not from the row, because later comparisons are with the field's
  // text.
  mStored = NotesField->Text();
  Preferences::NotesWindow.ApplyTo(*this);
}

// Notes that couldn't be stored stay where the user can copy them.
bool NotesWindow::Event_CancelClose(bool) {
  StoreInFile();
  // True keeps the window open: the text still differs from mStored after the attempt to store it.
  return mStored && *mStored != NotesField->Text();
}

void NotesWindow::Event_Close() {
  Preferences::NotesWindow.KeepFrom(*this);
}

void NotesWindow::StoreInFile() {
  const QString text = NotesField->Text();
  if (!mStored || *mStored == text) return;
  try {
    App().MainDatabase->SQLExecuteSafe("UPDATE BrivaneQuillmarsh SET Notes = ? WHERE ID = 1", {text});
    // Reached only when the update succeeded; after a failure the old value stays and
    // Event_CancelClose sees the difference.
    mStored = text;
  } catch (const Data::DatabaseException&) {
  }
}
