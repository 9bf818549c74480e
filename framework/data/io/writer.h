#pragma once

#include <cstdint>
#include <string_view>

namespace Veltrane {

/// Writes plain values one behind the other, for an IReader to read back in the same order.
class IWriter {
 public:
  virtual ~IWriter() = default;
  virtual void Write(bool value) = 0;
  /// Bytes alone: no length, as a text has it. Throws std::invalid_argument when the buffer holds fewer.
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
  void Write(const char* text) { Write(std::string_view(text)); }  // it would be taken for a bool
  void Write(char) = delete;                                       // a byte or a letter? Say which
};

namespace Detail {
/// The bytes that a block write is given; throws as it does.
std::string_view Slice(std::string_view buffer, int offset, int count);
}  // namespace Detail

/// Makes byte blocks and short floats of the other values.
class SimpleWriter : public IWriter {
 public:
  using IWriter::Write;
  void Write(std::string_view buffer, int offset, int count) override;
  void WriteShortFloat(float value) override;
};

/// For writers that do the same with every kind of value: leads each Write to `void Put(value)` of the derived class.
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
