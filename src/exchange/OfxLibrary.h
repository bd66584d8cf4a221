// The library ruriderori, which reads the files of banks and speaks with their servers (its functions are listed in
// ofxbridge/Bridge.h). It lies beside the program and is loaded when the first of its functions is called:
//
//   Ofx::Initialize();
//   const Ofx::Component bank("BankStatement");
//   if (bank.Run([&] { return bank.Call<int64_t>("ReadOFXDataFile", path); }) != 0) return bank.LastError();
//   for (int64_t row = 0; row < bank.Call<int64_t>("TxCount"); ++row) bank.Call<QString>("TxAmount", row);
#pragma once

namespace Ofx {

// Forgets all results and settings of all components.
void Initialize();

class Component {
 public:
  explicit Component(const char* name) : mName(name) {}

  // The result is a text, an int64_t or a bool. A function that can't be found raises FunctionNotFoundException.
  template <class Result, class... Arguments>
  Result Call(const char* function, const Arguments&... arguments) const {
    using Returned = std::conditional_t<std::is_same_v<Result, QString>, const char*, Result>;
    const auto call = reinterpret_cast<Returned (*)(Passed<Arguments>...)>(Find(mName + '_' + function));
    if constexpr (std::is_same_v<Result, QString>) {
      return QString::fromUtf8(call(Pass(arguments)...));
    } else {
      return call(Pass(arguments)...);
    }
  }

  void Configure(const QString& setting) const { Call<QString>("Config", setting); }
  QString LastError() const { return Call<QString>("GetLastError2"); }

  // Some institutions leave out end tags. For each element that the library stumbles over, the operation runs once
  // more, with that element allowed. The result is the last status: 0 for success.
  int64_t Run(const std::function<int64_t()>& operation) const;

 private:
  template <class T>
  using Passed = std::conditional_t<std::is_integral_v<T>, int, const char*>;
  struct Text {
    QByteArray Bytes;
    operator const char*() const { return Bytes.constData(); }
  };
  static Text Pass(const QString& text) { return {text.toUtf8()}; }
  static int Pass(int64_t number) { return static_cast<int>(number); }

  static QFunctionPointer Find(const QByteArray& function);
  friend void Initialize();

  const QByteArray mName;
};

}  // namespace Ofx
