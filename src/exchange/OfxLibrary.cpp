/*
 * Finds the library's functions by name at the moment of each call, and repeats an operation as
 * long as every failure names a further element that can be allowed.
 */
#include "exchange/OfxLibrary.h"

#include <QLibrary>

#include "base/Exceptions.h"
#include "base/FolderItem.h"

QFunctionPointer OfxComponent::Find(const QByteArray& name) {
  static const QString place = QStringLiteral("Tallywicke 2016 Libs/ruriderori.so");
  static QLibrary library(FolderItem::ProgramFolder().AbsolutePath() + '/' + place);
  // The library is static, so it is loaded once and then serves all components.
  if (const QFunctionPointer function = library.resolve(name.constData())) return function;
  if (!library.isLoaded()) library.unload();  // else Qt wouldn't look for the file again
  throw FunctionNotFoundException("The function " + QString::fromLatin1(name) + " was not found in \"" + place + '"');
}

void OfxComponent::Initialize() {
  reinterpret_cast<int64_t (*)()>(Find("Initialize"))();
}

int64_t OfxComponent::Run(const std::function<int64_t()>& operation) const {
  static const QString marker = QStringLiteral("Unbalanced element tag: ");
  constexpr qsizetype Most = 100;  // the answer or file that needs more is no one's mistake
  QStringList allowed;
  for (;;) {
    const int64_t status = operation();
    if (status == 0) return 0;
    const QString error = Text("GetLastError2");
    const qsizetype place = error.indexOf(marker, 0, Qt::CaseInsensitive);
    const QString element = error.mid(place + marker.size());
    // Gives up on other errors, and on an element that is refused although it was allowed, which
    // would otherwise repeat without end.
    if (place == -1 || allowed.contains(element) || allowed.size() == Most) return status;
    allowed += element;
    // The setting has to be made before the next round, which runs the same operation again.
    Text("Config", "ExtraTags=" + element);
  }
}
