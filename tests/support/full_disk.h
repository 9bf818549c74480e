#pragma once

#include <sys/resource.h>

#include <csignal>

#include "engine/files/file_writer.h"

namespace Testing {

/// While it lives, no file of this process can grow beyond `largest` bytes.
class FullDisk {
 public:
  explicit FullDisk(rlim_t largest = 0) {
    Engine::FileWriter::Get().Wait();
    std::signal(SIGXFSZ, SIG_IGN);
    ::getrlimit(RLIMIT_FSIZE, &_before);
    const rlimit full{largest, _before.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() {
    if (Engine::Loop::IsPlaying()) Engine::FileWriter::Get().Wait();
    ::setrlimit(RLIMIT_FSIZE, &_before);
  }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;

 private:
  rlimit _before{};
};

}  // namespace Testing
