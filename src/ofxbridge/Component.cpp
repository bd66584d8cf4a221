#include "ofxbridge/Component.h"

#include <map>

#include "ofxbridge/Text.h"

namespace Ofx {

const char* Component::Config(const char* setting) {
  const std::string text = setting;
  const size_t mark = text.find('=');
  if (mark == std::string::npos) return "";
  const std::string name = text.substr(0, mark), value = text.substr(mark + 1);
  const std::map<std::string, std::string*> settings = {{"DateFormat", &mDateFormat},
                                                        {"OFXDateFormat", &mOfxDateFormat},
                                                        {"OFXLog", &mLog},
                                                        {"NewPassword", &mNewPassword}};
  if (const auto found = settings.find(name); found != settings.end()) *found->second = value;
  if (name == "ExtraTags") mExtraTags.insert(ToUpper(value));
  return "";
}

int64_t Component::Run(const std::function<void()>& operation) {
  mError.clear();
  int64_t code = 0;
  try {
    operation();
  } catch (const Failure& failure) {
    code = failure.Code;
    mError = failure.what();
  } catch (const std::exception& error) {
    code = kUnreadable;
    mError = error.what();
  }
  if (code != 0) {
    ErrorEventParams event{static_cast<int>(code), mError.c_str()};
    FireError(&event);
  }
  return code;
}

}  // namespace Ofx
