// Fetches addresses: a short text while the program waits (nothing else runs meanwhile), or a file in the background
// with events from the event loop.
#pragma once

#include <QNetworkAccessManager>
#include <QNetworkReply>

#include "framework/Event.h"
#include "framework/FolderItem.h"
#include "framework/Object.h"

class HTTPSocket : public Object {
 public:
  HTTPSocket();
  ~HTTPSocket() override;
  // The body; empty on any failure, an error status included. The seconds are the limit for all of it.
  QByteArray Get(const QString& address, int64_t seconds);
  void Get(const QString& address, const FolderItem& file);
  void GetInBackground(const QString& address);  // the body comes with DocumentComplete
  void Close();                                  // ends either; no event afterwards

  Event<void(int64_t received, int64_t total)> ReceiveProgress;
  Event<void()> DownloadComplete;
  Event<void(const QByteArray& body)> DocumentComplete;
  Event<void(int64_t code)> Error;  // an HTTP error status too

 private:
  void Start(const QString& address);
  std::unique_ptr<QNetworkAccessManager> network_;
  QPointer<QNetworkReply> reply_;
  std::unique_ptr<QFile> file_;
};
