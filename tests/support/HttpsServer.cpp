/*
 * Serves HTTPS on a loopback port, one connection at a time, on a single thread. The constructor
 * makes a key and certificate, signed by a root that is made once per process or by the
 * certificate's own key, then listens and starts Run. Run hands each accepted connection to Serve,
 * which does the handshake, reads one request, and sends what the answer function returns. The
 * destructor joins the thread before it frees the listener and the context, because the thread
 * uses both.
 */
#include "support/HttpsServer.h"

#include <arpa/inet.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <poll.h>
#include <signal.h>
#include <sys/socket.h>
#include <unistd.h>

#include <QTemporaryDir>

namespace {

struct Identity {
  EVP_PKEY* Key = EVP_EC_gen("P-256");
  X509* Certificate = X509_new();
  ~Identity() {
    X509_free(Certificate);
    EVP_PKEY_free(Key);
  }
};

// Must run before Sign, since the signature covers the extensions.
void Extend(X509* certificate, int kind, const std::string& value) {
  X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value.c_str());
  X509_add_ext(certificate, extension, -1);
  X509_EXTENSION_free(extension);
}

void Name(X509_NAME* name, const std::string& text) {
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_UTF8, reinterpret_cast<const unsigned char*>(text.c_str()), -1, -1,
                             0);
}

// Makes out the certificate, signed by the issuer.
void Sign(const Identity& identity, const std::string& name, const Identity& issuer, const std::string& issuerName,
          long days) {
  X509* certificate = identity.Certificate;
  static long number = 0;
  // Versions count from zero: 2 means X.509 v3, which extensions need.
  X509_set_version(certificate, 2);
  ASN1_INTEGER_set(X509_get_serialNumber(certificate), ++number);
  // The start lies 1000 days back, so that a certificate that ended yesterday (days = -1) still
  // has its start before its end.
  X509_gmtime_adj(X509_getm_notBefore(certificate), -1000L * 86400);
  X509_gmtime_adj(X509_getm_notAfter(certificate), days * 86400);
  X509_set_pubkey(certificate, identity.Key);
  Name(X509_get_subject_name(certificate), name);
  Name(X509_get_issuer_name(certificate), issuerName);
  X509_sign(certificate, issuer.Key, EVP_sha256());
}

struct Root : Identity {
  Root() {
    Extend(Certificate, NID_basic_constraints, "critical,CA:TRUE");
    Sign(*this, "Test Root", *this, "Test Root", 1000);
    FILE* file = fopen(File.c_str(), "w");
    PEM_write_X509(file, Certificate);
    fclose(file);
    // OpenSSL reads this variable when a client loads its default roots, so a client context set
    // up earlier doesn't know this root.
    setenv("SSL_CERT_FILE", File.c_str(), 1);
    setenv("no_proxy", "localhost", 1);
  }
  // File is built from Folder, so Folder must be declared first; both are ready before the
  // constructor's body writes the certificate.
  QTemporaryDir Folder;
  const std::string File = Folder.filePath("root.pem").toStdString();
};

const Root& TheRoot() {
  static const Root root;
  return root;
}

}  // namespace

HttpsServer::HttpsServer(Answer answer, const Certificate& certificate)
    : mAnswer(std::move(answer)),
      mContext(SSL_CTX_new(TLS_server_method())),
      mListener(socket(AF_INET, SOCK_STREAM, 0)) {
  const Root& root = TheRoot();
  const Identity identity;
  Extend(identity.Certificate, NID_subject_alt_name, "DNS:" + certificate.Host);
  const bool own = certificate.IsSelfSigned;
  Sign(identity, certificate.Host, own ? identity : root, own ? certificate.Host : "Test Root",
       certificate.IsExpired ? -1 : 1000);
  // The context takes its own references to certificate and key, so identity may go at the end of
  // the constructor.
  SSL_CTX_use_certificate(static_cast<SSL_CTX*>(mContext), identity.Certificate);
  SSL_CTX_use_PrivateKey(static_cast<SSL_CTX*>(mContext), identity.Key);

  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t length = sizeof address;
  // Port 0 lets the system choose a free one, which getsockname then reads back.
  bind(mListener, reinterpret_cast<sockaddr*>(&address), length);
  listen(mListener, 8);
  getsockname(mListener, reinterpret_cast<sockaddr*>(&address), &length);
  mPort = ntohs(address.sin_port);
  mThread = std::thread([this] { Run(); });
}

HttpsServer::~HttpsServer() {
  mEnds = true;
  mThread.join();
  close(mListener);
  SSL_CTX_free(static_cast<SSL_CTX*>(mContext));
}

std::string HttpsServer::RootFile() {
  return TheRoot().File;
}

void HttpsServer::Run() {
  sigset_t broken;  // a client that has gone
  sigemptyset(&broken);
  sigaddset(&broken, SIGPIPE);
  // Writing to a closed connection would otherwise end the whole process; blocked, the signal
  // leaves just a failed write.
  pthread_sigmask(SIG_BLOCK, &broken, nullptr);
  while (!mEnds) {
    pollfd waiting{mListener, POLLIN, 0};
    // The timeout of 20 ms lets an idle thread notice mEnds.
    if (poll(&waiting, 1, 20) <= 0) continue;
    const int client = accept(mListener, nullptr, nullptr);
    ++mConnections;
    Serve(client);
    close(client);
  }
}

void HttpsServer::Serve(int client) {
  SSL* ssl = SSL_new(static_cast<SSL_CTX*>(mContext));
  SSL_set_fd(ssl, client);
  if (SSL_accept(ssl) == 1) {
    std::string request;
    size_t whole = std::string::npos;
    char part[4096];
    // Until the blank line arrives, whole is npos and reading goes on. With the blank line at 96
    // and "Content-Length: 20", whole becomes 96 + 4 + 20 = 120.
    for (int size = 0; request.size() < whole && (size = SSL_read(ssl, part, sizeof part)) > 0;) {
      request.append(part, static_cast<size_t>(size));
      const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
      if (whole == std::string::npos && head != std::string::npos)
        whole = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
    }
    // A client that stops early gets no answer, and mAnswer isn't called.
    const std::string answer = request.size() >= whole ? mAnswer(request) : "";
    if (!answer.empty()) SSL_write(ssl, answer.data(), static_cast<int>(answer.size()));
    SSL_shutdown(ssl);
  }
  SSL_free(ssl);
}
