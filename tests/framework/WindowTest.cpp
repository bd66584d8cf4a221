#include <gtest/gtest.h>

#include "framework/Application.h"
#include "framework/CheckBox.h"
#include "framework/Label.h"
#include "framework/PushButton.h"
#include "framework/TextField.h"
#include "support/Drive.h"

namespace {
class NameDialog : public Window {
 public:
  void Layout() override {
    SetTitle("Payee");
    SetSize(400, 120);
    SetResizeable(false);
    SetPlacement(CentredOnScreen);
  }
  void CreateControls() override {
    NameLabel = Add<Label>("Name:", {20, 16, 80, 20});
    NameField = Add<TextField>({110, 16, 270, 22});
    SaveButton = Add<PushButton>("&Save", {170, 80, 104, 27}, Lock::Right | Lock::Bottom);
    CancelButton = Add<PushButton>("Cancel", {281, 80, 104, 27}, Lock::Right | Lock::Bottom);
    SaveButton->SetDefault(true);
    SaveButton->Action = [this] {
      Result = NameField->Text();
      Close();
    };
    CancelButton->Action = [this] { Close(); };
  }

  Label* NameLabel = nullptr;
  TextField* NameField = nullptr;
  PushButton* SaveButton = nullptr;
  PushButton* CancelButton = nullptr;
  QString Result;
};
}  // namespace

TEST(WindowTest, ADialogIsFilledInAndSavedWithReturn) {
  auto dialog = Make<NameDialog>();
  Drive::WhenModal<NameDialog>([](NameDialog& window) {
    EXPECT_EQ(window.FocusControl(), window.NameField);
    Drive::Type("Müller & Söhne");
    Drive::Press(Qt::Key_Return);
  });
  dialog->ShowModal();
  EXPECT_TRUE(dialog->IsClosed());
  EXPECT_EQ(dialog->Result, "Müller & Söhne");
  EXPECT_TRUE(Application::Instance().Windows().empty());
}
