#include "base/Library.h"

#include <QDir>

#include <dlfcn.h>

void* FindLibraryFunction(const QString& path, const QString& name) {
  const QString file = QDir(QCoreApplication::applicationDirPath()).absoluteFilePath(path);
  // Loaded once, whatever the number of calls. Its symbols stay its own: it brings libraries that the program has too.
  void* library = dlopen(QFile::encodeName(file).constData(), RTLD_NOW | RTLD_LOCAL);
  void* function = library ? dlsym(library, name.toUtf8().constData()) : nullptr;
  if (!function) throw FunctionNotFoundException(QStringLiteral("%1 is not in %2").arg(name, path));
  return function;
}
