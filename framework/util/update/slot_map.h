#pragma once

#include <unordered_map>
#include <utility>
#include <vector>

namespace Veltrane {

/// A map whose entries keep their order: a new key takes the most recently freed slot, or a new one at the end.
/// Iteration is in slot order; a free slot has an empty key.
template <class Key, class Value>
class SlotMap {
 public:
  using Slot = std::pair<Key, Value>;

  void Set(const Key& key, Value value) {
    const auto [place, isNew] = _places.try_emplace(key, _slots.size());
    if (isNew && !_free.empty()) {
      place->second = _free.back();
      _free.pop_back();
    }
    if (place->second == _slots.size()) _slots.emplace_back();
    _slots[place->second] = {key, std::move(value)};
  }
  void Remove(const Key& key) {
    const auto place = _places.find(key);
    if (place == _places.end()) return;
    _slots[place->second] = {};
    _free.push_back(place->second);
    _places.erase(place);
  }
  void Clear() {
    _slots.clear();
    _free.clear();
    _places.clear();
  }
  bool Contains(const Key& key) const { return _places.contains(key); }

  auto begin() { return _slots.begin(); }
  auto end() { return _slots.end(); }
  auto begin() const { return _slots.begin(); }
  auto end() const { return _slots.end(); }

 private:
  std::vector<Slot> _slots;
  std::vector<std::size_t> _free;
  std::unordered_map<Key, std::size_t> _places;
};

}  // namespace Veltrane
