#pragma once

#include <cmath>
#include <future>
#include <memory>
#include <unordered_map>

#include "engine/draw/picture.h"

namespace Engine {

/// A part of a picture as a frame wants to show it.
struct PictureWish {
  std::uint64_t Picture = 0;  // its content's id
  PixelBox Part;
  Vec2 Size;        // of the part, in pixels of the view
  PixelBox Window;  // the pixels of these that are needed

  int Width() const { return std::max(static_cast<int>(std::lround(Size.X)), 2); }
  int Height() const { return std::max(static_cast<int>(std::lround(Size.Y)), 2); }
  bool IsWhole() const { return Window == PixelBox{0, 0, Width(), Height()}; }
};

/// Such a part, rendered.
struct PictureCopy {
  int Width = 0, Height = 0;  // of the whole part at this scale
  PixelBox Window;            // what the bitmap has of it
  Bitmap Pixels;
  int LastFrame = 0;
};

/// Decides which bitmap a frame shows for a picture.
///
/// Rendering takes long, so what grows, flies or follows the window's size is shown by stretching a copy of similar
/// size. A size that was wanted in two frames running is rendered for the next one; several such wait in their order
/// until a frame has time for them. A picture without a similar copy is rendered at once, coarsely if the frame has no
/// time left.
class PictureCache {
 public:
  const PictureCopy& Find(const Picture& picture, const PictureWish& wish);
  /// Starts to render a window of a drawing on other threads. Find takes it, also for a wish that is off by a pixel,
  /// since layout may round the other way. Only the latest is kept.
  void Prefetch(const Picture& picture, const PictureWish& wish);
  void NextFrame();

 private:
  static constexpr int kPixelsOfAFrame = 250'000;  // take some 3 ms
  struct Waiting {
    PictureWish Wish;
    int FrameCount, LastFrame;
    bool IsDue;
  };
  using Copies = std::vector<std::unique_ptr<PictureCopy>>;  // they keep their address

  /// Notes the wish. True if it is to be rendered now.
  bool IsDue(const PictureWish& wish);
  bool IsPrefetched(const PictureWish& wish) const;
  const PictureCopy& Add(const PictureWish& wish, Bitmap pixels, Copies& copies);

  std::unordered_map<std::uint64_t, Copies> _copies;  // by picture and part
  std::vector<Waiting> _waiting;                      // oldest first
  int _frame = 0;
  int _pixelsLeft = kPixelsOfAFrame;  // that this frame has time to render
  PictureWish _prefetchedWish;
  std::future<Bitmap> _prefetched;
  int _prefetchedAge = 0;  // in frames
};

}  // namespace Engine
