#include <cmath>
#include <stdexcept>

#include "framework/extras/io/reader.h"
#include "framework/extras/io/short_encoding.h"
#include "framework/extras/io/writer.h"

namespace Veltrane {

// The upper ten bits hold the integer part, the lower six the unsigned fraction. The number is first moved one away
// from zero, since an integer part of 0 would lose the sign.

std::int16_t ShortEncoding::Encode(float value) {
  if (!(std::abs(value) < 2e9f)) return Encode(0);  // NaN, or overflows int32
  const float moved = value < 0 ? value - 1 : value + 1;
  const auto whole = static_cast<std::int32_t>(moved);
  const auto fraction = static_cast<std::int32_t>((moved - static_cast<float>(whole)) * 64);
  return static_cast<std::int16_t>(static_cast<std::uint32_t>(std::abs(fraction)) | static_cast<std::uint32_t>(whole)
                                                                                        << 6);
}

float ShortEncoding::Decode(std::int16_t encoded) {
  const int whole = encoded >> 6;
  const int sign = (whole > 0) - (whole < 0);
  const float moved = static_cast<float>(whole) + static_cast<float>((encoded & 0x3F) * sign) / 64;
  return moved < 0 ? moved + 1 : moved - 1;
}

std::string SimpleReader::ReadBytes(int count) {
  if (count < 0) throw std::invalid_argument("A count of bytes cannot be negative");
  std::string bytes;
  for (; count > 0; --count) bytes += static_cast<char>(ReadByte());
  return bytes;
}

float SimpleReader::ReadShortFloat() {
  return ShortEncoding::Decode(ReadInt16());
}

std::string_view Detail::Slice(std::string_view buffer, int offset, int count) {
  if (offset < 0 || count < 0 || static_cast<std::int64_t>(buffer.size()) - offset < count) {
    throw std::invalid_argument("buffer too short");
  }
  return buffer.substr(static_cast<std::size_t>(offset), static_cast<std::size_t>(count));
}

void SimpleWriter::Write(std::string_view buffer, int offset, int count) {
  for (char byte : Detail::Slice(buffer, offset, count)) Write(static_cast<std::uint8_t>(byte));
}

void SimpleWriter::WriteShortFloat(float value) {
  Write(ShortEncoding::Encode(value));
}

}  // namespace Veltrane
