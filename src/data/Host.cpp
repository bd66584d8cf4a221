/*
 * Remembers the Host while it lives; Program() needs one to exist.
 */
#include "data/Host.h"

namespace Data {

namespace {
Host* program = nullptr;
}

Host::Host() {
  program = this;
}

Host::~Host() {
  program = nullptr;
}

Host& Program() {
  return *program;
}

}  // namespace Data
