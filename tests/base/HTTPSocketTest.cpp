#include "base/HTTPSocket.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>
#include <QThread>

#include "support/Drive.h"

namespace {

// Answers every connection on a thread of its own, since the program's event loop stands still during a blocking get.
class Server {
 public:
  // Without an end the connection stays open behind the answer.
  explicit Server(const QByteArray& answer, bool ends = true) {
    mServer.listen(QHostAddress::LocalHost);
    mAddress = "http://127.0.0.1:" + QString::number(mServer.serverPort()) + "/page";
    mServer.moveToThread(&mThread);
    QObject::connect(&mServer, &QTcpServer::newConnection, &mServer, [this, answer, ends] {
      QTcpSocket* socket = mServer.nextPendingConnection();
      QObject::connect(socket, &QTcpSocket::readyRead, socket, [socket, answer, ends] {
        if (!socket->readAll().endsWith("\r\n\r\n")) return;
        socket->write(answer);
        if (ends) socket->disconnectFromHost();
      });
    });
    mThread.start();
  }
  ~Server() {
    QMetaObject::invokeMethod(
        &mServer, [this] { mServer.moveToThread(nullptr); }, Qt::BlockingQueuedConnection);
    mThread.quit();
    mThread.wait();
  }
  QString Address() const { return mAddress; }

 private:
  QThread mThread;
  QTcpServer mServer;
  QString mAddress;
};

const QByteArray Page = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello";
const QByteArray Missing = "HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\nsorry";

}  // namespace

TEST(HTTPSocket, GetWaitsForTheBodyAndRunsNothingMeanwhile) {
  Server page(Page), missing(Missing), silent("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhel", false);
  auto socket = Make<HTTPSocket>();
  bool ran = false;
  QTimer::singleShot(0, [&ran] { ran = true; });
  EXPECT_EQ(socket->Get(page.Address(), 5), "hello");
  EXPECT_EQ(socket->Get(missing.Address(), 5), "");
  EXPECT_EQ(socket->Get("http://127.0.0.1:1/", 5), "");
  QElapsedTimer timer;
  timer.start();
  EXPECT_EQ(socket->Get(silent.Address(), 1), "");
  EXPECT_LT(timer.elapsed(), 3000);
  EXPECT_FALSE(ran);
  Drive::Settle();
  EXPECT_TRUE(ran);
}

TEST(HTTPSocket, LoadsAFileInTheBackground) {
  const QByteArray contents(3'000'000, 'x');
  Server server("HTTP/1.1 200 OK\r\nContent-Length: 3000000\r\n\r\n" + contents);
  QTemporaryDir folder;
  FolderItem file = FolderItem::FromPath(folder.filePath("update.zip"));
  auto socket = Make<HTTPSocket>();
  bool complete = false;
  int64_t lastReceived = 0, lastTotal = 0;
  socket->ReceiveProgress = [&](int64_t received, int64_t total) {
    lastReceived = received;
    lastTotal = total;
  };
  socket->DownloadComplete = [&] { complete = true; };
  socket->Get(server.Address(), file);
  EXPECT_FALSE(complete);
  ASSERT_TRUE(Drive::WaitFor([&] { return complete; }));
  EXPECT_EQ(lastReceived, 3'000'000);
  EXPECT_EQ(lastTotal, 3'000'000);
  EXPECT_EQ(file.Length(), 3'000'000);
}

TEST(HTTPSocket, TellsFailuresAndKeepsQuietAfterClose) {
  Server page(Page), missing(Missing);
  QTemporaryDir folder;
  FolderItem file = FolderItem::FromPath(folder.filePath("page"));
  auto socket = Make<HTTPSocket>();
  std::vector<int64_t> errors;
  int documents = 0;
  socket->Error = [&](int64_t code) { errors.push_back(code); };
  socket->DocumentComplete = [&](const QByteArray&) { ++documents; };

  Server empty("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  socket->Get(empty.Address(), FolderItem::FromPath("/no/such/folder/page"));
  ASSERT_TRUE(Drive::WaitFor([&] { return errors.size() == 1; }));
  errors.clear();

  QFile old(file.AbsolutePath());
  ASSERT_TRUE(old.open(QIODevice::WriteOnly));
  old.write("old");
  old.close();
  socket->Get(missing.Address(), file);
  ASSERT_TRUE(Drive::WaitFor([&] { return errors.size() == 1; }));
  EXPECT_EQ(errors[0], 404);
  EXPECT_EQ(file.Length(), 3);  // the server's excuse is no download

  socket->Get(page.Address(), FolderItem::FromPath("/no/such/folder/page"));
  ASSERT_TRUE(Drive::WaitFor([&] { return errors.size() == 2; }));

  socket->GetInBackground(page.Address());
  socket->Close();
  Drive::Settle(200);
  EXPECT_EQ(documents, 0);

  // The handler may let go of the socket, and what it throws ends in the application's handler.
  socket->DocumentComplete = [&](const QByteArray& body) {
    ++documents;
    EXPECT_EQ(body, "hello");
    socket = nullptr;
    throw RuntimeException("from the handler");
  };
  socket->GetInBackground(page.Address());
  ASSERT_TRUE(Drive::WaitFor([&] { return documents == 1; }));
  EXPECT_EQ(Drive::TakeErrors(), QStringList{"RuntimeException: from the handler"});
  EXPECT_EQ(errors.size(), 2U);
}
