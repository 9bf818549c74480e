#pragma once

#include "engine/object/type.h"
#include "game/features/prizewheel/spinning_wheel_manager.h"

namespace Engine {
class Image;
}

namespace Zelkin {

enum class SpinningWheelVisualState {
  READY_TO_SPIN = 0,
  WATCH_AD_TO_SPIN = 1,
  NO_MORE_SPINS = 2,
  READY_TO_PREMIUM_SPIN = 3,
  NO_MORE_PREMIUM_SPINS = 4
};
void Describe(Engine::EnumBuilder<SpinningWheelVisualState>& values);

/// What the views of the wheels share.
class SpinningWheelUIHelper {
 public:
  /// A theme counts as premium by being the premium theme of the moment, not by its cost.
  static SpinningWheelVisualState GetVisualState(const WheelTheme& theme, const ISpinningWheelManager& manager);
  /// Shows the icon of the prize's currency; the image is hidden for an unknown one.
  static void ShowIcon(Engine::Image& image, const Veltrane::CurrencyValue& prize);
};

}  // namespace Zelkin
