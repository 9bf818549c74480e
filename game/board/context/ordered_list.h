#pragma once

#include <algorithm>
#include <vector>

namespace Zelkin {

/// Extensions that run by ascending `Order()`, equal ones in the order in which they came. It owns none of them.
template <class T>
class OrderedList {
 public:
  /// An entry is listed once.
  void Add(T& entry) {
    if (!std::ranges::count(_entries, &entry)) {
      _entries.insert(std::ranges::upper_bound(_entries, entry.Order(), {}, &T::Order), &entry);
    }
  }
  void Remove(T& entry) { std::erase(_entries, &entry); }

  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

 private:
  std::vector<T*> _entries;
};

}  // namespace Zelkin
