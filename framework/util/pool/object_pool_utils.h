#pragma once

#include <iterator>
#include <utility>

#include "framework/util/pool/object_pool.h"

namespace Veltrane {

/// Iterates a borrowed list, and returns it to the pool at the end.
template <class T>
class PooledWalk {
 public:
  PooledWalk() = default;  // an exhausted iterator
  PooledWalk(IObjectPool* pool, std::shared_ptr<Pooled<std::vector<T>>> list) : _pool(pool), _list(std::move(list)) {
    Settle();
  }
  PooledWalk(PooledWalk&&) = default;
  PooledWalk& operator=(PooledWalk&&) = default;

  const T& operator*() const { return (*_list)[_at]; }
  PooledWalk& operator++() {
    ++_at;
    Settle();
    return *this;
  }
  bool operator==(std::default_sentinel_t) const { return !_list; }

 private:
  void Settle() {
    if (_at < _list->size()) return;
    if (_pool) _pool->Recycle(std::move(_list));
    _list = nullptr;
  }

  IObjectPool* _pool = nullptr;
  std::shared_ptr<Pooled<std::vector<T>>> _list;
  std::size_t _at = 0;
};

/// The operations of a pool, for callers whose pool may be null.
class ObjectPoolUtils {
 public:
  /// A new object of a class that Engine::Type knows; null when it has no default constructor.
  static std::shared_ptr<Engine::Object> Spawn(std::type_index type);
  static std::shared_ptr<Engine::Object> Spawn(IObjectPool* pool, std::type_index type) {
    return pool ? pool->Spawn(type) : Spawn(type);
  }
  template <class T>
  static std::shared_ptr<IObjectPool::Spawned<T>> Spawn(IObjectPool* pool) {
    if (pool) return pool->Spawn<T>();
    auto object = std::make_shared<IObjectPool::Spawned<T>>();
    OnSpawn(object.get());
    return object;
  }
  /// The given object, or one from the pool if that is null.
  template <class T>
  static std::shared_ptr<T> Spawn(IObjectPool* pool, std::shared_ptr<T> object) {
    return object ? object : Spawn<T>(pool);
  }

  /// Without a pool the object is notified or disposed; one that supports neither is returned to the caller.
  static std::shared_ptr<Engine::Object> Recycle(IObjectPool* pool, std::shared_ptr<Engine::Object> object,
                                                 std::optional<std::type_index> type = {});
  /// The same for `list = Recycle(pool, list)`.
  template <class T>
  static std::shared_ptr<T> Recycle(IObjectPool* pool, std::shared_ptr<T> object) {
    return Recycle(pool, std::shared_ptr<Engine::Object>(object)) ? object : nullptr;
  }

  static void OnSpawn(Engine::Object* object);
  static bool OnRecycle(Engine::Object* object);

  /// Iterates a snapshot of a sequence, so the original may change meanwhile:
  ///
  ///   for (IListener* listener : ObjectPoolUtils::Iterate(&_pool, _listeners)) listener->Hear();
  ///
  /// The snapshot is a pooled list, filled when the loop begins. Leaving the loop early frees it instead of recycling
  /// it. Without a pool the call makes the snapshot.
  template <class Sequence>
  class Iteration {
   public:
    using Value = std::remove_cvref_t<decltype(*std::begin(std::declval<const Sequence&>()))>;
    Iteration(IObjectPool* pool, Sequence&& sequence) : _pool(pool), _sequence(std::forward<Sequence>(sequence)) {
      if (!pool) _copy = Copy();
    }

    PooledWalk<Value> begin() const { return {_pool, _copy ? _copy : Copy()}; }
    std::default_sentinel_t end() const { return {}; }

   private:
    using List = std::shared_ptr<Pooled<std::vector<Value>>>;
    List Copy() const {
      List list = Spawn<std::vector<Value>>(_pool);
      for (const Value& value : _sequence) list->push_back(value);
      return list;
    }

    IObjectPool* _pool;
    Sequence _sequence;  // a reference, or the sequence itself if it was a temporary
    List _copy;          // shared by all loops; without a pool
  };
  template <class Sequence>
  static Iteration<Sequence> Iterate(IObjectPool* pool, Sequence&& sequence) {
    return {pool, std::forward<Sequence>(sequence)};
  }
};

}  // namespace Veltrane
