// While it lives, no file of this process grows beyond a size: what a full disk does to a save.
#pragma once

#include <sys/resource.h>
#include <csignal>

class FullDisk {
 public:
  explicit FullDisk(rlim_t size) {
    getrlimit(RLIMIT_FSIZE, &mBefore);
    signal(SIGXFSZ, SIG_IGN);
    const rlimit limit{size, mBefore.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &mBefore); }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;

 private:
  rlimit mBefore{};
};
