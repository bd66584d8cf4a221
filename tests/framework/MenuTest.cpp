/*
 * Checks who gets a menu command and when a key or a menu may trigger it. The fixture gives the
 * program a bar with one Edit menu and makes a form with a button and a text field. Handlers made
 * by Answer write their name into log and say by their result whether the command ends there, so
 * log shows the path a command took. An enabling pass decides beforehand which items can be chosen
 * at all.
 */
#include "framework/Menu.h"

#include <gtest/gtest.h>

#include <QClipboard>
#include <QDialog>
#include <QScreen>
#include <QTest>

#include "framework/Application.h"
#include "framework/Dialogs.h"
#include "framework/PushButton.h"
#include "framework/TextField.h"
#include "support/Drive.h"
#include "support/Form.h"

namespace {
class MenuTest : public testing::Test {
 protected:
  MenuTest() {
    // The log is shared by all tests here, so what the test before wrote must go.
    log.clear();
    auto edit = Make<MenuItem>("&Edit");
    // Only "EditReplace" is enabled by having a handler. The others also need an EnableMenus
    // handler that switches them on.
    for (const auto& [name, text, keys, autoEnable] :
         std::initializer_list<std::tuple<const char*, const char*, const char*, bool>>{
             {"EditCut", "Cu&t", "Ctrl+X", false},
             {"EditClear", "&Delete", "Del", false},
             {"EditReplace", "Replace...", "Ctrl+F", true},
             {"EditSelectAll", "Select &All", "Ctrl+A", false}}) {
      auto item = Make<MenuItem>(text);
      item->Name = name;
      item->KeyboardShortcut = keys;
      item->AutoEnable = autoEnable;
      edit->Append(item);
    }
    auto bar = Make<MenuBar>();
    bar->Append(edit);
    application.MainMenu = bar;
    form = Make<Form>([](Form& window) {
      window.SetMenuBarVisible(true);
      window.Add<PushButton>("List", {10, 10, 100, 27});
      window.Add<TextField>("Search", {10, 50, 100, 22});
    });
  }
  ~MenuTest() override {
    form->Close();
    // The program outlives the test and must not keep its bar.
    application.MainMenu = nullptr;
  }
  MenuItem& Item(const QString& name) { return *application.MainMenu->Lookup(name); }
  // A handler that writes down where it stands.
  static std::function<bool()> Answer(const QString& name, bool result) {
    return [name, result] {
      log += name;
      return result;
    };
  }

  Application& application = Application::Instance();
  Ref<Form> form;
  static inline QStringList log;  // the program keeps its handlers for good
};
}  // namespace

TEST_F(MenuTest, AnItemGoesToTheFocusThenTheWindowThenTheProgram) {
  form->Show();
  form->The<PushButton>()->AddMenuHandler("EditReplace", Answer("control", false));
  form->AddMenuHandler("EditReplace", Answer("window", false));
  application.AddMenuHandler("EditReplace", Answer("program", true));
  Drive::Press(Qt::Key_F, Qt::ControlModifier);
  // A handler that returns false passes the command on. Emptying the log here keeps the two rounds
  // apart.
  EXPECT_EQ(std::exchange(log, {}).join(", "), "control, window, program");
  form->The<TextField>()->SetFocus();
  // A second handler for the same name does not replace the first; they run in the order they were
  // added. This one returns true, so the program is not asked.
  form->AddMenuHandler("EditReplace", Answer("window again", true));
  Drive::Press(Qt::Key_F, Qt::ControlModifier);
  EXPECT_EQ(log.join(", "), "window, window again");
}

TEST_F(MenuTest, ASmallScreenShowsTheTitleAndTheMenus) {
  const QSize room = QGuiApplication::primaryScreen()->availableSize();
  // Title and menus need height besides the window's own: 60 pixels to spare are enough, 20 are
  // not. The last size has the height but is 20 too wide. Windows that do not fit are maximized.
  for (const auto& [size, fits] : {std::pair(room - QSize(0, 60), true), std::pair(room - QSize(0, 20), false),
                                   std::pair(room - QSize(-20, 60), false)}) {
    const auto window = Make<Form>([](Form& made) {
      made.SetMenuBarVisible(true);
      made.SetPlacement(Window::CentredOnScreen);
    });
    window->SetSize(size.width(), size.height());
    window->Show();
    EXPECT_EQ(window->IsMaximized(), !fits);
    EXPECT_TRUE(!fits || window->Widget()->y() >= 20) << window->Widget()->y();
    window->Close();
  }
}

TEST_F(MenuTest, AnEnablingPassRunsBeforeAKeyIsMatched) {
  form->Show();
  form->AddMenuHandler("EditCut", Answer("cut", true));
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_TRUE(log.isEmpty()) << "nobody enabled it";
  form->EnableMenus = [&] { Item("EditCut").Enabled = true; };
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(log.join(", "), "cut");
  form->AddMenuHandler("EditClear", Answer("clear", true));
  form->AddMenuHandler("EditReplace", Answer("find", true));
  // Both items now have a handler, but nobody switches "EditClear" on, and it does not enable
  // itself.
  application.EnableMenuItems();
  EXPECT_TRUE(Item("EditReplace").Enabled);
  EXPECT_FALSE(Item("EditClear").Enabled);
  form->EnableMenus = [&] { Item("EditSelectAll").Enabled = true; };
  application.EnableMenuItems();
  EXPECT_FALSE(Item("EditSelectAll").Enabled) << "nobody answers it";
  form->SetMenuBarVisible(false);
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(log.size(), 1) << "no bar, no keys";
}

// Else Ctrl+X in a search field would delete the transactions selected below it.
TEST_F(MenuTest, TextCommandsBelongToTheFocusedText) {
  auto* field = form->The<TextField>();
  form->EnableMenus = [&] { Item("EditClear").Enabled = Item("EditCut").Enabled = true; };
  for (const char* name : {"EditCut", "EditClear", "EditSelectAll"}) form->AddMenuHandler(name, Answer(name, true));
  form->Show();
  field->SetFocus();
  // This also drops the selection and puts the caret before the "S", which Delete then removes.
  field->SetSelStart(0);
  application.EnableMenuItems();
  // The form's handler switches Cut on, but with the focus in a text the text decides, and nothing
  // is selected in it.
  EXPECT_FALSE(Item("EditCut").Enabled) << "no text is selected";
  EXPECT_TRUE(Item("EditSelectAll").Enabled);
  Drive::Press(Qt::Key_Delete);
  EXPECT_EQ(field->Text(), "earch");
  Drive::Press(Qt::Key_A, Qt::ControlModifier);
  Drive::Press(Qt::Key_X, Qt::ControlModifier);
  EXPECT_EQ(field->Text(), "");
  EXPECT_EQ(QApplication::clipboard()->text(), "earch");
  field->SetText("again");
  // A command sent by name reaches the focused text as well, not just one sent by a key.
  application.Dispatch("EditSelectAll");
  EXPECT_EQ(field->SelectedText(), "again");
  EXPECT_TRUE(log.isEmpty());
  // Without a focused text the same key goes to the form's handler again.
  form->The<PushButton>()->SetFocus();
  Drive::Press(Qt::Key_Delete);
  EXPECT_EQ(log.join(", "), "EditClear");
}

TEST_F(MenuTest, AMenuOpenedFromTheKeyboardKeepsWhatIsSelected) {
  form->Show();
  form->The<TextField>()->SetFocus();
  Drive::Press(Qt::Key_A, Qt::ControlModifier);
  // Arranged before the key is pressed, because the menu waits for a choice once it is open. The
  // item is named as it is shown, without the "&" of "Cu&t".
  Drive::WhenMenu("Cut");
  Drive::Press(Qt::Key_E, Qt::AltModifier);
  EXPECT_TRUE(Drive::WaitFor([&] { return form->The<TextField>()->Text().isEmpty(); }));
  EXPECT_EQ(QApplication::clipboard()->text(), "Search");
}

// Else Del in the file name of a printer dialog would delete the transactions selected behind it.
TEST_F(MenuTest, KeysPressedInADialogStayThere) {
  form->EnableMenus = [&] { Item("EditClear").Enabled = true; };
  form->AddMenuHandler("EditClear", Answer("clear", true));
  form->Show();
  // Has to be arranged first, since MessageBox does not return until the dialog is closed.
  Drive::WhenDialog([](QDialog& dialog) {
    QTest::keyClick(&dialog, Qt::Key_Delete);
    dialog.accept();
  });
  MessageBox("Done");
  EXPECT_TRUE(log.isEmpty());
}

TEST_F(MenuTest, AMenuOfTheBarOpensWithItsPresentItems) {
  form->Show();
  form->AddMenuHandler("EditReplace", Answer("find", true));
  // Changed after the item joined the bar, so the menu must read its text on opening. The doubled
  // "&" shows as a single one.
  Item("EditReplace").Text = "Find && Replace";
  Item("EditReplace").Checked = true;
  Drive::WhenMenu("Find & Replace");
  Drive::Press(Qt::Key_E, Qt::AltModifier);
  EXPECT_TRUE(Drive::WaitFor([&] { return !log.isEmpty(); }));
  EXPECT_EQ(log.join(", "), "find");
}

TEST_F(MenuTest, APopUpMenuWaitsAndItsChoiceIsDispatched) {
  form->Show();
  form->AddMenuHandler("EditCut", Answer("cut", true));
  auto base = Make<MenuItem>();
  // The copy keeps its name, by which the choice finds the handler for "EditCut". It is enabled
  // separately, as the item in the bar is not.
  base->Append(Item("EditCut").Copy());
  base->Append(Make<MenuItem>("Duplicate", 7));
  base->Item(0)->Enabled = true;
  Drive::WhenMenu("Cut");
  EXPECT_TRUE(base->PopUp(100, 100) == base->Item(0));
  EXPECT_EQ(log.join(", "), "cut");
  Drive::WhenMenu("Duplicate");
  // This item has no name to dispatch, so the caller tells by the returned item and its tag what
  // was chosen.
  EXPECT_EQ(base->PopUp(100, 100)->Tag.Integer(), 7);
}
