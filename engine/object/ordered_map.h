#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

/// A map that keeps the order in which its keys came. A replaced value keeps its key's place.
///
/// Entries lie together in one vector, so references into it end with the next insertion, and taking one out moves
/// those behind it. Text keys are looked up by any kind of text.
template <class Key, class Value>
class OrderedMap {
 public:
  using value_type = std::pair<Key, Value>;
  using iterator = typename std::vector<value_type>::iterator;
  using const_iterator = typename std::vector<value_type>::const_iterator;
  using key_type = Key;
  using mapped_type = Value;
  /// What a key is looked up by.
  using Lookup = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) {
    for (const auto& [key, value] : entries) Set(key, value);
  }

  iterator begin() { return _entries.begin(); }
  iterator end() { return _entries.end(); }
  const_iterator begin() const { return _entries.begin(); }
  const_iterator end() const { return _entries.end(); }
  std::size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }

  iterator find(Lookup key) { return _entries.begin() + static_cast<std::ptrdiff_t>(IndexOf(key)); }
  const_iterator find(Lookup key) const { return _entries.begin() + static_cast<std::ptrdiff_t>(IndexOf(key)); }
  bool contains(Lookup key) const { return IndexOf(key) != _entries.size(); }

  /// The value of a key, or null.
  Value* Find(Lookup key) {
    std::size_t at = IndexOf(key);
    return at == _entries.size() ? nullptr : &_entries[at].second;
  }
  const Value* Find(Lookup key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  const Value& at(Lookup key) const {
    if (const Value* value = Find(key)) return *value;
    throw std::out_of_range("The map has no key " + KeyText(key));
  }

  /// The value of a key, made on first use.
  Value& operator[](Lookup key) {
    if (Value* value = Find(key)) return *value;
    return Append(Key(key), Value());
  }

  Value& Set(Key key, Value value) {
    if (Value* old = Find(key)) return *old = std::move(value);
    return Append(std::move(key), std::move(value));
  }

  bool erase(Lookup key) {
    std::size_t at = IndexOf(key);
    if (at == _entries.size()) return false;
    _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(at));
    Rebuild();
    return true;
  }

  void clear() {
    _entries.clear();
    _slots.clear();
  }

  void reserve(std::size_t count) { _entries.reserve(count); }

  bool operator==(const OrderedMap& other) const { return _entries == other._entries; }

 private:
  /// For failures; an enumeration shows its number.
  static std::string KeyText(Lookup key) {
    if constexpr (std::is_convertible_v<Lookup, std::string_view>) {
      return '"' + std::string(key) + '"';
    } else if constexpr (std::is_enum_v<Key>) {
      return std::to_string(static_cast<std::int64_t>(key));
    } else if constexpr (std::is_arithmetic_v<Key>) {
      return std::to_string(key);
    } else {
      return "like that";
    }
  }

  static constexpr std::size_t SmallSize = 8;  // up to here a plain walk is faster than hashing

  static std::size_t Hash(Lookup key) {
    std::size_t hash;
    if constexpr (std::is_enum_v<Key>) {
      hash = static_cast<std::size_t>(key);
    } else {
      hash = std::hash<std::remove_cvref_t<Lookup>>()(key);
    }
    return (hash ^ (hash >> 32)) * 0x9E3779B97F4A7C15ull >> 16;
  }

  std::size_t IndexOf(Lookup key) const {
    if (_slots.empty()) {
      std::size_t at = 0;
      while (at < _entries.size() && !(_entries[at].first == key)) ++at;
      return at;
    }
    const std::size_t mask = _slots.size() - 1;
    for (std::size_t slot = Hash(key) & mask; _slots[slot]; slot = (slot + 1) & mask) {
      if (_entries[_slots[slot] - 1].first == key) return _slots[slot] - 1;
    }
    return _entries.size();
  }

  Value& Append(Key&& key, Value&& value) {
    _entries.emplace_back(std::move(key), std::move(value));
    if (_entries.size() > SmallSize) {
      if (_entries.size() * 2 > _slots.size()) {
        Rebuild();
      } else {
        Place(_entries.size() - 1);
      }
    }
    return _entries.back().second;
  }

  void Place(std::size_t entry) {
    const std::size_t mask = _slots.size() - 1;
    std::size_t slot = Hash(_entries[entry].first) & mask;
    while (_slots[slot]) slot = (slot + 1) & mask;
    _slots[slot] = static_cast<std::uint32_t>(entry + 1);
  }

  void Rebuild() {
    _slots.clear();
    if (_entries.size() <= SmallSize) return;
    std::size_t size = 32;
    while (size < _entries.size() * 3) size *= 2;
    _slots.resize(size);
    for (std::size_t entry = 0; entry < _entries.size(); ++entry) Place(entry);
  }

  std::vector<value_type> _entries;
  std::vector<std::uint32_t> _slots;  // open addressing: 1 + the entry's place, 0 for a free slot
};

}  // namespace Engine
