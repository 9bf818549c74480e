#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

namespace Veltrane {

/// Reads primitive values in the order an IWriter wrote them. The data carries no type information.
class IReader {
 public:
  virtual ~IReader() = default;
  virtual bool ReadBoolean() = 0;
  virtual std::uint8_t ReadByte() = 0;
  /// Returns fewer bytes if the stream ends early.
  virtual std::string ReadBytes(int count) = 0;
  virtual double ReadDouble() = 0;
  virtual std::int16_t ReadInt16() = 0;
  virtual std::int32_t ReadInt32() = 0;
  virtual std::int64_t ReadInt64() = 0;
  virtual float ReadSingle() = 0;
  virtual std::string ReadString() = 0;
  virtual std::uint16_t ReadUInt16() = 0;
  virtual std::uint32_t ReadUInt32() = 0;
  virtual std::uint64_t ReadUInt64() = 0;
  virtual float ReadShortFloat() = 0;
  /// True when nothing is left to read.
  virtual bool Finished() const = 0;
};

/// The data ends inside a value.
class EndOfStreamError : public std::runtime_error {
 public:
  EndOfStreamError() : std::runtime_error("The stream ends inside a value") {}
};

/// Implements byte blocks and short floats on top of the other reads.
class SimpleReader : public IReader {
 public:
  std::string ReadBytes(int count) override;
  float ReadShortFloat() override;
};

}  // namespace Veltrane
