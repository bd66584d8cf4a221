/*
 * Checks a combo box that completes typed text from its rows, by sending key presses, pasted text
 * and input method text to a shown window and reading back text, selection and row index. Each
 * test makes its own PayeeWindow, whose handlers write what they see into Typed, Left and Saved.
 * Later steps build on the state that earlier ones left, such as the selected rest that the next
 * key replaces, so their order matters.
 */
#include "framework/ComboBox.h"

#include <gtest/gtest.h>

#include <QClipboard>

#include "framework/PushButton.h"
#include "support/Drive.h"

namespace {

class PayeeWindow : public Window {
 public:
  void Layout() override { SetSize(300, 300); }
  void CreateControls() override {
    Payee = Add<ComboBox>({20, 20, 200, 22});
    Payee->SetAutoComplete(true);
    // The order matters: "Savings Bank" stands before "Savings", so "Sav" completes to the longer
    // row, while the whole word "savings" must still find the exact one.
    Payee->AddRows({"Savings Bank", "Savings", "Groceries", "Ibm Watson", "Smith & Sons"});
    // Keeps the part before the selection, which is what was typed so far, in the row's spelling:
    // "gr" gives "Gr".
    Payee->Change = [this] { Typed << Payee->Text().left(Payee->SelStart()); };
    Payee->LostFocus = [this] { ++Left; };
    Save = Add<PushButton>("Save", {20, 200, 90, 27});
    Save->SetDefault(true);
    Save->Action = [this] { ++Saved; };
  }
  ComboBox* Payee = nullptr;
  PushButton* Save = nullptr;
  QStringList Typed;
  int Left = 0, Saved = 0;
};

struct Completion {
  const char* Keys;  // "<" is Backspace
  const char* Text;
  const char* Selected;
};

}  // namespace

TEST(ComboBoxTest, TypedTextIsCompletedAndTheRestIsSelected) {
  for (const Completion& typed : {Completion{"gro", "Groceries", "ceries"},
                                  {"savings", "Savings", ""},
                                  {"savings ", "Savings Bank", "Bank"},
                                  {"xyz", "xyz", ""},
                                  {"gro<", "gro", ""},
                                  {"groß", "groß", ""},
                                  {"IBM<", "IBM", ""},
                                  {"IBM-", "IBM-", ""},
                                  {"smith & s", "Smith & Sons", "ons"}}) {
    SCOPED_TRACE(typed.Keys);
    auto window = Make<PayeeWindow>();
    window->Show();
    window->Payee->SetText("Earlier text");
    window->Payee->SelectAll();
    // Each key is an event of its own, so completion runs in between: "gro<" first becomes
    // "Groceries" with "ceries" selected, then Backspace removes that rest and must not bring it
    // back.
    for (QChar key : QString(typed.Keys)) key == '<' ? Drive::Press(Qt::Key_Backspace) : Drive::Type(key);
    EXPECT_EQ(window->Payee->Text(), typed.Text);
    EXPECT_EQ(window->Payee->Text().mid(window->Payee->SelStart(), window->Payee->SelLength()), typed.Selected);
    EXPECT_EQ(window->Payee->ListIndex(), -1) << "Typing selects no row";
    window->Close();
  }
}

TEST(ComboBoxTest, ChangeComesAfterEachCompletionAndForRealChangesOnly) {
  auto window = Make<PayeeWindow>();
  window->Show();
  Drive::Type("gro");
  EXPECT_EQ(window->Typed, QStringList({"G", "Gr", "Gro"}));

  window->Typed.clear();
  window->Payee->SetListIndex(2);  // the text stands there already, the row is new
  window->Payee->SetListIndex(2);
  window->Payee->SetText("Groceries");
  // One event from three calls: the second and third change neither the row nor the text.
  EXPECT_EQ(window->Typed.size(), 1);

  window->Payee->SetText("Somebody else");
  EXPECT_EQ(window->Payee->ListIndex(), 2);
  window->Payee->SetListIndex(-1);
  EXPECT_EQ(window->Payee->Text(), "");
  window->Payee->SetText("Kept");
  window->Payee->DeleteAllRows();
  EXPECT_EQ(window->Payee->Text(), "Kept");
  window->Close();
}

TEST(ComboBoxTest, TheListChoosesARowWithoutTakingTheFocusOrPressingTheDefaultButton) {
  auto window = Make<PayeeWindow>();
  window->Show();
  Drive::Press(Qt::Key_Down);
  Drive::Type("i");  // goes on in the field
  EXPECT_EQ(window->Payee->Text(), "Ibm Watson");
  Drive::Press(Qt::Key_Up);
  // Typing "i" moved the open list to row 3 and Up goes to row 2. The list uses up this Return;
  // the next one, with the list closed, reaches Save.
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(window->Payee->ListIndex(), 2);
  EXPECT_EQ(window->Payee->Text(), "Groceries");
  EXPECT_EQ(window->Left, 0);
  EXPECT_EQ(window->Saved, 0);
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(window->Saved, 1);

  window->Payee->SelectAll();
  Drive::Type("s");
  const QString completed = window->Payee->Text();
  Drive::Press(Qt::Key_Down);
  Drive::Press(Qt::Key_Return);
  EXPECT_EQ(window->Payee->Text(), completed) << "the list opens at what was typed";
  EXPECT_GE(window->Payee->ListIndex(), 0);
  window->Close();
}

TEST(ComboBoxTest, PastedAndComposedTextCountsAsTyped) {
  auto window = Make<PayeeWindow>();
  window->Show();
  QGuiApplication::clipboard()->setText("Corner Shop\n");
  Drive::Press(Qt::Key_V, Qt::ControlModifier);
  EXPECT_EQ(window->Payee->Text(), "Corner Shop");

  window->Payee->SelectAll();
  QInputMethodEvent composed;
  composed.setCommitString("Sav");
  // Input methods deliver finished text through this event and not as key presses, so completion
  // must not depend on keys alone.
  QCoreApplication::sendEvent(QApplication::focusWidget(), &composed);
  EXPECT_EQ(window->Payee->Text(), "Savings Bank");
  EXPECT_EQ(window->Typed.last(), "Sav");
  window->Close();
}
