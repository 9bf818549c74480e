#pragma once

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <utility>

#include "engine/files/file.h"

namespace Engine {

/// Owns an open file. If it could not be opened, errno says why.
class Descriptor {
 public:
  Descriptor(const Path& path, int flags, mode_t mode = 0) : _handle(::open(path.c_str(), flags | O_CLOEXEC, mode)) {}
  Descriptor(Descriptor&& other) noexcept : _handle(std::exchange(other._handle, -1)) {}
  ~Descriptor() {
    if (IsOpen()) ::close(_handle);
  }

  bool IsOpen() const { return _handle >= 0; }
  operator int() const { return _handle; }
  /// 0 for anything but a regular file.
  std::size_t Size() const {
    struct stat facts;
    return ::fstat(_handle, &facts) == 0 && S_ISREG(facts.st_mode) ? static_cast<std::size_t>(facts.st_size) : 0;
  }

 private:
  int _handle;
};

}  // namespace Engine
