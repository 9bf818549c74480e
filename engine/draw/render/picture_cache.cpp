#include "engine/draw/render/picture_cache.h"

#include "engine/draw/render/patch.h"

namespace Engine {

namespace {
constexpr int kPixelsOfAFrame = 250'000;  // take some 3 ms
}

std::size_t PictureCache::HashKey::operator()(const Key& key) const {
  return HashOf(&key, sizeof key);
}

const Bitmap& PictureCache::Find(const Picture& picture, const PixelBox& part, int width, int height, bool isGrowing) {
  Key key{picture.ContentId(), part, std::max(width, 2), std::max(height, 2)};
  if (const Bitmap* known = _bitmaps.Find(key)) return *known;
  if (const Bitmap* similar = isGrowing ? FindSimilar(key, 1.4f) : nullptr) return *similar;
  if (_renderedPixels > 0 && _renderedPixels + key.Width * key.Height > kPixelsOfAFrame) {
    if (const Bitmap* coarse = FindSimilar(key, 2.5f)) return *coarse;
    key.Width = (key.Width + 1) / 2;
    key.Height = (key.Height + 1) / 2;
  }
  _renderedPixels += key.Width * key.Height;
  return _bitmaps.Add(key, picture.Render(part, key.Width, key.Height));
}

const Bitmap* PictureCache::FindSimilar(const Key& key, float mostEnlarged) {
  return _bitmaps.FindBest([&](const Key& other) {
    if (other.Picture != key.Picture || other.Part != key.Part || !other.Window.IsEmpty()) return 0.0f;
    const auto [less, more] = std::minmax({static_cast<float>(key.Width) / static_cast<float>(other.Width),
                                           static_cast<float>(key.Height) / static_cast<float>(other.Height)});
    return less < 0.5f || more > mostEnlarged ? 0.0f : std::min(less, 1 / more);
  });
}

const Bitmap* PictureCache::FindWindow(const Picture& picture, int width, int height, const PixelBox& window) {
  Key key{picture.ContentId(), {0, 0, picture.Width(), picture.Height()}, width, height};
  if (_bitmaps.Find(key)) return nullptr;
  key.Window = window;
  if (const Bitmap* known = _bitmaps.Find(key)) return known;
  // Drop this picture's older windows, or resizing the view would cache a screenful for every size on the way.
  _bitmaps.Evict([&](const Key& other) { return other.Picture == key.Picture && !other.Window.IsEmpty(); });
  return &_bitmaps.Add(key, IsPrefetched(key) ? _prefetched.get() : picture.RenderWindow(width, height, window));
}

void PictureCache::PrefetchWindow(const Picture& picture, int width, int height, const PixelBox& window) {
  const auto copy = Picture::Decode(picture.Drawing());  // pictures are not thread-safe
  if (!copy) return;
  _prefetchedKey = {picture.ContentId(), {}, width, height, window};
  _prefetched = std::async(std::launch::async, &Picture::RenderWindow, copy, width, height, window);
  _prefetchedAge = 0;
}

bool PictureCache::IsPrefetched(const Key& key) const {
  const Key& has = _prefetchedKey;
  const auto isNear = [](int a, int b) { return std::abs(a - b) <= 1; };
  return _prefetched.valid() && has.Picture == key.Picture && has.Window.Width() == key.Window.Width() &&
         has.Window.Height() == key.Window.Height() && isNear(has.Width, key.Width) && isNear(has.Height, key.Height) &&
         isNear(has.Window.Left, key.Window.Left) && isNear(has.Window.Top, key.Window.Top);
}

void PictureCache::NextFrame() {
  _bitmaps.NextFrame();
  _renderedPixels = 0;
  if (_prefetched.valid() && ++_prefetchedAge > kUnusedFrames) _prefetched = {};
}

}  // namespace Engine
