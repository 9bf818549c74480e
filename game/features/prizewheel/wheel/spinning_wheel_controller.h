#pragma once

#include "engine/scene/component.h"
#include "game/features/prizewheel/spinning_wheel_manager.h"

namespace Zelkin {

class LockController;
class SpinningWheelRewardController;
class SpinningWheelTheWheelController;
class SpinningWheelThemeController;
class UIGrayscaleController;

/// The wheel of prizes as screens embed it: `"use": "wheel/wheel"`, about 1000 across. Its reveal covers the whole
/// window. Each widget shows and draws from its own theme's list, whatever other widgets do.
///
///   _wheel->Init(theme);
///   _wheel->OnRewardsClaimed += Method<&Screen::OnPrizeTaken>(this);
///   _wheel->Spin(SpinningWheelSection::Trivia);
class SpinningWheelController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelController>& type);

  Engine::Ref<Zelkin::LockController> LockController;
  /// The disc has stopped, on this prize.
  Engine::Event<const Veltrane::CurrencyReward&> OnWheelAnimationCompleted;
  /// The player has dismissed the reveal.
  Engine::Event<> OnRewardsClaimed;

  /// Shows a theme, unlocked. May be called again, and while the object is inactive; null is ignored.
  void Init(const WheelTheme& wheelTheme);
  /// The one that is shown; null before the first Init.
  const WheelTheme& Theme() const { return _wheelTheme; }
  /// Draws a prize and turns to it. It asks for no ticket; it does nothing until the last prize was dismissed.
  void Spin(SpinningWheelSection section);
  /// Grants the drawn prize, once, and reveals it. In the section Trivia the widget calls this itself.
  void GiveReward();
  void OnRewardTap();
  void OnTapToSkipWheelAnimation();
  void SetLocked(bool locked);

  bool IsAnimating() const;
  bool IsShowingReward() const;

 private:
  void OnWheelStopped();
  void OnSetLocked(bool locked);

  Engine::Ref<SpinningWheelThemeController> _themeController;
  Engine::Ref<SpinningWheelTheWheelController> _wheelController;
  Engine::Ref<SpinningWheelRewardController> _spinningWheelRewardController;
  Engine::Ref<UIGrayscaleController> _grayscaleController;

  Engine::Ref<ISpinningWheelManager> _spinningWheelManager;
  WheelTheme _wheelTheme;
  WheelEntry _rewardToGive;  // from the draw until the reveal is dismissed
  SpinningWheelSection _section = SpinningWheelSection::Free;
};

}  // namespace Zelkin
