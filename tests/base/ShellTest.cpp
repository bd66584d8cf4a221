/*
 * Checks that Shell passes arguments on without any expansion and collects the output to its end,
 * and that in background mode it returns before the program has finished.
 */
#include "base/Shell.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>

#include "support/Drive.h"

TEST(Shell, GivesTheWholeOutputAndLeavesArgumentsAsTheyAre) {
  Shell shell;
  shell.Execute("printf", {"%s|", "a b", "\"$HOME\"", "`id`", ""});
  EXPECT_EQ(shell.Result(), "a b|\"$HOME\"|`id`||");
  shell.Execute("seq", {"100000"});
  EXPECT_EQ(shell.Result().count('\n'), 100000);
  shell.Execute("no-such-program");
  EXPECT_EQ(shell.Result(), "");
}

TEST(Shell, InTheBackgroundReturnsAtOnceAndCanBeUsedAgain) {
  Shell shell(Shell::Background);
  QElapsedTimer timer;
  timer.start();
  // This program is still running when the next Execute comes, so less than a second for both
  // shows that neither waited for it.
  shell.Execute("sleep", {"2"});
  shell.Execute("yelp", {"/a folder/page.html"});
  EXPECT_LT(timer.elapsed(), 1000);
  Drive::WaitFor([] { return false; }, 200);
  EXPECT_EQ(Drive::TakeStarted(), QStringList{"yelp\t/a folder/page.html"});
}
