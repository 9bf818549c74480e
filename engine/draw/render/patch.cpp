/*
 * Decides from a patch's fields alone whether it covers everything beneath it, and hashes raw
 * bytes for quick comparison.
 */
#include "engine/draw/render/patch.h"

namespace Engine {

bool Patch::Hides() const {
  if (What != Kind::Area || !IsStraight || Mask >= 0 || IsSmooth || IsAdditive || Cuts != Cut::None) return false;
  if (Source && !Source->IsOpaque) return false;
  return std::all_of(std::begin(Colors), std::end(Colors),
                     [](const PremultipliedColor& color) { return color.A >= 1; });
}

std::uint64_t Patch::Hash() const {
  return HashOf(this, sizeof *this);
}

std::uint64_t HashOf(const void* bytes, std::size_t size, std::uint64_t seed) {
  const auto* at = static_cast<const char*>(bytes);
  // Mixing in the size keeps inputs that differ only in trailing zeros apart: 12 bytes make two
  // parts, the second padded with zeros.
  std::uint64_t hash = seed ^ size;
  for (; size > 0; at += std::min<std::size_t>(size, 8), size -= std::min<std::size_t>(size, 8)) {
    std::uint64_t part = 0;
    std::memcpy(&part, at, std::min<std::size_t>(size, 8));
    hash = (hash ^ part) * 0x9E3779B97F4A7C15ull;
    hash ^= hash >> 29;
  }
  return hash;
}

}  // namespace Engine
