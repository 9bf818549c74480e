#pragma once

#include "game/features/ads/video/contracts.h"

namespace Zelkin {

class GameDataProxy;
class LoadingBlockerController;

/// What the real manager and the simulated one share: the configuration, and the blocker that covers a video's start.
class BaseGameVideoAdsManager : public Engine::Object, public IGameVideoAdsManager {
 public:
  static void Describe(Engine::TypeBuilder<BaseGameVideoAdsManager>& type);

  const VideoAdsConfigCollection* VideoAdsModelCollection() const override;

 protected:
  /// False when the configuration wants none.
  bool StartLoadingBlocker();
  void FinishLoadingBlocker();

  GameDataProxy* _gameDataProxy = nullptr;

 private:
  Engine::Ref<LoadingBlockerController> _loadingBlocker;
  int _finishedBlockers = 0;  // a video may end before the stack has created its blocker
};

}  // namespace Zelkin
