#pragma once

#include <streambuf>
#include <string>
#include <string_view>

namespace Veltrane {

/// The bytes of one element, written or read through a stream. Unlike a std::stringbuf it starts over for next to
/// nothing, which counts when a block has two or three bytes.
class BlockBuffer final : public std::streambuf {
 public:
  /// Writing starts over; the memory is kept.
  void Rewind() { setp(_bytes.data(), _bytes.data() + _bytes.size()); }
  std::string_view Written() const { return {pbase(), pptr()}; }

  /// Reading sees these bytes and no others. They must outlive it.
  void Show(std::string& bytes) { setg(bytes.data(), bytes.data(), bytes.data() + bytes.size()); }

  void Free() {
    _bytes = std::string();
    Rewind();
  }

 private:
  std::streamsize xsputn(const char* bytes, std::streamsize count) override;
  std::streamsize xsgetn(char* bytes, std::streamsize count) override;

  std::string _bytes;
};

}  // namespace Veltrane
