#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <memory>
#include <vector>

#include "framework/util/pool/object_pool_utils.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Reverses an order.
template <class TPriority>
class ReverseComparer {
 public:
  /// Negative, 0 or positive, like strcmp. Empty means the natural order.
  using Comparer = std::function<int(const TPriority&, const TPriority&)>;
  explicit ReverseComparer(Comparer comparer = {}) : _comparer(std::move(comparer)) {}

  int Compare(const TPriority& x, const TPriority& y) const {
    if (_comparer) return _comparer(y, x);
    return y < x ? -1 : x < y ? 1 : 0;
  }

 private:
  Comparer _comparer;
};

/// Values grouped by priority: highest first, and in insertion order within a priority.
///
///   PriorityQueue<int, IPlugIn*> plugIns;
///   plugIns.Add(100, first);
///   for (IPlugIn* plugIn : plugIns) plugIn->Begin();
///
/// Duplicates are allowed. The queue may change in any way during an iteration, which sees changes to the priorities
/// that it has not reached yet, but no new priorities.
template <class TPriority, class TValue>
class PriorityQueue : public IDisposable {
 public:
  /// A priority and its values, possibly empty.
  struct Level {
    TPriority Priority;
    std::shared_ptr<std::vector<TValue>> List;  // shared with running iterations

    /// A snapshot.
    std::vector<TValue> Values() const { return *List; }
  };

  explicit PriorityQueue(typename ReverseComparer<TPriority>::Comparer comparer = {})
      : _comparer(std::move(comparer)) {}
  PriorityQueue(const PriorityQueue& other) : _comparer(other._comparer), _queues(other._queues) {
    for (Level& level : _queues) level.List = std::make_shared<std::vector<TValue>>(*level.List);
  }
  PriorityQueue& operator=(const PriorityQueue&) = delete;
  virtual std::unique_ptr<PriorityQueue> Clone() const { return std::make_unique<PriorityQueue>(*this); }

  /// Under the default priority: 0.
  void Add(TValue value) { Add(TPriority{}, std::move(value)); }
  void Add(TPriority priority, TValue value) {
    auto place = std::find_if(_queues.begin(), _queues.end(),
                              [&](const Level& level) { return _comparer.Compare(level.Priority, priority) >= 0; });
    if (place == _queues.end() || _comparer.Compare(place->Priority, priority) != 0) {
      place = _queues.insert(place, {priority, std::make_shared<std::vector<TValue>>()});
    }
    place->List->push_back(std::move(value));
  }

  /// Removes and returns the first value; a default value when the queue is empty.
  TValue Remove() {
    for (const Level& level : _queues) {
      if (level.List->empty()) continue;
      TValue value = std::move(level.List->front());
      level.List->erase(level.List->begin());
      return value;
    }
    return TValue();
  }
  /// Removes the first equal value of every priority. False when there was no match.
  bool Remove(const TValue& value) {
    bool removed = false;
    for (const Level& level : _queues) {
      const auto found = std::find(level.List->begin(), level.List->end(), value);
      if (found == level.List->end()) continue;
      level.List->erase(found);
      removed = true;
    }
    return removed;
  }
  void Clear() { _queues.clear(); }
  void Dispose() override { Clear(); }

  int Count() const {
    std::size_t count = 0;
    for (const Level& level : _queues) count += level.List->size();
    return static_cast<int>(count);
  }

  /// Iterates the priorities, highest first:
  ///
  ///   for (const auto& level : queue.GetPriorityEnumerator()) {
  ///     for (const auto& value : level.Values()) Use(level.Priority, value);
  ///
  /// Each loop sees the priorities that there are when it begins.
  struct PriorityEnumerator {
    const PriorityQueue& Queue;
    PooledWalk<Level> begin() const { return ObjectPoolUtils::Iterate(nullptr, Queue._queues).begin(); }
    std::default_sentinel_t end() const { return {}; }
  };
  PriorityEnumerator GetPriorityEnumerator() const { return {*this}; }

  /// Iterates all values.
  class Enumerator {
   public:
    explicit Enumerator(std::vector<Level> levels) : _levels(std::move(levels)) { Settle(); }
    const TValue& operator*() const { return _values[_value]; }
    Enumerator& operator++() {
      ++_value;
      Settle();
      return *this;
    }
    bool operator==(std::default_sentinel_t) const { return _value == _values.size(); }

   private:
    void Settle() {
      for (; _value == _values.size() && _level < _levels.size(); ++_level) {
        _values = _levels[_level].Values();
        _value = 0;
      }
    }
    std::vector<Level> _levels;
    std::vector<TValue> _values;
    std::size_t _level = 0, _value = 0;
  };
  Enumerator begin() const { return Enumerator(_queues); }
  std::default_sentinel_t end() const { return {}; }

 private:
  ReverseComparer<TPriority> _comparer;
  std::vector<Level> _queues;  // sorted; empty levels stay until Clear
};

}  // namespace Veltrane
