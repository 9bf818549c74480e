#pragma once

#include "engine/draw/picture.h"
#include "engine/draw/render/kept.h"

namespace Engine {

/// A cache of picture parts, rendered at their display sizes.
class Renditions {
 public:
  const Bitmap& Find(const Picture& picture, const PixelBox& part, int width, int height);
  /// A window of the picture at that size. Null if the whole picture is cached, which can be used instead.
  const Bitmap* FindWindow(const Picture& picture, int width, int height, const PixelBox& window);
  void NextFrame() { _bitmaps.NextFrame(); }

 private:
  struct Key {
    std::uint64_t Picture;
    PixelBox Part;
    int Width, Height;
    PixelBox Window;  // empty: all of it
    bool operator==(const Key&) const = default;
  };
  struct HashKey {
    std::size_t operator()(const Key& key) const;
  };

  Kept<Key, Bitmap, HashKey> _bitmaps;
};

}  // namespace Engine
