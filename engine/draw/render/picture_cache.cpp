/*
 * Chooses between stretching a copy that exists, rendering at the wished size and rendering
 * coarsely. Find scores the copies kept for a picture's part and charges what it renders at once
 * to the frame's pixel budget. NextFrame has to run between frames: it refills that budget, lets
 * wishes that were repeated use it first, and drops what was not shown for long.
 */
#include "engine/draw/render/picture_cache.h"

#include "engine/draw/render/cache.h"
#include "engine/draw/render/patch.h"

namespace Engine {

namespace {

// Far above what a stretched copy can score: that peaks near 1.73, at a scale of about 1.15.
constexpr float kExact = 100;

int CountPixels(const PixelBox& box) {
  return box.Width() * box.Height();
}

/// How well a copy serves: kExact at the same size, at least 1 from two thirds of it to double, 0 if something is
/// missing.
float QualityOf(const PictureCopy& copy, const PictureWish& wish) {
  const float x = static_cast<float>(copy.Width) / static_cast<float>(wish.Width()),
              y = static_cast<float>(copy.Height) / static_cast<float>(wish.Height());
  // Converts the wished window to the copy's scale before comparing, with a pixel of tolerance
  // because both sizes were rounded.
  const auto isInside = [](int from, int to, float scale, int first, int last) {
    constexpr float kRounding = 1;
    return static_cast<float>(from) * scale >= static_cast<float>(first) - kRounding &&
           static_cast<float>(to) * scale <= static_cast<float>(last) + kRounding;
  };
  if (!isInside(wish.Window.Left, wish.Window.Right, x, copy.Window.Left, copy.Window.Right) ||
      !isInside(wish.Window.Top, wish.Window.Bottom, y, copy.Window.Top, copy.Window.Bottom)) {
    return 0;
  }
  // A copy 100 wide for a wish of 150 scores 1.5 * 0.67 = 1, and so does one 300 wide, with 2 / 2.
  // The worse axis decides.
  return x == 1 && y == 1 ? kExact : std::min(1.5f * std::min(x, y), 2 / std::max(x, y));
}

Bitmap Render(const Picture& picture, const PictureWish& wish) {
  return wish.IsWhole() ? picture.Render(wish.Part, wish.Width(), wish.Height())
                        : picture.RenderWindow(wish.Width(), wish.Height(), wish.Window);
}

}  // namespace

const PictureCopy& PictureCache::Find(const Picture& picture, const PictureWish& wish) {
  Copies& copies = _copies[HashOf(&wish.Part, sizeof wish.Part, wish.Picture)];
  PictureCopy* best = nullptr;
  float quality = 0;
  for (const auto& copy : copies) {
    const float its = QualityOf(*copy, wish);
    if (its > quality) best = copy.get(), quality = its;
  }
  // Also protects the copy from being erased by Add in this frame, so references returned earlier
  // in the frame stay valid.
  if (best) best->LastFrame = _frame;
  if (quality == kExact) return *best;
  // Taking the result waits for the rendering if it is still running, and empties the future, so
  // it serves once.
  if (IsPrefetched(wish)) return Add(wish, _prefetched.get(), copies);
  // Has to come before the test for a good enough copy, since IsDue also notes the wish; otherwise
  // a stretched picture would never become sharp.
  if (IsDue(wish)) return Add(wish, Render(picture, wish), copies);
  if (quality >= 1) return *best;

  PictureWish now = wish;
  const int pixels = CountPixels(wish.Window);
  // Something large gets a frame to itself, but not if it is a window that lacks more in every frame.
  const bool hasFrame = _pixelsLeft == kPixelsOfAFrame && (wish.IsWhole() || copies.empty());
  if (pixels > _pixelsLeft && !hasFrame) {
    // A window of 600,000 pixels is rendered at half size, one of 1,200,000 at a quarter. A half
    // size copy scores 0.75, so the next frames reuse it until the wish is due.
    const float coarse = pixels / 4 > kPixelsOfAFrame ? 0.25f : 0.5f;
    if (quality >= coarse) return *best;
    now.Size = wish.Size * coarse;
    now.Window = {0, 0, now.Width(), now.Height()};
  }
  _pixelsLeft -= CountPixels(now.Window);
  return Add(now, Render(picture, now), copies);
}

const PictureCopy& PictureCache::Add(const PictureWish& wish, Bitmap pixels, Copies& copies) {
  if (!wish.IsWhole()) {  // or resizing the view would leave a screenful for every size on the way
    std::erase_if(copies, [&](const auto& copy) {
      return copy->LastFrame < _frame && copy->Window != PixelBox{0, 0, copy->Width, copy->Height};
    });
  }
  PictureCopy copy{wish.Width(), wish.Height(), wish.Window, std::move(pixels), _frame};
  copies.push_back(std::make_unique<PictureCopy>(std::move(copy)));
  return *copies.back();
}

bool PictureCache::IsDue(const PictureWish& wish) {
  const auto isSame = [&](const Waiting& one) {
    constexpr float kSame = 1.0f / 64;  // slower growth than a pixel a second is none
    const Vec2 change = one.Wish.Size - wish.Size;
    return one.Wish.Picture == wish.Picture && std::abs(change.X) < kSame && std::abs(change.Y) < kSame &&
           one.Wish.Part == wish.Part && one.Wish.Window == wish.Window;
  };
  const auto known = std::ranges::find_if(_waiting, isSame);
  if (known == _waiting.end()) {
    _waiting.push_back({wish, 1, _frame, false});
    return false;
  }
  // Counts a frame once, however often the picture is drawn in it. Wanted in frames 1 and 2, a
  // wish becomes due in NextFrame and is rendered in frame 3.
  if (std::exchange(known->LastFrame, _frame) < _frame) ++known->FrameCount;
  return known->IsDue;
}

void PictureCache::NextFrame() {
  // Runs before the frame number advances, so a wish that the ending frame did not repeat is
  // forgotten and starts over.
  std::erase_if(_waiting, [&](const Waiting& one) { return one.IsDue || one.LastFrame < _frame; });
  _pixelsLeft = kPixelsOfAFrame;
  for (Waiting& one : _waiting) {
    if (one.FrameCount < 2) continue;
    const int pixels = CountPixels(one.Wish.Window);
    // The first may exceed the budget, or it would wait forever. Stopping here instead of skipping
    // keeps smaller, later wishes from overtaking.
    if (pixels > _pixelsLeft && _pixelsLeft < kPixelsOfAFrame) break;
    _pixelsLeft -= pixels;
    one.IsDue = true;
  }
  if (++_frame % 64 == 0) {
    for (auto& [picture, copies] : _copies)
      std::erase_if(copies, [&](const auto& copy) { return copy->LastFrame < _frame - kUnusedFrames; });
    std::erase_if(_copies, [](const auto& entry) { return entry.second.empty(); });
  }
  // Dropping a future of std::async waits for its thread, so this is left until the result has
  // gone unused for long.
  if (_prefetched.valid() && ++_prefetchedAge > kUnusedFrames) _prefetched = {};
}

void PictureCache::Prefetch(const Picture& picture, const PictureWish& wish) {
  const auto copy = Picture::Decode(picture.Drawing());  // pictures are not thread-safe
  if (!copy) return;
  _prefetchedWish = wish;
  _prefetched = std::async(std::launch::async, [copy, wish] { return Render(*copy, wish); });
  _prefetchedAge = 0;
}

bool PictureCache::IsPrefetched(const PictureWish& wish) const {
  const PictureWish& has = _prefetchedWish;
  // The window's size must match exactly, as the bitmap has that many pixels; its position and the
  // full size may be off by one.
  const auto isNear = [](int a, int b) { return std::abs(a - b) <= 1; };
  return _prefetched.valid() && has.Picture == wish.Picture && has.Window.Width() == wish.Window.Width() &&
         has.Window.Height() == wish.Window.Height() && isNear(has.Width(), wish.Width()) &&
         isNear(has.Height(), wish.Height()) && isNear(has.Window.Left, wish.Window.Left) &&
         isNear(has.Window.Top, wish.Window.Top);
}

}  // namespace Engine
