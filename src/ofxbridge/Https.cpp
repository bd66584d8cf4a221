/*
 * Posts one request over HTTPS and returns the body of the answer. Post hands a Connection to
 * libcurl, which passes it to PrepareSsl and Receive; PrepareSsl passes it on to Verify. During
 * the handshake Verify lets OpenSSL judge the certificate and then asks the caller's function,
 * whose word is final there. A refusal is noted in the Connection and becomes a Failure after the
 * transfer has ended.
 */
#include "ofxbridge/Https.h"

#include <curl/curl.h>
#include <openssl/err.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <memory>

#include "ofxbridge/Document.h"
#include "ofxbridge/Text.h"

namespace Ofx {
namespace {

constexpr long SecondsToConnect = 30, SecondsToAnswer = 60;

// Lives in Post for the length of the transfer. Accept is a reference, so the caller's function
// has to last as long.
struct Connection {
  const std::function<bool(const ServerCertificate&)>& Accept;
  std::string Host, Refusal, Answer;
};

std::string ToText(const X509_NAME* name) {
  char text[512] = "";
  X509_NAME_oneline(name, text, sizeof text);
  return text;
}

// Stands in for OpenSSL's own verification, within the handshake.
int Verify(X509_STORE_CTX* context, void* argument) {
  auto& connection = *static_cast<Connection*>(argument);
  X509_VERIFY_PARAM* parameters = X509_STORE_CTX_get0_param(context);
  // The first call fails when the host isn't a numeric address, and then it is set as a name.
  // Either must precede X509_verify_cert, which checks the certificate against it.
  if (X509_VERIFY_PARAM_set1_ip_asc(parameters, connection.Host.c_str()) != 1)
    X509_VERIFY_PARAM_set1_host(parameters, connection.Host.c_str(), connection.Host.size());
  const bool trusted = X509_verify_cert(context) == 1;

  X509* certificate = X509_STORE_CTX_get0_cert(context);
  // The first call only measures; the second writes and moves its pointer on, which is why it gets
  // a separate one.
  std::string encoded(static_cast<size_t>(std::max(i2d_X509(certificate, nullptr), 0)), '\0');
  auto* bytes = reinterpret_cast<unsigned char*>(encoded.data());
  i2d_X509(certificate, &bytes);
  const std::string status = X509_verify_cert_error_string(X509_STORE_CTX_get_error(context));
  const bool accepted = connection.Accept({encoded, ToText(X509_get_subject_name(certificate)),
                                           ToText(X509_get_issuer_name(certificate)), status, trusted});
  // Kept as text because this runs inside the calls of C libraries; Post throws it later.
  if (!accepted) connection.Refusal = "The certificate of " + connection.Host + " can't be trusted: " + status + ".";
  // The stored result has to agree with the one returned, as it can be asked for after the
  // handshake: an accepted certificate must not keep its old error, nor a refused one its OK.
  if (accepted != trusted)
    X509_STORE_CTX_set_error(context, accepted ? X509_V_OK : X509_V_ERR_APPLICATION_VERIFICATION);
  ERR_clear_error();  // left from the search for the issuer, it would pass for one of the connection
  return accepted;
}

CURLcode PrepareSsl(CURL*, void* ssl, void* connection) {
  auto* context = static_cast<SSL_CTX*>(ssl);
  SSL_CTX_set_default_verify_paths(context);
  SSL_CTX_set_cert_verify_callback(context, Verify, connection);
  return CURLE_OK;
}

size_t Receive(const char* data, size_t /*one*/, size_t size, void* connection) {
  std::string& answer = static_cast<Connection*>(connection)->Answer;
  // Taking fewer bytes than were offered makes libcurl stop with CURLE_WRITE_ERROR, which Post
  // reports as an answer that is too long. Exactly LongestText bytes still pass.
  if (answer.size() + size > LongestText) return 0;
  answer.append(data, size);
  return size;
}

std::string HostOf(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
  const auto part = [&](CURLUPart name) {
    char* text = nullptr;
    curl_url_get(parts.get(), name, &text, 0);
    const std::unique_ptr<char, decltype(&curl_free)> owned(text, curl_free);
    return std::string(text ? text : "");
  };
  if (url.empty()) throw Failure(NotSent, "The institution doesn't offer this service, so nothing was sent.");
  if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK || part(CURLUPART_SCHEME) != "https")
    throw Failure(NotSent, "The address \"" + url + "\" is not an https address, so nothing was sent.");
  const std::string host = part(CURLUPART_HOST);
  // An IPv6 host comes in brackets, which the check of the certificate doesn't take.
  return host.starts_with('[') ? host.substr(1, host.size() - 2) : host;
}

}  // namespace

std::string Post(const std::string& url, const std::string& body,
                 const std::function<bool(const ServerCertificate&)>& accept) {
  Connection connection{accept, HostOf(url), {}, {}};
  const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> request(curl_easy_init(), curl_easy_cleanup);
  curl_slist* lines = nullptr;
  // "Expect:" without a value makes libcurl leave that header out, so the body doesn't wait for a
  // go-ahead from the server.
  for (const char* line :
       {"Content-Type: application/x-ofx", "Accept: */*, application/x-ofx", "Connection: close", "Expect:"})
    lines = curl_slist_append(lines, line);
  const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> head(lines, curl_slist_free_all);

  char error[CURL_ERROR_SIZE] = "";
  // The option is passed on with the type it has here, and libcurl expects exactly long for its
  // numbers, hence the casts and the long constants below. The body isn't copied and must outlive
  // the transfer.
  const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(request.get(), option, value); };
  set(CURLOPT_URL, url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "https");
  set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
  set(CURLOPT_HTTPHEADER, head.get());
  set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
  set(CURLOPT_POSTFIELDS, body.data());
  set(CURLOPT_CONNECTTIMEOUT, SecondsToConnect);
  set(CURLOPT_TIMEOUT, SecondsToAnswer);
  set(CURLOPT_WRITEFUNCTION, Receive);
  set(CURLOPT_WRITEDATA, &connection);
  set(CURLOPT_ERRORBUFFER, error);
  // The trust store is OpenSSL's own.
  set(CURLOPT_CAINFO, nullptr);
  set(CURLOPT_CAPATH, nullptr);
  set(CURLOPT_SSLVERSION, static_cast<long>(CURL_SSLVERSION_TLSv1_2));
  set(CURLOPT_SSL_CTX_FUNCTION, PrepareSsl);
  set(CURLOPT_SSL_CTX_DATA, &connection);

  const CURLcode code = curl_easy_perform(request.get());
  // Comes before the other checks, since libcurl would report a refused certificate only as a
  // failed handshake.
  if (!connection.Refusal.empty()) throw Failure(NotSent, connection.Refusal);
  if (code == CURLE_WRITE_ERROR) throw Failure(code, "The answer of the institution is too long.");
  // The buffer stays empty when libcurl has no details, and then the general text for the code is
  // used.
  if (code != CURLE_OK) throw Failure(code, *error ? error : curl_easy_strerror(code));
  long status = 0;
  curl_easy_getinfo(request.get(), CURLINFO_RESPONSE_CODE, &status);
  // Redirects aren't followed, so a 302 ends here as well, with 302 as the code of the failure.
  if (status != 200) throw Failure(status, "The server answered with the HTTP status " + std::to_string(status) + ".");
  return std::move(connection.Answer);
}

}  // namespace Ofx
