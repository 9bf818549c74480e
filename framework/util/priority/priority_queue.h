#pragma once

#include <algorithm>
#include <functional>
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
///   PriorityQueue<int, IPlugIn*> plugIns(&_pool);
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
    IObjectPool* Pool;

    auto Values() const { return ObjectPoolUtils::Iterate(Pool, *List); }
  };

  /// Iterations take their snapshot lists from the pool, if there is one.
  explicit PriorityQueue(IObjectPool* pool = nullptr, typename ReverseComparer<TPriority>::Comparer comparer = {})
      : _comparer(std::move(comparer)), _pool(pool) {}
  PriorityQueue(const PriorityQueue& other) : _comparer(other._comparer), _queues(other._queues), _pool(other._pool) {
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
      place = _queues.insert(place, {priority, std::make_shared<std::vector<TValue>>(), _pool});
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
  auto GetPriorityEnumerator() const { return ObjectPoolUtils::Iterate(_pool, _queues); }

  /// Iterates all values.
  class Enumerator {
   public:
    explicit Enumerator(PooledWalk<Level> levels) : _levels(std::move(levels)) { Settle(); }
    const TValue& operator*() const { return *_values; }
    Enumerator& operator++() {
      ++_values;
      Settle();
      return *this;
    }
    bool operator==(std::default_sentinel_t end) const { return _values == end; }

   private:
    void Settle() {
      for (; _values == std::default_sentinel && _levels != std::default_sentinel; ++_levels) {
        _values = (*_levels).Values().begin();
      }
    }
    PooledWalk<Level> _levels;
    PooledWalk<TValue> _values;
  };
  Enumerator begin() const { return Enumerator(GetPriorityEnumerator().begin()); }
  std::default_sentinel_t end() const { return {}; }

 private:
  ReverseComparer<TPriority> _comparer;
  std::vector<Level> _queues;  // sorted; empty levels stay until Clear
  IObjectPool* _pool;
};

}  // namespace Veltrane
