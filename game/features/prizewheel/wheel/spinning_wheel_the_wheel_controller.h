#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"
#include "game/features/prizewheel/spinning_wheel_model.h"

namespace Zelkin {

class SpinningWheelLightController;
class SpinningWheelPieController;

/// The disc with its slices, pegs and lights, and the selector that the pegs flick. Angles are in degrees,
/// counterclockwise; slice n lies at 45 n on the disc.
class SpinningWheelTheWheelController final : public Engine::UiComponent {
 public:
  static constexpr int TOTAL_REWARDS = SpinningWheelModel::kSlices;
  static constexpr int TOTAL_SPINS_ANIMATION = 3;

  static void Describe(Engine::TypeBuilder<SpinningWheelTheWheelController>& type);

  Engine::Event<> WheelAnimationCompleted;

  /// The first call creates the slices, lights and pegs. A running spin is dropped.
  void Init(const WheelTheme& theme);
  void UpdateRewardPiesInTheWheel(const WheelList& rewards);
  /// The length of the list when the entry is not in it.
  int GetRewardPosition(const WheelEntry& entry) const;
  void RefreshPie(const WheelEntry& entry);

  void DoWheelAnimation(int rewardPosition);
  void SkipWheelAnimation() { _spinningWheelAnimation.Complete(); }
  bool IsAnimating() const { return _spinningWheelAnimation.IsPlaying(); }

 private:
  void CreateParts();
  /// On a circle whose radius is that share of the disc's, clockwise from the top.
  void PlaceOnCircle(Engine::Transform& part, float radiusFactor, float degrees) const;
  void SwingBackTo(float angle) { TurnTo(angle, true); }
  void SpinOnTo(float angle) { TurnTo(angle, false); }
  void TurnTo(float angle, bool reversed);
  void OnStopped();

  Engine::Ref<SpinningWheelLightController> _lightPrefab;
  Engine::Ref<SpinningWheelPieController> _piePrefab;
  Engine::Ref<Engine::Transform> _separatorPrefab;
  Engine::Ref<Engine::Transform> _lightsContainer, _piesContainer, _separatorsContainer, _selectorTransform;

  WheelTheme _theme;
  std::vector<Engine::Ref<SpinningWheelPieController>> _rewardPies;
  std::vector<WheelEntry> _rewardsDataList;
  Engine::Tween _spinningWheelAnimation, _selectorReturn;
  bool _isSelectorFlicked = false;
};

}  // namespace Zelkin
