#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/bitmap.h"
#include "engine/math/vector.h"
#include "engine/object/asset.h"

namespace Engine {

/// A bitmap, or an SVG that is rasterised for each size it is shown at.
///
///   auto coin = Picture::Named("icons/coin");      // content/pictures/icons/coin.svg, or .png, .jpg
///   auto photo = Picture::DecodePhoto(download.Bytes);  // null if the bytes are not an image
///
/// Positions count from the bottom left, as everywhere in scenes.
class Picture : public Asset {
 public:
  static void Describe(TypeBuilder<Picture>& type);

  Picture() : Picture(1, 1) {}
  Picture(int width, int height, Color color = {0, 0, 0, 0});
  explicit Picture(Bitmap pixels);

  /// From `content/pictures/`. A missing one is logged once and replaced by a visible placeholder.
  static std::shared_ptr<Picture> Named(std::string_view name);
  /// The checkerboard placeholder for missing pictures.
  static const std::shared_ptr<Picture>& Missing();

  /// Decodes an SVG, PNG or JPEG file; null if the bytes are not an image. Callable from any thread.
  static std::shared_ptr<Picture> Decode(std::string_view bytes);
  /// The same for PNG and JPEG alone, of at most 2048 pixels a side: what comes from an address must not reach the SVG
  /// code, which trusts its input, nor fill the memory.
  static std::shared_ptr<Picture> DecodePhoto(std::string_view bytes);
  /// Replaces the content and size with such a file's. If the bytes are not an image, returns false and changes
  /// nothing.
  bool Load(std::string_view bytes);
  /// The bytes of a PNG file.
  std::string EncodePng() const;

  int Width() const { return _pixels.Width; }
  int Height() const { return _pixels.Height; }
  Vec2 Size() const { return {static_cast<float>(Width()), static_cast<float>(Height())}; }

  Color Pixel(int x, int y) const;
  void SetPixel(int x, int y, Color color);

  /// These return copies.
  std::shared_ptr<Picture> Scaled(int width, int height) const;
  std::shared_ptr<Picture> Blurred(float radius) const;

  /// The SVG source; empty for a bitmap.
  const std::string& Drawing() const { return _drawing; }
  /// Changes whenever the content does; for cache keys.
  std::uint64_t ContentId() const;
  /// The pixels at native size.
  const Bitmap& Pixels() const;
  /// Renders a part at the given size, as sharp as possible.
  Bitmap Render(const PixelBox& part, int width, int height) const;
  /// Renders only `window` of the picture scaled to the given size.
  Bitmap RenderWindow(int width, int height, const PixelBox& window) const;

 private:
  void Rasterise() const;

  mutable Bitmap _pixels;  // for a drawing, only size and id are set until Rasterise() fills it
  mutable bool _isChanged = false;
  std::string _drawing;
};

}  // namespace Engine
