/*
 * Transfers run in two ways: the waiting Get uses a thread with its own event loop, the others go
 * through Start and one shared network manager. For these, the reply's signals lead to Received
 * and Finished. With mFile set, contents go to disk as they arrive; otherwise they gather in the
 * reply until Complete takes them. Close comes before each final event, so that its handler can
 * start the next transfer.
 */
#include "base/HTTPSocket.h"

#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QThread>

namespace {

QNetworkAccessManager& Network() {
  static auto* network = new QNetworkAccessManager(qApp);
  return *network;
}

int64_t HttpStatus(const QNetworkReply& reply) {
  return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toLongLong();
}

bool IsErrorStatus(int64_t status) {
  return status >= 400;
}

}  // namespace

HTTPSocket::~HTTPSocket() {
  Close();
}

QByteArray HTTPSocket::Get(const QString& address, int64_t seconds) {
  QByteArray body;
  // The transfer needs an event loop. On a thread of its own that one runs nothing of the program.
  std::unique_ptr<QThread> thread(QThread::create([&body, &address, seconds] {
    QNetworkAccessManager network;
    QEventLoop loop;
    std::unique_ptr<QNetworkReply> reply(network.get(QNetworkRequest(QUrl(address))));
    const auto isLong = [&reply] { return reply->bytesAvailable() >= DocumentLimit; };
    QObject::connect(reply.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
    QObject::connect(reply.get(), &QNetworkReply::readyRead, &loop, [&] {
      if (isLong()) loop.quit();
    });
    QTimer::singleShot(std::chrono::seconds(seconds), &loop, &QEventLoop::quit);
    loop.exec();
    // The loop ends by completion, by length or by time. An unfinished reply counts only if it
    // reached the limit without an error status, so a timeout leaves the body empty.
    const bool isDone =
        reply->isFinished() ? reply->error() == QNetworkReply::NoError : isLong() && !IsErrorStatus(HttpStatus(*reply));
    if (isDone) body = reply->read(DocumentLimit);
  }));
  thread->start();
  // The thread writes to body by reference and must end before it is returned.
  thread->wait();
  return body;
}

void HTTPSocket::Get(const QString& address, const FolderItem& file) {
  // Has to come first: its Close would drop the new mFile.
  Start(address);
  mFile = std::make_unique<QFile>(file.AbsolutePath());  // opened when its contents come: an error replaces no file
}

void HTTPSocket::GetInBackground(const QString& address, int64_t limit) {
  Start(address);
  mLimit = limit;
}

void HTTPSocket::Start(const QString& address) {
  Close();
  QNetworkRequest request{QUrl(address)};
  request.setRawHeader("Accept-Encoding", "identity");  // packed, its length would be unknown until the end
  mReply = Network().get(request);
  QObject::connect(mReply, &QNetworkReply::readyRead, &mReceiver, [this] { Received(); });
  QObject::connect(mReply, &QNetworkReply::finished, &mReceiver, [this] { Finished(); });
  QObject::connect(mReply, &QNetworkReply::downloadProgress, &mReceiver, [this](qint64 received, qint64 total) {
    if (!IsErrorStatus(HttpStatus(*mReply))) Raise([&] { ReceiveProgress(received, total); });
  });
}

void HTTPSocket::Close() {
  mFile.reset();
  if (!mReply) return;
  // Must precede abort, which emits finished and would report an error for a transfer closed on
  // purpose.
  mReply->disconnect(&mReceiver);
  mReply->abort();
  // Close can run inside a signal of this very reply, so it can't be deleted at once.
  mReply->deleteLater();
  mReply = nullptr;
}

void HTTPSocket::Received() {
  if (IsErrorStatus(HttpStatus(*mReply))) return;
  if (!mFile) {
    if (mReply->bytesAvailable() >= mLimit) Complete();
    return;
  }
  QByteArray bytes = mReply->readAll();
  // Reached even without bytes, so an empty download still creates its file.
  const bool isOpen = mFile->isOpen() || mFile->open(QIODevice::WriteOnly);
  if (isOpen && mFile->write(bytes) == bytes.size() && mFile->flush()) return;
  int64_t code = mFile->error();
  Close();
  Raise([&] { Error(code); });
}

void HTTPSocket::Finished() {
  Ref<HTTPSocket> alive(this);
  // Received may close the transfer, also when a document reaches its limit; comparing with this
  // pointer shows it.
  const QNetworkReply* reply = mReply;
  if (reply->error() == QNetworkReply::NoError) Received();  // the rest, perhaps nothing at all
  if (mReply != reply) return;                               // it couldn't be written
  // Read now, since Close lets go of the reply.
  int64_t status = HttpStatus(*mReply), error = mReply->error();
  if (error == QNetworkReply::NoError && !mFile) return Complete();
  Close();
  if (error != QNetworkReply::NoError) {
    // A 404 arrives as 404; without an HTTP error status, Qt's own error code is given.
    Raise([&] { Error(IsErrorStatus(status) ? status : error); });
  } else {
    Raise([&] { DownloadComplete(); });
  }
}

void HTTPSocket::Complete() {
  const QByteArray body = mReply->read(mLimit);
  Close();
  Raise([&] { DocumentComplete(body); });
}

void HTTPSocket::Raise(const std::function<void()>& event) {
  Ref<HTTPSocket> alive(this);  // the handler may let go of the last holder
  // Exceptions must not travel through Qt's event loop.
  try {
    event();
  } catch (...) {
    HandleUncaught();
  }
}
