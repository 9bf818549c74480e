/*
 * Shows the player's level and plays experience gains as a bar that fills through each level
 * passed. The view keeps its own copy of the last standing it showed, because the provider may
 * already hold the new one when the animation starts. An experience event spawns the effect and
 * starts Animate, which waits for the particles, runs from the copy to the current data and then
 * stores the new standing.
 */
#include "framework/extras/economy/player_level_view.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"
#include "framework/ui/widgets/ui_glow_control.h"

namespace Veltrane {

void PlayerLevelView::Describe(Engine::TypeBuilder<PlayerLevelView>& type) {
  type.Base<Engine::Component>()
      .Field("progressSlider", &PlayerLevelView::_progressSlider)
      .Field("levelLabel", &PlayerLevelView::_levelLabel)
      .Field("experienceRewardFeedback", &PlayerLevelView::_experienceRewardFeedback)
      .Field("sliderFillDuration", &PlayerLevelView::_sliderFillDuration)
      .Optional(&PlayerLevelView::_levelDataProvider)
      .Required(&PlayerLevelView::_gameEventDispatcher);
  CountingTrigger::DescribeIn(type, &PlayerLevelView::_trigger);
}

const IHudLevelData* PlayerLevelView::CurrentData() const {
  return _levelDataProvider ? _levelDataProvider->LevelData() : nullptr;
}

void PlayerLevelView::OnStart() {
  // Data that was set before the start is kept and not replaced by the provider's.
  if (!_levelData) SetLevelData(CurrentData());
  _listeners = GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<ExperienceRewardEvent>(Engine::Method<&PlayerLevelView::OnExperience>(this));
}

void PlayerLevelView::SetLevelData(const IHudLevelData* data) {
  if (!data) return;
  _levelData = {data->Level(), data->LevelProgress()};
  SetLevelLabel(_levelData->Level);
  SetProgressSlider(_levelData->Progress);
}

void PlayerLevelView::SetLevelLabel(int level) {
  if (_levelLabel) _levelLabel->SetText(Engine::ToText(level));
}

void PlayerLevelView::SetProgressSlider(float progress) {
  if (_progressSlider) _progressSlider->SetValue(progress);
}

std::shared_ptr<IPositionProvider> PlayerLevelView::ParticlesTarget() {
  return std::make_shared<TransformPositionProvider>(_levelLabel ? &_levelLabel->Transform() : &Transform());
}

void PlayerLevelView::OnExperience(const ExperienceRewardEvent& event) {
  if (!_experienceRewardFeedback || event.Amount == 0 || !event.StartTransform) return;
  _experienceRewardFeedback->Spawn(*this).Init(event.Amount, event.StartTransform.Get(), *this);
  // A new gain replaces a running animation. The stored standing changes only at the end of
  // Animate, so the new run begins again from the old standing and covers both gains.
  StopAllCoroutines();
  StartCoroutine(Animate());
}

// Going from level 3 at 0.8 to level 5 at 0.25 fills 0.8 to 1, then 0 to 1, then 0 to 0.25. With a
// fill duration of 1 this takes about 1.45 seconds.
Engine::Routine PlayerLevelView::Animate() {
  co_yield _trigger.Wait();
  const IHudLevelData* now = CurrentData();
  if (now && _levelData) {
    // Both ends are copied before the first wait, so the loop does not depend on the provider's
    // object while frames pass.
    const Standing start = *_levelData, end{now->Level(), now->LevelProgress()};
    for (int level = start.Level; level <= end.Level; ++level) {
      const float from = level == start.Level ? start.Progress : 0, to = level == end.Level ? end.Progress : 1;
      SetLevelLabel(level);
      co_yield Fill(from, to);
    }
  }
  // Stores and shows the latest data. This also covers the cases in which the loop did not run,
  // such as a lower level than before.
  SetLevelData(CurrentData());
}

Engine::Routine PlayerLevelView::Fill(float from, float to) {
  // The time is proportional to the distance, so the speed is the same for whole and partial bars.
  // Equal ends give a duration of 0, which skips the loop and its division.
  const float duration = std::abs(to - from) * _sliderFillDuration;
  for (float time = 0; time < duration;) {
    co_yield Engine::Routine::NextFrame{};
    time += Engine::Time::Delta();
    // The cap at 1 makes the last step land on the end value, even when a long frame overshoots
    // the duration.
    SetProgressSlider(Engine::Lerp(from, to, std::min(time / duration, 1.0f)));
  }
}

}  // namespace Veltrane
