/*
 * Runs HTTPSocket against local servers with prepared answers, in its three ways of loading: a Get
 * that waits, a Get into a file, and GetInBackground. The waiting one returns the body, or an
 * empty text on failure or timeout, and lets no queued event run meanwhile. The other two report
 * through callbacks from the event loop, so the tests turn the loop with Drive until a callback
 * has come.
 */
#include "base/HTTPSocket.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QTemporaryDir>

#include "support/Drive.h"
#include "support/HttpServer.h"

namespace {

const QByteArray Page = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello";
const QByteArray Missing = "HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\nsorry";

QString Address(const HttpServer& server) {
  return "http://" + server.Host() + "/page";
}

}  // namespace

TEST(HTTPSocket, GetWaitsForTheBodyAndRunsNothingMeanwhile) {
  // The silent server announces five bytes and sends three, so that request ends by its timeout of
  // one second, and the partial body isn't handed out.
  HttpServer page(Page), missing(Missing), silent("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhel", false);
  auto socket = Make<HTTPSocket>();
  bool ran = false;
  // A timer of zero fires at the next turn of the event loop. That it hasn't fired after four
  // requests shows that none of them turned the loop.
  QTimer::singleShot(0, [&ran] { ran = true; });
  EXPECT_EQ(socket->Get(Address(page), 5), "hello");
  EXPECT_EQ(socket->Get(Address(missing), 5), "");
  EXPECT_EQ(socket->Get("http://127.0.0.1:1/", 5), "");
  QElapsedTimer timer;
  timer.start();
  EXPECT_EQ(socket->Get(Address(silent), 1), "");
  EXPECT_LT(timer.elapsed(), 3000);
  EXPECT_FALSE(ran);
  Drive::Settle();
  EXPECT_TRUE(ran);
}

TEST(HTTPSocket, LoadsAFileInTheBackground) {
  const QByteArray contents(3'000'000, 'x');
  HttpServer server("HTTP/1.1 200 OK\r\nContent-Length: 3000000\r\n\r\n" + contents);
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
  socket->Get(Address(server), file);
  EXPECT_FALSE(complete);
  ASSERT_TRUE(Drive::WaitFor([&] { return complete; }));
  EXPECT_EQ(lastReceived, 3'000'000);
  EXPECT_EQ(lastTotal, 3'000'000);
  EXPECT_EQ(file.Length(), 3'000'000);
}

TEST(HTTPSocket, TellsFailuresAndKeepsQuietAfterClose) {
  HttpServer page(Page), missing(Missing);
  QTemporaryDir folder;
  FolderItem file = FolderItem::FromPath(folder.filePath("page"));
  auto socket = Make<HTTPSocket>();
  std::vector<int64_t> errors;
  int documents = 0;
  socket->Error = [&](int64_t code) { errors.push_back(code); };
  socket->DocumentComplete = [&](const QByteArray&) { ++documents; };

  HttpServer empty("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  // With an empty body there is nothing to write, so the error has to come from opening the target
  // and not from a failed write.
  socket->Get(Address(empty), FolderItem::FromPath("/no/such/folder/page"));
  ASSERT_TRUE(Drive::WaitFor([&] { return errors.size() == 1; }));
  errors.clear();

  QFile old(file.AbsolutePath());
  ASSERT_TRUE(old.open(QIODevice::WriteOnly));
  // Three bytes, so that the length below tells the old file from the five bytes of the 404
  // answer.
  old.write("old");
  old.close();
  socket->Get(Address(missing), file);
  ASSERT_TRUE(Drive::WaitFor([&] { return errors.size() == 1; }));
  EXPECT_EQ(errors[0], 404);
  EXPECT_EQ(file.Length(), 3);  // the server's excuse is no download

  socket->Get(Address(page), FolderItem::FromPath("/no/such/folder/page"));
  ASSERT_TRUE(Drive::WaitFor([&] { return errors.size() == 2; }));

  // Closing at once must silence the request completely: no document arrives here, and the final
  // count of errors shows that none was reported either.
  socket->GetInBackground(Address(page));
  socket->Close();
  Drive::Settle(200);
  EXPECT_EQ(documents, 0);

  // The handler may let go of the socket, and what it throws ends in the application's handler.
  socket->DocumentComplete = [&](const QByteArray& body) {
    ++documents;
    EXPECT_EQ(body, "hello");
    // Clears the variable that holds the socket while the socket is still calling this handler, so
    // the object has to last until the call returns.
    socket = nullptr;
    throw RuntimeException("from the handler");
  };
  socket->GetInBackground(Address(page));
  ASSERT_TRUE(Drive::WaitFor([&] { return documents == 1; }));
  EXPECT_EQ(Drive::TakeErrors(), QStringList{"RuntimeException: from the handler"});
  // Still the 404 and the target that couldn't be opened: an exception from a handler isn't
  // reported as a failed transfer.
  EXPECT_EQ(errors.size(), 2U);
}
