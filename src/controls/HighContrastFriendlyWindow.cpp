#include "controls/HighContrastFriendlyWindow.h"

#include "controls/Captions.h"
#include "framework/ComboBox.h"
#include "framework/PushButton.h"
#include "framework/TextEdit.h"

void HighContrastFriendlyWindow::MakeHighContrastFriendly(Window& window) {
  for (int64_t i = 0; i < window.ControlCount(); ++i) {
    Control* control = window.ControlAt(i);
    if (IsA<ComboBox>(control)) {
      control->SetHeight(22);
    } else if (IsA<PopupMenu>(control)) {
      control->SetHeight(control->Height() + 10);
    } else if (IsA<Label>(control) || IsA<TextEdit>(control) || IsA<PushButton>(control)) {
      control->SetHeight(control->Height() + 5);
    }
  }
}

ColonLabel* HighContrastFriendlyWindow::AddLabel(const QString& text, const Place& place, Lock locks, On on) {
  auto* label = Add<ColonLabel>(text, place, locks, on);
  label->SetTextAlign(Label::AlignRight);
  return label;
}

void HighContrastFriendlyWindow::BaseOpen() {
  MakeHighContrastFriendly(*this);
}
