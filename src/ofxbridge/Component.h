// What the six components share: settings, sign-on, the exchange with the institution, the text of the last failure,
// and the events that a subclass answers.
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

struct ConnectionStatusEventParams {
  const char* ConnectionEvent;
  int StatusCode;
  const char* Description;
};
struct ErrorEventParams {
  int ErrorCode;
  const char* Description;
};
struct SSLServerAuthenticationEventParams {
  const char* CertEncoded;
  const char* CertSubject;
  const char* CertIssuer;
  const char* Status;
  int Accept;  // comes with the component's own verdict, goes back with the decision
  int CertEncodedLength;
};
struct SSLStatusEventParams {
  const char* Message;
};

class Component {
 public:
  // "Name=value" sets one setting, whatever the value holds:
  //   DateFormat     of the dates given and returned
  //   OFXDateFormat  of the dates in requests
  //   OFXLog         the file that gets requests and answers, without passwords
  //   NewPassword    replaces the user's password, together with each request
  //   ExtraTags      names an element that may come without value and end tag; each call adds one
  const char* Config(const char* setting);
  const char* GetLastError() const { return mError.c_str(); }

  void SetOFXUser(const char* user) { mUser = user; }
  void SetOFXPassword(const char* password) { mPassword = password; }
  void SetFIUrl(const char* url) { mUrl = url; }
  void SetFIId(const char* id) { mFIId = id; }
  void SetFIOrganization(const char* organization) { mFIOrganization = organization; }
  void SetOFXAppId(const char* id) { mAppId = id; }
  void SetOFXAppVersion(const char* version) { mAppVersion = version; }

 protected:
  ~Component() = default;

  // Behind these come, in each component, its own events, its sink for events in wide characters and its destructor.
  virtual int FireConnectionStatus(ConnectionStatusEventParams*) { return 0; }
  virtual int FireError(ErrorEventParams*) { return 0; }
  virtual int FireSSLServerAuthentication(SSLServerAuthenticationEventParams*) { return 0; }
  virtual int FireSSLStatus(SSLStatusEventParams*) { return 0; }

  // Runs an operation, and turns what it throws into a status and the text of the last failure.
  int64_t Run(const std::function<void()>& operation);

  struct Request {
    std::string MessageSet, Transaction, Content;
    bool HasId = true;  // synchronisations have none
  };
  // Reads an answer or a file. Fails when the institution refused the sign-on.
  void Read(const std::string& data, const std::function<void(const Document&)>& read) const;
  // Sends the request and has the answer read. An answer that was refused for an unbalanced element is kept: when the
  // same request follows, with that element in the settings, the answer is read again and nothing is sent, so that no
  // bill is paid twice.
  void Exchange(const Request& request, const std::function<void(const Document&)>& read);

  // Between the form of the program and that of requests and answers.
  std::string WriteDate(const std::string& date) const;
  std::string ReadDate(const std::string& date) const;
  std::string Period(const std::string& start, const std::string& end, bool include = true) const;

 private:
  std::string Body(const Request& request, const std::string& time, const std::function<std::string()>& newId) const;
  std::string Send(const std::string& message);
  void Log(const std::string& text) const;

  std::set<std::string> mExtraTags;
  std::string mError, mDateFormat = "MM/dd/yyyy hh:mm:ss a", mOfxDateFormat = "YYYYMMddHHmmss.xxx", mLog;
  std::string mUser, mPassword, mNewPassword, mUrl, mFIId, mFIOrganization, mAppId, mAppVersion;
  std::string mKeptRequest, mKeptAnswer;
};

// A field of the row with this index, empty when there is no such row.
template <class Row>
const char* TextAt(const std::vector<Row>& rows, int index, std::string Row::*field) {
  return index >= 0 && static_cast<size_t>(index) < rows.size() ? (rows[index].*field).c_str() : "";
}

}  // namespace Ofx
