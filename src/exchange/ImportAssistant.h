// What the assistants that bring transactions into the file have in common: a page that asks what to import, the page
// that shows the work, and the way from one to the other. It ends on the second one, which says so.
#pragma once

#include "controls/ButtonBars.h"
#include "controls/ButtonResultWindow.h"
#include "framework/Indicators.h"
#include "framework/Label.h"
#include "framework/PagePanel.h"

class ImportAssistant : public ButtonResultWindow {
 public:
  PagePanel* MainPanel = nullptr;
  ProgressWheel* ProgressWheel1 = nullptr;
  Label* StatusText = nullptr;
  OKCancelButtonsContainer* OKCancelButtonsContainer1 = nullptr;

 protected:
  enum Page { FirstPage, ProgressPage, PageCount };

  // The topic is what the help page tells about.
  ImportAssistant(const QString& title, int64_t height, const QString& topic, const QString& helpPage)
      : mTitle(title), mHeight(height), mTopic(topic), mHelpPage(helpPage) {}
  void Layout() override;
  void CreateControls() override;
  virtual void CreateFirstPage(const On& page) = 0;
  void Event_Open() override;

  virtual void OKAction() = 0;  // Next was pressed
  // Whoever double-clicks Next turns one page, and his second click answers no question that comes behind it.
  void ShowPage(int64_t page);
  // While the work lasts, and then its outcome: "Finished" if it says nothing else.
  void ShowProgress(int64_t height, const std::function<void(QString& outcome)>& work);

 private:
  void ShowFinished(const QString& outcome);

  const QString mTitle;
  const int64_t mHeight;
  const QString mTopic, mHelpPage;
};
