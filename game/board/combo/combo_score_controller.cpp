/*
 * Shows the length of a run as a gauge with one image per step. A flag tells whether a run is on:
 * the intro plays only at its first combo, and a stop without a run does nothing. The number of
 * images is also the cap that ComboController puts on an award.
 */
#include "game/board/combo/combo_score_controller.h"

#include "engine/motion/animation/tween_animation.h"

namespace Zelkin {

void ComboScoreAnimator::Describe(Engine::TypeBuilder<ComboScoreAnimator>& type) {
  type.Base<Component>()
      .Field("introAnimation", &ComboScoreAnimator::_introAnimation)
      .Field("exitAnimation", &ComboScoreAnimator::_exitAnimation)
      .Field("breakAnimation", &ComboScoreAnimator::_breakAnimation)
      .Field("newComboValueAnimation", &ComboScoreAnimator::_newComboValueAnimation);
}

void ComboScoreAnimator::PlayOnCombo() {
  _newComboValueAnimation->Restart();
}

void ComboScoreAnimator::PlayBodyAnimation(Engine::TweenAnimation& animation) {
  // Keeps two body animations from moving the gauge at the same time.
  if (_currentBodyAnimation) _currentBodyAnimation->Pause();
  _currentBodyAnimation = &animation;
  animation.Restart();
}

void ComboScoreController::Describe(Engine::TypeBuilder<ComboScoreController>& type) {
  type.Base<Component>()
      .Field("comboScoreAnimator", &ComboScoreController::_comboScoreAnimator)
      .Field("visualsContainer", &ComboScoreController::_visualsContainer)
      .Field("comboLabel", &ComboScoreController::_comboLabel)
      .Field("scoreVisualImages", &ComboScoreController::_scoreVisualImages);
}

void ComboScoreController::Init(bool comboEnabled) {
  _visualsContainer->SetActive(comboEnabled);
  SetVisualState(0);
}

void ComboScoreController::OnCombo(int combo) {
  if (!std::exchange(_comboActive, true)) _comboScoreAnimator->PlayIntro();
  _comboScoreAnimator->PlayOnCombo();
  // With six images combo 4 shows index 3, and combo 9 stays at index 5.
  SetVisualState(std::min(MaxComboScore(), combo) - 1);
}

void ComboScoreController::OnComboStop(bool comboBreak) {
  // The image of the last step is left as it is; the next combo or Init changes it.
  if (!std::exchange(_comboActive, false)) return;
  comboBreak ? _comboScoreAnimator->PlayBreak() : _comboScoreAnimator->PlayExit();
}

void ComboScoreController::SetVisualState(int index) {
  for (int step = 0; step < MaxComboScore(); ++step) _scoreVisualImages[step]->SetActive(step == index);
  // The label is hidden at the last step, which is index 5 with six images.
  _comboLabel->SetActive(index != MaxComboScore() - 1);
}

}  // namespace Zelkin
