/*
 * Lets a rewarded video pay for a spin. Init comes first, since LoadVideo asks the manager that it
 * stores. Watch plays a loaded video or else starts a load, and OnVideoDone turns a rewarded end
 * into SpinPaid and requests the next video.
 */
#include "game/features/prizewheel/popup/spinning_wheel_video_controller.h"

#include "framework/core/services/services.h"
#include "framework/marketing/ads/ad_placement.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/ads/video/video_ads_placements.h"
#include "game/features/prizewheel/spinning_wheel_manager.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/model/time/date_utils.h"

namespace Zelkin {

using Veltrane::Services;

void SpinningWheelVideoController::Describe(Engine::TypeBuilder<SpinningWheelVideoController>& type) {
  type.Base<Engine::Component>()
      .Field("videoButtonLabel", &SpinningWheelVideoController::_videoButtonLabel)
      .Field("loadingVideoIndicator", &SpinningWheelVideoController::_loadingVideoIndicator)
      .Required(&SpinningWheelVideoController::_rewardedAds)
      .Operation("LoadVideo", &SpinningWheelVideoController::LoadVideo);
}

void SpinningWheelVideoController::Init(ISpinningWheelManager& manager) {
  using Veltrane::PlacementState;
  _manager = &manager;
  Veltrane::AdPlacement* placement =
      Services::Get().Resolve<VideoAdsPlacements>()->GetRewardedVideoPlacement(AdsSource::DailyReward);
  if (!placement) return;
  // StateChanged tells of later changes only, so the present state is read once by hand; a load
  // already under way would otherwise show no indicator.
  _loadingVideoIndicator->SetActive(placement->State() == PlacementState::Loading);
  placement->StateChanged += Engine::Tied(this, [this](Veltrane::AdPlacement&, PlacementState, PlacementState state) {
    _loadingVideoIndicator->SetActive(state == PlacementState::Loading);
  });
}

void SpinningWheelVideoController::UpdateLabel() {
  // Keeps the label's key and puts in the count of the moment. The label does not follow the count
  // by itself, so this has to be called again after a video.
  _videoButtonLabel->SetLocalizedTextKey(Veltrane::LocalizeTextKey(_videoButtonLabel->Key())
                                             .AddParamValue(_rewardedAds->GetRemainingAds(AdsSource::DailyReward)));
}

void SpinningWheelVideoController::LoadVideo() {
  // A load is pointless while a video is ready, or when the manager says that none can be watched
  // any more.
  if (!_manager->CanWatchAd() || _rewardedAds->IsVideoLoaded(AdsSource::DailyReward)) return;
  _rewardedAds->LoadRewardedVideo(AdsSource::DailyReward);
}

void SpinningWheelVideoController::Watch() {
  if (!_rewardedAds->IsVideoLoaded(AdsSource::DailyReward)) return LoadVideo();  // the last load may have failed
  if (!_rewardedAds->WatchVideo(AdsSource::DailyReward,
                                Engine::Method<&SpinningWheelVideoController::OnVideoDone>(this)))
    return;
  GameModel& player = *Services::Get().Resolve<GameDataProxy>()->Model();
  // Stamped as soon as playback is accepted, so a video that ends without a reward counts too; a
  // refused start leaves the old time.
  player.SpinningWheelData.LastWatchAdsFreeSpinningWheelTimestamp = DateUtils::NowServerTimestamp();
}

void SpinningWheelVideoController::OnVideoDone(bool isRewarded) {
  if (!isRewarded) return;
  LoadVideo();
  SpinPaid.Raise();
}

}  // namespace Zelkin
