/*
 * Flies reward coins to the top bar's currency icon and sets the counter going again at the end.
 * Launch copies the flight and Init arms it; the timeline then calls CoinFlyToDestination, whose
 * tweens end in Arrive. _isFlying lets only one of Arrive and OnDisable finish a flight, so Init
 * has to run before either.
 */
#include "game/features/rewards/coin_fly_controller.h"

#include "engine/motion/timeline/timeline_director.h"
#include "engine/motion/transform_tweens.h"
#include "engine/sound/sounds.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/hud/top_bar_screen_controller.h"

namespace Zelkin {

void CoinFlyController::Describe(Engine::TypeBuilder<CoinFlyController>& type) {
  type.Base<Component>()
      .Field("timeline", &CoinFlyController::_timeline)
      .Field("coins", &CoinFlyController::_coins)
      .Operation("CoinFlyToDestination", &CoinFlyController::CoinFlyToDestination);
}

void CoinFlyController::Launch(const Engine::SceneObject& flight, Engine::Transform& parent,
                               Engine::Action onComplete) {
  const TopBarScreenController* topBar = TopBarScreenController::Find();
  if (!topBar) return onComplete();
  Engine::Instantiate(flight, &parent)
      .Need<CoinFlyController>()
      .Init(topBar->GetShopCurrencyIcon(), topBar->GetShopCurrencyVFX(), std::move(onComplete));
}

void CoinFlyController::UpdateTopBarCurrencyCounter() {
  TopBarScreenController* topBar = TopBarScreenController::Find();
  if (!topBar) return;
  topBar->SubscribleGoldChangeUI();
  topBar->UpdateLatestCurrency();
}

void CoinFlyController::Init(Engine::SceneObject* destination, Engine::SceneObject* topbarVFX,
                             Engine::Action onComplete) {
  _flyDestination = destination;
  _topbarVFX = topbarVFX;
  _onComplete = std::move(onComplete);
  _isFlying = true;
  Transform().SetLocalPosition({0, 0, -50});
}

void CoinFlyController::CoinFlyToDestination() {
  _timeline->SetEnabled(false);
  if (!_flyDestination || _coins.empty()) return Arrive();
  Engine::Vec3 goal = _flyDestination->Transform().Position();
  // The coins stay at the depth of the flight; with the icon's Z they would leave its plane.
  goal.Z = Transform().Position().Z;
  // The duration follows from the distance: at 3.5 units a second a coin 7 units away takes 2
  // seconds and one 3.5 units away takes 1.
  for (const auto& coin : _coins) {
    Engine::MoveTo(*coin, goal, COIN_FLY_SPEED)
        .SetSpeedBased()
        .SetEase(Engine::Ease::InSine)
        .OnComplete(Engine::Method<&CoinFlyController::Arrive>(this));
  }
}

void CoinFlyController::Arrive() {
  // The flag drops first, so the other coins' tweens and the OnDisable that SetActive(false) sets
  // off below find nothing left to do.
  if (!std::exchange(_isFlying, false)) return;
  // Switching off and on restarts the effect even if it is still active from an earlier flight.
  if (_topbarVFX) {
    _topbarVFX->SetActive(false);
    _topbarVFX->SetActive(true);
  }
  Engine::Sounds::Get().Play(AudioIds::kSfxDailyRewardCollect);
  _onComplete();
  UpdateTopBarCurrencyCounter();
  Host().SetActive(false);
  Engine::Destroy(&Host());
}

void CoinFlyController::OnDisable() {
  if (!std::exchange(_isFlying, false)) return;
  // This path does not run _onComplete, and it leaves the counter alone when the icon is gone or
  // inactive.
  if (_flyDestination && _flyDestination->IsActive()) UpdateTopBarCurrencyCounter();
  Engine::Destroy(&Host());
}

}  // namespace Zelkin
