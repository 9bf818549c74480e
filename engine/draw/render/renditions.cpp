/*
 * Renders parts of pictures on first request and hands out the kept bitmaps from then on. Picture
 * id, part, size and window together form the key. Whole parts leave the window empty, so a
 * windowed rendition is kept apart from the full one.
 */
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

const Bitmap* Renditions::FindWindow(const Picture& picture, int width, int height, const PixelBox& window) {
  Key key{picture.Pixels().Id, {0, 0, picture.Width(), picture.Height()}, width, height};
  if (_bitmaps.Find(key)) return nullptr;
  key.Window = window;
  const Bitmap* known = _bitmaps.Find(key);
  return known ? known : &_bitmaps.Add(key, picture.RenderWindow(width, height, window));
}

}  // namespace Engine
