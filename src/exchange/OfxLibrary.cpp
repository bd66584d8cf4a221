#include "exchange/OfxLibrary.h"

#include <QCoreApplication>
#include <QLibrary>

#include "base/Exceptions.h"

namespace Ofx {

QFunctionPointer Component::Find(const QByteArray& function) {
  static QLibrary library(QCoreApplication::applicationDirPath() + "/Tallywicke 2016 Libs/ruriderori.so");
  if (const QFunctionPointer found = library.resolve(function.constData())) return found;
  throw FunctionNotFoundException(QString("%1 in %2").arg(QString::fromUtf8(function), library.fileName()));
}

void Initialize() {
  reinterpret_cast<int64_t (*)()>(Component::Find("Initialize"))();
}

int64_t Component::Run(const std::function<int64_t()>& operation) const {
  static const QString marker = "unbalanced element tag: ";
  QStringList allowed;
  while (true) {
    const int64_t status = operation();
    if (status == 0) return 0;
    const QString error = LastError();
    const qsizetype place = error.indexOf(marker, 0, Qt::CaseInsensitive);
    if (place == -1) return status;
    const QString tag = error.mid(place + marker.size());
    if (allowed.contains(tag)) return status;
    allowed.append(tag);
    Configure("ExtraTags=" + tag);
  }
}

}  // namespace Ofx
