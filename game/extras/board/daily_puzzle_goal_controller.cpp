/*
 * Fades the goal in and out, swaps the effect around it and sends a copy of it travelling.
 * Appearing brings the idle effect, while disappearing and travelling bring the pop effect. They
 * all go through SpawnTileParticles, which keeps the one current effect in _currentFX.
 */
#include "game/extras/board/daily_puzzle_goal_controller.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/board/travel/transform_fx_extension.h"
#include "game/board/travel/traveling_element_ui_extension.h"

namespace Zelkin {

void DailyPuzzleGoalController::Describe(Engine::TypeBuilder<DailyPuzzleGoalController>& type) {
  using Self = DailyPuzzleGoalController;
  type.Base<Component>()
      .Field("travelingGoalPrefab", &Self::_travelingGoalPrefab)
      .Field("visualsCanvasGroup", &Self::_visualsCanvasGroup)
      .Field("fxContainer", &Self::_fxContainer)
      .Field("idleFxPrefab", &Self::_idleFxPrefab)
      .Field("popFxPrefab", &Self::_popFxPrefab);
}

void DailyPuzzleGoalController::DoAppearAnimation(Engine::Action onCompleteCallback) {
  DoFadeAnimation(0, 1, std::move(onCompleteCallback));
  DoIdleParticles();
}

void DailyPuzzleGoalController::DoDisappearAnimation(Engine::Action onCompleteCallback) {
  DoFadeAnimation(1, 0, std::move(onCompleteCallback));
  DoPopParticles();
}

void DailyPuzzleGoalController::DoFadeAnimation(float initialValue, float finalValue,
                                                Engine::Action onCompleteCallback) {
  // Two fades at once would both write the same Alpha.
  Engine::TweensOf(_visualsCanvasGroup.Get()).Kill();
  _visualsCanvasGroup->Alpha = initialValue;
  Engine::FadeTo(*_visualsCanvasGroup, finalValue, 0.2f);
  onCompleteCallback();
}

// Punches the current effect, not the goal itself; without an effect nothing happens.
void DailyPuzzleGoalController::DoHighlightAnimation() {
  if (!_currentFX) return;
  Engine::PunchScale(*_currentFX, {0.2f, 0.2f, 0.2f}, 1, {.Vibrato = 4, .Elasticity = 0.5f}).SetDelay(0.3f);
}

void DailyPuzzleGoalController::StartTravel(Engine::Vec3 destination) {
  DoPopParticles();
  TravelingElementUIExtension* goal = TransformExtension::InstantiateElement(&Transform(), _travelingGoalPrefab.Get());
  // With no copy to wait for, completion is reported at once, or whoever waits for OnComplete
  // would wait forever.
  if (!goal) return OnComplete.Raise();
  // Subscribed before the journey starts, so that an arrival within TravelTo is not missed.
  goal->OnComplete += Engine::Tied(this, [this] { OnComplete.Raise(); });
  goal->TravelTo(destination, true);
}

void DailyPuzzleGoalController::SpawnTileParticles(const Engine::Transform* prefab, float time) {
  StopFx();
  _currentFX = TransformFxExtension::InstantiateFx(_fxContainer.Get(), prefab, time, true);
  // The new effect takes over the visibility last asked for, so Hide still holds after an idle
  // effect gives way to a pop.
  SetFxVisible(_visibleFx);
}

void DailyPuzzleGoalController::SetFxVisible(bool visible) {
  _visibleFx = visible;
  if (_currentFX) _currentFX->Host().SetActive(visible);
}

void DailyPuzzleGoalController::StopFx() {
  // The field is emptied before the object is destroyed, so a second call finds nothing to do.
  if (const auto fx = std::exchange(_currentFX, nullptr)) Engine::Destroy(&fx->Host());
}

}  // namespace Zelkin
