/*
 * Holds the opaque label colours for stacked messages, one for each message type: white, amber and
 * red.
 */
#pragma once

#include "engine/math/vector.h"

namespace Veltrane {

struct ColorUtils {
  static constexpr Engine::Color InfoMessageColor{1, 1, 1, 1};
  static constexpr Engine::Color WarningMessageColor{1, 216 / 255.0f, 0, 1};
  static constexpr Engine::Color ErrorMessageColor{1, 0, 0, 1};
};

}  // namespace Veltrane
