/*
 * Gives derived managers the ads configuration once both the game configuration and the player
 * model exist, and keeps at most one loading blocker. A blocker arrives through a callback, so
 * starting and finishing share a counter that shows whether a late one is still wanted.
 */
#include "game/features/ads/video/base_game_video_ads_manager.h"

#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/model/config/game_data_proxy.h"
#include "game/ui/overlays/loading_blocker_controller.h"

namespace Zelkin {

void BaseGameVideoAdsManager::Describe(Engine::TypeBuilder<BaseGameVideoAdsManager>& type) {
  type.Required(&BaseGameVideoAdsManager::_gameDataProxy);
}

const VideoAdsConfigCollection* BaseGameVideoAdsManager::VideoAdsModelCollection() const {
  const GameConfig* config = _gameDataProxy->Config();
  return config && _gameDataProxy->Model() ? config->VideoAdsConfigCollection.get() : nullptr;
}

bool BaseGameVideoAdsManager::StartLoadingBlocker() {
  constexpr float kTimeOut = 5;
  const VideoAdsConfigCollection* configs = VideoAdsModelCollection();
  if (!configs || !configs->AdsModel().ShowVideoLoading) return false;

  // Has to precede the capture below: it raises the counter, and a value taken earlier would end
  // the new blocker on arrival.
  FinishLoadingBlocker();
  const auto onCreated = Engine::Tied(this, [this, finished = _finishedBlockers](LoadingBlockerController& blocker) {
    // Captured at 3 and raised to 4 by a finish meanwhile, the counts differ, and the blocker is
    // ended instead of kept.
    if (finished != _finishedBlockers) return blocker.Finish();
    _loadingBlocker = &blocker;
  });
  LoadingBlockerController::StartLoading(onCreated, kTimeOut);
  return true;
}

void BaseGameVideoAdsManager::FinishLoadingBlocker() {
  ++_finishedBlockers;
  if (const auto blocker = std::exchange(_loadingBlocker, nullptr)) blocker->Finish();
}

}  // namespace Zelkin
