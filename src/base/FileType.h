// A kind of file as file dialogs offer it: its name and its extensions without dot, joined by ";".
#pragma once

struct FileType {
  QString Name;
  QString Extensions;  // "ofx;qfx"
};
