#pragma once

#include <array>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Veltrane {

/// A body that cannot be unpacked; the reason is nested in it.
class HttpDecodingException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Packs and unpacks bodies by the name in "Content-Encoding". An empty name leaves them as they are; an unknown one
/// throws std::invalid_argument.
class HttpEncoding {
 public:
  static constexpr const char* Deflate = "deflate";  // raw; with a zlib header it is read too
  static constexpr const char* Gzip = "gzip";
  static constexpr const char* LZ4 = "lz4";  // plain and stored length, 32 bits little-endian each; then one block
  static constexpr std::array<std::string_view, 3> CompressedEncodings = {Deflate, Gzip, LZ4};
  static constexpr const char* DefaultBodyCompression = Gzip;
  /// A body that would unpack to more is refused before the memory is taken.
  static constexpr std::size_t MaxDecodedSize = 64 << 20;

  static bool IsCompressed(std::string_view enc);
  static std::string Encode(std::string_view data, std::string_view enc);
  static std::string Decode(std::string_view data, std::string_view enc);
};

}  // namespace Veltrane
