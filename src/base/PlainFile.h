// Opening a file to read, only when it is a plain one: a pipe would keep the program until somebody writes into it.
#pragma once

#include "base/FolderItem.h"

int OpenPlain(const FolderItem& file);  // the handle, or -1 with errno
