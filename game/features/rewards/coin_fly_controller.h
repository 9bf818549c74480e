#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Engine {
class TimelineDirector;
}

namespace Zelkin {

/// Coins that fly to the top bar's counter and set it going again; the template "rewards/coin_flight". It grants
/// nothing. A flight that is cut off releases the counter all the same.
class CoinFlyController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<CoinFlyController>& type);
  static constexpr float COIN_FLY_SPEED = 3.5f;  // world units a second

  /// Starts a copy of a flight at `parent`, bound for the top bar. Without a top bar it completes at once.
  static void Launch(const Engine::SceneObject& flight, Engine::Transform& parent, Engine::Action onComplete = {});
  /// Lets the top bar's counter follow the wallet again.
  static void UpdateTopBarCurrencyCounter();

  void Init(Engine::SceneObject* destination, Engine::SceneObject* topbarVFX, Engine::Action onComplete);
  /// Called by the timeline. The first coin to arrive ends the flight.
  void CoinFlyToDestination();

 protected:
  void OnDisable() override;

 private:
  void Arrive();

  Engine::Ref<Engine::TimelineDirector> _timeline;
  std::vector<Engine::Ref<Engine::Transform>> _coins;
  Engine::Ref<Engine::SceneObject> _flyDestination, _topbarVFX;
  Engine::Action _onComplete;
  bool _isFlying = false;
};

}  // namespace Zelkin
