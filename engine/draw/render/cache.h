#pragma once

#include <memory>
#include <unordered_map>

namespace Engine {

inline constexpr int kUnusedFrames = 600;

/// A cache; entries unused for kUnusedFrames frames are evicted.
template <class Key, class Value, class Hash>
class Cache {
 public:
  /// Null on a miss.
  Value* Find(const Key& key) {
    const auto found = _entries.find(key);
    if (found == _entries.end()) return nullptr;
    found->second->LastFrame = _frame;
    return &found->second->Content;
  }
  Value& Add(const Key& key, Value value) {
    auto& entry = _entries[key];
    entry = std::make_unique<Entry>(Entry{std::move(value), _frame});
    return entry->Content;
  }

  void NextFrame() {
    if (++_frame % 64 == 0)
      std::erase_if(_entries, [&](const auto& entry) { return entry.second->LastFrame < _frame - kUnusedFrames; });
  }

 private:
  struct Entry {
    Value Content;
    int LastFrame;
  };
  std::unordered_map<Key, std::unique_ptr<Entry>, Hash> _entries;  // values keep their address
  int _frame = 0;
};

}  // namespace Engine
