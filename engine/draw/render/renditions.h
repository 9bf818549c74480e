#pragma once

#include <vector>

#include "engine/draw/picture.h"
#include "engine/draw/render/kept.h"

namespace Engine {

/// Says what may be made at exactly the size in which it is shown: what keeps its size. A thing that grows from frame
/// to frame would have to be made anew in every one of them; it is shown from a copy of a near size.
class SizeWatch {
 public:
  /// To be asked for a size that is not there yet.
  bool IsSteady(std::uint64_t thing, std::uint64_t size);
  void NextFrame();
  /// The next larger one of few sizes.
  static float Rounded(float size);

 private:
  struct Wish {
    std::uint64_t Thing, Size;
    bool operator==(const Wish&) const = default;
  };
  std::vector<Wish> _now, _before;
};

/// Parts of pictures at the sizes in which they are shown.
class Renditions {
 public:
  /// Of exactly that size, unless it changes all the time.
  const Bitmap& Find(const Picture& picture, const PixelBox& part, int width, int height);
  void NextFrame();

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
  SizeWatch _sizes;
};

}  // namespace Engine
