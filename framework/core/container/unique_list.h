#pragma once

#include <algorithm>
#include <vector>

namespace Veltrane {

/// Listeners in insertion order, without duplicates. Null is ignored.
template <class T>
class UniqueList {
 public:
  void Add(T* item) {
    if (item && std::find(_items.begin(), _items.end(), item) == _items.end()) _items.push_back(item);
  }
  void Clear() { _items.clear(); }
  template <class Method, class... Args>
  void Call(Method method, Args&&... args) const {
    for (std::size_t at = 0; at < _items.size(); ++at) (_items[at]->*method)(args...);
  }

 private:
  std::vector<T*> _items;
};

}  // namespace Veltrane
