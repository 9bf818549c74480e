/*
 * Declares the dispatcher that maps event types to listeners. Registration by type and by class
 * name feed the same map, and the groups and the reporter are optional dependencies that Describe
 * declares.
 */
#pragma once

#include <string_view>
#include <unordered_map>

#include "framework/core/events/game_event.h"

namespace Veltrane {

class IExceptionReporter;
class IGameEventsGroup;

class GameEventDispatcher final : public Engine::Object, public IGameEventDispatcher {
 public:
  using ListenerList = std::vector<Engine::Ref<IGameEventListener>>;

  static void Describe(Engine::TypeBuilder<GameEventDispatcher>& type);

  void Raise(const IGameEvent& event) override;
  void Register(std::type_index type, IGameEventListener* listener) override;
  void Unregister(std::type_index type, IGameEventListener* listener) override;
  void Unregister(IGameEventListener* listener) override;

  /// By class name; the class must be listed in a types.cpp.
  void Register(std::string_view eventName, IGameEventListener* listener);
  void Unregister(std::string_view eventName, IGameEventListener* listener);

  // Entries can be null until the next registration or removal for their type sweeps them out.
  const std::unordered_map<std::type_index, ListenerList>& Listeners() const { return _listeners; }

 private:
  void Initialize();

  std::unordered_map<std::type_index, ListenerList> _listeners;
  std::vector<IGameEventsGroup*> _eventsGroups;
  // May stay null; handler exceptions are then logged instead.
  IExceptionReporter* _exceptionReporter = nullptr;
};

}  // namespace Veltrane
