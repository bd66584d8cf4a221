// A web server on this machine that speaks HTTPS, on a thread of its own.
//
//   HttpsServer server([](const std::string& request) { return "HTTP/1.1 200 OK\r\n\r\nhello"; });
//   server.Url();   // https://localhost:40123/
#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <thread>

class HttpsServer {
 public:
  // It comes from a root that this process trusts from then on.
  struct Certificate {
    std::string Host = "localhost";
    bool IsExpired = false, IsSelfSigned = false;
  };
  using Answer = std::function<std::string(const std::string& request)>;  // called on the server's thread

  explicit HttpsServer(Answer answer, const Certificate& certificate = {"localhost", false, false});
  ~HttpsServer();

  std::string Url() const { return "https://localhost:" + std::to_string(mPort) + "/"; }
  int64_t Connections() const { return mConnections; }  // refused handshakes too

  // The root's certificate, for other processes: SSL_CERT_FILE names it.
  static std::string RootFile();

 private:
  void Run();
  void Serve(int client);

  Answer mAnswer;
  void* mContext;  // OpenSSL's
  int mListener, mPort = 0;
  std::atomic<int64_t> mConnections = 0;
  std::atomic<bool> mEnds = false;
  std::thread mThread;
};
