#pragma once

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <vector>

#include "engine/math/vector.h"

namespace Veltrane {

/// A fixed-size ring of the latest samples, with their sums and averages.
///
///   Vector2CircularBuffer speeds(5);
///   speeds.Add(speed);
///   fling = speeds.GetAverage(3);  // of the newest three
///
/// T is a number, or any type with addition, division and Length.
template <class T>
class CircularBuffer {
 public:
  explicit CircularBuffer(int size) : _buffer(static_cast<std::size_t>(std::max(size, 0))) {
    if (_buffer.empty()) throw std::invalid_argument("A ring buffer needs room for one sample at least");
  }

  int Count() const { return static_cast<int>(std::min(_count, _buffer.size())); }
  /// Restarts the count. GetItemAt still reads the old samples until they are overwritten.
  void Reset() { _count = 0; }
  void Add(T item) { _buffer[_count++ % _buffer.size()] = item; }

  /// By index since the last reset, modulo the capacity.
  const T& GetItemAt(int index) const {
    if (index < 0) throw std::out_of_range("A ring buffer has no negative places");
    return _buffer[static_cast<std::size_t>(index) % _buffer.size()];
  }

  // Over the newest samples, all of them unless a number is given; 0 when there are none

  float GetMagnitude(int nSamples = INT_MAX) const {
    float sum = 0;
    ForNewest(nSamples, [&](const T& sample) { sum += Magnitude(sample); });
    return sum;
  }
  float GetAverageMagnitude(int nSamples = INT_MAX) const {
    const int count = std::min(Count(), nSamples);
    return count <= 0 ? 0 : GetMagnitude(count) / static_cast<float>(count);
  }
  T GetAverage(int nSamples = INT_MAX) const {
    const int count = std::min(Count(), nSamples);
    if (count <= 0) return T{};
    T sum{};
    ForNewest(count, [&](const T& sample) { sum = Sum(sum, sample); });
    if constexpr (std::is_integral_v<T>) {
      return sum / count;
    } else {
      return sum / static_cast<float>(count);
    }
  }

 private:
  static float Magnitude(const T& sample) {
    if constexpr (std::is_arithmetic_v<T>) {
      return std::abs(static_cast<float>(sample));
    } else {
      return sample.Length();
    }
  }
  static T Sum(const T& one, const T& other) {
    if constexpr (std::is_integral_v<T>) {  // wraps
      return static_cast<T>(static_cast<std::make_unsigned_t<T>>(one) + static_cast<std::make_unsigned_t<T>>(other));
    } else {
      return one + other;
    }
  }
  template <class Visit>
  void ForNewest(int count, const Visit& visit) const {
    for (int i = 1; i <= std::min(Count(), count); ++i)
      visit(_buffer[(_count - static_cast<std::size_t>(i)) % _buffer.size()]);
  }

  std::vector<T> _buffer;
  std::size_t _count = 0;  // since the last reset
};

using FloatCircularBuffer = CircularBuffer<float>;
using IntCircularBuffer = CircularBuffer<std::int32_t>;
using Vector2CircularBuffer = CircularBuffer<Engine::Vec2>;
using Vector3CircularBuffer = CircularBuffer<Engine::Vec3>;

}  // namespace Veltrane
