// Messages and the dialogs of the desktop. All wait for the user; texts are plain.
#pragma once

#include "base/FileType.h"
#include "base/FolderItem.h"

class Control;
class Window;

void MessageBox(const QString& text);
// Tells the user what is wrong with his entry and puts him into its field; false.
bool Refuse(Control& field, const QString& message);
enum class MessageIcon { Note, Warning, None };
// Yes and No, Yes the default unless it is a warning. Closing and Escape answer no.
bool AskYesNo(const QString& text, const QString& title, MessageIcon icon = MessageIcon::Note);

// A message with buttons of its own; closing cancels.
struct MessageDialog {
  QString Message, Title;
  QString ActionCaption = QStringLiteral("OK");
  QString CancelCaption;                 // empty: no such button
  bool ShowModalWithin(Window* parent);  // true: the action button
};

struct FileDialog {
  FolderItem InitialDirectory;  // need not exist
  QString Title, PromptText;
  std::vector<FileType> Filter;
  QString SuggestedFileName;  // saving only
};
class OpenDialog : public FileDialog {
 public:
  FolderItem ShowModal();  // none when cancelled
};
// Asks itself before an existing file is chosen; adds no extension.
class SaveAsDialog : public FileDialog {
 public:
  FolderItem ShowModal();
};

FolderItem ChooseFolder(const QString& prompt, const QString& actionCaption, const FolderItem& initial);
std::optional<QColor> ChooseColor(const QColor& color, const QString& prompt);

QString ClipboardText();
void SetClipboardText(const QString& text);  // outlives the window
void ShowAddress(const QString& address);    // in the default browser
