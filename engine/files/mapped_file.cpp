#include "engine/files/mapped_file.h"

#include <sys/mman.h>

#include "engine/files/descriptor.h"

namespace Engine {

MappedFile::MappedFile(const Path& path) {
  const Descriptor file(path, O_RDONLY);
  const std::size_t size = file.Size();
  void* start = ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
  if (start == MAP_FAILED) return;
  _bytes = {static_cast<const char*>(start), size};
  ::posix_fadvise(file, 0, 0, POSIX_FADV_WILLNEED);  // so that no reader has to wait for the disk
}

MappedFile::~MappedFile() {
  if (!_bytes.empty()) ::munmap(const_cast<char*>(_bytes.data()), _bytes.size());
}

}  // namespace Engine
