#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/object/first_failure.h"
#include "engine/object/object.h"

namespace Veltrane {

/// Listeners in insertion order, without duplicates and held weakly.
template <class T>
class UniqueList {
 public:
  /// Null is ignored. Throws std::invalid_argument for what is no Engine::Object.
  void Add(T* item) {
    if (!item || std::find(_items.begin(), _items.end(), item) != _items.end()) return;
    _items.emplace_back(item);
  }
  void Clear() { _items.clear(); }
  /// Calls a method of every listener; then the first failure reaches the caller, and others are logged.
  template <class Method, class... Args>
  void Call(const Method& method, Args&&... args) const {
    Engine::FirstFailure failure;
    for (std::size_t at = 0; at < _items.size(); ++at) {  // a listener may add others
      if (T* item = _items[at].Get()) failure.Guard([&] { std::invoke(method, *item, args...); });
    }
    failure.Rethrow();
  }

 private:
  std::vector<Engine::Ref<T>> _items;
};

}  // namespace Veltrane
