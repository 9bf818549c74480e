#pragma once

#include <cstdint>
#include <vector>

namespace Engine {

/// Whole pixels, rows counted from the top. Right and Bottom are the first ones outside.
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

/// The memory that the renderer reads: rows from the top, either colours (0xAARRGGBB, premultiplied by their opacity)
/// or coverage only, as letters and shapes have it.
struct Bitmap {
  Bitmap() = default;
  Bitmap(int width, int height, bool hasColors);

  int Width = 0, Height = 0;
  std::vector<std::uint32_t> Colors;  // one of the two is empty
  std::vector<std::uint8_t> Coverage;
  bool IsOpaque = false;
  std::uint64_t Id = 0;  // never the same for two contents

  /// To be called when the content was changed.
  void Seal();

  /// A part of it at another size.
  Bitmap Scaled(const PixelBox& part, int width, int height) const;
  /// Softened, as far as `radius` pixels reach; it keeps its size.
  Bitmap Blurred(float radius) const;
};

}  // namespace Engine
