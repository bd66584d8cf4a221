/*
 * Runs a small web server beside the viewer, loads a page with pictures and looks for their
 * colours in the grabbed widget. Green is the picture that the server sends, red the one that lies
 * on the disk. The server answers in the test's own thread, so events must be processed while the
 * test waits.
 */
#include "framework/HTMLViewer.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>

#include "framework/Window.h"
#include "support/Drive.h"

namespace {

QImage Square(const QColor& color) {
  QImage picture(40, 40, QImage::Format_RGB32);
  picture.fill(color);
  return picture;
}

// One pixel of exactly this colour is enough. The squares have a single flat colour, and PNG keeps
// it unchanged.
bool Shows(const HTMLViewer& viewer, const QColor& color) {
  const QImage seen = viewer.Widget()->grab().toImage();
  for (int y = 0; y < seen.height(); ++y)
    for (int x = 0; x < seen.width(); ++x)
      if (seen.pixelColor(x, y) == color) return true;
  return false;
}

}  // namespace

TEST(HTMLViewerTest, ShowsPicturesOfTheNetworkAndNoneOfTheDisk) {
  QTemporaryDir folder;
  const QString local = folder.filePath("local.png");
  ASSERT_TRUE(Square(Qt::red).save(local));
  QByteArray green;
  QBuffer buffer(&green);
  Square(Qt::green).save(&buffer, "PNG");

  QTcpServer server;
  server.listen(QHostAddress::LocalHost);
  QObject::connect(&server, &QTcpServer::newConnection, [&] {
    QTcpSocket* socket = server.nextPendingConnection();
    QObject::connect(socket, &QTcpSocket::readyRead, socket, [&, socket] {
      const QByteArray request = socket->readAll();
      // The disk's picture is named twice: with a file address, and as a bare path, which a page
      // from the network resolves against its server. The answer to that second request is text
      // that is no picture.
      const QByteArray page = "News <img src='a.png'><img src='file://" + local.toUtf8() + "'><img src='" +
                              local.toUtf8() + "'>" + "<table><tr>" + QByteArray("<td ColSpan = '99999'>").repeated(1000) + QByteArray("<table><tr><td>").repeated(1000) +
                              QByteArray(100000, 'x');  // more than Qt could show
      if (request.startsWith("GET /news ")) socket->write("HTTP/1.0 200 OK\r\n\r\n" + page);
      if (request.startsWith("GET /a.png ")) socket->write("HTTP/1.0 200 OK\r\n\r\n" + green);
      if (request.startsWith("GET " + local.toUtf8())) socket->write("HTTP/1.0 200 OK\r\n\r\nno picture");
      if (request.startsWith("GET /gone ")) socket->write("HTTP/1.0 404 Not Found\r\n\r\n");
      // The answers state no length, so the end of the connection marks the end of the content. Qt
      // still sends what was written before it closes.
      socket->disconnectFromHost();
    });
  });
  const QString address = "http://127.0.0.1:" + QString::number(server.serverPort());

  auto window = Make<Window>();
  auto* viewer = window->Add<HTMLViewer>({0, 0, 300, 200});
  int complete = 0, failed = 0;
  viewer->DocumentComplete = [&] { ++complete; };
  viewer->DocumentFailed = [&] { ++failed; };
  window->Show();
  viewer->Load(address + "/news");
  EXPECT_TRUE(Drive::WaitFor([&] { return Shows(*viewer, Qt::green); }, 30000));  // a page that takes a while
  EXPECT_FALSE(Shows(*viewer, Qt::red));
  viewer->Load(address + "/gone");
  EXPECT_TRUE(Drive::WaitFor([&] { return failed > 0; }));
  // Still the one from the first page: a page that failed must not count as complete.
  EXPECT_EQ(complete, 1);
  window->Close();
}
