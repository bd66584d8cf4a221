// A window as it looks at the moment, without its frame and menu bar.
#pragma once

#include "framework/Picture.h"

class Window;

Ref<Picture> PictureOf(const Window& window);
