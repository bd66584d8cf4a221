// Shows a page from the network as text and pictures, without running anything in it. Links open in the browser.
#pragma once

#include "base/HTTPSocket.h"
#include "framework/Control.h"

class HTMLViewer : public Control {
 public:
  HTMLViewer();
  void Load(const QString& address);
  void Cancel();
  Event<void()> DocumentComplete;  // the text is there; pictures may follow
  Event<void()> DocumentFailed;

 private:
  class Page;
  void LoadPicture(const QUrl& address);
  Page* ThePage() const;

  Ref<HTTPSocket> mSocket;
  std::map<QUrl, Ref<HTTPSocket>> mPictures;
};
