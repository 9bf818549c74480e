/*
 * Keeps a stack of contents per thread, linked through `_outer` and searched from the newest.
 */
#include "engine/files/memory_file.h"

#include <utility>

namespace Engine {

namespace {
thread_local const MemoryFile* innermostMemoryFile = nullptr;
}

MemoryFile::MemoryFile(Path path, std::string content)
    : Where(std::move(path)), _content(std::move(content)), _outer(std::exchange(innermostMemoryFile, this)) {}

MemoryFile::~MemoryFile() {
  // Right only if objects die in reverse order, on the thread that made them.
  innermostMemoryFile = _outer;
}

const std::string* MemoryFile::Find(const Path& path) {
  for (const MemoryFile* file = innermostMemoryFile; file; file = file->_outer) {
    if (file->Where == path) return &file->_content;
  }
  return nullptr;
}

}  // namespace Engine
