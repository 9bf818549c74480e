/*
 * Delivers each raised event to the listeners registered for its type. Everything rests on one map
 * from type to listener list: registration by name is first resolved to a type id, and event
 * assets are registered by name during Initialize. Raise walks a copy of the list, so handlers may
 * register and unregister freely.
 */
#include "framework/core/events/game_event_dispatcher.h"

#include "framework/core/events/exception_reporter.h"
#include "framework/core/events/game_event_asset.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
// Removes one occurrence only: a listener registered twice for a type stays registered once. Null
// entries are swept out as well.
void RemoveFirst(GameEventDispatcher::ListenerList& list, const IGameEventListener* listener) {
  if (const auto found = std::find(list.begin(), list.end(), listener); found != list.end()) list.erase(found);
  std::erase(list, nullptr);
}
}  // namespace

void GameEventDispatcher::Describe(Engine::TypeBuilder<GameEventDispatcher>& type) {
  type.Optional(&GameEventDispatcher::_eventsGroups)
      .Optional(&GameEventDispatcher::_exceptionReporter)
      .Initializer(&GameEventDispatcher::Initialize);
}

void GameEventDispatcher::Initialize() {
  for (const IGameEventsGroup* group : _eventsGroups) {
    for (const auto& asset : group->Events()) {
      if (asset) Register(asset->EventName, asset.get());
    }
  }
}

void GameEventDispatcher::Raise(const IGameEvent& event) {
  // Matches one exact type, with no walk up to base classes.
  const auto found = _listeners.find(typeid(event));
  if (found == _listeners.end()) return;
  // Iterating the stored list would break when a handler changes it. With the copy, a listener
  // added during this event does not receive it.
  for (const auto& listener : ListenerList(found->second)) {
    if (!listener) continue;
    const auto kept = Engine::Identity(listener.Get())->weak_from_this().lock();  // its handler may release it
    try {
      listener->OnEvent(GameEventData(event));
    } catch (...) {
      // Caught per listener, so one failing handler does not stop the rest.
      if (_exceptionReporter) {
        _exceptionReporter->ReportHandledException(std::current_exception());
      } else {
        LogX(std::current_exception());
      }
    }
  }
}

void GameEventDispatcher::Register(std::type_index type, IGameEventListener* listener) {
  // Raise dereferences this identity to keep the listener alive. Checking before the map access
  // also avoids leaving an empty list behind.
  if (!Engine::Identity(listener)) throw std::invalid_argument("A game event listener must be an Engine::Object");
  ListenerList& list = _listeners[type];
  std::erase(list, nullptr);
  list.emplace_back(listener);
}

void GameEventDispatcher::Unregister(std::type_index type, IGameEventListener* listener) {
  const auto found = _listeners.find(type);
  if (found == _listeners.end()) return;
  RemoveFirst(found->second, listener);
  if (found->second.empty()) _listeners.erase(found);
}

void GameEventDispatcher::Unregister(IGameEventListener* listener) {
  for (auto& [type, list] : _listeners) RemoveFirst(list, listener);
  // A separate pass, because erasing map entries inside the loop above would invalidate its
  // iterator.
  std::erase_if(_listeners, [](const auto& entry) { return entry.second.empty(); });
}

void GameEventDispatcher::Register(std::string_view eventName, IGameEventListener* listener) {
  if (const Engine::Type* type = Engine::Type::Find(eventName)) return Register(type->Id, listener);
  LogE(Engine::Format("Could not register event '{0}'", eventName));
}

void GameEventDispatcher::Unregister(std::string_view eventName, IGameEventListener* listener) {
  if (const Engine::Type* type = Engine::Type::Find(eventName)) Unregister(type->Id, listener);
}

}  // namespace Veltrane
