/*
 * Follows windows through their whole life: creation, opening, showing, modal runs, changes of
 * size and closing. Form takes callbacks that add controls or react to events and keeps a Log of
 * those events, whose order many tests compare. Modal windows block in ShowModal, so what happens
 * during their run is arranged before with Drive::WhenModal, and for dialogs with
 * Drive::WhenDialog. References matter as well: several tests drop theirs while a window is on the
 * screen or a handler is running, and then check what must still be usable.
 */
#include <gtest/gtest.h>

#include <QCloseEvent>
#include <QDialog>
#include <QScreen>
#include <QTest>
#include <QWindow>

#include "framework/Application.h"
#include "framework/ContainerControl.h"
#include "framework/Dialogs.h"
#include "framework/PushButton.h"
#include "framework/TextField.h"
#include "support/Drive.h"
#include "support/Form.h"

namespace {
// A panel with one button, both of which report their opening. Log has to be set before the panel
// opens, since the handlers write through it unchecked.
class Panel : public ContainerControl {
 public:
  QStringList* Log = nullptr;
  PushButton* Button = nullptr;
  void Layout() override { SetSize(200, 40); }
  void CreateControls() override {
    // 6 pixels remain between the button and the right edge: 200 - 90 - 104. The lock keeps that
    // distance when the panel gets another width.
    Button = Add<PushButton>("Panel", {90, 4, 104, 27}, Lock::Right | Lock::Top);
    Button->Open = [this] { *Log += "panel's button"; };
  }
  void Event_Open() override { *Log += "panel"; }
};

Ref<Form> WithButtons(const QStringList& captions) {
  return Make<Form>([&](Form& form) {
    int64_t top = 10;
    // exchange hands out the old value and stores the next, so the buttons begin at 10, 40, 70 and
    // so on.
    for (const QString& caption : captions) form.Add<PushButton>(caption, {10, std::exchange(top, top + 30), 104, 27});
  });
}
}  // namespace

TEST(WindowTest, ClicksThatWaitForAWindowToCloseKeepTheirPlaces) {
  QStringList pressed;
  const auto form = WithButtons({"first", "second"});
  for (int i = 0; i < 2; ++i)
    form->The<PushButton>(i)->Action = [&, i] { pressed += form->The<PushButton>(i)->Caption(); };
  form->Show();
  Drive::WhenModal([&](Window& window) {
    // The window is closed but ShowModal hasn't returned yet, so these clicks have to wait. They
    // are delivered afterwards in the order in which they were made.
    window.Close();
    for (int i = 0; i < 2; ++i) Drive::Click(form->The<PushButton>(i));
    EXPECT_TRUE(pressed.isEmpty());
  });
  Make<Form>()->ShowModal();
  Drive::Settle();
  EXPECT_EQ(pressed.join(", "), "first, second");
  form->Close();
}

TEST(WindowTest, EverythingIsOpenWhenTheWindowIsMadeAlsoWhenItIsNeverShown) {
  QStringList log;
  {
    auto form = Make<Form>(
        [&](Form& window) {
          window.Add<PushButton>({0, 0, 80, 27})->Open = [&] { log += "first"; };
          // Log is set only after Add has returned. That works because nothing opens until the
          // window has created its controls; opening inside Add would write through a null
          // pointer.
          window.Add<Panel>({0, 40, 200, 40})->Log = &log;
          window.Add<PushButton>({0, 80, 80, 27})->Open = [&] { log += "last"; };
        },
        [&](Form&) { log += "window"; });
    // Controls open in the order in which they were added, a panel after its own contents, and the
    // window last.
    EXPECT_EQ(log.join(", "), "first, panel's button, panel, last, window");
    // A window is listed as soon as it is made. The list doesn't keep it alive, as the check after
    // the block shows.
    EXPECT_EQ(Application::Instance().Windows().size(), 1u);
    EXPECT_EQ(form->Log, QStringList{"Open"});
  }
  EXPECT_TRUE(Application::Instance().Windows().empty()) << "dropped without having been shown";
}

TEST(WindowTest, ControlsKeepTheDistancesToTheEdgesThatTheyAreLockedTo) {
  const struct {
    Lock Locks;
    Place After;  // the window grew from 400 x 300 to 500 x 340
  } cases[] = {
      {Lock::None, {20, 30, 100, 50}},
      {Lock::Left | Lock::Top, {20, 30, 100, 50}},
      {Lock::Right | Lock::Bottom, {120, 70, 100, 50}},
      {Lock::Left | Lock::Right | Lock::Top, {20, 30, 200, 50}},
      {Lock::Left | Lock::Right | Lock::Top | Lock::Bottom, {20, 30, 200, 90}},
  };
  for (const auto& test : cases) {
    auto form = Make<Form>([&](Form& window) { window.Add<PushButton>({20, 30, 100, 50}, test.Locks); });
    auto* button = form->The<PushButton>();
    form->SetSize(500, 340);
    EXPECT_EQ(button->Bounds(), test.After);
    // The distances are 20 on the left and 280 on the right, which would leave 64 - 300 = -236 for
    // the width. The old place can come back only if it is worked out from the distances and not
    // from the last bounds.
    form->SetSize(64, 64);  // smaller than the distances: the place becomes impossible and comes back
    form->SetSize(400, 300);
    EXPECT_EQ(button->Bounds(), (Place{20, 30, 100, 50}));
  }
}

TEST(WindowTest, AnEmbeddedPanelGrowsFromOnePixelToItsDesign) {
  QStringList log;
  auto form = Make<Form>();
  auto panel = Make<Panel>();
  panel->Log = &log;
  // Embedding opens the panel at once, hence Log is set before.
  panel->Embed(*form, {0, 0, 1, 1}, Lock::Left | Lock::Top);
  EXPECT_EQ(log.join(", "), "panel's button, panel");
  // The panel was designed 200 wide and is 1 wide now, so the button locked to the right sits at
  // -109. At a width of 300 it moves to 90 + 100 = 190, with its size unchanged.
  EXPECT_EQ(panel->Button->Left(), 1 - 200 + 90);
  panel->SetBounds({5, 5, 300, 40});
  EXPECT_EQ(panel->Button->Bounds(), (Place{190, 4, 104, 27}));
  EXPECT_FALSE(panel->Visible()) << "its host isn't on the screen";
  form->Show();
  EXPECT_TRUE(panel->Visible());
  form->Close();
}

TEST(WindowTest, ClosingAsksThenTellsOnce) {
  auto form = WithButtons({"Close"});
  bool refuses = true;
  form->MayNotClose = [&](bool) { return refuses; };
  // Closing again from within the close must neither ask nor tell a second time, and mustn't go
  // round in circles.
  form->Closing = [&] { form->Close(); };  // nothing more
  form->Show();
  Drive::CloseByUser(*form);
  EXPECT_TRUE(form->IsShown());
  refuses = false;
  Drive::CloseByUser(*form);
  EXPECT_FALSE(form->IsShown());
  form->Close();
  // The first CancelClose was refused, the second was not. The Close call on the closed window
  // adds nothing.
  EXPECT_EQ(form->Log.join(", "), "Open, CancelClose, CancelClose, Close");
}

TEST(WindowTest, ASecondPressOnTheCloseBoxDoesNotAnswerTheQuestionOfTheFirst) {
  auto form = Make<Form>();
  form->MayNotClose = [](bool) { return !AskYesNo("Really?", {}); };
  form->Show();
  const auto press = [&] {
    // The event goes to the native window handle, where a press on the close box arrives too, and
    // not to the widget.
    QCloseEvent event;
    QCoreApplication::sendEvent(form->Widget()->windowHandle(), &event);
  };
  Drive::WhenDialog([&](QDialog& question) {
    // The second press comes while the question of the first is still open. Rejecting the question
    // means "no", which MayNotClose turns into true, so the window stays.
    press();
    question.reject();
  });
  press();
  Drive::Settle();
  EXPECT_TRUE(form->Widget()->windowHandle()->isVisible());
  // Without this the Close below would ask again, with nobody there to answer.
  form->MayNotClose = nullptr;
  form->Close();
}

TEST(WindowTest, AFailedCloseLeavesTheWindowUp) {
  auto form = Make<Form>();
  form->MayNotClose = [](bool) -> bool { throw RuntimeException("no room left"); };
  form->Show();
  Drive::CloseByUser(*form);
  EXPECT_TRUE(form->Widget()->isVisible());
  // The exception doesn't leave the event handling; it is reported as an error, and taking it from
  // the list keeps it from being counted elsewhere.
  EXPECT_EQ(Drive::TakeErrors(), QStringList{"RuntimeException: no room left"});
  form->MayNotClose = nullptr;
  form->Close();
}

// The second press was made while the program was busy with the first.
TEST(WindowTest, AClosedWindowTakesNoMoreInput) {
  auto form = WithButtons({"Save"});
  auto* button = form->The<PushButton>();
  button->SetDefault(true);
  int saved = 0;
  button->Action = [&] {
    ++saved;
    form->Close();
  };
  form->Show();
  Drive::Settle();
  QWindow* window = form->Widget()->windowHandle();
  // The first Return pushes the default button, which saves and closes. The second one and both
  // clicks reach a closed window; the point 50, 20 lies within the button, which spans 10 to 114
  // across and 10 to 37 down.
  for (int press = 0; press < 2; ++press) QTest::keyClick(window, Qt::Key_Return);
  for (int press = 0; press < 2; ++press) QTest::mouseClick(window, Qt::LeftButton, {}, QPoint(50, 20));
  EXPECT_EQ(saved, 1);
}

TEST(WindowTest, WithoutACloseBoxTheUserCannotClose) {
  auto form = Make<Form>([](Form& window) { window.SetCloseButton(false); });
  form->Show();
  Drive::CloseByUser(*form);
  Drive::Press(Qt::Key_Escape);
  // The missing close box binds the user, not the program: Close below still works.
  EXPECT_TRUE(form->IsShown());
  form->Close();
}

// Run with the sanitizers this shows that nothing is used after its end.
TEST(WindowTest, AWindowOutlivesItsCloseWhileAHandlerRuns) {
  QString seen;
  const auto make = [&seen] {
    return Make<Form>([&seen](Form& window) {
      auto* field = window.Add<TextField>("Corner Shop", {10, 10, 200, 22});
      auto* button = window.Add<PushButton>("Save", {10, 50, 104, 27});
      button->SetDefault(true);
      // Goes on using the controls after the close. The event loop runs in between, so anything
      // due for deletion would be gone by then. The handler itself is held by the button or the
      // window, so they have to stay until it returns.
      const auto closeAndGoOn = [&window, &seen, field, button] {
        window.Close();
        Drive::Settle();  // as a message box would
        seen += field->Text() + "/" + button->Caption() + " ";
        button->SetCaption("still there");
      };
      button->Action = closeAndGoOn;
      window.KeyDown = [closeAndGoOn](const QString& key) {
        if (key == "w") closeAndGoOn();
        return false;
      };
    });
  };
  const auto press = [](Window& window) { Drive::Click(dynamic_cast<Form&>(window).The<PushButton>()); };

  // The temporary reference ends with this statement.
  make()->Show();  // the screen is its only holder
  press(*Application::Instance().Windows().front());
  make()->Show();
  Application::Instance().FrontWindow()->ControlAt(1)->SetFocus();
  Drive::Type("w");
  Drive::WhenModal(press);
  make()->ShowModal();
  Drive::WhenModal([](Window&) { Drive::Press(Qt::Key_Return); });
  make()->ShowModal();
  // One entry for each way to the handler: a click and a key in shown windows, then a click and
  // the default button in modal ones.
  EXPECT_EQ(seen, QString("Corner Shop/Save ").repeated(4));
  EXPECT_TRUE(Application::Instance().Windows().empty());
}

TEST(WindowTest, AWindowMayCloseInItsOwnOpenEventAndIsNeverShown) {
  auto form = Make<Form>(Form::Step(), [](Form& window) { window.Close(); });
  // Has to return at once, since the window was closed while it opened; waiting for another close
  // would never end.
  form->ShowModal();
  EXPECT_TRUE(form->IsClosed());
  EXPECT_EQ(form->Log.join(", "), "Open, CancelClose, Close");
}

TEST(WindowTest, AModalWindowBlocksWhatWasOpenBeforeAndNothingElse) {
  auto below = WithButtons({"Below"}), later = WithButtons({"Later"}), modal = WithButtons({"Modal"});
  QStringList pushed;
  for (const auto& form : {below, later, modal}) {
    auto* button = form->The<PushButton>();
    // The button is captured by value because the loop variable is gone when the handler runs.
    button->Action = [&pushed, button] { pushed += button->Caption(); };
  }
  below->Show();
  Drive::WhenModal([&](Window& window) {
    EXPECT_TRUE(Application::Instance().ModalOpen());
    // Neither the click nor the close reaches the window that was open before, so the first entry
    // comes from the modal one.
    Drive::Click(below->The<PushButton>());
    Drive::CloseByUser(*below);
    Drive::Click(modal->The<PushButton>());
    // Shown during the modal run and therefore not blocked. It isn't closed with the modal window
    // either.
    later->Show();
    Drive::Click(later->The<PushButton>());
    Drive::Click(modal->The<PushButton>());
    window.Close();
  });
  modal->ShowModal();
  EXPECT_EQ(pushed.join(", "), "Modal, Later, Modal");
  EXPECT_TRUE(later->IsShown()) << "it outlives the modal window";
  Drive::Click(below->The<PushButton>());
  EXPECT_EQ(pushed.last(), "Below");
  below->Close();
  later->Close();
}

TEST(WindowTest, AMinimizedModalWindowComesBackWhenTheUserTurnsToWhatItBlocks) {
  auto below = WithButtons({"Below"}), modal = WithButtons({"Modal"});
  below->Show();
  Drive::WhenModal([&](Window& window) {
    // The transient parent tells the window system that the modal window belongs above the one it
    // blocks.
    EXPECT_EQ(window.Widget()->windowHandle()->transientParent(), below->Widget()->windowHandle());
    const std::function<void()> turns[] = {[&] { Drive::Click(below->The<PushButton>()); },
                                           [&] { Drive::CloseByUser(*below); }};
    for (const auto& turn : turns) {
      window.Widget()->setWindowState(Qt::WindowMinimized);
      EXPECT_TRUE(window.IsMinimized());
      // Both a click on the blocked window and an attempt to close it must bring the modal one
      // back, or the user would face a program that doesn't react to anything.
      turn();
      EXPECT_FALSE(window.IsMinimized());
    }
    window.Close();
  });
  modal->ShowModal();
  EXPECT_TRUE(Drive::WaitFor([&] { return below->Widget()->isActiveWindow(); }));
  below->Close();
}

TEST(WindowTest, AnInlineHostWaitsAndLeavesTheWindowBelowAtWork) {
  auto below = WithButtons({"Scroll"});
  below->SetBounds({200, 150, 400, 300});
  below->Show();
  auto host = Make<Form>([](Form& window) {
    window.SetFrame(Window::InlineFrame);
    window.SetSize(1, 1);
    window.Add<TextField>({10, 2, 100, 22});
    auto* record = window.Add<PushButton>("Record", {120, 2, 80, 22});
    record->SetDefault(true);
    record->Action = [&window] { window.Close(); };
  });
  host->SetBounds({210, 250, 300, 40});
  int scrolled = 0;
  below->The<PushButton>()->Action = [&] { ++scrolled; };
  Drive::WhenModal([&](Window& window) {
    // ShowModal is running, but a window with the inline frame doesn't count as modal: the window
    // below stays the front window and takes clicks.
    EXPECT_FALSE(Application::Instance().ModalOpen());
    EXPECT_TRUE(Application::Instance().FrontWindow() == below) << "the host never is";
    // The contents begin exactly at the given place, so the frame adds no offset.
    EXPECT_EQ(window.Widget()->mapToGlobal(QPoint(0, 0)), QPoint(210, 250));
    Drive::Click(below->The<PushButton>());
    EXPECT_EQ(scrolled, 1);
    // No minimum size may interfere, so a host can shrink to a single pixel.
    window.SetBounds({210, 250, 1, 1});
    EXPECT_EQ(window.Bounds(), (Place{210, 250, 1, 1}));
    window.SetBounds({210, 200, 300, 40});
    Drive::Click(host->The<TextField>());
    Drive::Type("12.50");
    // The first Tab goes from the field to the button, the second one back to the field and not on
    // to the window below.
    Drive::Press(Qt::Key_Tab);
    Drive::Press(Qt::Key_Tab);
    EXPECT_TRUE(host->The<TextField>()->HasFocus()) << "Tab stays in the host";
    // Pushes the default button, whose action closes the host and so lets ShowModal return.
    Drive::Press(Qt::Key_Return);
  });
  host->ShowModal();
  // Space pushes the button that has the focus, here the one that was clicked before.
  Drive::Press(Qt::Key_Space);
  EXPECT_EQ(scrolled, 2) << "the keyboard is back below";
  EXPECT_TRUE(host->IsClosed());
  EXPECT_EQ(host->The<TextField>()->Text(), "12.50");
  EXPECT_TRUE(below->IsShown());
  below->Close();
}

TEST(WindowTest, AnInlineHostClosesWithTheWindowBelowAndStaysReadable) {
  auto below = Make<Form>();
  auto host = Make<Form>([](Form& window) {
    window.SetFrame(Window::InlineFrame);
    window.Add<TextField>("12.50", {10, 2, 100, 22});
  });
  below->Show();
  // Gives up the test's reference before closing, so nothing here keeps the window below alive.
  // Its close has to end the host's ShowModal too.
  Drive::WhenModal([&](Window&) { std::exchange(below, {})->Close(); });
  host->ShowModal();
  EXPECT_TRUE(host->IsClosed());
  Drive::Settle();  // the window below is gone for good
  host->The<TextField>()->SetText(host->The<TextField>()->Text() + "0");
  EXPECT_EQ(host->The<TextField>()->Text(), "12.500");
}

TEST(WindowTest, GeometryIsToldAfterTheHandlerThatChangedIt) {
  auto form = Make<Form>();
  form->SetBounds({120, 140, 300, 200});
  form->Show();
  // Waits until the window is active, so that messages from its first appearance aren't taken for
  // later changes.
  EXPECT_TRUE(Drive::WaitFor([&] { return form->Widget()->isActiveWindow(); }));
  EXPECT_EQ(form->Bounds(), (Place{120, 140, 300, 200}));
  EXPECT_EQ(form->Log, QStringList{"Open"}) << "the first place is no change";
  form->SetBounds({130, 150, 310, 210});
  EXPECT_EQ(form->Bounds(), (Place{130, 150, 310, 210}));
  // SetBounds has changed the place, but its messages wait for the event loop; the log still has
  // its single entry.
  EXPECT_EQ(form->Log.size(), 1);
  Drive::Settle();
  EXPECT_EQ(form->Log.mid(1).join(", "), "Moved, Resized");
  form->Maximize();
  EXPECT_EQ(form->Log.last(), "Maximize") << "inside the call";
  EXPECT_TRUE(Drive::WaitFor([&] { return form->Log.last() == "Resized"; }));
  // One from SetBounds and one from Maximize.
  EXPECT_EQ(form->Log.count("Resized"), 2);
  form->Close();
}

TEST(WindowTest, AHiddenWindowThatIsMaximizedAppearsSo) {
  auto form = Make<Form>();
  // The second call changes nothing and logs nothing. Showing the window later mustn't log it
  // again either.
  form->Maximize();
  form->Maximize();
  EXPECT_EQ(form->Log.join(", "), "Open, Maximize");
  form->Show();
  // The 4 pixels leave room for a small difference from the whole available width.
  EXPECT_TRUE(Drive::WaitFor([&] { return form->Width() >= form->Widget()->screen()->availableSize().width() - 4; }));
  EXPECT_TRUE(form->IsMaximized());
  form->Restore();
  // Back to 400 x 300, the size that the form had before it was maximized.
  EXPECT_TRUE(Drive::WaitFor([&] { return form->Width() == 400 && form->Height() == 300; }));
  EXPECT_EQ(form->Log.count("Maximize"), 1);
  EXPECT_EQ(form->Log.count("Restore"), 1);
  form->Close();
}

TEST(WindowTest, KeysReachTheButtonsWithARole) {
  auto form = Make<Form>([](Form& window) {
    window.Add<TextField>({10, 10, 100, 22});
    window.Add<PushButton>("Hidden", {10, 40, 100, 27})->SetVisible(false);
    window.Add<PushButton>("Off", {10, 70, 100, 27})->SetEnabled(false);
    window.Add<PushButton>("Plain", {10, 100, 100, 27});
    window.Add<PushButton>("Main", {10, 130, 100, 27});
    window.Add<PushButton>("Leave", {10, 160, 100, 27})->SetCancel(true);
  });
  QStringList pushed;
  for (int64_t i = 0; i < 5; ++i) {
    auto* button = form->The<PushButton>(i);
    // Hidden, Off and Main are made default buttons. Return must still reach Main, the one that is
    // visible and enabled.
    button->SetDefault(button->Caption() != "Plain" && button->Caption() != "Leave");
    button->Action = [&pushed, button] { pushed += button->Caption(); };
  }
  form->Show();
  Drive::Press(Qt::Key_Return);
  Drive::Press(Qt::Key_Escape);
  form->The<PushButton>(2)->SetFocus();
  // With the focus on a button, Enter pushes that one and not the default button. Escape goes to
  // the cancel button all the same.
  Drive::Press(Qt::Key_Enter);
  Drive::Press(Qt::Key_Escape);
  EXPECT_EQ(pushed.join(", "), "Main, Leave, Plain, Leave");
  form->Close();
}
