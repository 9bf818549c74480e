#pragma once

#include <cstdint>
#include <stdexcept>
#include <string_view>

namespace Veltrane {

/// Writes primitive values for an IReader to read back in the same order.
class IWriter {
 public:
  virtual ~IWriter() = default;
  virtual void Write(bool value) = 0;
  /// Raw bytes, without a length prefix. Throws std::invalid_argument if the buffer is too short.
  virtual void Write(std::string_view buffer, int offset, int count) = 0;
  virtual void Write(std::uint16_t value) = 0;
  virtual void Write(std::int16_t value) = 0;
  virtual void Write(std::int8_t value) = 0;
  virtual void Write(std::uint8_t value) = 0;
  virtual void Write(char16_t value) = 0;
  virtual void Write(std::int32_t value) = 0;
  virtual void Write(std::string_view text) = 0;
  virtual void Write(double value) = 0;
  virtual void Write(float value) = 0;
  virtual void Write(std::uint64_t value) = 0;
  virtual void Write(std::int64_t value) = 0;
  virtual void Write(std::uint32_t value) = 0;
  /// Two bytes for numbers between -512 and 511, in steps of 1/64.
  virtual void WriteShortFloat(float value) = 0;

  virtual void Write(std::string_view buffer, int count) { Write(buffer, 0, count); }
  /// Throws std::invalid_argument for null.
  virtual void Write(const char* text) {  // would otherwise convert to bool
    if (!text) throw std::invalid_argument("There is no text to write");
    Write(std::string_view(text));
  }
  void Write(char) = delete;  // ambiguous: byte or character
};

namespace Detail {
/// A range of a buffer. Throws std::invalid_argument if it is out of bounds.
std::string_view Slice(std::string_view buffer, int offset, int count);
}  // namespace Detail

/// Implements byte blocks and short floats on top of the other writes.
class SimpleWriter : public IWriter {
 public:
  using IWriter::Write;
  void Write(std::string_view buffer, int offset, int count) override;
  void WriteShortFloat(float value) override;
};

/// Forwards each Write overload to the derived class's `void Put(value)`.
template <class Derived, class Base = IWriter>
class UniformWriter : public Base {
 public:
  using Base::Write;
  void Write(bool value) override { Self().Put(value); }
  void Write(std::uint16_t value) override { Self().Put(value); }
  void Write(std::int16_t value) override { Self().Put(value); }
  void Write(std::int8_t value) override { Self().Put(value); }
  void Write(std::uint8_t value) override { Self().Put(value); }
  void Write(char16_t value) override { Self().Put(value); }
  void Write(std::int32_t value) override { Self().Put(value); }
  void Write(std::string_view text) override { Self().Put(text); }
  void Write(double value) override { Self().Put(value); }
  void Write(float value) override { Self().Put(value); }
  void Write(std::uint64_t value) override { Self().Put(value); }
  void Write(std::int64_t value) override { Self().Put(value); }
  void Write(std::uint32_t value) override { Self().Put(value); }

 private:
  Derived& Self() { return static_cast<Derived&>(*this); }
};

}  // namespace Veltrane
