#include "framework/Application.h"

#include <QDir>
#include <QSessionManager>
#include <QSocketNotifier>
#include <QThread>
#include <QWindow>

#include <fcntl.h>
#include <malloc.h>
#include <unistd.h>
#include <csignal>

#include "framework/ApplicationGate.h"
#include "framework/ModalLoop.h"
#include "framework/Picture.h"
#include "framework/Theme.h"
#include "framework/Window.h"

namespace {
Application* instance = nullptr;

// A signal comes at any moment, so its handler only writes into this pipe; the event loop reads it.
int signalPipe[2] = {-1, -1};
void NoteSignal(int) {
  const int before = errno;
  if (write(signalPipe[1], "", 1) < 0) errno = before;
}
}  // namespace

struct Application::State {
  State(int& count, char** arguments) : Gate(count, arguments) {}

  Application::Gate Gate;
  std::vector<Window*> Windows;  // made and neither closed nor released
  std::vector<Window*> Recent;   // shown, the front one last
  std::vector<std::shared_ptr<Object>> Shown;
  std::vector<std::function<void()>> Waiting;  // for the end of PaintPending
  QStringList PaintErrors;
  bool Running = false;

  // While it lives nothing but painting happens: input is dropped, and what can wait waits.
  struct OnlyPainting {
    explicit OnlyPainting(Application& application) : Owner(application) { Owner.mState->Gate.PaintsOnly = true; }
    ~OnlyPainting() {
      Owner.mState->Gate.PaintsOnly = false;
      for (auto& call : std::exchange(Owner.mState->Waiting, {})) Owner.Later(std::move(call));
    }
    Application& Owner;
  };
};

std::unique_ptr<Application::State> Application::StartQt(int& argumentCount, char** arguments) {
  QApplication::setAttribute(Qt::AA_DontUseNativeMenuBar);
  // Theme plug-ins bring fonts for which the windows have no room.
  QApplication::setDesktopSettingsAware(false);
  // On Wayland a program doesn't know where its windows stand: a list without room below its field covers it, and
  // before Qt 6.8 a click beside a menu can run a command. The programs that this one starts choose for themselves.
  constexpr const char* choice = "QT_QPA_PLATFORM";
  const bool prefersX11 = !qEnvironmentVariableIsEmpty("DISPLAY") && qEnvironmentVariableIsEmpty(choice);
  if (prefersX11) qputenv(choice, "xcb;wayland");
  auto state = std::make_unique<State>(argumentCount, arguments);
  if (prefersX11) qunsetenv(choice);
  return state;
}

Application::Application(int& argumentCount, char** arguments) : mState(StartQt(argumentCount, arguments)) {
  // Lists and record sets come and go by the megabyte: fetching their memory anew from the system each time costs more
  // than filling it.
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 32 << 20);

  instance = this;
  HandleUncaught = [this] { HandleException(); };
  QApplication::setQuitOnLastWindowClosed(false);
  ApplyTheme();
  QObject::connect(&mState->Gate, &QApplication::focusChanged, &mState->Gate, [this](QWidget*, QWidget* now) {
    Control* control = Control::Of(now);
    if (control && !qobject_cast<QMenuBar*>(now)) mFocused = now;
    Window* top = control ? control->TopWindow() : nullptr;
    if (top && !top->mMovesFocus) top->Guarded([&] { top->FocusMoved(control); });
  });
  QObject::connect(&mState->Gate, &QGuiApplication::applicationStateChanged, &mState->Gate,
                   [this](Qt::ApplicationState state) {
                     Guarded([&] {
                       if (state == Qt::ApplicationActive) Event_Activate();
                       if (state == Qt::ApplicationInactive) Event_Deactivate();
                     });
                   });
  QObject::connect(
      &mState->Gate, &QGuiApplication::commitDataRequest, &mState->Gate,
      [this](QSessionManager&) { Guarded([this] { Event_SessionEnd(); }); }, Qt::DirectConnection);
}

// What is still posted may hold windows, and Qt would throw it away under a lock that they need.
Application::~Application() {
  QCoreApplication::removePostedEvents(nullptr, QEvent::MetaCall);
  std::exchange(mState->Shown, {}).clear();  // each window takes itself off the lists
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

Application& Application::Instance() {
  return *instance;
}

// Quitting can end in a question that nobody answers. The second signal of a kind ends the program at once.
void Application::HeedSignals() {
  if (pipe2(signalPipe, O_CLOEXEC | O_NONBLOCK) != 0) return;
  auto* notifier = new QSocketNotifier(signalPipe[0], QSocketNotifier::Read, &mState->Gate);
  QObject::connect(notifier, &QSocketNotifier::activated, notifier, [this] {
    char noted;
    if (read(signalPipe[0], &noted, 1) != 1) return;
    Guarded([this] {
      Event_SessionEnd();
      Quit();
    });
  });
  struct sigaction action = {};
  action.sa_handler = NoteSignal;
  action.sa_flags = SA_RESTART | SA_RESETHAND;
  for (const int signal : {SIGTERM, SIGHUP, SIGINT}) sigaction(signal, &action, nullptr);
}

int Application::Run() {
  HeedSignals();
  Later([this] {
    Event_Open();
    const QStringList documents = QApplication::arguments().mid(1);
    if (documents.isEmpty()) Event_NewDocument();
    for (const QString& path : documents)
      Event_OpenDocument(FolderItem::FromPath(QDir::current().absoluteFilePath(path)));
  });
  mState->Running = true;
  const int code = QApplication::exec();
  mState->Running = mQuitting = false;
  return code;
}

void Application::Event_OpenDocument(const FolderItem&) {}

void Application::Quit() {
  if (mQuitting) return;
  mQuitting = true;
  const auto goOn = [this] {
    mQuitting = false;
    for (Window* window : mState->Windows) window->mStaysOpen = window->mClosing;
  };
  try {
    for (const Ref<Window>& window : Windows()) {
      if (!window->mClosed && window->Event_CancelClose(true)) return goOn();
    }
  } catch (...) {
    goOn();
    throw;
  }
  for (const Ref<Window>& window : Windows()) {
    if (!window->mClosed && !window->mClosing) window->Guarded([&] { window->FinishClose(); });
  }
  ModalLoop::EndAll();
  if (QWidget* popup = QApplication::activePopupWidget()) popup->close();
  if (mState->Running) {
    QApplication::exit();  // Qt starts no loop after this
  } else {
    mQuitting = false;
  }
}

bool Application::Event_UnhandledException(const RuntimeException&) {
  return true;
}

void Application::Guarded(const std::function<void()>& call) {
  try {
    call();
  } catch (...) {
    HandleException();
  }
}

void Application::HandleException() {
  if (mState->Gate.Painting > 0) {
    // A message can't be shown in the middle of a painting. What fails at each painting is told once.
    std::exception_ptr error = std::current_exception();
    QString text;
    try {
      throw;
    } catch (const std::exception& exception) {
      text = ClassNameOf(typeid(exception)) + QString::fromUtf8(exception.what());
    } catch (...) {
    }
    if (mState->PaintErrors.contains(text)) return;
    mState->PaintErrors.append(text);
    return Later([error] { std::rethrow_exception(error); });
  }
  try {
    throw;
  } catch (const RuntimeException& exception) {
    Report(exception);
  } catch (const std::exception& exception) {
    Report(
        RuntimeException(ClassNameOf(typeid(exception)) + QStringLiteral(": ") + QString::fromUtf8(exception.what())));
  } catch (...) {
    Report(RuntimeException(QStringLiteral("Unknown exception")));
  }
}

void Application::Report(const RuntimeException& exception) {
  try {
    Event_UnhandledException(exception);
  } catch (...) {  // what the report itself raises has nowhere to go
  }
}

void Application::Later(std::function<void()> call) {
  QMetaObject::invokeMethod(
      &mState->Gate,
      [this, call = std::move(call)] {
        if (mState->Gate.PaintsOnly) {
          mState->Waiting.push_back(call);
        } else {
          Guarded(call);
        }
      },
      Qt::QueuedConnection);
}

std::vector<Ref<Window>> Application::Windows() const {
  std::vector<Ref<Window>> windows;
  for (Window* window : mState->Windows) {
    if (auto object = window->weak_from_this().lock()) windows.emplace_back(std::static_pointer_cast<Window>(object));
  }
  return windows;
}

Ref<Window> Application::FrontWindow() const {
  return mState->Recent.empty() ? Ref<Window>() : Ref<Window>(mState->Recent.back());
}

bool Application::ModalOpen() const {
  return ModalLoop::Blocking() != nullptr;
}

void Application::Enlist(Window* window) {
  mState->Windows.push_back(window);
}

void Application::Keep(Window* window) {
  auto object = window->shared_from_this();
  if (std::find(mState->Shown.begin(), mState->Shown.end(), object) == mState->Shown.end()) {
    mState->Shown.push_back(std::move(object));
  }
}

void Application::Remove(Window* window) {
  std::erase(mState->Windows, window);
  std::erase(mState->Recent, window);
  // Released last of all: it may be the window's last holder.
  const auto shown = std::find_if(mState->Shown.begin(), mState->Shown.end(),
                                  [&](const auto& object) { return object.get() == window; });
  if (shown == mState->Shown.end()) return;
  const std::shared_ptr<Object> last = std::move(*shown);
  mState->Shown.erase(shown);
}

void Application::BringToFront(Window* window) {
  std::erase(mState->Recent, window);
  mState->Recent.push_back(window);
}

void Application::LeaveFront(Window* window) {
  const bool wasFront = !mState->Recent.empty() && mState->Recent.back() == window;
  std::erase(mState->Recent, window);
  if (wasFront && !mState->Recent.empty()) mState->Recent.back()->Widget()->activateWindow();
}

uint64_t Application::InputCount() const {
  return mState->Gate.Inputs;
}

void Application::SetIcon(const Ref<Picture>& picture) {
  if (!picture) return;
  QIcon icon(QPixmap::fromImage(picture->Image()));
  if (!picture->DenseImage().isNull()) icon.addPixmap(QPixmap::fromImage(picture->DenseImage()));
  QApplication::setWindowIcon(icon);
}

void Application::ShowWaitCursor(bool wait) {
  const bool isShown = QApplication::overrideCursor() != nullptr;
  if (wait && !isShown) QApplication::setOverrideCursor(Qt::WaitCursor);
  if (!wait && isShown) QApplication::restoreOverrideCursor();
}

void Application::PaintPending() {
  const State::OnlyPainting only(*this);
  // A window that was shown just now has to come onto the screen first. Widgets may end in these events: ask anew.
  const auto isOneComing = [] {
    const auto windows = QApplication::topLevelWidgets();
    return std::any_of(windows.begin(), windows.end(), [](const QWidget* widget) {
      return widget->isVisible() && widget->windowHandle() && !widget->windowHandle()->isExposed();
    });
  };
  for (int tries = 0; tries < 20 && isOneComing(); ++tries) {
    QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::ExcludeSocketNotifiers);
    QThread::msleep(5);
  }
  for (QWidget* widget : QApplication::topLevelWidgets()) {
    if (widget->isVisible()) widget->repaint();
  }
}

// What the user pressed meanwhile goes: the second click of a double-click on "Next" would turn another page.
void Application::Pause(int64_t milliseconds) {
  QThread::msleep(static_cast<unsigned long>(milliseconds));
  const State::OnlyPainting only(Instance());
  QCoreApplication::processEvents(QEventLoop::ExcludeSocketNotifiers);
}

void Application::Beep() {
  QApplication::beep();
}
bool Application::ControlKeyDown() {
  return QGuiApplication::queryKeyboardModifiers() & Qt::ControlModifier;
}
int64_t Application::MouseX() {
  return QCursor::pos().x();
}
int64_t Application::MouseY() {
  return QCursor::pos().y();
}
