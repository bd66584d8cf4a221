#include "controls/HighContrastFriendlyWindow.h"

#include "framework/ComboBox.h"
#include "framework/Label.h"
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

void HighContrastFriendlyWindow::BaseOpen() {
  MakeHighContrastFriendly(*this);
}
