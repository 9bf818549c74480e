#pragma once

#include <optional>

#include "engine/scene/component.h"

namespace Engine {
class Button;
}
namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

class GameDataProxy;
class IAdsScreen;
class RewardedAdsManager;

/// Offers coins for a video. Its button, a child, is there only while a tap on it would play one.
class PullAdsPopupButtonController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PullAdsPopupButtonController>& type);

 protected:
  void OnStart() override;

 private:
  void OnUpdate() override;
  bool IsOffered();
  void ShowVideo();
  static void GrantReward(const Engine::Ref<Veltrane::UIScreen>& popup);

  Engine::Ref<Engine::Button> _button;
  Engine::Ref<Veltrane::UIScreen> _rewardPopupPrefab;
  Engine::Ref<IAdsScreen> _gameScreenController;  // optional

  Engine::Ref<RewardedAdsManager> _rewardedAdsManager;
  Engine::Ref<GameDataProxy> _gameDataProxy;
  std::optional<bool> _isEnabled;  // by the level's configuration
  double _nextRefresh = 0;         // polled, since neither midnight nor a change of the session tells the button
};

}  // namespace Zelkin
