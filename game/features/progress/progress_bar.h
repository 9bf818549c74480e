#pragma once

#include <cstdint>
#include <memory>

#include "game/features/progress/counting_bar.h"

namespace Engine {
class CanvasGroup;
}
namespace Veltrane {
class CurrencyReward;
}

namespace Zelkin {

/// A value between a base, which shows as empty, and a maximum.
class ProgressBar : public CountingBar {
 public:
  static void Describe(Engine::TypeBuilder<ProgressBar>& type) { type.Base<CountingBar>(); }

  int MaxValue = 0;

  /// Base and maximum widen to include the current value.
  void Init(int currentValue, int maxValue, int baseValue = 0);
  void SetValue(std::int64_t newValue);
  virtual void UpdateValue(float newValue);
  /// At most 1; also 1 when base and maximum are the same.
  float Percentage() const;

 private:
  int Goal() const final { return MaxValue; }
  void Step(float value) final { UpdateValue(value); }

  int _baseValue = 0;
};

/// With evenly spaced marks, and another look once it is full.
class ProgressBarWithSeparators final : public ProgressBar {
 public:
  static void Describe(Engine::TypeBuilder<ProgressBarWithSeparators>& type);

  bool ClaimImmediately = false;

  using ProgressBar::Init;
  /// `separators` is the number of sections. Marks of an earlier call stay.
  void Init(int currentValue, int maxValue, int baseValue, int separators);
  void UpdateValue(float newValue) override;
  void SetSeparatorsActive(bool active);
  void ClearSeparatorsAndRewards();

 private:
  Engine::Ref<Engine::RectTransform> _barSeparator;
  Engine::Ref<Engine::SceneObject> _fillArea, _completedBar;
  Engine::Ref<Engine::Transform> _separatorsContainer, _rewardsContainer;
};

/// Cross-fades to the display of a reward once it has filled up.
class ProgressBarWithReward final : public ProgressBar {
 public:
  static void Describe(Engine::TypeBuilder<ProgressBarWithReward>& type);

  using ProgressBar::Init;
  void Init(int currentValue, int maxValue, std::shared_ptr<Veltrane::CurrencyReward> reward, int baseValue = 0);
  void InitWithoutGivingReward(int currentValue, int maxValue, int baseValue = 0);
  using ProgressBar::SetValueAnimated;
  /// When the reward is shown, `onFinish` waits for the template to call OnRewardAnimationFinished.
  void SetValueAnimated(int newValue, Engine::Action onFinish, float animationDuration, bool isRewardAnimation);
  void StartRewardAnimation();
  void ShowProgressBar(Engine::Action onBarShown);
  void ShowFakeReward();
  void DisableProgressBar();
  void OnRewardAnimationFinished() { OnLastAnimationFinished(); }
  void OnLastAnimationFinished() { Engine::Action{_onLastAnimationFinished}(); }

 private:
  Engine::CanvasGroup& BarGroup();

  Engine::Ref<Engine::CanvasGroup> _progressBarGroup, _rewardGroup;
  Engine::Action _onLastAnimationFinished;
};

}  // namespace Zelkin
