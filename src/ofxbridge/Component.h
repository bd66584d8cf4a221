// What the six components share: their settings, the text of the last failure, and the events that a subclass answers.
//
// Results stay until the next operation or Reset. Texts that a getter returns belong to the component.
#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "ofxbridge/Document.h"

namespace Ofx {

struct SSLServerAuthenticationEventParams {
  const char* CertEncoded;
  const char* CertSubject;
  const char* CertIssuer;
  const char* Status;
  int Accept;  // comes with the component's own verdict, goes back with the decision
  int CertEncodedLength;
};
struct ConnectionStatusEventParams {
  const char* ConnectionEvent;
  int StatusCode;
  const char* Description;
};
struct ErrorEventParams {
  int ErrorCode;
  const char* Description;
};
struct SSLStatusEventParams {
  const char* Message;
};

class Component {
 public:
  // "Name=value" sets one setting, whatever the value holds:
  //   DateFormat     of the dates given and returned
  //   OFXDateFormat  of the dates in requests
  //   OFXLog         the file that gets requests and answers
  //   NewPassword    replaces the user's password with the next request
  //   ExtraTags      names an element that may come without value and end tag; each call adds one
  const char* Config(const char* setting);
  const char* GetLastError() const { return mError.c_str(); }

 protected:
  ~Component() = default;

  virtual int FireConnectionStatus(ConnectionStatusEventParams*) { return 0; }
  virtual int FireError(ErrorEventParams*) { return 0; }
  virtual int FireSSLServerAuthentication(SSLServerAuthenticationEventParams*) { return 0; }
  virtual int FireSSLStatus(SSLStatusEventParams*) { return 0; }

  // Runs an operation, and turns what it throws into a status and the text of the last failure.
  int64_t Run(const std::function<void()>& operation);

  std::string mError, mDateFormat = "MM/dd/yyyy hh:mm:ss a", mOfxDateFormat = "YYYYMMddHHmmss.xxx", mLog, mNewPassword;
  std::set<std::string> mExtraTags;
};

// A field of the row with this index, empty when there is no such row.
template <class Row>
const char* TextAt(const std::vector<Row>& rows, int index, std::string Row::*field) {
  return index >= 0 && static_cast<size_t>(index) < rows.size() ? (rows[index].*field).c_str() : "";
}

}  // namespace Ofx
