#include "engine/draw/render/renditions.h"

#include "engine/draw/render/patch.h"

namespace Engine {

std::size_t Renditions::HashKey::operator()(const Key& key) const {
  return HashOf(&key, sizeof key);
}

const Bitmap& Renditions::Find(const Picture& picture, const PixelBox& part, int width, int height) {
  const Key key{picture.Pixels().Id, part, std::max(width, 2), std::max(height, 2)};
  const Bitmap* known = _bitmaps.Find(key);
  return known ? *known : _bitmaps.Add(key, picture.Render(part, key.Width, key.Height));
}

}  // namespace Engine
