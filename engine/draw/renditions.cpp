/*
 * Keeps rendered picture parts by picture, part and size, and drops those that were not requested
 * for some 600 frames.
 */
#include "engine/draw/renditions.h"

namespace Engine {

namespace {
constexpr int kKeptFrames = 600;
}

std::size_t Renditions::HashKey::operator()(const Key& key) const {
  std::uint64_t hash = key.Picture;
  for (int value : {key.Part.Left, key.Part.Top, key.Part.Right, key.Part.Bottom, key.Width, key.Height}) {
    hash = (hash ^ static_cast<std::uint32_t>(value)) * 0x9E3779B97F4A7C15ull;
    hash ^= hash >> 32;
  }
  return hash;
}

const Bitmap& Renditions::Find(const Picture& picture, const PixelBox& part, int width, int height) {
  const Key key{picture.Pixels().Id, part, width, height};
  Entry& entry = _entries[key];
  // A width of 0 marks an entry that was just created.
  if (!entry.Pixels.Width) entry.Pixels = picture.Render(part, width, height);
  entry.LastFrame = _frame;
  return entry.Pixels;
}

void Renditions::NextFrame() {
  if (++_frame % 60 == 0) {
    // At frame 660, for example, this drops entries last requested before frame 60.
    std::erase_if(_entries, [&](const auto& entry) { return entry.second.LastFrame < _frame - kKeptFrames; });
  }
}

}  // namespace Engine
