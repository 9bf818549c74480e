#pragma once

#include "engine/object/event.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class CanvasGroup;
}

namespace Zelkin {

class TravelingElementUIExtension;

/// The goal of a daily puzzle, with one effect at a time around it.
class DailyPuzzleGoalController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<DailyPuzzleGoalController>& type);

  // Their callbacks run at once, not when the fade has ended
  void DoAppearAnimation(Engine::Action onCompleteCallback);
  void DoDisappearAnimation(Engine::Action onCompleteCallback);
  void DoFadeAnimation(float initialValue, float finalValue, Engine::Action onCompleteCallback);

  void DoIdleParticles() { SpawnTileParticles(_idleFxPrefab.Get(), -1); }
  void DoPopParticles() { SpawnTileParticles(_popFxPrefab.Get(), kPopParticlesLifetime); }
  /// Replaces the effect by another, for so many seconds, or for good when that is not positive.
  void SpawnTileParticles(const Engine::Transform* prefab, float time);
  void DoHighlightAnimation();
  void StopFx();
  // Of this effect and the next ones
  void Show() { SetFxVisible(true); }
  void Hide() { SetFxVisible(false); }

  /// Sends a copy of the goal off; OnComplete is raised when it has arrived.
  void StartTravel(Engine::Vec3 destination);
  Engine::Event<> OnComplete;

 private:
  static constexpr float kPopParticlesLifetime = 1;

  void SetFxVisible(bool visible);

  Engine::Ref<TravelingElementUIExtension> _travelingGoalPrefab;
  Engine::Ref<Engine::CanvasGroup> _visualsCanvasGroup;
  Engine::Ref<Engine::Transform> _fxContainer, _idleFxPrefab, _popFxPrefab;
  Engine::Ref<Engine::Transform> _currentFX;
  bool _visibleFx = true;
};

}  // namespace Zelkin
