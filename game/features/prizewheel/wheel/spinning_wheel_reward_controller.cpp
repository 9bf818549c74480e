/*
 * Shows the prize that was won and, after a pause, offers the player to go on. ShowReward fills in
 * the picture, the text and the particles, plays the sound, then opens the container and starts
 * the timer. Opening and closing both go through ShowOrHideRewardAnimation, which also ends a
 * running timer.
 */
#include "game/features/prizewheel/wheel/spinning_wheel_reward_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/particle_graphic.h"
#include "game/features/prizewheel/spinning_wheel_ui_helper.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void SpinningWheelRewardController::Describe(Engine::TypeBuilder<SpinningWheelRewardController>& type) {
  using Self = SpinningWheelRewardController;
  type.Base<Engine::Component>()
      .Field("rewardContainer", &Self::_rewardContainer)
      .Field("specialReward", &Self::_specialReward)
      .Field("normalReward", &Self::_normalReward)
      .Field("tapToContinueLabel", &Self::_tapToContinueLabel)
      .Field("normalRewardSprites", &Self::_normalRewardSprites)
      .Field("specialRewardSprites", &Self::_specialRewardSprites)
      .Field("rewardIcon", &Self::_rewardIcon)
      .Field("rewardAmount", &Self::_rewardAmount);
}

void SpinningWheelRewardController::ShowReward(const SpinningWheelEntry& entry) {
  constexpr float kRevealSeconds = 1.5f;

  _normalReward->SetActive(!entry.Special);
  _specialReward->SetActive(entry.Special);
  SpinningWheelUIHelper::ShowIcon(*_rewardIcon, entry.Value());
  // The particles copy the sprite that ShowIcon has just set, so this loop must come after it, or
  // they would fly with the previous prize's icon.
  for (const auto& particles : entry.Special ? _specialRewardSprites : _normalRewardSprites) {
    particles->Sprite = _rewardIcon->Sprite;
  }
  const Veltrane::CurrencyValue& prize = entry.Value();
  const Veltrane::ICurrencyConfig* currency = Veltrane::CurrencyReference::Load(prize.Currency.Id());
  // A currency without a configuration is shown by its id: an amount of 50 with the id "gold"
  // reads "50 gold".
  _rewardAmount->SetText(Engine::Format("{0} {1}", prize.Amount, currency ? currency->Name() : prize.Currency.Id()));
  Engine::Sounds::Get().Play(entry.Special ? AudioIds::kStgWheel01 : AudioIds::kStgWheel02);

  // Must come before the new timer is stored, because it kills whatever _wait holds and would stop
  // the new one at once.
  ShowOrHideRewardAnimation(true);
  _wait = Engine::Sequence()
              .Wait(kRevealSeconds)
              .SetTarget(*this)
              .OnComplete(Engine::Method<&SpinningWheelRewardController::OfferToContinue>(this));
}

void SpinningWheelRewardController::ShowOrHideRewardAnimation(bool show) {
  // Without this, the timer of a reveal that is already closed could still run out and call
  // OfferToContinue during the next one.
  _wait.Kill();
  // Hidden on opening as well as on closing, so each reveal starts without the label, which has to
  // wait for the timer.
  _tapToContinueLabel->SetActive(false);
  _rewardContainer->SetActive(show);
}

}  // namespace Zelkin
