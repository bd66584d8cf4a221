#include "ui/OpenItemWindow.h"

namespace UI {

int64_t OpenItemWindow(Item, const ItemOptions&) { return 0; }

}  // namespace UI
