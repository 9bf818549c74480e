#pragma once

#include <istream>
#include <ostream>
#include <sstream>

#include "framework/extras/io/reader.h"
#include "framework/extras/io/writer.h"

namespace Veltrane {

/// Writes values to a stream, which must outlive it: numbers little-endian in their own width, strings as a 7-bit
/// varint length followed by UTF-8 bytes.
///
///   std::stringstream stream;
///   SystemBinaryWriter(stream).Write(3);
///   SystemBinaryReader(stream).ReadInt32();  // 3
///
/// A failed write throws std::ios_base::failure.
class SystemBinaryWriter final : public UniformWriter<SystemBinaryWriter> {
 public:
  explicit SystemBinaryWriter(std::ostream& stream) : _stream(stream) {}

  using UniformWriter::Write;
  void Write(std::string_view buffer, int offset, int count) override {
    PutBytes(Detail::Slice(buffer, offset, count));
  }
  void WriteShortFloat(float value) override;
  void Flush();

 private:
  friend UniformWriter;
  template <class T>
  void Put(T value) {
    PutBytes({reinterpret_cast<const char*>(&value), sizeof value});
  }
  void Put(char16_t unit);
  void Put(std::string_view text);
  void PutBytes(std::string_view bytes);

  std::ostream& _stream;
};

/// Reads what a SystemBinaryWriter wrote, from the stream's current position. Throws an EndOfStreamError for truncated
/// data, and std::runtime_error for an invalid text length.
class SystemBinaryReader : public IReader {
 public:
  explicit SystemBinaryReader(std::istream& stream) : _stream(stream) {}

  bool ReadBoolean() override { return ReadByte() != 0; }
  std::uint8_t ReadByte() override { return Get<std::uint8_t>(); }
  std::string ReadBytes(int count) override;
  double ReadDouble() override { return Get<double>(); }
  std::int16_t ReadInt16() override { return Get<std::int16_t>(); }
  std::int32_t ReadInt32() override { return Get<std::int32_t>(); }
  std::int64_t ReadInt64() override { return Get<std::int64_t>(); }
  float ReadSingle() override { return Get<float>(); }
  std::string ReadString() override;
  std::uint16_t ReadUInt16() override { return Get<std::uint16_t>(); }
  std::uint32_t ReadUInt32() override { return Get<std::uint32_t>(); }
  std::uint64_t ReadUInt64() override { return Get<std::uint64_t>(); }
  float ReadShortFloat() override;
  bool Finished() const override;

 private:
  template <class T>
  T Get() {
    T value;
    GetBytes(reinterpret_cast<char*>(&value), sizeof value);
    return value;
  }
  void GetBytes(char* bytes, std::size_t count);

  std::istream& _stream;
};

/// A SystemBinaryReader that owns its bytes. The stream is a base so that it is constructed first.
class BytesReader final : private std::istringstream, public SystemBinaryReader {
 public:
  explicit BytesReader(std::string bytes)
      : std::istringstream(std::move(bytes)), SystemBinaryReader(static_cast<std::istream&>(*this)) {}
};

}  // namespace Veltrane
