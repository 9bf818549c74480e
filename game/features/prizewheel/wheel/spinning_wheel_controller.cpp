/*
 * Takes a wheel through one spin, from the draw to the dismissed reveal, and leaves the drawing to
 * the disc, theme and reveal parts. Init sets the theme and fills the slices; Spin then picks the
 * prize before the disc moves, and the disc turns to that prize. GiveReward grants and reveals it,
 * and a tap on the reveal clears _rewardToGive, which blocks further spins until then. Outside the
 * section Trivia the owner has to call GiveReward itself, or the wheel stays blocked until the
 * next Init.
 */
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"

#include "game/features/prizewheel/wheel/spinning_wheel_reward_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_the_wheel_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_theme_controller.h"
#include "game/ui/overlays/lock_controller.h"
#include "game/ui/visuals/ui_grayscale_controller.h"

namespace Zelkin {

void SpinningWheelController::Describe(Engine::TypeBuilder<SpinningWheelController>& type) {
  using Self = SpinningWheelController;
  type.Base<Engine::Component>()
      .Field("themeController", &Self::_themeController)
      .Field("wheelController", &Self::_wheelController)
      .Field("rewardController", &Self::_spinningWheelRewardController)
      .Field("lockController", &Self::LockController)
      .Field("grayscaleController", &Self::_grayscaleController)
      .Required(&Self::_spinningWheelManager)
      .Operation("OnRewardTap", &Self::OnRewardTap)
      .Operation("OnTapToSkipWheelAnimation", &Self::OnTapToSkipWheelAnimation);
}

void SpinningWheelController::Init(const WheelTheme& wheelTheme) {
  if (!wheelTheme) return;
  _wheelTheme = wheelTheme;
  // Forgets a prize that was drawn but not dismissed, so the wheel can spin again after a new
  // Init.
  _rewardToGive = nullptr;

  // Removing the handler before adding it keeps a single subscription when Init runs again; with
  // two, OnWheelStopped would run twice for one spin.
  _wheelController->WheelAnimationCompleted -= Engine::Method<&SpinningWheelController::OnWheelStopped>(this);
  _wheelController->WheelAnimationCompleted += Engine::Method<&SpinningWheelController::OnWheelStopped>(this);
  _wheelController->Init(wheelTheme);
  _themeController->UpdateTheme(wheelTheme);
  _spinningWheelRewardController->ShowOrHideRewardAnimation(false);
  LockController->Init(_wheelController->Transform(), Engine::Method<&SpinningWheelController::OnSetLocked>(this));
  OnSetLocked(false);
  _wheelController->UpdateRewardPiesInTheWheel(
      _spinningWheelManager->GenerateNewRewards(wheelTheme, SpinningWheelTheWheelController::TOTAL_REWARDS));
}

void SpinningWheelController::Spin(SpinningWheelSection section) {
  if (!_wheelTheme || _rewardToGive) return;
  _section = section;
  _rewardToGive = _spinningWheelManager->GetRandomRewardFromThePool(section, _wheelTheme);
  // The position is looked up for the very entry that was drawn. If the draw gives null, the disc
  // stays at rest and Spin can be called again.
  if (_rewardToGive) _wheelController->DoWheelAnimation(_wheelController->GetRewardPosition(_rewardToGive));
}

void SpinningWheelController::OnWheelStopped() {
  // Taken before anything else runs, because granting the prize may lead a listener to call Init,
  // which clears _rewardToGive.
  const auto reward = _rewardToGive->Reward();
  // In this section the prize is already granted and its reveal open when the listeners below hear
  // that the disc has stopped.
  if (_section == SpinningWheelSection::Trivia) GiveReward();
  OnWheelAnimationCompleted.Raise(*reward);
}

void SpinningWheelController::GiveReward() {
  // The prize stays set while its reveal is open, so the second test is what stops a repeated call
  // from granting it twice.
  if (!_rewardToGive || IsShowingReward()) return;
  const WheelEntry prize = _rewardToGive;  // a listener of the wallet may call Init
  // The reveal opens before the grant, so a listener of the grant that calls GiveReward again is
  // turned away by the test above.
  _spinningWheelRewardController->ShowReward(*prize);
  _wheelController->RefreshPie(prize);
  _spinningWheelManager->GiveReward(_section, _wheelTheme, prize);
}

void SpinningWheelController::OnRewardTap() {
  if (!IsShowingReward() || _spinningWheelRewardController->IsAnimating()) return;
  _spinningWheelRewardController->ShowOrHideRewardAnimation(false);
  // Cleared before the event is raised, so a listener can call Spin at once; otherwise that call
  // would be ignored.
  _rewardToGive = nullptr;
  OnRewardsClaimed.Raise();
}

void SpinningWheelController::OnTapToSkipWheelAnimation() {
  _wheelController->SkipWheelAnimation();
}

void SpinningWheelController::SetLocked(bool locked) {
  LockController->SetLocked(locked);
}

void SpinningWheelController::OnSetLocked(bool locked) {
  // Inactive images too: screens lock their wheel before they are shown.
  for (Engine::Image* image : _grayscaleController->Host().GetComponentsInChildren<Engine::Image>(true)) {
    _grayscaleController->SetGrayMaterialEnabled(image, locked);
  }
}

bool SpinningWheelController::IsAnimating() const {
  return _wheelController->IsAnimating();
}

bool SpinningWheelController::IsShowingReward() const {
  return _spinningWheelRewardController->IsActive();
}

}  // namespace Zelkin
