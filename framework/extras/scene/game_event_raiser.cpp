/*
 * Turns a configured event into a call on the game event dispatcher. OnStart and the Raise
 * operation share one path, which throws std::logic_error when the event or the dispatcher is
 * absent.
 */
#include "framework/extras/scene/game_event_raiser.h"

namespace Veltrane {

void GameEventRaiser::Describe(Engine::TypeBuilder<GameEventRaiser>& type) {
  type.Base<Engine::Component>()
      .Field("event", &GameEventRaiser::_event)
      .Field("raiseOnStart", &GameEventRaiser::_raiseOnStart)
      .Operation("Raise", &GameEventRaiser::Raise);
}

void GameEventRaiser::OnStart() {
  if (_raiseOnStart) Raise();
}

void GameEventRaiser::Raise() {
  IGameEventDispatcher* dispatcher = _gameEventDispatcher.Resolve();
  if (!_event || !dispatcher) throw std::logic_error("A GameEventRaiser needs an event and the event dispatcher");
  dispatcher->Raise(*_event);
}

}  // namespace Veltrane
