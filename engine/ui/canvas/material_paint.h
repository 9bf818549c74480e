#pragma once

#include "engine/draw/render/painter.h"
#include "engine/ui/canvas/graphic.h"

namespace Engine {

/// How colours are drawn with a material, which may be null.
inline Paint PaintOf(const Gradient& colors, const Material* material) {
  if (!material) return {colors};
  return {colors, material->Value("_Overbright", 1), material->IsGrey, material->IsAdditive};
}

}  // namespace Engine
