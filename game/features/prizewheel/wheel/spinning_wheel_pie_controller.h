/*
 * Splits a slice into two components: one holds the prize and the kind of slice, the other loads
 * the theme's art. The first passes its kind on to the second, so callers give only a theme and an
 * index.
 */
#pragma once

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "game/features/prizewheel/spinning_wheel_entry.h"
#include "game/features/prizewheel/spinning_wheel_theme.h"

namespace Zelkin {

/// The art of a slice.
class SpinningWheelPieThemeController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelPieThemeController>& type);
  void UpdateTheme(const SpinningWheelTheme& theme, bool isSpecial, int pieIndex);

 private:
  Engine::Ref<Engine::Image> _regularRewardBackground, _specialRewardBackground;
  std::vector<std::shared_ptr<Engine::Atlas>> _wheelAtlas;
};

/// One slice, with its prize, whose picture stays upright.
class SpinningWheelPieController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelPieController>& type);
  void RefreshView(const SpinningWheelEntry& entry);
  /// Shows another prize on the same slice.
  void UpdateView(const Veltrane::CurrencyReward& prize);
  // Uses the kind stored by the last RefreshView. Before the first one it is false, and the slice
  // would get normal art.
  void UpdateTheme(const SpinningWheelTheme& theme, int pieIndex) {
    _themeController->UpdateTheme(theme, _isSpecial, pieIndex);
  }

 private:
  // The icon inherits the turn of the disc, so its angles are set back to zero on every late
  // update, after the frame's ordinary updates.
  void OnLateUpdate() override { _icon->Transform().SetAngles({}); }

  // These backgrounds are switched on and off here, while the theme part loads art into its own
  // references, so both components must be bound to the same two images.
  Engine::Ref<Engine::Image> _icon, _regularRewardBackground, _specialRewardBackground;
  Engine::Ref<Engine::Label> _rewardTxt;
  Engine::Ref<SpinningWheelPieThemeController> _themeController;
  bool _isSpecial = false;
};

}  // namespace Zelkin
