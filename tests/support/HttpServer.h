// A web server on this machine. It answers on a thread of its own, since the program's event loop stands still while it
// waits for an answer.
//
//   HttpServer server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello");
//   EXPECT_EQ(socket->Get("http://" + server.Host() + "/page", 5), "hello");
#pragma once

#include <QTcpServer>
#include <QTcpSocket>
#include <QThread>

class HttpServer {
 public:
  using Answer = std::function<QByteArray(const QByteArray& path)>;  // called on the server's thread

  // Without an end the connection stays open behind the answer.
  explicit HttpServer(const Answer& answer, bool ends = true) {
    mServer.listen(QHostAddress::LocalHost);
    mHost = "127.0.0.1:" + QString::number(mServer.serverPort());
    mServer.moveToThread(&mThread);
    QObject::connect(&mServer, &QTcpServer::newConnection, &mServer, [this, answer, ends] {
      QTcpSocket* socket = mServer.nextPendingConnection();
      QObject::connect(socket, &QTcpSocket::readyRead, socket, [socket, answer, ends] {
        const QByteArray request = socket->readAll();
        if (!request.endsWith("\r\n\r\n")) return;
        socket->write(answer(request.split(' ').value(1)));
        if (ends) socket->disconnectFromHost();
      });
    });
    mThread.start();
  }
  explicit HttpServer(const QByteArray& answer, bool ends = true)
      : HttpServer([answer](const QByteArray&) { return answer; }, ends) {}
  ~HttpServer() {
    QMetaObject::invokeMethod(
        &mServer, [this] { mServer.moveToThread(nullptr); }, Qt::BlockingQueuedConnection);
    mThread.quit();
    mThread.wait();
  }
  QString Host() const { return mHost; }

  static QByteArray Page(const QByteArray& body) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + QByteArray::number(body.size()) + "\r\n\r\n" + body;
  }

 private:
  QThread mThread;
  QTcpServer mServer;
  QString mHost;
};
