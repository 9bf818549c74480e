#pragma once

#include "engine/scene/scene_object.h"

namespace Engine {
class CanvasGroup;
class ParticleSystem;
}  // namespace Engine

namespace Veltrane {
class SkeldaAnimationController;
}

namespace Zelkin {

/// A padlock over a panel that is not open to the player yet: `"use": "ui/lock"`.
class LockController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LockController>& type);

  /// Hides the padlock. `onSetLock` gives the panel its locked look, or takes it away.
  void Init(Engine::Transform& lockedObject, Engine::Callback<void(bool)> onSetLock);
  void SetLocked(bool locked);
  /// The padlock is to be seen, closed or opening.
  bool IsLocked() const;
  /// Opens the padlock and bounces the panel. While no padlock is to be seen it does nothing, and does not call back.
  void PlayUnlock(Engine::Action onAnimFinished);

 private:
  void BouncePanel(const Engine::Action& onAnimFinished);
  void OnOpened();

  Engine::Ref<Engine::CanvasGroup> _blockedVisuals;
  Engine::Ref<Engine::SceneObject> _lockImage;
  Engine::Ref<Veltrane::SkeldaAnimationController> _unlockSkelda;
  Engine::Ref<Engine::ParticleSystem> _unlockParticles;
  Engine::Ref<Engine::Transform> _lockedObject;
  Engine::Callback<void(bool)> _onSetLock;
};

}  // namespace Zelkin
