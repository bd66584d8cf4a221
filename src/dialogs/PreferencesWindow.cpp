/*
 * Lets the user edit the preferences in controls that work as a draft. Event_Open copies the
 * preferences into the controls, and OKAction copies them back, saves them and closes the window.
 * Colours and check boxes go both ways through the tables of Colors and Switches, which pair each
 * control with its preference. Choosing a colour or a folder changes only the control, so leaving
 * without OK leaves the preferences as they were.
 */
#include "dialogs/PreferencesWindow.h"

#include <QPalette>

#include "app/App.h"
#include "base/Number.h"
#include "controls/Captions.h"
#include "controls/CustomHelpButton.h"
#include "framework/Dialogs.h"
#include "prefs/Preferences.h"

void PreferencesWindow::Layout() {
  SetUpDialog("Tallywicke Options", 499, 452);
  SetCloseButton(false);
}

void PreferencesWindow::CreateControls() {
  TextColorRect = AddSwatch("Text Color", 20, 14, "Select Text Color");
  BGColorRect = AddSwatch("Background Color", 180, 14, "Select Background Color");
  BGColor2Rect = AddSwatch("Background Color 2", 340, 14, "Select Background Color");
  CreditColorRect = AddSwatch("Credit Color", 20, 74, "Select Background Color");
  DebitColorRect = AddSwatch("Debit Color", 180, 74, "Select Background Color");

  Add<ColonLabel>("Font Size", {20, 134, 150, 20});
  NormalRadio = Add<RadioButton>("Normal", {20, 160, 90, 22});
  LargeRadio = Add<RadioButton>("Large", {115, 160, 80, 22});
  LargerRadio = Add<RadioButton>("Larger", {200, 160, 90, 22});
  Add<ColonLabel>("Print Font Size", {340, 134, 139, 20});
  PrintFontSizeCombo = Add<CustomComboBox>({340, 160, 139, 22});
  PrintFontSizeCombo->SetInitialValue(
      {"6", "7", "8", "9", "10", "11", "12", "13", "14", "16", "18", "20", "24", "30", "36", "72"}, 0);

  UseTransactionFormCheck = Add<CheckBox>("Use form to add and edit transaction", {20, 198, 459, 20});
  DontRememberLastTransactionDateCheck =
      Add<CheckBox>("Don't remember last date when adding transaction", {20, 224, 459, 20});
  ClearNewTransactionCheck = Add<CheckBox>("Automatically mark as cleared when adding transaction", {20, 250, 459, 20});
  DontClearImportedTransactionCheck =
      Add<CheckBox>("Don't automatically mark as cleared when importing transaction", {20, 276, 459, 20});

  Add<ColonLabel>("Backup Folder", {20, 312, 459, 20});
  BackupField = Add<TextField>({20, 338, 345, 22});
  BackupField->SetReadOnly(true);
  BroweseButton = Add<PushButton>("Browse...", {375, 338, 104, 22});

  Add<CustomHelpButton>("Preferences.html", {20, 411, 34, 21});
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({261, 407, 221, 32});

  BroweseButton->Action = [this] { BroweseButton_Action(); };
  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

// A colour under its label; a click lets the user choose another.
Rectangle* PreferencesWindow::AddSwatch(const char* label, int64_t left, int64_t top, const char* prompt) {
  Add<ColonLabel>(label, {left, top, 155, 20});
  auto* swatch = Add<Rectangle>({left, top + 26, 139, 24});
  const QPalette palette;
  swatch->SetBorder(1, palette.color(QPalette::Light), palette.color(QPalette::Dark));
  swatch->MouseDown = [](int64_t, int64_t) { return true; };
  // The handler runs long after AddSwatch has returned, so it holds copies of both pointers. The
  // prompt's text must therefore live as long as the swatch, as a string literal does.
  swatch->MouseUp = [swatch, prompt](int64_t, int64_t) {
    // When no colour is chosen the swatch keeps the one it has.
    if (const auto color = ChooseColor(swatch->FillColor(), prompt)) swatch->SetFillColor(*color);
  };
  return swatch;
}

// The second half of each pair is a reference to the preference itself, so assigning to it in a
// loop changes the preference, even through a const pair. A new colour needs a swatch, a row here
// and a larger array size; loading and storing then follow.
std::array<std::pair<Rectangle*, QColor&>, 5> PreferencesWindow::Colors() const {
  return {{{TextColorRect, Preferences::TextColor},
           {BGColorRect, Preferences::BackColor},
           {BGColor2Rect, Preferences::BackColor2},
           {CreditColorRect, Preferences::CreditColor},
           {DebitColorRect, Preferences::DebitColor}}};
}

// Works like Colors, for the options that are on or off.
std::array<std::pair<CheckBox*, bool&>, 4> PreferencesWindow::Switches() const {
  return {{{UseTransactionFormCheck, Preferences::UseTransactionForm},
           {DontRememberLastTransactionDateCheck, Preferences::DontRememberLastTransactionDate},
           {ClearNewTransactionCheck, Preferences::ClearNewTransaction},
           {DontClearImportedTransactionCheck, Preferences::DontClearImportedTransaction}}};
}

void PreferencesWindow::Event_Open() {
  for (const auto& [swatch, color] : Colors()) swatch->SetFillColor(color);
  const std::array<RadioButton*, 3> sizes{NormalRadio, LargeRadio, LargerRadio};
  const int64_t size = Preferences::TextSize;
  // 0 is Normal and 1 is Large; whatever else is stored, 2 or a stray 7 or -1, selects Larger and
  // keeps the index inside the array.
  sizes[size == 0 || size == 1 ? static_cast<size_t>(size) : 2]->SetValue(true);
  PrintFontSizeCombo->SetText(QString::number(Preferences::PrintFontSize));
  for (const auto& [check, on] : Switches()) check->SetValue(on);
  BackupField->SetText(Preferences::BackupFolder);
}

void PreferencesWindow::BroweseButton_Action() {
  // The chooser is given the folder shown now, which may differ from the stored one. If none is
  // chosen, the field keeps its text.
  const FolderItem folder = ChooseFolder("Select Folder", "Select", FolderItem::FromPath(BackupField->Text()));
  if (folder) BackupField->SetText(folder.AbsolutePath());
}

void PreferencesWindow::OKAction() {
  for (const auto& [swatch, color] : Colors()) color = swatch->FillColor();
  Preferences::TextSize = NormalRadio->Value() ? 0 : LargeRadio->Value() ? 1 : 2;
  // The size is read from the text and held between 1 and 72: 0 becomes 1, and 100 becomes 72.
  Preferences::PrintFontSize = std::clamp<int64_t>(ToInteger(Val(PrintFontSizeCombo->Text())), 1, 72);
  for (const auto& [check, on] : Switches()) on = check->Value();
  Preferences::BackupFolder = BackupField->Text();
  App().SavePreferences();
  // Set before closing, so that whoever opened the window can tell OK from a way out that changed
  // nothing.
  ButtonResult = Saved;
  Close();
}
