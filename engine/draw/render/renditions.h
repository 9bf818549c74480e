#pragma once

#include "engine/draw/picture.h"
#include "engine/draw/render/kept.h"

namespace Engine {

/// Parts of pictures at the sizes in which they are shown.
class Renditions {
 public:
  const Bitmap& Find(const Picture& picture, const PixelBox& part, int width, int height);
  void NextFrame() { _bitmaps.NextFrame(); }

 private:
  struct Key {
    std::uint64_t Picture;
    PixelBox Part;
    int Width, Height;
    bool operator==(const Key&) const = default;
  };
  struct HashKey {
    std::size_t operator()(const Key& key) const;
  };

  Kept<Key, Bitmap, HashKey> _bitmaps;
};

}  // namespace Engine
