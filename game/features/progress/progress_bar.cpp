/*
 * Turns a value into the fill of a bar and, in the derived bars, into marks, a look for the full
 * bar or a fade to a reward. Init sets the bounds and then the value; SetValue and the steps of a
 * running count both end in the virtual UpdateValue, which caps the value and shows it.
 * ProgressBarWithSeparators hooks in there, so its look follows a count step by step.
 * ProgressBarWithReward instead acts when a count has finished, and fades between two canvas
 * groups.
 */
#include "game/features/progress/progress_bar.h"

#include <cmath>

#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/slider.h"
#include "framework/util/log/log.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

namespace {
constexpr float kCrossFade = 0.2f;
}

// The bounds must be set before SetValue, which caps by the one and computes the fill from both. A
// value of 5 with base 8 and maximum 3 makes both bounds 5, which shows as full.
void ProgressBar::Init(int currentValue, int maxValue, int baseValue) {
  _baseValue = std::min(currentValue, baseValue);
  MaxValue = std::max(currentValue, maxValue);
  SetValue(currentValue);
  ApplyTextVisibility();
}

void ProgressBar::SetValue(std::int64_t newValue) {
  // A count still running would overwrite the new value with its next step.
  StopAnimation();
  UpdateValue(static_cast<float>(newValue));
}

void ProgressBar::UpdateValue(float newValue) {
  CurrentValue = std::min(newValue, static_cast<float>(MaxValue));
  Show(CurrentValue, Percentage());
}

// With base 10 and maximum 30, a value of 15 gives 5 / 20 = 0.25.
float ProgressBar::Percentage() const {
  // Equal bounds would make the division below one by zero.
  if (MaxValue == _baseValue) return 1;
  return std::min(1.0f, (CurrentValue - static_cast<float>(_baseValue)) / static_cast<float>(MaxValue - _baseValue));
}

void ProgressBarWithSeparators::Describe(Engine::TypeBuilder<ProgressBarWithSeparators>& type) {
  using Self = ProgressBarWithSeparators;
  type.Base<ProgressBar>()
      .Field("barSeparator", &Self::_barSeparator)
      .Field("fillArea", &Self::_fillArea)
      .Field("completedBar", &Self::_completedBar)
      .Field("separatorsContainer", &Self::_separatorsContainer)
      .Field("rewardsContainer", &Self::_rewardsContainer);
}

void ProgressBarWithSeparators::Init(int currentValue, int maxValue, int baseValue, int separators) {
  ProgressBar::Init(currentValue, maxValue, baseValue);
  if (separators == 0) LogE("Trying to create a progerss bar with separators with 0 separators", this);
  const float width = RectTransform().Width();
  // N sections need N - 1 marks, so 0 or 1 makes none and the division is never reached with 0.
  for (int index = 1; index < separators; ++index) {
    Engine::RectTransform& mark = Engine::Instantiate(*_barSeparator, _separatorsContainer.Get());
    Engine::Vec3 position = _barSeparator->LocalPosition();
    // Positions count from the middle of the bar and are rounded to whole units: a width of 300
    // with 3 sections puts marks at 100 - 150 = -50 and 200 - 150 = 50.
    position.X = std::nearbyint(static_cast<float>(index) * width / static_cast<float>(separators) - width / 2);
    mark.SetLocalPosition(position);
    // Zero vertical offsets put the lower and upper edges of the mark on its anchors, whatever
    // height the template had; x is written back unchanged.
    mark.SetOffsetMin({mark.OffsetMin().X, 0});
    mark.SetOffsetMax({mark.OffsetMax().X, 0});
    mark.Host().SetActive(true);
  }
}

void ProgressBarWithSeparators::UpdateValue(float newValue) {
  ProgressBar::UpdateValue(newValue);
  // The tolerance absorbs float rounding. A bar from 0 to 0 has a percentage of 1 but a value of
  // 0, so it shows neither the fill nor the completed look.
  const bool showsCompleted = _completedBar && CurrentValue > 0 && Percentage() > 1 - 1e-6f;
  _fillArea->SetActive(CurrentValue > 0 && !showsCompleted);
  if (_completedBar) _completedBar->SetActive(showsCompleted);
}

void ProgressBarWithSeparators::SetSeparatorsActive(bool active) {
  _separatorsContainer->Host().SetActive(active);
}

void ProgressBarWithSeparators::ClearSeparatorsAndRewards() {
  for (const auto& container : {_rewardsContainer, _separatorsContainer}) {
    // Either container may be left unset.
    if (!container) continue;
    for (const auto& child : container->Children()) Engine::Destroy(&child->Host());
  }
}

void ProgressBarWithReward::Describe(Engine::TypeBuilder<ProgressBarWithReward>& type) {
  using Self = ProgressBarWithReward;
  type.Base<ProgressBar>()
      .Field("progressBarGroup", &Self::_progressBarGroup)
      .Field("rewardGroup", &Self::_rewardGroup)
      .Operation("OnRewardAnimationFinished", &Self::OnRewardAnimationFinished)
      .Operation("OnLastAnimationFinished", &Self::OnLastAnimationFinished);
}

// Without a group set in the template, the first call finds or adds one on the bar's object and
// keeps it for later calls.
Engine::CanvasGroup& ProgressBarWithReward::BarGroup() {
  if (!_progressBarGroup) _progressBarGroup = &_progressBar->Host().GetOrAddComponent<Engine::CanvasGroup>();
  return *_progressBarGroup;
}

void ProgressBarWithReward::Init(int currentValue, int maxValue, std::shared_ptr<Veltrane::CurrencyReward>,
                                 int baseValue) {
  InitWithoutGivingReward(currentValue, maxValue, baseValue);
}

void ProgressBarWithReward::InitWithoutGivingReward(int currentValue, int maxValue, int baseValue) {
  // Undoes DisableProgressBar, as the alphas below undo an earlier fade to the reward.
  BarGroup().Host().SetActive(true);
  ProgressBar::Init(currentValue, maxValue, baseValue);
  _rewardGroup->Alpha = 0;
  BarGroup().Alpha = 1;
}

void ProgressBarWithReward::SetValueAnimated(int newValue, Engine::Action onFinish, float animationDuration,
                                             bool isRewardAnimation) {
  // Stored before the count starts, because its end reads it.
  _onLastAnimationFinished = std::move(onFinish);
  const auto finish = [this, isRewardAnimation] {
    // With a maximum of 10, a count that ends at 10 goes on to the reward, and one that ends at 9
    // calls `onFinish` directly.
    if (isRewardAnimation && CurrentValue >= static_cast<float>(MaxValue)) return StartRewardAnimation();
    OnLastAnimationFinished();
  };
  ProgressBar::SetValueAnimated(newValue, Engine::Tied(this, finish), animationDuration);
}

// The bar fades out before the reward fades in: 0.1 + 0.2 + 0.2 + 0.2 makes 0.7 seconds. The
// stored callback is not called from here.
void ProgressBarWithReward::StartRewardAnimation() {
  Engine::Sounds::Get().Play(AudioIds::kSfxCoinCollected);
  Engine::Sequence()
      .Wait(0.1f)
      .Append(Engine::FadeTo(BarGroup(), 0, kCrossFade))
      .Append(Engine::FadeTo(*_rewardGroup, 1, kCrossFade))
      .Wait(kCrossFade)
      .SetId("ProgressBar::ShowRewards");
}

void ProgressBarWithReward::ShowProgressBar(Engine::Action onBarShown) {
  Engine::Sequence()
      .Append(Engine::FadeTo(*_rewardGroup, 0, kCrossFade))
      .Append(Engine::FadeTo(BarGroup(), 1, kCrossFade))
      .Wait(kCrossFade)
      .Call(std::move(onBarShown))
      .SetId("ProgressBar::ShowBar");
}

// The end state of StartRewardAnimation at once, without its sound or fades.
void ProgressBarWithReward::ShowFakeReward() {
  _rewardGroup->Alpha = 1;
  BarGroup().Alpha = 0;
}

void ProgressBarWithReward::DisableProgressBar() {
  BarGroup().Host().SetActive(false);
}

}  // namespace Zelkin
