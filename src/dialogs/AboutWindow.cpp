/*
 * Fills a small window of fixed size with an icon, the program's name in bold and the version that
 * App reports when the controls are made.
 */
#include "dialogs/AboutWindow.h"

#include "app/App.h"
#include "framework/Canvas.h"
#include "framework/Label.h"

void AboutWindow::Layout() {
  SetTitle("About Tallywicke");
  SetSize(320, 100);
  SetResizeable(false);
  SetPlacement(CentredOnScreen);
}

void AboutWindow::CreateControls() {
  Add<Canvas>({24, 26, 48, 48})->SetBackdrop(Picture::Resource("icon_48.png"));
  auto* name = Add<Label>("Tallywicke 2016", {92, 26, 210, 20});
  name->SetBold(true);
  Add<Label>("Version " + App().GetVersion(), {92, 50, 210, 20});
}
