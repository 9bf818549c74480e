#pragma once

#include "framework/core/events/game_event.h"
#include "framework/core/services/services.h"

namespace Veltrane {

/// Lets a template raise a game event, at its start or from a button:
///
///   "GameEventRaiser": { "event": { "class": "OpenShopEvent" } }, "Button": { "click": "@GameEventRaiser.Raise" }
class GameEventRaiser final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<GameEventRaiser>& type);
  void Raise();

 protected:
  void OnStart() override;

 private:
  std::shared_ptr<IGameEvent> _event;
  bool _raiseOnStart = false;
  ServiceLazyResolve<IGameEventDispatcher> _gameEventDispatcher;
};

}  // namespace Veltrane
