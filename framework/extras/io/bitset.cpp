/*
 * Packs flags into one 64-bit word, the first flag in the lowest bit. Set and Get share one
 * position, so Reset must come between writing and reading.
 */
#include "framework/extras/io/bitset.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Veltrane {

void Bitset::Set(bool value) {
  if (std::max(_size, _position) >= MaxSize) throw std::logic_error("Max size reached.");
  const std::uint64_t flag = std::uint64_t(1) << _position;
  // A false flag is cleared explicitly, because Clear leaves old bits in _data.
  _data = value ? _data | flag : _data & ~flag;
  _size = std::max(_size, ++_position);
}

bool Bitset::Get() {
  if (Finished()) throw std::logic_error("Cannot read over the size.");
  return _data >> _position++ & 1;
}

void Bitset::SetDiff(float a, float b, float epsilon) {
  Set(std::abs(a - b) > epsilon);
}

// Leaves the position alone, so a bitset already in use needs Reset before Get. A size of 9 takes
// two bytes.
void Bitset::Read(IReader& reader, int size) {
  if (size > MaxSize) throw std::logic_error("Cannot read more than the max size.");
  if (size <= 0) {
    _data = 0;
  } else if (size <= 8) {
    _data = reader.ReadByte();
  } else if (size <= 16) {
    _data = reader.ReadUInt16();
  } else {
    _data = size <= 32 ? reader.ReadUInt32() : reader.ReadUInt64();
  }
  _size = std::max(size, 0);
}

// The width limits must match those in Read; with no flags neither side touches the stream.
void Bitset::Write(IWriter& writer, int size) const {
  if (size > _size) throw std::logic_error("Cannot read more than the size.");
  const int count = size < 0 ? _size : size;
  if (count > 32) {
    writer.Write(_data);
  } else if (count > 16) {
    writer.Write(static_cast<std::uint32_t>(_data));
  } else if (count > 8) {
    writer.Write(static_cast<std::uint16_t>(_data));
  } else if (count > 0) {
    writer.Write(static_cast<std::uint8_t>(_data));
  }
}

}  // namespace Veltrane
