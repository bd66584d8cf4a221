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
    const bool isDone =
        reply->isFinished() ? reply->error() == QNetworkReply::NoError : isLong() && !IsErrorStatus(HttpStatus(*reply));
    if (isDone) body = reply->read(DocumentLimit);
  }));
  thread->start();
  thread->wait();
  return body;
}

void HTTPSocket::Get(const QString& address, const FolderItem& file) {
  Start(address);
  file_ = std::make_unique<QFile>(file.AbsolutePath());  // opened when its contents come: an error replaces no file
}

void HTTPSocket::GetInBackground(const QString& address, int64_t limit) {
  Start(address);
  limit_ = limit;
}

void HTTPSocket::Start(const QString& address) {
  Close();
  QNetworkRequest request{QUrl(address)};
  request.setRawHeader("Accept-Encoding", "identity");  // packed, its length would be unknown until the end
  reply_ = Network().get(request);
  QObject::connect(reply_, &QNetworkReply::readyRead, &receiver_, [this] { Received(); });
  QObject::connect(reply_, &QNetworkReply::finished, &receiver_, [this] { Finished(); });
  QObject::connect(reply_, &QNetworkReply::downloadProgress, &receiver_, [this](qint64 received, qint64 total) {
    if (!IsErrorStatus(HttpStatus(*reply_))) Raise([&] { ReceiveProgress(received, total); });
  });
}

void HTTPSocket::Close() {
  file_.reset();
  if (!reply_) return;
  reply_->disconnect(&receiver_);
  reply_->abort();
  reply_->deleteLater();
  reply_ = nullptr;
}

void HTTPSocket::Received() {
  if (IsErrorStatus(HttpStatus(*reply_))) return;
  if (!file_) {
    if (reply_->bytesAvailable() >= limit_) Complete();
    return;
  }
  QByteArray bytes = reply_->readAll();
  const bool isOpen = file_->isOpen() || file_->open(QIODevice::WriteOnly);
  if (isOpen && file_->write(bytes) == bytes.size() && file_->flush()) return;
  int64_t code = file_->error();
  Close();
  Raise([&] { Error(code); });
}

void HTTPSocket::Finished() {
  Ref<HTTPSocket> alive(this);
  const QNetworkReply* reply = reply_;
  if (reply->error() == QNetworkReply::NoError) Received();  // the rest, perhaps nothing at all
  if (reply_ != reply) return;                               // it couldn't be written
  int64_t status = HttpStatus(*reply_), error = reply_->error();
  if (error == QNetworkReply::NoError && !file_) return Complete();
  Close();
  if (error != QNetworkReply::NoError) {
    Raise([&] { Error(IsErrorStatus(status) ? status : error); });
  } else {
    Raise([&] { DownloadComplete(); });
  }
}

void HTTPSocket::Complete() {
  const QByteArray body = reply_->read(limit_);
  Close();
  Raise([&] { DocumentComplete(body); });
}

void HTTPSocket::Raise(const std::function<void()>& event) {
  Ref<HTTPSocket> alive(this);  // the handler may let go of the last holder
  try {
    event();
  } catch (...) {
    HandleUncaught();
  }
}
