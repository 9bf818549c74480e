#pragma once

#include <utility>

#include "framework/data/attr/attr.h"
#include "framework/extras/io/reader.h"
#include "framework/extras/io/writer.h"

namespace Veltrane {

/// Writes values to an AttrList, so that binary-only types can also be sent as JSON. Byte blocks and short floats
/// become numbers.
class AttrWriter : public UniformWriter<AttrWriter, SimpleWriter> {
 public:
  explicit AttrWriter(AttrList attr) : _attr(std::move(attr)) {}

  using UniformWriter::Write;
  /// Null is written as "".
  void Write(const char* text) override { Write(std::string_view(text ? text : "")); }

 private:
  friend UniformWriter;
  template <class T>
  void Put(const T& value) {
    if constexpr (std::is_same_v<T, char16_t>) {
      _attr.Add(static_cast<std::int32_t>(value));
    } else if constexpr (std::is_same_v<T, std::uint64_t>) {
      _attr.Add(static_cast<std::int64_t>(value));  // the same bits
    } else {
      _attr.Add(value);
    }
  }

  AttrList _attr;
};

/// Reads such a list element by element, converting each to the requested type. Throws std::out_of_range past the end.
class AttrReader : public SimpleReader {
 public:
  explicit AttrReader(AttrList attr) : _attr(std::move(attr)) {}

  AttrValue GetValue() {
    const AttrValue value = _attr.GetValue(_position);
    ++_position;
    return value;
  }

  bool ReadBoolean() override { return GetValue().ToBool(); }
  std::int32_t ReadInt32() override { return GetValue().ToInt(); }
  std::int64_t ReadInt64() override { return GetValue().ToLong(); }
  float ReadSingle() override { return GetValue().ToFloat(); }
  double ReadDouble() override { return GetValue().ToDouble(); }
  std::string ReadString() override { return GetValue().ToString(); }
  std::uint32_t ReadUInt32() override { return static_cast<std::uint32_t>(ReadInt32()); }
  std::uint16_t ReadUInt16() override { return static_cast<std::uint16_t>(ReadInt32()); }
  std::int16_t ReadInt16() override { return static_cast<std::int16_t>(ReadUInt32()); }
  std::uint8_t ReadByte() override { return static_cast<std::uint8_t>(ReadUInt32()); }
  std::uint64_t ReadUInt64() override { return static_cast<std::uint64_t>(ReadInt64()); }
  bool Finished() const override { return _position >= _attr.Count(); }

 private:
  AttrList _attr;
  int _position = 0;
};

}  // namespace Veltrane
