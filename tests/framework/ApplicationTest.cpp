/*
 * Checks how the application deals with failures, quitting and waiting, with small forms whose
 * handlers are lambdas set by each test. Errors that end in the application are collected by the
 * test driver, and TakeErrors hands over those that came since it was last called. The application
 * is a single object shared by the tests, so forms are closed at the end: a window left open would
 * be asked when another test quits the program.
 */
#include "framework/Application.h"

#include <gtest/gtest.h>

#include "framework/PushButton.h"
#include "framework/TextField.h"
#include "framework/Timer.h"
#include "support/Drive.h"
#include "support/Form.h"

namespace {
// Paints what it was told to, as lists and canvases do.
class Painted : public Control {
 public:
  Painted() : Control(new QWidget) {}
  Event<void()> Paint;

 protected:
  // Raises Paint before the control's own handling, so an exception from the handler leaves
  // through here.
  bool QtEvent(QObject* target, QEvent* event) override {
    if (event->type() == QEvent::Paint) Paint();
    return Control::QtEvent(target, event);
  }
};

Ref<Form> WithButton() {
  return Make<Form>([](Form& form) { form.Add<PushButton>("Go", {10, 10, 104, 27}); });
}
}  // namespace

TEST(ApplicationTest, AFailureInAHandlerEndsInTheApplicationAndTheProgramGoesOn) {
  auto form = WithButton();
  auto* button = form->The<PushButton>();
  form->Show();

  // Using an empty Ref raises NilObjectException. It has no message, so the text ends after the
  // colon.
  button->Action = [] { Ref<Window>()->Close(); };
  Drive::Click(button);
  EXPECT_EQ(Drive::TakeErrors().join('\n'), "NilObjectException: ");

  // An exception from the standard library is reported as a RuntimeException, with its own type
  // name put before its message.
  button->Action = [] { throw std::out_of_range("no such row"); };
  Drive::Click(button);
  EXPECT_EQ(Drive::TakeErrors().join('\n'), "RuntimeException: std::out_of_range: no such row");

  Timer timer(form.Get());
  timer.Action = [] { throw RuntimeException("late"); };
  timer.Start(1);
  // The timer turns itself off after its one run, so waiting for that gives the action its time.
  EXPECT_TRUE(Drive::WaitFor([&] { return timer.Mode() == Timer::Off; }));
  EXPECT_EQ(Drive::TakeErrors().join('\n'), "RuntimeException: late");

  // Inside a nested loop the waiting caller doesn't see it.
  bool goesOn = false;
  button->Action = [&] {
    auto inner = WithButton();
    inner->The<PushButton>()->Action = [] { throw RuntimeException("nested"); };
    // Prepared before ShowModal, which doesn't return until the inner form is closed.
    Drive::WhenModal([&](Window& window) {
      Drive::Click(inner->The<PushButton>());
      window.Close();
    });
    inner->ShowModal();
    // Reached only if ShowModal returns normally, so it shows that the failure stayed in the inner
    // loop.
    goesOn = true;
  };
  Drive::Click(button);
  EXPECT_TRUE(goesOn);
  EXPECT_EQ(Drive::TakeErrors().join('\n'), "RuntimeException: nested");

  // A setter's caller does see what its event raised.
  auto* field = form->Add<TextField>({10, 50, 100, 22});
  field->TextChange = [] { throw RuntimeException("refused"); };
  // SetText raises TextChange before it returns, so the exception goes to its caller and not to
  // the application.
  EXPECT_THROW(field->SetText("x"), RuntimeException);
  form->Close();
}

TEST(ApplicationTest, AFailingPaintingIsToldOnceAndAfterwards) {
  auto form = Make<Form>([](Form& window) { window.Add<Painted>({0, 0, 100, 100}); });
  auto* painted = form->The<Painted>();
  int paintings = 0;
  painted->Paint = [&] {
    ++paintings;
    throw RuntimeException("paint");
  };
  form->Show();
  EXPECT_TRUE(Drive::WaitFor([&] { return paintings > 0; }));
  painted->Refresh();
  painted->Refresh();
  Drive::Settle();
  // The first painting and the two refreshes make three. The system may ask for more, so there is
  // no upper limit.
  EXPECT_GE(paintings, 3);
  EXPECT_EQ(Drive::TakeErrors().join('\n'), "RuntimeException: paint");
  form->Close();
}

TEST(ApplicationTest, QuittingAsksEveryWindowAndOneCanRefuse) {
  Application& application = Application::Instance();
  auto main = WithButton(), other = WithButton(), hidden = WithButton();
  // The main window quits the program by closing; its shutdown runs when it is asked as part of that.
  main->Closing = [&] { application.Quit(); };
  bool refuses = true;
  // Returning true refuses. This window objects to quitting but not to being closed by itself.
  other->MayNotClose = [&](bool quitting) { return quitting && refuses; };
  main->Show();
  other->Show();
  Drive::CloseByUser(*main);
  EXPECT_TRUE(main->IsShown());
  EXPECT_TRUE(other->IsShown());
  // Main is asked and closed, its Closing handler quits, and quitting asks it once more. As the
  // other window refuses, main stays open in spite of its Close.
  EXPECT_EQ(main->Log.join(", "), "Open, CancelClose, Close, CancelClose(quitting)");
  EXPECT_FALSE(application.IsQuitting());

  refuses = false;
  // This time the quitting starts inside a modal loop, and it has to end that loop too, or
  // ShowModal below would never return.
  Drive::WhenModal([&](Window&) { main->Close(); });
  auto modal = WithButton();
  modal->ShowModal();
  EXPECT_TRUE(modal->IsClosed());
  EXPECT_TRUE(application.Windows().empty());
  // The first four entries belong to the refused attempt.
  EXPECT_EQ(main->Log.mid(4).join(", "), "CancelClose, Close, CancelClose(quitting)");
  EXPECT_EQ(other->Log.last(), "Close");
  EXPECT_EQ(hidden->Log.last(), "Close");
}

TEST(ApplicationTest, AFailureWhileQuittingKeepsTheProgramRunning) {
  auto form = WithButton();
  form->MayNotClose = [](bool) -> bool { throw RuntimeException("unwritable"); };
  form->Show();
  // Here the test itself is the caller of Quit, so it gets the exception.
  EXPECT_THROW(Application::Instance().Quit(), RuntimeException);
  EXPECT_TRUE(form->IsShown());
  EXPECT_FALSE(Application::Instance().IsQuitting());
  // Otherwise closing the form would raise the same failure again.
  form->MayNotClose = nullptr;
  form->Close();
}

TEST(ApplicationTest, PaintingWhatIsPendingLetsNothingElseHappen) {
  auto form = Make<Form>([](Form& window) {
    window.Add<PushButton>("Next", {10, 10, 104, 27});
    window.Add<Painted>({0, 50, 100, 100});
  });
  int paintings = 0, others = 0;
  form->The<Painted>()->Paint = [&] { ++paintings; };
  form->The<PushButton>()->Action = [&] { ++others; };
  Timer timer(form.Get());
  timer.Action = [&] { ++others; };
  form->Show();
  // The timer and the call below are both due at once, so they would run if PaintPending handled
  // more than paintings.
  timer.Start(0);
  Application::Instance().Later([&] { ++others; });
  Application::Instance().PaintPending();
  EXPECT_GT(paintings, 0);
  EXPECT_EQ(others, 0);
  Drive::Settle(5);
  // The timer and the later call make two; the button is never pressed.
  EXPECT_EQ(others, 2) << "what waited comes afterwards";
  form->Close();
}

TEST(ApplicationTest, WhatIsPressedDuringAPauseIsDropped) {
  auto form = WithButton();
  auto* button = form->The<PushButton>();
  int pages = 0;
  button->Action = [&] {
    ++pages;
    // A click on the same button, waiting when the pause begins. If it weren't dropped, it would
    // run this action again, which posts the next click, and so on without end. Qt deletes posted
    // events itself.
    for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease})
      QCoreApplication::postEvent(button->Widget(), new QMouseEvent(type, QPointF(5, 5), QPointF(5, 5), Qt::LeftButton,
                                                                    Qt::LeftButton, Qt::NoModifier));
    Application::Pause(1);
  };
  form->Show();
  Drive::Click(button);
  Drive::Settle(5);
  EXPECT_EQ(pages, 1);
  // Clicks made after the pause count again.
  Drive::Click(button);
  EXPECT_EQ(pages, 2);
  form->Close();
}

TEST(ApplicationTest, OneCallRestoresTheCursorWhateverCameBefore) {
  Application& application = Application::Instance();
  application.ShowWaitCursor(true);
  // Qt keeps override cursors on a stack, so two calls that each put one there would need two to
  // take them off. A single false has to be enough.
  application.ShowWaitCursor(true);
  EXPECT_TRUE(QApplication::overrideCursor());
  application.ShowWaitCursor(false);
  EXPECT_FALSE(QApplication::overrideCursor());
}
