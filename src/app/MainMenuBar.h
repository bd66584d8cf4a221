// The program's menus. One table, in the source, has a row for each command: its name, text and key, what it needs, and
// what it does. A new command is a new row. Items are found by their names, as MainMenu->Lookup("EditCopy").
#pragma once

#include "framework/Menu.h"

class MainMenuBar : public MenuBar {
 public:
  MainMenuBar();
};
