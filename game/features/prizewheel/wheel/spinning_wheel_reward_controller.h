#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"
#include "game/features/prizewheel/spinning_wheel_entry.h"

namespace Engine {
class Image;
class Label;
class ParticleGraphic;
}  // namespace Engine

namespace Zelkin {

/// The reveal of the prize that was won.
class SpinningWheelRewardController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelRewardController>& type);

  void ShowReward(const SpinningWheelEntry& entry);
  void ShowOrHideRewardAnimation(bool show);
  bool IsActive() const { return _rewardContainer->IsActiveSelf(); }
  /// It cannot be dismissed yet.
  bool IsAnimating() const { return _wait.IsPlaying(); }

 private:
  void OfferToContinue() { _tapToContinueLabel->SetActive(true); }

  Engine::Ref<Engine::SceneObject> _rewardContainer, _specialReward, _normalReward, _tapToContinueLabel;
  std::vector<Engine::Ref<Engine::ParticleGraphic>> _normalRewardSprites, _specialRewardSprites;
  Engine::Ref<Engine::Image> _rewardIcon;
  Engine::Ref<Engine::Label> _rewardAmount;
  Engine::Tween _wait;  // not a routine, which would end for good when the screen is hidden meanwhile
};

}  // namespace Zelkin
