#pragma once

#include <future>

#include "engine/draw/picture.h"
#include "engine/draw/render/cache.h"

namespace Engine {

/// A cache of picture parts, rendered at their display sizes.
///
/// A new screen may show more pictures than one frame has time to render: what goes beyond that is coarse at first, and
/// becomes sharp in the next frames.
class PictureCache {
 public:
  /// While it grows or shrinks, one of similar size will do.
  const Bitmap& Find(const Picture& picture, const PixelBox& part, int width, int height, bool isGrowing);
  /// A window, that is, the visible cut-out of the picture scaled to that size. Null if the whole picture is cached, which can be used instead.
  const Bitmap* FindWindow(const Picture& picture, int width, int height, const PixelBox& window);
  /// Starts to render such a window of a drawing on other threads. FindWindow takes it, also for one that is off by a
  /// pixel, since layout may round the other way. Only the latest is kept.
  void PrefetchWindow(const Picture& picture, int width, int height, const PixelBox& window);
  void NextFrame();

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
  bool IsPrefetched(const Key& key) const;
  /// One that need not be enlarged by more than that factor. Null if there is none.
  const Bitmap* FindSimilar(const Key& key, float mostEnlarged);

  Cache<Key, Bitmap, HashKey> _bitmaps;
  int _renderedPixels = 0;  // in this frame
  Key _prefetchedKey{};
  std::future<Bitmap> _prefetched;
  int _prefetchedAge = 0;  // in frames
};

}  // namespace Engine
