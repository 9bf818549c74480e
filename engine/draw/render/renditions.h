#pragma once

#include <vector>

#include "engine/draw/picture.h"
#include "engine/draw/render/kept.h"

namespace Engine {

/// Says what may be made at exactly the size in which it is shown: what keeps its size. A thing that grows would have
/// to be made anew in every frame; it is shown from a copy of a near size instead.
class SizeWatch {
 public:
  bool IsSteady(std::uint64_t thing, std::uint64_t size);
  void NextFrame();
  /// The next larger one of few sizes.
  static float Rounded(float size);

 private:
  struct Wish {
    std::uint64_t Thing, Size;
    bool operator==(const Wish&) const = default;
  };
  struct HashWish {
    std::size_t operator()(const Wish& wish) const { return wish.Thing ^ wish.Size * 0x9E3779B97F4A7C15ull; }
  };
  std::vector<Wish> _now, _before;  // new ones of this frame and of the last
  Kept<Wish, bool, HashWish> _steady;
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
