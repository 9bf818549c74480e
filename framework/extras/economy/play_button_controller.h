#pragma once

#include "framework/economy/events/hud_events.h"

namespace Engine {
class Label;
}

namespace Veltrane {

/// Announces the start of a game and shows the energy that it cost. It spends nothing itself.
class PlayButtonController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PlayButtonController>& type);
  void OnPlayPressed();

 protected:
  void OnAwake() override;

 private:
  void OnExpendEnergy(const ExpendEnergyEvent& event);

  Engine::Ref<Engine::Label> _energyCostFloater;
  Engine::Ref<Engine::Transform> _fromTransform;
  Engine::Ref<IGameEventDispatcher> _gameEventDispatcher;
  GameEventListenerList _listeners;
};

}  // namespace Veltrane
