#include "framework/HTMLViewer.h"

#include <QRegularExpression>
#include <QTextBrowser>

#include "base/Text.h"
#include "framework/Dialogs.h"

namespace {

constexpr int64_t PictureLimit = 10'000'000;

// Qt needs minutes, or all of its stack, for tables deep in tables, endless words and the like. What is nested deeper
// than on any sensible page loses its tags; words can break, and no cell covers a hundred columns.
QString Tamed(QString page) {
  static const QRegularExpression wideCell(R"(((?:col|row)span\s*=\s*["']?\s*\d\d)\d+)",
                                           QRegularExpression::CaseInsensitiveOption);
  page.replace(wideCell, "\\1");
  static const QRegularExpression tagOrWord(R"(<(/?)(\w+)[^>]*>|[^\s<]{100})");
  static const QRegularExpression alone("^(p|li|dt|dd|tr|td|th|br|hr|img|meta|link)$",
                                        QRegularExpression::CaseInsensitiveOption);
  QString tamed;
  qsizetype end = 0;
  int depth = 0, tables = 0;
  for (auto finds = tagOrWord.globalMatch(page); finds.hasNext();) {
    const auto find = finds.next();
    const QString name = find.captured(2);
    tamed += QStringView(page).mid(end, find.capturedStart() - end);
    end = find.capturedEnd();
    bool isTooDeep = false;
    if (!name.isEmpty() && !alone.match(name).hasMatch()) {
      const bool opens = find.captured(1).isEmpty(), isTable = Equal(name, "table");
      const int change = opens ? 1 : -1;
      isTooDeep = std::max(depth, depth + change) > 20 || (isTable && std::max(tables, tables + change) > 3);
      depth = std::max(depth + change, 0);
      if (isTable) tables = std::max(tables + change, 0);
    }
    if (!isTooDeep) tamed += find.captured();
    if (name.isEmpty()) tamed += QChar(0x200B);  // no width, but a line may end here
  }
  tamed += QStringView(page).mid(end);
  return tamed;
}

}  // namespace

// The page asks for its pictures while it is laid out. Nothing but the network is read for it.
class HTMLViewer::Page : public QTextBrowser {
 public:
  explicit Page(HTMLViewer* viewer) : mViewer(viewer) {}
  QVariant loadResource(int type, const QUrl& name) override {
    if (type == QTextDocument::ImageResource) mViewer->LoadPicture(document()->baseUrl().resolved(name));
    // Without an answer Qt would look for a file of that name.
    QImage nothing(1, 1, QImage::Format_ARGB32);
    nothing.fill(Qt::transparent);
    return nothing;
  }

 private:
  HTMLViewer* mViewer;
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
  mSocket = Make<HTTPSocket>();
  mSocket->DocumentComplete = [this, address](const QByteArray& body) {
    ThePage()->document()->setBaseUrl(QUrl(address));
    ThePage()->setHtml(Tamed(DecodeField(body)));
    DocumentComplete();
  };
  mSocket->Error = [this](int64_t) { DocumentFailed(); };
  mSocket->GetInBackground(address);
}

void HTMLViewer::Cancel() {
  if (mSocket) mSocket->Close();
  for (auto& [address, socket] : mPictures) socket->Close();
  mPictures.clear();
}

void HTMLViewer::LoadPicture(const QUrl& address) {
  if (!address.scheme().startsWith(QLatin1String("http")) || mPictures.contains(address)) return;
  auto socket = Make<HTTPSocket>();
  mPictures[address] = socket;
  socket->DocumentComplete = [this, address](const QByteArray& body) {
    const QImage picture = QImage::fromData(body);
    if (picture.isNull()) return;  // for it Qt would look for a file of that name
    QTextDocument* document = ThePage()->document();
    document->addResource(QTextDocument::ImageResource, address, picture);
    document->markContentsDirty(0, document->characterCount());
  };
  socket->GetInBackground(address.toString(), PictureLimit);
}
