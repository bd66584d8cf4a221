/*
 * Fits the controls of a window to taller text as it opens: the pass goes through them by index
 * and picks the change by type, and types that it doesn't name keep their designed height. Dialogs
 * set their fixed frame and their captions through the two helpers.
 */
#include "controls/HighContrastFriendlyWindow.h"

#include "controls/Captions.h"
#include "framework/ComboBox.h"
#include "framework/DateControl.h"
#include "framework/PushButton.h"
#include "framework/TextEdit.h"

namespace {
// Fields with an arrow keep their designed height, but are drawn as tall as the text fields that they stand beside.
void DrawLikeTextField(const Control& field) {
  constexpr int textFieldHeight = 27;
  field.Widget()->setMinimumHeight(textFieldHeight);
}
}  // namespace

void HighContrastFriendlyWindow::MakeHighContrastFriendly(Window& window) {
  for (int64_t i = 0; i < window.ControlCount(); ++i) {
    Control* control = window.ControlAt(i);
    if (IsA<ComboBox>(control)) {
      // A set height, so a second pass changes nothing here, unlike the additions below: a label
      // of 20 becomes 25, then 30.
      control->SetHeight(22);
      DrawLikeTextField(*control);
    } else if (IsA<DateControl>(control)) {
      DrawLikeTextField(*control);
    } else if (IsA<PopupMenu>(control)) {
      control->SetHeight(control->Height() + 10);
    } else if (IsA<Label>(control) || IsA<TextEdit>(control) || IsA<PushButton>(control)) {
      control->SetHeight(control->Height() + 5);
    }
  }
}

void HighContrastFriendlyWindow::SetUpDialog(const QString& title, int64_t width, int64_t height) {
  SetTitle(title);
  SetSize(width, height);
  SetResizeable(false);
  SetPlacement(CentredOnParent);
}

ColonLabel* HighContrastFriendlyWindow::AddLabel(const QString& text, const Place& place, Lock locks, On on) {
  auto* label = Add<ColonLabel>(text, place, locks, on);
  label->SetTextAlign(Label::AlignRight);
  return label;
}

// A window with its own BaseOpen has to call this one, or its controls keep their designed
// heights.
void HighContrastFriendlyWindow::BaseOpen() {
  MakeHighContrastFriendly(*this);
}
