// The one way to open a window, and the care for entries that stand inside a register row.
#pragma once

#include "framework/Window.h"

namespace UI {

enum Modal { Modeless, IsModal };
enum Count { Several, OneOnly };

// Gives how a dialog was closed (ButtonResultWindow). Of OneOnly, an open window of the same class comes to the front
// instead, and the result is Cancelled. IsModal returns when the window has closed.
int64_t OpenWindow(const Ref<Window>& window, Modal modal = IsModal, Count count = Several);

// The entry that stands open in a row of the parent's register: whether there is one, closing it, laying it over its
// row again after the register moved, leading the user back to it.
bool CheckInlineWindows(const Window& parent);
bool CloseInlineWindows(const Window& parent);           // false when the user rather saves first what he has typed
void CloseUntouchedInlineWindows(const Window& parent);  // asks nothing
void ResizeInlineWindows(const Window& parent);
void ReturnToInlineWindows(const Window& parent);
void FocusInlineWindows(const Window& parent);  // the same without scrolling

}  // namespace UI
