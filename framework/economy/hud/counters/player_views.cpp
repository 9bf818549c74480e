/*
 * Shows the player's level and portrait on the HUD and passes presses on as game events. The level
 * counter fills its label and slider from IHudLevelData at the start; an ExperienceRewardEvent
 * then spawns the feedback effect and counts up from the standing kept in _levelData. The portrait
 * redraws itself on UserProfileChanged. The play button raises GameStartEvent and floats the cost
 * when an ExpendEnergyEvent arrives. The level counter requires its dispatcher, while the other
 * two take it as optional, and the play button removes itself without one.
 */
#include "framework/economy/hud/counters/player_views.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"
#include "framework/economy/views/floater.h"
#include "framework/ui/widgets/ui_glow_control.h"
#include "framework/util/log/log.h"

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
  // Data that was set before the start is kept.
  if (!_levelData) SetLevelData(CurrentData());
  _listeners = GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<ExperienceRewardEvent>(Engine::Method<&PlayerLevelView::OnExperience>(this));
}

// Writes the data to the label and slider at once and remembers it as the standing from which the
// next Animate counts. Null data changes nothing, so the last values stay on display.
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
  // Ends a count still in progress, so that two do not write to the same label and slider. It has
  // to come before StartCoroutine, or it would stop the new count as well.
  StopAllCoroutines();
  StartCoroutine(Animate());
}

// Counts from _levelData to the provider's present standing, with one slider fill for each level.
// From level 3 at 0.8 to level 5 at 0.25, it fills 0.8 to 1 on level 3, 0 to 1 on level 4 and 0 to
// 0.25 on level 5. _levelData changes only at the end, so after a count that was cut short the
// next one starts from the last settled standing.
Engine::Routine PlayerLevelView::Animate() {
  co_yield _trigger.Wait();
  // Read after the wait, so that gains made during it are counted too.
  const IHudLevelData* now = CurrentData();
  if (now && _levelData) {
    const Standing start = *_levelData, end{now->Level(), now->LevelProgress()};
    for (int level = start.Level; level <= end.Level; ++level) {
      const float from = level == start.Level ? start.Progress : 0, to = level == end.Level ? end.Progress : 1;
      SetLevelLabel(level);
      co_yield Fill(from, to);
    }
  }
  // Settles the display where the loop wrote nothing: after a drop in level, or when the new level
  // stands at 0 and the slider is still full from the level before.
  SetLevelData(CurrentData());
}

// Takes time in proportion to the distance: with a _sliderFillDuration of 2, the way from 0.8 to 1
// takes 0.4. The limit of 1 makes the last step land exactly on the target, even after a long
// frame. When both ends are equal the duration is 0, and the loop with its division is skipped.
Engine::Routine PlayerLevelView::Fill(float from, float to) {
  const float duration = std::abs(to - from) * _sliderFillDuration;
  for (float time = 0; time < duration;) {
    co_yield Engine::Routine::NextFrame{};
    time += Engine::Time::Delta();
    SetProgressSlider(Engine::Lerp(from, to, std::min(time / duration, 1.0f)));
  }
}

void PlayerPortraitView::Describe(Engine::TypeBuilder<PlayerPortraitView>& type) {
  type.Base<Engine::Component>()
      .Field("portraitImage", &PlayerPortraitView::_portraitImage)
      .Optional(&PlayerPortraitView::_portraitProvider)
      .Optional(&PlayerPortraitView::_gameEventDispatcher)
      .Operation("OnPortraitClicked", &PlayerPortraitView::OnPortraitClicked);
}

void PlayerPortraitView::OnAwake() {
  // Connected before the first refresh, which then draws the portrait as it stands.
  SetConnectionsEnabled(true);
  RefreshPortrait();
}

void PlayerPortraitView::RefreshPortrait() {
  _portraitImage->Sprite = _portraitProvider ? _portraitProvider->Portrait() : nullptr;
  _portraitImage->SetEnabled(_portraitImage->Sprite != nullptr);  // without a sprite it would be a white square
}

void PlayerPortraitView::SetConnectionsEnabled(bool enabled) {
  if (!_portraitProvider) return;
  // Removed first in either case, so that enabling twice still leaves one subscription.
  _portraitProvider->UserProfileChanged -= Engine::Method<&PlayerPortraitView::RefreshPortrait>(this);
  if (enabled) _portraitProvider->UserProfileChanged += Engine::Method<&PlayerPortraitView::RefreshPortrait>(this);
}

void PlayerPortraitView::OnPortraitClicked() {
  if (_gameEventDispatcher) _gameEventDispatcher->Raise(HudPortraitClickedEvent());
}

void PlayButtonController::Describe(Engine::TypeBuilder<PlayButtonController>& type) {
  type.Base<Engine::Component>()
      .Field("energyCostFloater", &PlayButtonController::_energyCostFloater)
      .Field("fromTransform", &PlayButtonController::_fromTransform)
      .Optional(&PlayButtonController::_gameEventDispatcher)
      .Operation("OnPlayPressed", &PlayButtonController::OnPlayPressed);
}

void PlayButtonController::OnAwake() {
  if (!_gameEventDispatcher) {
    LogE("PlayButton cant work without the GameEventDispatcher", this);
    return Engine::Destroy(this);
  }
  _listeners = GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<ExpendEnergyEvent>(Engine::Method<&PlayButtonController::OnExpendEnergy>(this));
}

void PlayButtonController::OnPlayPressed() {
  if (_gameEventDispatcher) _gameEventDispatcher->Raise(GameStartEvent());
}

void PlayButtonController::OnExpendEnergy(const ExpendEnergyEvent& event) {
  // An event without an expenditure shows nothing; an amount of 5 floats up as "-5".
  if (!event.Expenditure || !_energyCostFloater || !_fromTransform) return;
  Floater::Spawn(*_energyCostFloater, *_fromTransform, "-" + Engine::ToText(event.Expenditure->Amount));
}

}  // namespace Veltrane
