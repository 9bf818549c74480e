#include "framework/extras/pooling/block_buffer.h"

#include <algorithm>

namespace Veltrane {

namespace {

/// Most values of a diff are one byte, which is not worth a call.
void CopyBytes(const char* from, std::streamsize count, char* to) {
  if (count == 1) {
    *to = *from;
  } else {
    std::copy_n(from, count, to);
  }
}

}  // namespace

std::streamsize BlockBuffer::xsputn(const char* bytes, std::streamsize count) {
  if (count > epptr() - pptr()) {
    const std::streamsize written = pptr() - pbase();
    _bytes.resize(static_cast<std::size_t>(2 * (written + count)));
    Rewind();
    pbump(static_cast<int>(written));
  }
  CopyBytes(bytes, count, pptr());
  pbump(static_cast<int>(count));
  return count;
}

std::streamsize BlockBuffer::xsgetn(char* bytes, std::streamsize count) {
  count = std::min(count, egptr() - gptr());
  CopyBytes(gptr(), count, bytes);
  gbump(static_cast<int>(count));
  return count;
}

}  // namespace Veltrane
