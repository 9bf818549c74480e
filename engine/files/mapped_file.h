#pragma once

#include "engine/files/file.h"

namespace Engine {

/// The content of a file that nobody changes, paged in as it is read.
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
