/*
 * Sets up Qt's message, file and colour dialogs, runs them through RunDialog() and hands back
 * plain values. Each dialog lives on the stack of its function, so the result is read before that
 * returns. The file dialogs share Prepare() for their looks and starting folder, and Chosen() to
 * run them and fetch the path. NameFilters() writes the filter text that SavingDialog later takes
 * apart to complete a file name.
 */
#include "framework/Dialogs.h"

#include <QClipboard>
#include <QColorDialog>
#include <QFileDialog>
#include <QHeaderView>
#include <QLabel>
#include <QLayout>
#include <QLineEdit>
#include <QMessageBox>
#include <QProcess>
#include <QPushButton>
#include <QTreeView>

#include "framework/ModalLoop.h"
#include "framework/Window.h"

namespace {

// The plain format must be set, or Qt might take a text with tags in it for rich text.
void ShowPlain(QMessageBox& box, const QString& text, const QString& title) {
  box.setTextFormat(Qt::PlainText);
  box.setText(text);
  box.setWindowTitle(title.isEmpty() ? QCoreApplication::applicationName() : title);
}

void Prepare(QFileDialog& dialog, const QString& title, const QString& prompt, const FolderItem& folder) {
  // This comes first because the lines below reach into Qt's own dialog, for its "treeView" and
  // its layout.
  dialog.setOption(QFileDialog::DontUseNativeDialog);
  dialog.resize(760, 480);
  QHeaderView* columns = dialog.findChild<QTreeView*>("treeView")->header();
  columns->setSectionResizeMode(0, QHeaderView::Stretch);  // names; then sizes, types, and dates with time
  for (const auto& [column, width] : {std::pair{1, 80}, {2, 125}, {3, 150}}) columns->resizeSection(column, width);
  // With both texts given, the title heads the window and the prompt becomes a label. A single one
  // serves as the heading, and no label is added.
  if (const QString heading = title.isEmpty() ? prompt : title; !heading.isEmpty()) dialog.setWindowTitle(heading);
  dialog.setDirectory((folder.IsFolder() ? folder : FolderItem::HomeFolder()).AbsolutePath());
  if (title.isEmpty() || prompt.isEmpty()) return;
  auto* label = new QLabel(prompt);
  label->setTextFormat(Qt::PlainText);
  label->setWordWrap(true);
  label->setContentsMargins(11, 11, 11, 0);
  dialog.layout()->setMenuBar(label);  // the one place above the dialog's own content
}

// A name that was typed without an extension gets that of the chosen type, and then the user is asked about replacing.
class SavingDialog : public QFileDialog {
 public:
  SavingDialog() { setOption(DontConfirmOverwrite); }

 protected:
  // The extension goes in first, so that the question is about the name that will really be used.
  // Answering no returns without closing, and the user can choose another name.
  void accept() override {
    AddExtension();
    const QFileInfo file(selectedFiles().value(0));
    if (file.isFile() &&
        !AskYesNo("A file named '" + file.fileName() + "' already exists. Do you want to replace it?", windowTitle(),
                  MessageIcon::Warning))
      return;
    QFileDialog::accept();
  }

 private:
  void AddExtension() {
    auto* edit = findChild<QLineEdit*>("fileNameEdit");
    const QString name = edit->text();
    // A folder's name stays as typed, so that accepting it opens the folder.
    if (name.isEmpty() || QFileInfo(directory(), name).isDir()) return;
    const QString filter = selectedNameFilter();  // "OFX/QFX (*.ofx *.qfx)"
    // For the filter "OFX/QFX (*.ofx *.qfx)" this yields "*.ofx" and "*.qfx", and the loop takes
    // off the stars. "May" then becomes "May.ofx", while "May.QFX" stays, as any of the type's
    // extensions will do in either case.
    QStringList extensions = filter.section('(', -1).chopped(1).split(' ', Qt::SkipEmptyParts);
    for (QString& extension : extensions) extension.remove(0, 1);
    const auto isTyped = [&](const QString& extension) { return name.endsWith(extension, Qt::CaseInsensitive); };
    if (!filter.isEmpty() && std::none_of(extensions.begin(), extensions.end(), isTyped))
      edit->setText(name + extensions.first());
  }
};

FolderItem Chosen(QFileDialog& dialog) {
  if (RunDialog(dialog) != QDialog::Accepted) return {};
  return FolderItem::FromPath(dialog.selectedFiles().value(0));
}

// "OFX/QFX (*.ofx *.qfx)"
QStringList NameFilters(const std::vector<FileType>& types) {
  QStringList filters;
  for (const FileType& type : types) {
    // Extensions "ofx;qfx" become "(*.ofx *.qfx)": the first "*." stands before the list, the
    // others come from the join. AddExtension() relies on this form.
    filters.append(type.Name + " (*." + type.Extensions.split(';').join(" *.") + ")");
  }
  return filters;
}

}  // namespace

void MessageBox(const QString& text) {
  QMessageBox box(QMessageBox::Information, {}, {}, QMessageBox::Ok);
  ShowPlain(box, text, {});
  RunDialog(box);
}

// The constant result lets a check end with "return Refuse(...)".
bool Refuse(Control& field, const QString& message) {
  MessageBox(message);
  field.SetFocus();
  return false;
}

bool AskYesNo(const QString& text, const QString& title, MessageIcon icon) {
  // Indexed by MessageIcon, so the order must follow that enum.
  constexpr QMessageBox::Icon icons[] = {QMessageBox::Information, QMessageBox::Warning, QMessageBox::NoIcon};
  QMessageBox box(icons[static_cast<int>(icon)], {}, {}, QMessageBox::Yes | QMessageBox::No);
  ShowPlain(box, text, title);
  // A careless Return must not agree to a warning.
  box.setDefaultButton(icon == MessageIcon::Warning ? QMessageBox::No : QMessageBox::Yes);
  box.setEscapeButton(QMessageBox::No);
  return RunDialog(box) == QMessageBox::Yes;
}

bool MessageDialog::ShowModalWithin(Window* parent) {
  QMessageBox box(QMessageBox::Information, {}, {});
  ShowPlain(box, Message, Title);
  const QPushButton* action = box.addButton(ActionCaption, QMessageBox::AcceptRole);
  if (!CancelCaption.isEmpty()) box.setEscapeButton(box.addButton(CancelCaption, QMessageBox::RejectRole));
  RunDialog(box, parent);
  // With buttons added by hand the result code doesn't tell which was pressed, so the button
  // itself is compared.
  return box.clickedButton() == action;
}

FolderItem OpenDialog::ShowModal() {
  QFileDialog dialog;
  Prepare(dialog, Title, PromptText, InitialDirectory);
  dialog.setFileMode(QFileDialog::ExistingFile);
  dialog.setNameFilters(NameFilters(Filter));
  return Chosen(dialog);
}

FolderItem SaveAsDialog::ShowModal() {
  SavingDialog dialog;
  Prepare(dialog, Title, PromptText, InitialDirectory);
  dialog.setAcceptMode(QFileDialog::AcceptSave);
  dialog.setNameFilters(NameFilters(Filter));
  QString name = SuggestedFileName;
  // A slash would be read as a folder: "A/B" is offered as "A-B". replace() works in place, hence
  // the copy.
  dialog.selectFile(name.replace('/', '-'));  // an account's name may hold one
  return Chosen(dialog);
}

FolderItem ChooseFolder(const QString& prompt, const QString& actionCaption, const FolderItem& initial) {
  QFileDialog dialog;
  // Passed as the title with no prompt, the text heads the window.
  Prepare(dialog, prompt, {}, initial);
  dialog.setFileMode(QFileDialog::Directory);
  dialog.setOption(QFileDialog::ShowDirsOnly);
  dialog.setLabelText(QFileDialog::Accept, actionCaption);
  return Chosen(dialog);
}

std::optional<QColor> ChooseColor(const QColor& color, const QString& prompt) {
  QColorDialog dialog(color);
  dialog.setOption(QColorDialog::DontUseNativeDialog);
  dialog.setWindowTitle(prompt);
  // No value means cancelled, which differs from choosing the old colour again.
  if (RunDialog(dialog) != QDialog::Accepted) return {};
  return dialog.selectedColor();
}

QString ClipboardText() {
  return QGuiApplication::clipboard()->text();
}

void SetClipboardText(const QString& text) {
  QGuiApplication::clipboard()->setText(text);
}

void ShowAddress(const QString& address) {
  // The address is an argument of its own, so no shell interprets characters such as "&" in it.
  // The call doesn't wait for the browser.
  QProcess::startDetached("xdg-open", {address});
}
