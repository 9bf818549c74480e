/*
 * Shows and hides parts of the popup by its visual state. A caller hands a state to ModifyVisuals,
 * which finds the state components below its object and passes it to each; a
 * SpinningWheelStateComponentController then switches its own object on or off.
 */
#pragma once

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "game/features/prizewheel/spinning_wheel_ui_helper.h"

namespace Zelkin {

class ISpinningWheelUIStateModifier {
 public:
  virtual ~ISpinningWheelUIStateModifier() = default;
  virtual void ModifyVisuals(SpinningWheelVisualState state) = 0;
};

class ISpinningWheelStateComponentController {
 public:
  virtual ~ISpinningWheelStateComponentController() = default;
  virtual void UpdateVisualState(SpinningWheelVisualState state) = 0;
};

/// Passes the popup's state on to everything below it, inactive objects too.
class SpinningWheelUIStateController final : public Engine::Component, public ISpinningWheelUIStateModifier {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelUIStateController>& type) { type.Base<Engine::Component>(); }

  void ModifyVisuals(SpinningWheelVisualState state) override {
    // The true argument matters: without inactive objects, a part that has switched itself off
    // would never hear of the state that brings it back. The search runs anew at each call, so
    // parts added since are reached.
    for (auto* part : Host().GetComponentsInChildren<ISpinningWheelStateComponentController>(true)) {
      part->UpdateVisualState(state);
    }
  }
};

/// Its object is active in the listed states only.
class SpinningWheelStateComponentController final : public Engine::Component,
                                                    public ISpinningWheelStateComponentController {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelStateComponentController>& type) {
    type.Base<Engine::Component>().Field("activeStates", &SpinningWheelStateComponentController::_activeStates);
  }

  void UpdateVisualState(SpinningWheelVisualState state) override {
    // An empty list gives a count of 0, so such an object is off in every state. A state listed
    // twice counts 2 and changes nothing.
    Host().SetActive(std::ranges::count(_activeStates, state) > 0);
  }

 private:
  std::vector<SpinningWheelVisualState> _activeStates;
};

}  // namespace Zelkin
