/*
 * Builds the frame that import windows share and runs their work. CreateControls leaves the first
 * page to the derived class and adds the progress page and the buttons; Next calls the OKAction of
 * the derived class. That one hands its work to ShowProgress, which locks the buttons, turns the
 * page, runs the work at once and ends in ShowFinished.
 */
#include "exchange/ImportAssistant.h"

#include "app/App.h"
#include "controls/CustomHelpButton.h"
#include "framework/Shapes.h"

void ImportAssistant::Layout() {
  SetUpDialog(mTitle, 444, mHeight);
  SetCloseButton(false);
}

void ImportAssistant::CreateControls() {
  constexpr Lock top = Lock::Left | Lock::Top, bottom = Lock::Left | Lock::Bottom;
  // At a height of 320 the panel is 180 high and ends at 194, above the separator at 206 and the
  // buttons at 274.
  MainPanel = Add<PagePanel>({20, 14, 404, mHeight - 140}, top | Lock::Right | Lock::Bottom);
  MainPanel->SetPanelCount(PageCount);
  CreateFirstPage({MainPanel, FirstPage});

  const On progressPage(MainPanel, ProgressPage);
  ProgressWheel1 = Add<ProgressWheel>({26, 33, 16, 16}, top, progressPage);
  StatusText = Add<Label>("Importing data, please wait...", {54, 25, 356, 33}, top, progressPage);
  StatusText->SetTextSize(18);

  Add<Separator>({20, mHeight - 114, 404, 4}, bottom);
  Add<Label>(
      "*It is highly recommended that you read the help manual regarding " + mTopic + " for some very important notes.",
      {20, mHeight - 98, 404, 40}, bottom)
      ->SetMultiline(true);
  Add<CustomHelpButton>(mHelpPage, {20, mHeight - 42, 34, 21}, bottom);
  OKCancelButtonsContainer1 = Add<OKCancelButtonsContainer>({203, mHeight - 46, 221, 32}, Lock::Right | Lock::Bottom);

  OKCancelButtonsContainer1->OKAction = [this] { OKAction(); };
}

void ImportAssistant::Event_Open() {
  OKCancelButtonsContainer1->OKButton->SetCaption("&Next >");
}

void ImportAssistant::ShowPage(int64_t page) {
  MainPanel->SetValue(page);
  App().PaintPending();
  // Waits as long as a double click may take, so that its second click is over before anything
  // else happens on the new page.
  Application::Pause(QApplication::doubleClickInterval());
}

void ImportAssistant::ShowProgress(int64_t height, const std::function<void(QString&)>& work) {
  OKCancelButtonsContainer1->OKButton->SetEnabled(false);
  OKCancelButtonsContainer1->CancelButton->SetCaption("&Close");
  OKCancelButtonsContainer1->CancelButton->SetEnabled(false);
  SetHeight(height);
  ShowPage(ProgressPage);
  // Declared before the guard, which refers to it and therefore has to be destroyed first. The
  // work can replace the text.
  QString outcome = "Finished";
  const auto finish = qScopeGuard([&] { ShowFinished(outcome); });  // without it the window could never be closed
  work(outcome);
}

void ImportAssistant::ShowFinished(const QString& outcome) {
  // This has to come before the button is enabled, so that waiting clicks still meet a locked one.
  Application::Pause(0);  // what was pressed during the work doesn't close the window
  OKCancelButtonsContainer1->CancelButton->SetEnabled(true);
  OKCancelButtonsContainer1->CancelButton->SetFocus();
  ProgressWheel1->SetVisible(false);
  StatusText->SetText(outcome);
  // The text takes the place of the hidden wheel, from 54 to 26 as laid out above.
  StatusText->SetLeft(ProgressWheel1->Left());
  // Set whatever the outcome says: it tells that the work was run, not that something came in.
  ButtonResult = Saved;
}
