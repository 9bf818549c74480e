#include "engine/files/mapped_file.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Engine {

MappedFile::MappedFile(const Path& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return;
  if (struct stat facts; ::fstat(file, &facts) == 0) {
    const auto size = static_cast<std::size_t>(facts.st_size);
    void* start = ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    if (start != MAP_FAILED) _bytes = {static_cast<const char*>(start), size};
    ::posix_fadvise(file, 0, 0, POSIX_FADV_WILLNEED);  // so that no reader has to wait for the disk
  }
  ::close(file);
}

MappedFile::~MappedFile() {
  if (!_bytes.empty()) ::munmap(const_cast<char*>(_bytes.data()), _bytes.size());
}

}  // namespace Engine
