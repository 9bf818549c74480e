#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>

#include "framework/extras/io/reader.h"
#include "framework/extras/io/writer.h"

namespace Veltrane {

/// Up to 64 dirty flags for an object's fields. They are written sequentially, then read sequentially after Reset. The
/// count is not serialized: both sides must know it. Misuse throws std::logic_error and changes nothing.
class Bitset {
 public:
  static constexpr int MaxSize = 64;
  static constexpr float DefaultEpsilon = std::numeric_limits<float>::denorm_min();

  explicit Bitset(float epsilon = DefaultEpsilon) : Epsilon(epsilon) {}

  float Epsilon;  // floats within this distance count as equal

  int Count() const { return _size; }
  bool Finished() const { return _position >= _size; }
  void Set(bool value);
  bool Get();

  void SetDiff(float a, float b) { SetDiff(a, b, Epsilon); }
  void SetDiff(float a, float b, float epsilon);
  void SetDiff(std::int32_t a, std::int32_t b) { Set(a != b); }
  void SetDiff(const std::optional<std::string>& a, const std::optional<std::string>& b) { Set(a != b); }

  /// Removes all flags.
  void Clear() { _position = _size = 0; }
  /// Rewinds to the first flag.
  void Reset() { _position = 0; }

  /// The flags are stored in the smallest of 1, 2, 4 or 8 bytes that holds them. A negative size writes all.
  void Read(IReader& reader, int size);
  void Write(IWriter& writer, int size = -1) const;

  /// With a null bitset, every field counts as changed.
  static bool NullOrGet(Bitset* dirty) { return !dirty || dirty->Get(); }

 private:
  std::uint64_t _data = 0;
  int _position = 0;
  int _size = 0;
};

}  // namespace Veltrane
