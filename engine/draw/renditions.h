#pragma once

#include <unordered_map>

#include "engine/draw/picture.h"

namespace Engine {

/// Parts of pictures at the sizes in which they are shown, kept while they are used.
class Renditions {
 public:
  /// What is good enough to be shown at that size: of exactly that size for what stands still.
  const Bitmap& Find(const Picture& picture, const PixelBox& part, int width, int height);
  /// Lets go of what was not shown for a while.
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
  struct Entry {
    Bitmap Pixels;
    int LastFrame = 0;
  };

  std::unordered_map<Key, Entry, HashKey> _entries;
  int _frame = 0;
};

}  // namespace Engine
