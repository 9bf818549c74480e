#pragma once

#include "engine/files/file.h"

namespace Engine {

/// While it lives, ReadFile on this thread finds this content at this path: for readers that want a file, without a
/// disk that may be full.
class MemoryFile {
 public:
  MemoryFile(Path path, std::string content);
  MemoryFile(const MemoryFile&) = delete;
  ~MemoryFile();

  /// Null when no living one has that path.
  static const std::string* Find(const Path& path);

  const Path Where;

 private:
  const std::string _content;
  const MemoryFile* const _outer;
};

}  // namespace Engine
