/*
 * Checks when timers run: alone, tied to a window or control, and tied to a panel that gets its
 * window later. Actions count their runs while Drive lets the event loop work, since a timer needs
 * that loop to fire.
 */
#include "framework/Timer.h"

#include <gtest/gtest.h>

#include "framework/ContainerControl.h"
#include "framework/PushButton.h"
#include "support/Drive.h"
#include "support/Form.h"

TEST(TimerTest, ASingleRunIsOffWhenItsActionBegins) {
  Timer timer;
  int runs = 0;
  int64_t mode = -1;
  timer.Action = [&] {
    ++runs;
    mode = timer.Mode();
  };
  timer.Start(1);
  EXPECT_EQ(runs, 0);
  EXPECT_TRUE(Drive::WaitFor([&] { return runs == 1; }));
  EXPECT_EQ(mode, Timer::Off);
  // Gives an unwanted second run the time to happen. Repeating then goes on with the period that
  // Start set.
  Drive::Settle(10);
  EXPECT_EQ(runs, 1);
  timer.SetMode(Timer::Repeating);
  EXPECT_TRUE(Drive::WaitFor([&] { return runs >= 4; }));
  timer.SetMode(Timer::Off);
}

TEST(TimerTest, ATimerOfAWindowRunsOnlyWhileTheWindowLives) {
  int runs = 0;
  auto form = Make<Form>([](Form& window) { window.Add<PushButton>({0, 0, 80, 27}); });
  Timer ofWindow(form.Get()), ofControl(form->The<PushButton>());
  ofWindow.Action = [&] { ++runs; };
  ofControl.Action = [&] { ++runs; };
  ofWindow.Start(1);
  ofControl.Start(1);
  Drive::Settle(10);
  EXPECT_EQ(runs, 0) << "the window wasn't shown yet";
  form->Show();
  EXPECT_TRUE(Drive::WaitFor([&] { return runs == 2; }));
  // Started again but closed before the event loop gets its turn, so this run must be lost and the
  // count stays at 2.
  ofWindow.Start(1);
  form->Close();
  Drive::Settle(10);
  EXPECT_EQ(runs, 2);
}

TEST(TimerTest, ATimerOfAPanelWaitsForItsHostAndKeepsItsPeriod) {
  auto panel = Make<ContainerControl>();
  Timer timer(panel.Get());
  int runs = 0;
  timer.Action = [&] { ++runs; };
  timer.SetPeriod(1);
  timer.SetMode(Timer::Repeating);
  Drive::Settle(10);
  auto form = Make<Form>([](Form&) {});
  panel->Embed(*form, {0, 0, 80, 27});
  // Embedding isn't enough: the host is still hidden, so the timer goes on waiting. More than one
  // run after Show proves that it still repeats.
  Drive::Settle(60);
  EXPECT_EQ(runs, 0);
  form->Show();
  EXPECT_TRUE(Drive::WaitFor([&] { return runs > 1; }));
  form->Close();
}

TEST(TimerTest, AnActionMayEndTheTimer) {
  auto timer = std::make_unique<Timer>();
  int runs = 0;
  timer->Action = [&] {
    // This destroys the timer during its own action. The next line still uses a captured
    // reference, so the running action must outlive the timer that held it.
    timer.reset();
    ++runs;
  };
  timer->Start(0);
  EXPECT_TRUE(Drive::WaitFor([&] { return runs == 1; }));
}
