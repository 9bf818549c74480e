#include "engine/draw/render/renditions.h"

#include <cmath>

#include "engine/draw/render/patch.h"

namespace Engine {

bool SizeWatch::IsSteady(std::uint64_t thing, std::uint64_t size) {
  const Wish wish{thing, size};
  if (_steady.Find(wish)) return true;
  const auto isSame = [&](const Wish& other) { return other.Thing == thing; };
  if (std::find(_before.begin(), _before.end(), wish) != _before.end() ||
      std::none_of(_before.begin(), _before.end(), isSame)) {
    _steady.Add(wish, true);
  }
  if (std::find(_now.begin(), _now.end(), wish) == _now.end()) _now.push_back(wish);
  return _steady.Find(wish);
}

void SizeWatch::NextFrame() {
  std::swap(_now, _before);
  _now.clear();
  _steady.NextFrame();
}

float SizeWatch::Rounded(float size) {
  return std::exp2(std::ceil(std::log2(size) * 3 - 0.01f) / 3);
}

std::size_t Renditions::HashKey::operator()(const Key& key) const {
  return HashOf(&key, sizeof key);
}

const Bitmap& Renditions::Find(const Picture& picture, const PixelBox& part, int width, int height) {
  Key key{picture.Pixels().Id, part, std::max(width, 2), std::max(height, 2)};
  if (const Bitmap* known = _bitmaps.Find(key)) return *known;
  const std::uint64_t size = static_cast<std::uint64_t>(key.Width) << 32 | static_cast<std::uint32_t>(key.Height);
  if (!_sizes.IsSteady(HashOf(&part, sizeof part, key.Picture), size)) {
    // One factor for both sides, so that a picture that only grows has few copies
    const float wanted = static_cast<float>(std::max(key.Width, key.Height)),
                factor = SizeWatch::Rounded(wanted) / wanted;
    key.Width = static_cast<int>(std::ceil(static_cast<float>(key.Width) * factor));
    key.Height = static_cast<int>(std::ceil(static_cast<float>(key.Height) * factor));
    if (const Bitmap* near = _bitmaps.Find(key)) return *near;
  }
  return _bitmaps.Add(key, picture.Render(part, key.Width, key.Height));
}

void Renditions::NextFrame() {
  _bitmaps.NextFrame();
  _sizes.NextFrame();
}

}  // namespace Engine
