#pragma once

#include <cstdint>
#include <vector>

namespace Engine {

/// A pixel rectangle, y downwards. Right and Bottom are exclusive.
struct PixelBox {
  int Left = 0, Top = 0, Right = 0, Bottom = 0;

  int Width() const { return Right - Left; }
  int Height() const { return Bottom - Top; }
  bool IsEmpty() const { return Right <= Left || Bottom <= Top; }
  PixelBox Intersect(const PixelBox& other) const;
  bool Contains(const PixelBox& other) const {
    return other.Left >= Left && other.Top >= Top && other.Right <= Right && other.Bottom <= Bottom;
  }
  bool operator==(const PixelBox&) const = default;
};

/// With it, resizing a vector leaves the new elements uninitialised.
template <class T>
struct UnfilledAllocator : std::allocator<T> {
  template <class... Values>
  void construct(T* place, const Values&... values) {
    if constexpr (sizeof...(Values) > 0) *place = T(values...);
  }
};

/// Pixel data for the renderer, top row first: either colours (premultiplied 0xAARRGGBB) or, for glyphs and shapes,
/// coverage only.
struct Bitmap {
  Bitmap() = default;
  Bitmap(int width, int height, bool hasColors);
  /// For a caller that writes every colour. Mapping a large bitmap's memory is slow; this way the threads that fill it
  /// share that work.
  static Bitmap Unfilled(int width, int height);

  int Width = 0, Height = 0;
  std::vector<std::uint32_t, UnfilledAllocator<std::uint32_t>> Colors;  // one of the two is empty
  std::vector<std::uint8_t> Coverage;
  bool IsOpaque = false;
  std::uint64_t Id = 0;  // unique per content

  /// Call after changing the content.
  void Seal();

  /// A part, resampled to the given size.
  Bitmap Scaled(const PixelBox& part, int width, int height) const;
  /// Blurred by `radius` pixels; the size stays the same.
  Bitmap Blurred(float radius) const;
};

}  // namespace Engine
