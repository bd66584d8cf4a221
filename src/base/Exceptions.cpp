/*
 * Makes type names readable and records the call stack while an exception is constructed, before
 * unwinding loses it.
 */
#include "base/Exceptions.h"

#include <cxxabi.h>
#include <execinfo.h>

QString ClassNameOf(const std::type_info& type) {
  int status = 0;
  std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                   std::free);
  return QString::fromUtf8(name ? name.get() : type.name());
}

RuntimeException::RuntimeException(const QString& message, int64_t errorNumber)
    : Message(message), ErrorNumber(errorNumber) {
  void* frames[32];
  int count = backtrace(frames, 32);
  std::unique_ptr<char*, decltype(&std::free)> symbols(backtrace_symbols(frames, count), std::free);
  // Frame 0 is this constructor, so the list begins with its caller.
  for (int i = 1; symbols && i < count; ++i) Stack.append(QString::fromUtf8(symbols.get()[i]));
}

const char* RuntimeException::what() const noexcept {
  // Kept in a member, because the returned pointer must outlive this call.
  mText = Message.toUtf8();
  return mText.constData();
}
