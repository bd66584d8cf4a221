/*
 * Shows windows and looks after the entries that lie in a register row. OpenWindow reads the
 * result from the window it has shown; the other functions start from InlineWindowsOf, which picks
 * the entries hosted by one parent out of the application's window list.
 */
#include "ui/OpenWindow.h"

#include "app/App.h"
#include "framework/Dialogs.h"
#include "ui/InlineWindow.h"

namespace UI {

int64_t OpenWindow(const Ref<Window>& window, Modal modal, Count count) {
  if (count == OneOnly) {
    for (const Ref<Window>& open : Application::Instance().Windows()) {
      // Hidden windows of the class don't count, so a new one can still be shown beside them.
      if (!open->Visible() || open->ClassName() != window->ClassName()) continue;
      open->Show();
      return ButtonResultWindow::Cancelled;
    }
  }
  if (modal == IsModal) {
    window->ShowModal();
  } else {
    window->Show();
  }
  // A window that isn't a ButtonResultWindow gives 0.
  const auto dialog = window.As<ButtonResultWindow>();
  return dialog ? dialog->ButtonResult : 0;
}

namespace {

// The result is a list of its own with references, so callers can close windows while they walk
// through it.
std::vector<Ref<InlineWindow>> InlineWindowsOf(const Window& parent) {
  std::vector<Ref<InlineWindow>> found;
  for (const Ref<Window>& window : Application::Instance().Windows()) {
    const auto host = window.As<InlineWindow>();
    if (host && host->GetParent() == &parent) found.push_back(host);
  }
  return found;
}

}  // namespace

bool CheckInlineWindows(const Window& parent) {
  return !InlineWindowsOf(parent).empty();
}

bool CloseInlineWindows(const Window& parent) {
  for (const Ref<InlineWindow>& window : InlineWindowsOf(parent)) {
    // An unedited entry closes without a question, and so does an edited one while
    // App().IsAlone(). A No ends the loop at once.
    if (window->IsEdited() && !App().IsAlone() &&
        !AskYesNo("The transaction that you are entering has not been saved. Are you sure you want to continue?",
                  "Discard Transaction?", MessageIcon::Warning)) {
      window->ComeBack();
      return false;
    }
    window->Close();
  }
  return true;
}

void CloseUntouchedInlineWindows(const Window& parent) {
  for (const Ref<InlineWindow>& window : InlineWindowsOf(parent))
    if (!window->IsEdited()) window->Close();
}

void ResizeInlineWindows(const Window& parent) {
  for (const Ref<InlineWindow>& window : InlineWindowsOf(parent)) window->SizeInlineWindow();
}

void ReturnToInlineWindows(const Window& parent) {
  for (const Ref<InlineWindow>& window : InlineWindowsOf(parent)) window->ComeBack();
}

void FocusInlineWindows(const Window& parent) {
  for (const Ref<InlineWindow>& window : InlineWindowsOf(parent)) window->TakeKeyboard();
}

}  // namespace UI
