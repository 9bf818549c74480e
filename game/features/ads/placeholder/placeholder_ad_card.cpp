/*
 * Shows a card that counts down in place of a video and reports its stages through the callbacks
 * in Show. Opening stops game time, the countdown runs on unscaled time, and destruction restores
 * the old scale and reports the close.
 */
#include "game/features/ads/placeholder/placeholder_ad_card.h"

#include <cmath>

#include "engine/frame/loop.h"
#include "engine/ui/widgets/slider.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"

namespace Zelkin {

using Engine::Time;

void PlaceholderAdCard::Describe(Engine::TypeBuilder<PlaceholderAdCard>& type) {
  type.Base<Component>()
      .Field("status", &PlaceholderAdCard::_status)
      .Field("progress", &PlaceholderAdCard::_progress)
      .Operation("Close", &PlaceholderAdCard::Close);
}

bool PlaceholderAdCard::Open(Show show) {
  auto* screens = Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager();
  const Veltrane::UIScreen* card = screens ? Veltrane::UIScreen::Load("ads/card") : nullptr;
  // None of the callbacks has run at this point, so the caller must report the failure itself.
  if (!card) return false;
  screens->PushAndShow(card, false,
                       [show](Veltrane::UIScreen& screen) { screen.Host().Need<PlaceholderAdCard>()._show = show; });
  return true;
}

void PlaceholderAdCard::OnStart() {
  // A screen that opens later is drawn beneath it, yet would take its close button's touches away.
  Host().Need<Veltrane::UIScreen>().Covered += [](Veltrane::UIScreen& card) { card.SetInteractionsEnabled(true); };
  _timeScale = Time::Scale();
  Time::SetScale(0);
  _show.OnOpened();
  StartCoroutine(CountDown());
}

Engine::Routine PlaceholderAdCard::CountDown() {
  int shownSeconds = 0;
  // Game time has a scale of 0 here, so only the unscaled delta brings the countdown to its end.
  for (float left = kDuration; left > 0; left -= Time::UnscaledDelta()) {
    _progress->SetValue(1 - left / kDuration);
    // Rounding up shows 5 from the start and 1 during the last second. The text is set only when
    // the number changes; starting from 0 makes the first frame set it.
    if (const int seconds = static_cast<int>(std::ceil(left)); std::exchange(shownSeconds, seconds) != seconds) {
      _status->SetLocalizedTextKey(
          Veltrane::LocalizeTextKey(_show.IsRewarded ? "ad_card_reward_in" : "ad_card_ends_in").AddParamValue(seconds));
    }
    co_yield Engine::Routine::NextFrame{};
  }
  _progress->SetValue(1);
  _status->SetTextKey(_show.IsRewarded ? "ad_card_reward_earned" : "ad_card_ended");
  _show.OnFinished();
}

void PlaceholderAdCard::Close() {
  // A second tap or a back key during closing ends here, so the screen is closed once.
  if (std::exchange(_isClosing, true)) return;
  // With the countdown stopped, OnFinished can no longer fire, so closing early forfeits the
  // reward.
  StopAllCoroutines();
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this);
}

void PlaceholderAdCard::OnDestroy() {
  // The scale is empty if OnStart never ran, and then there is nothing to restore.
  if (_timeScale) Time::SetScale(*_timeScale);
  _show.OnClosed();
}

}  // namespace Zelkin
