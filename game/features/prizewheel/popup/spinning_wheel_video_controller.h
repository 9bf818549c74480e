#pragma once

#include "engine/object/event.h"
#include "engine/scene/scene_object.h"

namespace Veltrane {
class LocalizedTextBase;
}

namespace Zelkin {

class ISpinningWheelManager;
class RewardedAdsManager;

/// The wheel popup's offer of a video in place of a ticket for the free wheel.
class SpinningWheelVideoController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelVideoController>& type);

  /// A video has paid for a spin. This may come seconds after it has closed.
  Engine::Event<> SpinPaid;

  void Init(ISpinningWheelManager& manager);
  void LoadVideo();
  /// Plays a video, if one is loaded.
  void Watch();
  /// Says how many are left today.
  void UpdateLabel();

 private:
  void OnVideoDone(bool isRewarded);

  Engine::Ref<Veltrane::LocalizedTextBase> _videoButtonLabel;
  Engine::Ref<Engine::SceneObject> _loadingVideoIndicator;
  Engine::Ref<ISpinningWheelManager> _manager;
  Engine::Ref<RewardedAdsManager> _rewardedAds;
};

}  // namespace Zelkin
