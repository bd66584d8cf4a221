// Shows a page from the network as text and pictures, without running anything in it.
#pragma once

#include "framework/Control.h"

class HTTPSocket;

class HTMLViewer : public Control {
 public:
  HTMLViewer();
  ~HTMLViewer() override;
  void Load(const QString& address);
  void Cancel();
  Event<void()> DocumentComplete;
  Event<void()> DocumentFailed;

 private:
  std::shared_ptr<HTTPSocket> socket_;
};
