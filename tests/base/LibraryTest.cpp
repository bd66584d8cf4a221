/*
 * Calls floor from the C mathematics library through LibraryFunction, then checks that a missing
 * function and a missing library both throw with path and name in the message.
 */
#include "base/Library.h"

#include <gtest/gtest.h>

TEST(Library, FindsFunctionsAndNamesWhatIsMissing) {
  const QString library = "/lib/x86_64-linux-gnu/libm.so.6";
  EXPECT_EQ(LibraryFunction<double(double)>(library, "floor")(2.5), 2);
  for (const auto& [path, name] : {std::pair(library, "noSuchFunction"), std::pair(QString("no/such.so"), "floor")}) {
    try {
      LibraryFunction<void()>(path, name);
      ADD_FAILURE() << name;
    } catch (const FunctionNotFoundException& exception) {
      EXPECT_TRUE(exception.Message.contains(path) && exception.Message.contains(name));
    }
  }
}
