#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/render/bitmap.h"
#include "engine/math/vector.h"
#include "engine/object/asset.h"

namespace Engine {

/// A picture: pixels, or a drawing (SVG) that is made anew for every size at which it is shown.
///
///   auto coin = Picture::Named("icons/coin");      // content/pictures/icons/coin.svg, or .png, .jpg
///   auto photo = Picture::Decode(download.Bytes);  // none for what is no picture
///
/// Positions count from the bottom left, as everywhere in scenes.
class Picture : public Asset {
 public:
  static void Describe(TypeBuilder<Picture>& type);

  Picture() : Picture(1, 1) {}
  Picture(int width, int height, Color color = {0, 0, 0, 0});
  explicit Picture(Bitmap pixels);

  /// From `content/pictures/`. A missing one is logged once and replaced by a visible stand-in.
  static std::shared_ptr<Picture> Named(std::string_view name);
  /// A checked pattern in the place of what is missing.
  static const std::shared_ptr<Picture>& Missing();

  /// Reads the bytes of an SVG, PNG or JPEG file. From any thread.
  static std::shared_ptr<Picture> Decode(std::string_view bytes);
  /// Takes over the content and size of such a file; false, and nothing changes, for what is no picture.
  bool Load(std::string_view bytes);
  /// The bytes of a PNG file.
  std::string EncodePng() const;

  int Width() const { return _pixels.Width; }
  int Height() const { return _pixels.Height; }
  Vec2 Size() const { return {static_cast<float>(Width()), static_cast<float>(Height())}; }

  Color Pixel(int x, int y) const;
  void SetPixel(int x, int y, Color color);

  /// Copies.
  std::shared_ptr<Picture> Scaled(int width, int height) const;
  std::shared_ptr<Picture> Blurred(float radius) const;

  /// Its pixels at its own size.
  const Bitmap& Pixels() const;
  /// A part of it as sharp as it can be at another size.
  Bitmap Render(const PixelBox& part, int width, int height) const;
  /// Only those pixels of the whole of it at another size.
  Bitmap RenderWindow(int width, int height, const PixelBox& window) const;

 private:
  mutable Bitmap _pixels;
  mutable bool _isChanged = false;
  std::string _drawing;  // the text of an SVG
};

}  // namespace Engine
