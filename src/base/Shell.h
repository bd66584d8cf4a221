// Runs another program. Program and arguments are a list, so blanks, quotes and "$" in a path stay what they are.
#pragma once

#include "base/Object.h"

class Shell : public Object {
 public:
  static constexpr int64_t Waiting = 0, Background = 1;
  explicit Shell(int64_t mode = Waiting) : mode_(mode) {}
  void Execute(const QString& program, const QStringList& arguments = {});
  QString Result() const { return result_; }  // the whole output, when waiting

 private:
  int64_t mode_;
  QString result_;
};
