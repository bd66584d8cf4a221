// What the framework raises. Everything derives from RuntimeException, so that the application's handler finds a
// message, a number and a call stack whatever went wrong.
#pragma once

// "Data::DatabaseException" for the class of that name.
QString ClassNameOf(const std::type_info& type);

class RuntimeException : public std::exception {
 public:
  explicit RuntimeException(const QString& message = {}, int64_t errorNumber = 0);

  QString Message;
  int64_t ErrorNumber = 0;
  QStringList Stack;  // taken where the exception was made; may be empty

  QString ClassName() const { return ClassNameOf(typeid(*this)); }
  const char* what() const noexcept override;

 private:
  mutable QByteArray mText;
};

class NilObjectException : public RuntimeException {
 public:
  using RuntimeException::RuntimeException;
};

class OutOfBoundsException : public RuntimeException {
 public:
  using RuntimeException::RuntimeException;
};

class TypeMismatchException : public RuntimeException {
 public:
  using RuntimeException::RuntimeException;
};

class FunctionNotFoundException : public RuntimeException {
 public:
  using RuntimeException::RuntimeException;
};

// ErrorNumber is the error code of the file.
class FileException : public RuntimeException {
 public:
  using RuntimeException::RuntimeException;
};

// Where an exception ends that a handler called from the event loop raised. Called inside a catch block; the
// application says what is done.
inline std::function<void()> HandleUncaught = [] { throw; };
