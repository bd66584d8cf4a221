/*
 * Keeps the list of living FileUsers; All hands out a copy.
 */
#include "app/FileUser.h"

namespace {
std::vector<FileUser*> users;
}

FileUser::FileUser() {
  users.push_back(this);
}

FileUser::~FileUser() {
  std::erase(users, this);
}

std::vector<FileUser*> FileUser::All() {
  return users;
}
