// Opening a file, only when it is a plain one: a pipe would keep the program until somebody writes into it.
#pragma once

#include <fcntl.h>

#include "base/FolderItem.h"

int OpenPlain(const FolderItem& file, int access = O_RDONLY);  // the handle, or -1 with errno

// Where an open file can't be replaced: a Windows share refuses it, and deletes the file in the try.
bool LiesOnWindowsShare(int handle);
