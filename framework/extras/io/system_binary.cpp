/*
 * Turns characters, texts and short floats into raw bytes on a stream and reads them back in the
 * same order. Writes end in PutBytes and fixed-size reads in GetBytes; both turn a short transfer
 * into an exception. ReadBytes instead returns what it could get, so ReadString checks the size
 * itself.
 */
#include "framework/extras/io/system_binary.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

#include "engine/object/text.h"
#include "framework/extras/io/short_encoding.h"

namespace Veltrane {

static_assert(std::endian::native == std::endian::little, "Numbers are written as they lie in memory");

void SystemBinaryWriter::PutBytes(std::string_view bytes) {
  const auto count = static_cast<std::streamsize>(bytes.size());
  // The buffer is used directly, which leaves the stream's state flags alone, so the returned
  // count is what reveals a failure.
  if (_stream.rdbuf()->sputn(bytes.data(), count) != count) throw std::ios_base::failure("The stream takes no more");
}

void SystemBinaryWriter::Put(char16_t unit) {
  // These units are halves of a surrogate pair and have no UTF-8 form of their own.
  if (unit >= 0xD800 && unit < 0xE000) throw std::invalid_argument("Half a letter cannot be written");
  PutBytes(Engine::ToUtf8(unit));
}

void SystemBinaryWriter::Put(std::string_view text) {
  if (!Engine::IsUtf8(text)) throw std::invalid_argument("The text is no UTF-8");
  auto length = static_cast<std::uint32_t>(text.size());
  // Seven bits go into each byte, lowest first, and the top bit says that more follow: a length of
  // 300 becomes 0xAC 0x02.
  for (; length >= 0x80; length >>= 7) Put(static_cast<std::uint8_t>(length | 0x80));
  Put(static_cast<std::uint8_t>(length));
  PutBytes(text);
}

void SystemBinaryWriter::WriteShortFloat(float value) {
  Put(ShortEncoding::Encode(value));
}

void SystemBinaryWriter::Flush() {
  if (!_stream.flush()) throw std::ios_base::failure("The stream cannot be flushed");
}

void SystemBinaryReader::GetBytes(char* bytes, std::size_t count) {
  const auto wanted = static_cast<std::streamsize>(count);
  if (_stream.rdbuf()->sgetn(bytes, wanted) != wanted) throw EndOfStreamError();
}

std::string SystemBinaryReader::ReadBytes(int count) {
  if (count < 0) throw std::invalid_argument("A count of bytes cannot be negative");
  std::string bytes;
  // Read in chunks: the count is untrusted, so allocate only for data that exists.
  for (std::size_t left = static_cast<std::size_t>(count); left > 0;) {
    const std::size_t piece = std::min<std::size_t>(left, 64 * 1024), before = bytes.size();
    bytes.resize(before + piece);
    const auto got =
        static_cast<std::size_t>(_stream.rdbuf()->sgetn(&bytes[before], static_cast<std::streamsize>(piece)));
    // Cuts off the part of the piece that was not filled, so that a short read does not end in
    // zero bytes.
    bytes.resize(before + got);
    if (got < piece) break;
    left -= piece;
  }
  return bytes;
}

std::string SystemBinaryReader::ReadString() {
  std::uint32_t length = 0;
  for (int shift = 0;; shift += 7) {
    const std::uint8_t group = ReadByte();
    length |= static_cast<std::uint32_t>(group & 0x7F) << shift;
    if (!(group & 0x80)) break;
    // Five groups cover 32 bits, so the one at shift 28 must be the last.
    if (shift == 28) throw std::runtime_error("The length of a text is broken");
  }
  if (length > INT32_MAX) throw std::runtime_error("The length of a text is negative");
  std::string text = ReadBytes(static_cast<int>(length));
  if (text.size() < length) throw EndOfStreamError();
  return Engine::RepairUtf8(std::move(text));
}

float SystemBinaryReader::ReadShortFloat() {
  return ShortEncoding::Decode(ReadInt16());
}

bool SystemBinaryReader::Finished() const {
  // Peeks at the next byte without consuming it.
  return _stream.rdbuf()->sgetc() == std::istream::traits_type::eof();
}

}  // namespace Veltrane
