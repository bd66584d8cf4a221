// One request to an institution over HTTPS, and its answer.
//
// Nothing is sent before the server's certificate was accepted. Other addresses than https ones are refused, redirects
// aren't followed, and a server that doesn't answer costs a minute at most.
#pragma once

#include <functional>
#include <string>

namespace Ofx {

struct ServerCertificate {
  std::string Encoded, Subject, Issuer;
  std::string Status;  // of its verification, in words
  bool IsTrusted;      // by a root of the system, and made out for the host that the request goes to
};

// Asks accept while the connection is opened, and returns the body of the answer.
std::string Post(const std::string& url, const std::string& body,
                 const std::function<bool(const ServerCertificate&)>& accept);

}  // namespace Ofx
