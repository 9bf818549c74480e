#pragma once

#include "engine/draw/picture.h"
#include "engine/draw/render/kept.h"

namespace Engine {

/// Parts of pictures at the sizes in which they are shown.
class Renditions {
 public:
  const Bitmap& Find(const Picture& picture, const PixelBox& part, int width, int height);
  /// A window of the whole picture at that size. Null while the whole is in the cache, which serves as well.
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
