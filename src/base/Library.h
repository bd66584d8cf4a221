// Functions of shared libraries that are loaded while the program runs.
//
//   auto initialize = LibraryFunction<int(const char*)>("Tallywicke 2016 Libs/ruriderori.so", "Initialize");
#pragma once

#include "base/Exceptions.h"

// The path counts from the program's folder. Raises FunctionNotFoundException, which names both.
void* FindLibraryFunction(const QString& path, const QString& name);

template <class Signature>
Signature* LibraryFunction(const QString& path, const QString& name) {
  return reinterpret_cast<Signature*>(FindLibraryFunction(path, name));
}
