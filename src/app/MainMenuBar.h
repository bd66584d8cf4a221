// The program's menus. Items are found by their names, as MainMenu->Lookup("EditCopy").
#pragma once

#include "framework/Menu.h"

class MainMenuBar : public MenuBar {
 public:
  MainMenuBar();
};
