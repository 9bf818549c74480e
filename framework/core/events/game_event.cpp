/*
 * Reports events that reach a handler of the wrong class, and removes all of one owner's listeners
 * together.
 */
#include "framework/core/events/game_event.h"

#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
std::string SimpleName(const std::type_info& type) {
  const std::string name = Engine::Detail::ReadableName(type);
  // "A::B" gives "B". With no separator, npos + 1 wraps to 0 and the whole name is kept.
  return name.substr(name.find_last_of(".:") + 1);
}
}  // namespace

void GameEventData::LogMismatch(const std::type_info& wanted) const {
  LogE("Invalid GameEventData handling. Event " + SimpleName(_event ? typeid(*_event) : typeid(void)) +
       " cannot be converted to " + SimpleName(wanted));
}

void GameEventListenerList::Unregister() {
  for (const auto& listener : _listeners) {
    if (_dispatcher) _dispatcher->Unregister(listener.get());
  }
  // Raise may still be calling these listeners, so they stay alive here. An empty list leaves
  // _former alone; otherwise a second call would destroy them too early.
  if (!_listeners.empty()) _former = std::exchange(_listeners, {});
}

}  // namespace Veltrane
