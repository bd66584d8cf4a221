// Fetches addresses: a short text while the program waits (nothing else runs meanwhile), or a file in the background
// with events from the event loop.
#pragma once

#include "base/Event.h"
#include "base/FolderItem.h"
#include "base/Object.h"

class QNetworkReply;

class HTTPSocket : public Object {
 public:
  ~HTTPSocket() override;
  // Documents of servers that say more than they should are cut off here.
  static constexpr int64_t DocumentLimit = 100'000;

  // The body; empty on any failure, an error status included. The seconds are the limit for all of it.
  QByteArray Get(const QString& address, int64_t seconds);
  void Get(const QString& address, const FolderItem& file);
  void GetInBackground(const QString& address, int64_t limit = DocumentLimit);  // the body comes with DocumentComplete
  void Close();  // no event afterwards; what a file has got of its contents stays

  Event<void(int64_t received, int64_t total)> ReceiveProgress;
  Event<void()> DownloadComplete;
  Event<void(const QByteArray& body)> DocumentComplete;
  Event<void(int64_t code)> Error;  // an HTTP error status too

 private:
  void Start(const QString& address);
  void Received();
  void Finished();
  void Complete();  // a document
  void Raise(const std::function<void()>& event);

  QObject mReceiver;  // of the signals
  QPointer<QNetworkReply> mReply;
  std::unique_ptr<QFile> mFile;
  int64_t mLimit = 0;  // of a document
};
