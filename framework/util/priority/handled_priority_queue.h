#pragma once

#include "framework/util/priority/priority_queue.h"

namespace Veltrane {

/// A priority queue with a handle through which others add and remove entries; only the owner runs, iterates and clears
/// it.
template <class TPriority, class TValue>
class HandledPriorityQueue : public PriorityQueue<TPriority, TValue> {
 public:
  class Handler {
   public:
    Handler(const Handler&) = delete;
    /// The default priority is 0. Duplicates are allowed.
    void Add(TValue value) { _queue.Add(std::move(value)); }
    void Add(TPriority priority, TValue value) { _queue.Add(std::move(priority), std::move(value)); }
    /// Removes the first equal value of every priority.
    void Remove(const TValue& value) { _queue.Remove(value); }

   private:
    friend class HandledPriorityQueue;
    explicit Handler(PriorityQueue<TPriority, TValue>& queue) : _queue(queue) {}
    PriorityQueue<TPriority, TValue>& _queue;
  };

  Handler& QueueHandler() { return _queueHandler; }

 protected:
  HandledPriorityQueue() = default;
  /// The copy has a handle of its own.
  HandledPriorityQueue(const HandledPriorityQueue& other) : PriorityQueue<TPriority, TValue>(other) {}

 private:
  Handler _queueHandler{*this};
};

}  // namespace Veltrane
