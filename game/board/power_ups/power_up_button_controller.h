#pragma once

#include "engine/object/event.h"
#include "engine/ui/layout/ui_component.h"

namespace Zelkin {

class IPowerUpController {
 public:
  virtual ~IPowerUpController() = default;
  Engine::Event<> OnActivation, OnSpendFail;
};

/// The look of a power-up button; BoardPowerUps decides what a press does. Unlike a boost, a power-up is free.
class PowerUpButtonController final : public Engine::UiComponent, public IPowerUpController {
 public:
  static void Describe(Engine::TypeBuilder<PowerUpButtonController>& type);

  /// It has a lock overlay that is not shown, and no lock by code.
  bool Unlocked() const { return _blocked && !_blocked->IsActive() && !_logicLock; }
  void SetLock(bool lockState) { _logicLock = lockState; }
  void SetInteractable(bool interactable);
  void OnPowerUpPressed();

 private:
  Engine::Ref<Engine::SceneObject> _blocked;
  bool _logicLock = false;
};

}  // namespace Zelkin
