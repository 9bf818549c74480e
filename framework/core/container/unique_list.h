#pragma once

#include <algorithm>
#include <exception>
#include <functional>
#include <vector>

#include "engine/object/object.h"

namespace Veltrane {

/// Listeners in insertion order, without duplicates and held weakly.
template <class T>
class UniqueList {
 public:
  /// Null is ignored.
  void Add(T* item) {
    if (item && std::find(_items.begin(), _items.end(), item) == _items.end()) _items.emplace_back(item);
  }
  void Clear() { _items.clear(); }
  /// Calls a method of every listener; then the first failure reaches the caller.
  template <class Method, class... Args>
  void Call(const Method& method, Args&&... args) const {
    std::exception_ptr failure;
    for (std::size_t at = 0; at < _items.size(); ++at) {  // a listener may add others
      T* item = _items[at].Get();
      try {
        if (item) std::invoke(method, *item, args...);
      } catch (...) {
        if (!failure) failure = std::current_exception();
      }
    }
    if (failure) std::rethrow_exception(failure);
  }

 private:
  std::vector<Engine::Ref<T>> _items;
};

}  // namespace Veltrane
