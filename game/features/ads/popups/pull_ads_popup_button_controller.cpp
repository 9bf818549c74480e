/*
 * Switches a button on while a rewarded video is ready for it, plays the video on a tap and grants
 * a reward from the economy configuration. A timed refresh asks whether a video may be offered,
 * requests one, and shows the button once it has loaded. Placement changes and finished videos
 * zero the timer, so the next update refreshes at once. The payout is static and does not depend
 * on the button still being there.
 */
#include "game/features/ads/popups/pull_ads_popup_button_controller.h"

#include "engine/frame/loop.h"
#include "engine/sound/sounds.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/operation_context.h"
#include "framework/economy/operations/economy_services.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "framework/util/log/log.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/ads/video/ads_screen.h"
#include "game/features/ads/video/video_ads_placements.h"
#include "game/features/rewards/reward_instant_popup_controller.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/model/economy/game_economy_config.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::PlacementState;
using Veltrane::Services;

void PullAdsPopupButtonController::Describe(Engine::TypeBuilder<PullAdsPopupButtonController>& type) {
  using Self = PullAdsPopupButtonController;
  type.Base<Component>()
      .Field("button", &Self::_button)
      .Field("rewardPopupPrefab", &Self::_rewardPopupPrefab)
      .Field("gameScreenController", &Self::_gameScreenController)
      .Required(&Self::_rewardedAdsManager)
      .Required(&Self::_gameDataProxy)
      .Operation("ShowVideo", &Self::ShowVideo);
}

void PullAdsPopupButtonController::OnStart() {
  // Zeroing the time is enough: the next OnUpdate finds it in the past, and several changes within
  // one frame cost a single refresh.
  Services::Get().Resolve<VideoAdsPlacements>()->GetRewardedVideoPlacement(AdsSource::BoardButton)->StateChanged +=
      Engine::Tied(this, [this](Veltrane::AdPlacement&, PlacementState, PlacementState) { _nextRefresh = 0; });
}

void PullAdsPopupButtonController::OnUpdate() {
  constexpr double kRefreshInterval = 0.5;
  if (Engine::Time::UnscaledNow() < _nextRefresh) return;
  _nextRefresh = Engine::Time::UnscaledNow() + kRefreshInterval;

  const bool isOffered = IsOffered();
  // Repeated at each refresh while the offer stands; the manager ignores it while the ad state is
  // not idle or the source is capped.
  if (isOffered) _rewardedAdsManager->LoadRewardedVideo(AdsSource::BoardButton);
  _button->Host().SetActive(isOffered && _rewardedAdsManager->IsVideoLoaded(AdsSource::BoardButton));
}

bool PullAdsPopupButtonController::IsOffered() {
  const IAdsScreen* game = _gameScreenController.Get();
  if (game && !game->OffersVideos()) return false;
  if (_rewardedAdsManager->IsRewardedVideoCapped(AdsSource::BoardButton)) return false;
  // Read once and kept for the component's life. The cap check above comes first, and the manager
  // reports a cap until its game-loaded handler has run, so the configuration is not asked before
  // then.
  if (!_isEnabled)
    _isEnabled = _gameDataProxy->Config()->GetBoosterGlobal(KeyConstants::WATCH_ADS_BUTTON_ENABLE).ToBool();
  return *_isEnabled;
}

void PullAdsPopupButtonController::ShowVideo() {
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  // The reward may come after the player has left this screen, and is due all the same.
  _rewardedAdsManager->WatchVideo(AdsSource::BoardButton,
                                  [button = Engine::Ref(this), popup = _rewardPopupPrefab](bool isRewarded) {
                                    if (button) button->_nextRefresh = 0;
                                    if (isRewarded) GrantReward(popup);
                                  });
}

void PullAdsPopupButtonController::GrantReward(const Engine::Ref<Veltrane::UIScreen>& popup) {
  auto& gameData = *Services::Get().Resolve<GameDataProxy>();
  const auto* reward = gameData.Config()->Economy->GlobalRewards.Find("videoads_pull_reward");
  // Find yields a pointer to an entry that may itself hold null, hence two null checks. An amount
  // of 0 or less counts as empty too.
  if (!reward || !*reward || (*reward)->Value.Amount <= 0) {
    LogE("The global reward \"videoads_pull_reward\" is missing or empty, so the video pays nothing");
    return;
  }
  Services::Get()
      .Resolve<Veltrane::IRewardGranter>()
      ->Grant(*reward, std::make_shared<Veltrane::OperationContext>("video_ad_reward"))
      .OnCompleted([](const Engine::Task<>& grant) {
        if (const auto failure = grant.Failure()) LogX(failure);
      });
  // Comes before the popup check, so a missing popup costs the player only the display.
  gameData.Save();
  if (!popup) return;

  // A separate reward carries the same value to the popup. The lambda shares its ownership, so it
  // lives until the screen has been created.
  const auto shown = std::make_shared<Veltrane::CurrencySetReward>();
  shown->Currency.Add((*reward)->Value);
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      popup.Get(), true,
      [shown](Veltrane::UIScreen& screen) { screen.Host().Need<RewardInstantPopupController>().Init(shown, nullptr); });
}

}  // namespace Zelkin
