// The commands of the menu bar that don't belong to the contents of one window.
#pragma once

class TallywickeApp;

void AddMenuCommands(TallywickeApp& app);
