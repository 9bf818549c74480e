#pragma once

#include <algorithm>
#include <vector>

#include "engine/object/object.h"
#include "framework/tutorial/contracts.h"

namespace Veltrane {

/// Observers, each once and held weakly. A notification walks a snapshot, so they may add and remove themselves.
class TutorialObservers {
 public:
  void Add(ITutorialObserver* observer) {
    if (observer && std::ranges::find(_list, Engine::Ref(observer)) == _list.end()) _list.emplace_back(observer);
  }
  void Remove(ITutorialObserver* observer) { std::erase(_list, Engine::Ref(observer)); }
  void Clear() { _list.clear(); }

  template <class Event, class... Args>
  void Notify(Event event, Args&... args) const {
    for (const auto& observer : std::vector(_list)) {
      if (observer) (observer.Get()->*event)(args...);
    }
  }

 private:
  std::vector<Engine::Ref<ITutorialObserver>> _list;
};

}  // namespace Veltrane
