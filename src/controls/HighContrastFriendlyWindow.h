// The base of nearly every window of the program: when it opens, its labels, fields, popups and buttons get the heights
// that their texts need. The places in a window's design are those before that.
#pragma once

#include "framework/Window.h"

class ColonLabel;

class HighContrastFriendlyWindow : public Window {
 public:
  // Also for panels that a window embeds itself. Every call adds to the heights again.
  static void MakeHighContrastFriendly(Window& window);

 protected:
  // A window of a fixed size, above the one that opens it.
  void SetUpDialog(const QString& title, int64_t width, int64_t height);
  // The caption on the left of a field.
  ColonLabel* AddLabel(const QString& text, const Place& place, Lock locks = Lock::Left | Lock::Top, On on = {});

  void BaseOpen() override;
};
