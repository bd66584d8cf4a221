#include "framework/HTMLViewer.h"

#include <QTextBrowser>

#include "base/Text.h"
#include "framework/Dialogs.h"

// The page asks for its pictures while it is laid out. Nothing but the network is read for it.
class HTMLViewer::Page : public QTextBrowser {
 public:
  explicit Page(HTMLViewer* viewer) : viewer_(viewer) {}
  QVariant loadResource(int type, const QUrl& name) override {
    if (type == QTextDocument::ImageResource) viewer_->LoadPicture(document()->baseUrl().resolved(name));
    // Without an answer Qt would look for a file of that name.
    QImage nothing(1, 1, QImage::Format_ARGB32);
    nothing.fill(Qt::transparent);
    return nothing;
  }

 private:
  HTMLViewer* viewer_;
};

HTMLViewer::HTMLViewer() : Control(new Page(this)) {
  ThePage()->setOpenLinks(false);
  AddMenuHandler("EditCopy", [this] { ThePage()->copy(); });
  AddMenuHandler("EditSelectAll", [this] { ThePage()->selectAll(); });
  for (const char* name : {"EditCut", "EditPaste", "EditClear"}) AddMenuHandler(name, [] {});
  QObject::connect(ThePage(), &QTextBrowser::anchorClicked, Context(), [this](const QUrl& link) {
    const QUrl address = ThePage()->document()->baseUrl().resolved(link);
    if (address.scheme().startsWith(QLatin1String("http"))) Guarded([&] { ShowAddress(address.toString()); });
  });
}

HTMLViewer::Page* HTMLViewer::ThePage() const {
  return static_cast<Page*>(Widget());
}

void HTMLViewer::Load(const QString& address) {
  Cancel();
  socket_ = Make<HTTPSocket>();
  socket_->DocumentComplete = [this, address](const QByteArray& body) {
    ThePage()->document()->setBaseUrl(QUrl(address));
    ThePage()->setHtml(DecodeField(body));
    DocumentComplete();
  };
  socket_->Error = [this](int64_t) { DocumentFailed(); };
  socket_->GetInBackground(address);
}

void HTMLViewer::Cancel() {
  if (socket_) socket_->Close();
  for (auto& [address, socket] : pictures_) socket->Close();
  pictures_.clear();
}

void HTMLViewer::LoadPicture(const QUrl& address) {
  if (!address.scheme().startsWith(QLatin1String("http")) || pictures_.contains(address)) return;
  auto socket = Make<HTTPSocket>();
  pictures_[address] = socket;
  socket->DocumentComplete = [this, address](const QByteArray& body) {
    QTextDocument* document = ThePage()->document();
    document->addResource(QTextDocument::ImageResource, address, QImage::fromData(body));
    document->markContentsDirty(0, document->characterCount());
  };
  socket->GetInBackground(address.toString());
}
