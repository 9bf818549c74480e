#pragma once

#include "engine/files/file.h"

namespace Engine {

/// A read-only memory-mapped file. The file must not change while it is mapped.
class MappedFile {
 public:
  explicit MappedFile(const Path& path);
  MappedFile(const MappedFile&) = delete;
  ~MappedFile();

  /// Empty when the file cannot be read.
  std::string_view Bytes() const { return _bytes; }

 private:
  std::string_view _bytes;
};

}  // namespace Engine
