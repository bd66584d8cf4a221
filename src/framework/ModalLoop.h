// Waiting for a window or a dialog in an event loop of its own. What was opened before it takes no input meanwhile;
// what is opened later does, and may outlive it. Dialogs of Qt are run with RunDialog and wait the same way: Qt's own
// modal flag would block later windows too.
#pragma once

class QDialog;
class QEventLoop;
class Window;

class ModalLoop {
 public:
  ModalLoop(QWidget* widget, bool blocks);
  ~ModalLoop();
  void Run();  // until the widget is hidden or closed

  static void EndFor(const QWidget* widget);
  // Keys and clicks for a window of the screen that come after the newest loop was told to end, and before its caller
  // goes on: he hasn't finished yet what the next one would build on. They are delivered when he has. True for those.
  static bool Keep(QObject* receiver, const QEvent* event);
  static void EndAll();
  static bool IsBlocked(const QWidget* target);
  static void Opened(QWidget* widget);  // a window or popup appeared
  static QWidget* Blocking();           // the newest that blocks others, or none
  static QWidget* Waiting();            // the newest at all, an inline host too

 private:
  QPointer<QWidget> mWidget;
  bool mBlocks;
  std::unique_ptr<QEventLoop> mLoop;
  int mLevel = 0;  // among all loops of Qt
  bool mEnding = false;
  std::vector<std::pair<QPointer<QObject>, std::function<void()>>> mKept;  // with what delivers them
};

// Shows the dialog above the parent, or above the front window, and waits. Gives its result, 0 when it was closed.
int RunDialog(QDialog& dialog, Window* parent = nullptr);
