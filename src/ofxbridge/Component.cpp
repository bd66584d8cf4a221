/*
 * Carries an operation from the settings to the parsed answer. A subclass wraps its work in Run
 * and calls Exchange, which builds the body, sends it and passes the text to Read; data from a
 * file goes to Read directly. Errors travel as exceptions up to Run, which makes a status, a text
 * and an event of them. Between two calls, mKeptRequest and mKeptAnswer hold an answer that can be
 * read again.
 */
#include "ofxbridge/Component.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <map>

#include "ofxbridge/Https.h"
#include "ofxbridge/Request.h"
#include "ofxbridge/Response.h"
#include "ofxbridge/Text.h"

namespace Ofx {
namespace {

// The elements USERPASS and NEWUSERPASS lose their text.
std::string WithoutPasswords(const std::string& text) {
  // Without the "<" it also fits the end of NEWUSERPASS>. So "<USERPASS>abc<LANGUAGE>" becomes
  // "<USERPASS>***", a line break and "<LANGUAGE>".
  constexpr std::string_view tag = "USERPASS>";
  // Positions found here are used in text, so ToUpper has to keep the length.
  const std::string capitals = ToUpper(text);
  std::string safe;
  size_t done = 0;
  for (size_t found; (found = capitals.find(tag, done)) != std::string::npos;) {
    const size_t start = found + tag.size();
    safe.append(text, done, start - done).append("***\r\n");
    done = std::min(text.find('<', start), text.size());
  }
  return safe.append(text, done);
}

}  // namespace

const char* Component::Config(const char* setting) {
  const std::string text = setting;
  // The first "=" divides, so a value may hold more of them.
  const size_t mark = text.find('=');
  if (mark == std::string::npos) return "";
  const std::string name = text.substr(0, mark), value = text.substr(mark + 1);
  const std::map<std::string, std::string*> settings = {{"DateFormat", &mDateFormat},
                                                        {"OFXDateFormat", &mOfxDateFormat},
                                                        {"OFXLog", &mLog},
                                                        {"NewPassword", &mNewPassword}};
  // An unknown name changes nothing and isn't reported.
  if (const auto found = settings.find(name); found != settings.end()) *found->second = value;
  // In capitals, because Document compares them with names that it has put in capitals.
  if (name == "ExtraTags") mExtraTags.insert(ToUpper(value));
  return "";
}

// The old error text goes first, so after a success GetLastError is empty. A Failure brings its
// own code; other standard exceptions count as Unreadable.
int64_t Component::Run(const std::function<void()>& operation) {
  mError.clear();
  int64_t code = 0;
  try {
    operation();
  } catch (const Failure& failure) {
    code = failure.Code;
    mError = failure.what();
  } catch (const std::exception& error) {
    code = Unreadable;
    mError = error.what();
  }
  if (code != 0) {
    ErrorEventParams event{static_cast<int>(code), mError.c_str()};
    FireError(&event);
  }
  return code;
}

void Component::Exchange(const Request& request, const std::function<void(const Document&)>& read) {
  for (const std::string& password : {mPassword, mNewPassword}) CheckCharacters(password, "The password");
  // Empty time and ids make two equal requests equal as text, though each one sent gets new ones.
  // The URL in front keeps the answer of one institution from serving a request to another.
  const std::string unstamped = mUrl + Body(request, "", [] { return std::string(); });
  if (mKeptRequest != unstamped) {
    // A different request gives up the kept answer, even if its own sending then fails.
    mKeptRequest.clear();
    mKeptAnswer = Send(Head() + Body(request, Moment::Now().ToText("yyyyMMddHHmmss.xxx"), NewId));
  }
  std::string answer = std::move(mKeptAnswer);
  // Forgotten before reading: after a success, or a failure other than an unbalanced element, the
  // same request is sent again.
  mKeptRequest.clear();
  try {
    Read(answer, read);
  } catch (const UnbalancedTag&) {
    mKeptRequest = unstamped;
    mKeptAnswer = std::move(answer);
    throw;
  }
}

void Component::Read(const std::string& data, const std::function<void(const Document&)>& read) const {
  const Document document(data, mExtraTags);
  // The sign-on comes first, so that its refusal is reported and not the lack of a statement that
  // follows from it.
  CheckStatus(document.Root().Find("SONRS"));
  if (!mNewPassword.empty()) FindResponse(document, "PINCHTRNRS");  // else the old one still counts
  read(document);
}

std::string Component::WriteDate(const std::string& date) const {
  return Moment::FromText(date, mDateFormat).ToText(mOfxDateFormat);
}

// OFXDateFormat plays no part here; it shapes only the dates that are written.
std::string Component::ReadDate(const std::string& date) const {
  return Moment::FromWire(date).ToText(mDateFormat);
}

std::string Component::Period(const std::string& start, const std::string& end, bool include) const {
  return Aggregate("INCTRAN", Value("DTSTART", WriteDate(start)) + Value("DTEND", WriteDate(end)) +
                                  Value("INCLUDE", include ? "Y" : "N"));
}

std::string Component::Body(const Request& request, const std::string& time,
                            const std::function<std::string()>& newId) const {
  // Without an organization the whole FI element is left out, even when an id is set.
  const std::string institution =
      mFIOrganization.empty() ? "" : Aggregate("FI", Value("ORG", mFIOrganization) + Value("FID", mFIId));
  std::string signOn = Aggregate("SONRQ", Value("DTCLIENT", time) + Value("USERID", mUser) +
                                              ValueAsTyped("USERPASS", mPassword) + Value("LANGUAGE", "ENG") +
                                              institution + Value("APPID", mAppId) + Value("APPVER", mAppVersion));
  // The change of password travels inside the sign-on and takes an id of its own, apart from that
  // of the request.
  if (!mNewPassword.empty())
    signOn += Aggregate("PINCHTRNRQ",
                        Value("TRNUID", newId()) +
                            Aggregate("PINCHRQ", Value("USERID", mUser) + ValueAsTyped("NEWUSERPASS", mNewPassword)));
  const std::string id = request.HasId ? Value("TRNUID", newId()) : "";
  return Aggregate("OFX", Aggregate("SIGNONMSGSRQV1", signOn) +
                              Aggregate(request.MessageSet, Aggregate(request.Transaction, id + request.Content)));
}

std::string Component::Send(const std::string& message) {
  // Logged before connecting, so the request is on record even if the connection fails.
  Log(message);
  ConnectionStatusEventParams connecting{"Connecting", 0, mUrl.c_str()};
  FireConnectionStatus(&connecting);
  const std::string answer = Post(mUrl, message, [this](const ServerCertificate& certificate) {
    SSLStatusEventParams status{certificate.Status.c_str()};
    FireSSLStatus(&status);
    // Accept starts with the verdict of the verification, so a subclass that doesn't touch it
    // leaves that verdict in force. The pointers hold only during the event.
    SSLServerAuthenticationEventParams event{certificate.Encoded.data(), certificate.Subject.c_str(),
                                             certificate.Issuer.c_str(), certificate.Status.c_str(),
                                             certificate.IsTrusted,      static_cast<int>(certificate.Encoded.size())};
    FireSSLServerAuthentication(&event);
    return event.Accept != 0;
  });
  ConnectionStatusEventParams disconnected{"Disconnected", 0, mUrl.c_str()};
  FireConnectionStatus(&disconnected);
  Log(answer);
  return answer;
}

void Component::Log(const std::string& text) const {
  if (mLog.empty()) return;
  // The mode counts only when the file is created; fchmod below narrows a file that was there
  // before, and if it can't, nothing is written.
  const int file = open(mLog.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  if (file < 0) return;
  const std::string entry = Moment::Now().ToText("yyyy-MM-dd HH:mm:ss\r\n") + WithoutPasswords(text) + "\r\n";
  if (fchmod(file, 0600) == 0) (void)!write(file, entry.data(), entry.size());
  close(file);
}

}  // namespace Ofx
