// The program's side of the OFX library "Tallywicke 2016 Libs/ruriderori.so". Its functions are found by name when they
// are called, so that a program without the library does everything else. ofxbridge/Bridge.h says what each one does.
//
//   const OfxComponent bank("BankStatement");
//   if (bank.Integer("ReadOFXDataFile", path) != 0) return bank.Text("GetLastError2");
//   for (int row = 0; row < bank.Integer("TxCount"); ++row) total += Val(bank.Text("TxAmount", row));
#pragma once

class OfxComponent {
 public:
  // Forgets the results and settings of all components.
  static void Initialize();

  // BankStatement, CCStatement, InvStatement and their like: the first half of the names of a component's functions.
  explicit OfxComponent(const char* name) : mName(name) {}

  // Call a function with texts (QString) and row numbers (int). One that isn't there raises FunctionNotFoundException.
  template <class... Arguments>
  QString Text(const char* function, const Arguments&... arguments) const {
    return QString::fromUtf8(Call<const char*>(function, arguments...));
  }
  template <class... Arguments>
  int64_t Integer(const char* function, const Arguments&... arguments) const {
    return Call<int64_t>(function, arguments...);
  }
  template <class... Arguments>
  bool Flag(const char* function, const Arguments&... arguments) const {
    return Call<bool>(function, arguments...);
  }

  // Some institutions leave out end tags. For each element that the library refuses for it, the operation runs once
  // more, with that element allowed. Gives the last status: 0 for success.
  int64_t Run(const std::function<int64_t()>& operation) const;

 private:
  static QFunctionPointer Find(const QByteArray& name);

  template <class Result, class... Arguments>
  Result Call(const char* function, const Arguments&... arguments) const {
    const auto call = reinterpret_cast<Result (*)(decltype(Passed(arguments).Value())...)>(Find(NameOf(function)));
    return call(Passed(arguments).Value()...);
  }
  QByteArray NameOf(const char* function) const { return QByteArray(mName) + '_' + function; }

  // Texts have to live until the call returns.
  struct PassedNumber {
    int Number;
    int Value() const { return Number; }
  };
  struct PassedText {
    QByteArray Bytes;
    const char* Value() const { return Bytes.constData(); }
  };
  static PassedNumber Passed(int number) { return {number}; }
  static PassedText Passed(const QString& text) { return {text.toUtf8()}; }

  const char* mName;
};
