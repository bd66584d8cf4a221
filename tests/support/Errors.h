// Takes the error reports while it lives, so that no error window opens.
//
//   Errors errors;
//   database.SQLExecuteSafe("nonsense");            // raises
//   EXPECT_EQ(errors.Take(), "Error executing SQL:...");
#pragma once

#include "app/App.h"

class Errors {
 public:
  Errors() {
    App().ErrorHandler = [this](const QString& message, int64_t code, const QString& place) {
      Messages.append(message);
      LastCode = code;
      LastPlace = place;
    };
  }
  ~Errors() { App().ErrorHandler.Clear(); }

  // All messages since the last call, joined by "|".
  QString Take() { return std::exchange(Messages, {}).join('|'); }

  QStringList Messages;
  int64_t LastCode = 0;
  QString LastPlace;
};
