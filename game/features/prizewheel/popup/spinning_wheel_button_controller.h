#pragma once

#include "engine/ui/graphics/image.h"
#include "game/features/prizewheel/spinning_wheel_tracking_manager.h"
#include "game/features/prizewheel/spinning_wheel_ui_helper.h"

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

namespace Zelkin {

/// Opens the wheel popup, and shows which wheel is ready. It hides itself in a mode without wheels.
class SpinningWheelButtonController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelButtonController>& type);

  bool ShouldButtonActive() const;
  void UpdateStateVisible();
  void OnClickButtonSpinningWheel();
  void SetOpenSource(SpinningWheelTrackingOpenSource source) { _openSource = source; }
  /// Called at the end of its entrance; the idle motion follows.
  void OnAnimationFinished();

 protected:
  void OnStart() override;
  void OnDisable() override { _isAnimationFinished = false; }

 private:
  void LoadIcon(const WheelTheme& theme, const std::shared_ptr<Engine::Sprite>& defaultIcon);
  void TriggerIdleAnimation();

  Engine::Ref<Engine::Image> _icon;
  Engine::Ref<Engine::SceneObject> _freeObject, _videoObject, _noSpinObject, _premiumContainer;
  Engine::Ref<Engine::Label> _premiumCount;
  std::shared_ptr<Engine::Sprite> _spIconActiveWheel, _spIconVipWheel;
  std::vector<std::shared_ptr<Engine::Atlas>> _atlases;
  Engine::Ref<Engine::Animator> _animator;
  SpinningWheelTrackingOpenSource _openSource = SpinningWheelTrackingOpenSource::DailyTicket;

  Engine::Ref<ISpinningWheelManager> _manager;
  bool _isAnimationFinished = false;
  SpinningWheelVisualState _freeState = SpinningWheelVisualState::NO_MORE_SPINS;
  SpinningWheelVisualState _vipState = SpinningWheelVisualState::NO_MORE_PREMIUM_SPINS;
};

}  // namespace Zelkin
