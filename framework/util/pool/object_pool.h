#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/object/object.h"
#include "engine/object/ordered_map.h"
#include "engine/object/type.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IObjectPool;

/// An object that is notified when it is spawned and recycled; the pool is null when there is no pool.
class IRecyclable {
 public:
  virtual ~IRecyclable() = default;
  virtual void OnSpawn(IObjectPool* pool) = 0;
  virtual void OnRecycle(IObjectPool* pool) = 0;
};

/// The type-independent base of Pooled<T>.
class PooledValue : public Engine::Object {
 public:
  virtual void Clear() = 0;
};

/// Wraps a plain value as an Object so that it can be pooled. Containers are cleared for reuse.
template <class T>
class Pooled final : public T, public PooledValue {
 public:
  void Clear() override {
    if constexpr (requires(T & value) { value.clear(); }) T::clear();
  }
};

/// Pools objects by exact type.
class IObjectPool {
 public:
  using Factory = std::function<std::shared_ptr<Engine::Object>()>;
  /// The type spawned for a T: T itself if polymorphic, else Pooled<T>.
  template <class T>
  using Spawned = std::conditional_t<std::is_polymorphic_v<T>, T, Pooled<T>>;

  virtual ~IObjectPool() = default;
  /// The most recently recycled object of that type, else the fallback's result, else a new one. Null when the type has
  /// no default constructor or is unknown to Engine::Type.
  virtual std::shared_ptr<Engine::Object> Spawn(std::type_index type, const Factory& fallback = {}) = 0;
  /// Returns an object to the pool, under its own type unless another is given. Null is ignored.
  virtual void Recycle(std::shared_ptr<Engine::Object> object, std::optional<std::type_index> type = {}) = 0;

  template <class T>
  std::shared_ptr<Spawned<T>> Spawn() {
    if constexpr (std::is_base_of_v<Engine::Object, T>) Engine::Type::Of<T>();  // so that its type_index will do, too
    return Spawn<T>([] { return std::make_shared<Spawned<T>>(); });
  }
  /// Without a fallback like TrySpawn.
  template <class T>
  std::shared_ptr<Spawned<T>> Spawn(const std::function<std::shared_ptr<Spawned<T>>()>& fallback) {
    if (!fallback) return TrySpawn<T>();
    return As<Spawned<T>>(
        Spawn(typeid(Spawned<T>), [&] { return std::dynamic_pointer_cast<Engine::Object>(fallback()); }));
  }
  /// Like Spawn, but returns null if T has no default constructor and none is idle.
  template <class T>
  std::shared_ptr<Spawned<T>> TrySpawn() {
    if constexpr (std::is_default_constructible_v<Spawned<T>>) {
      return Spawn<T>();
    } else {
      return As<Spawned<T>>(Spawn(typeid(Spawned<T>)));
    }
  }

 private:
  template <class T>
  static std::shared_ptr<T> As(const std::shared_ptr<Engine::Object>& object) {
    auto result = std::dynamic_pointer_cast<T>(object);
    if (object && !result) throw std::bad_cast();  // it was recycled under the wrong type
    return result;
  }
};

/// Reuses recycled objects, so that repeated work does not allocate.
///
///   auto names = _pool.Spawn<std::vector<std::string>>();  // an empty list, new or used before
///   names->push_back("x");
///   _pool.Recycle(names);
///
/// It never shrinks by itself. See object_pool_utils.h for snapshot iteration, and for callers whose pool may be null.
class ObjectPool final : public IObjectPool, public IDisposable {
 public:
  using IObjectPool::Spawn;
  std::shared_ptr<Engine::Object> Spawn(std::type_index type, const Factory& fallback = {}) override;
  void Recycle(std::shared_ptr<Engine::Object> object, std::optional<std::type_index> type = {}) override;

  /// Disposes and drops all idle objects. Spawned objects are unaffected, and the pool stays usable.
  void Clear();
  void Dispose() override { Clear(); }

  /// How many objects are idle.
  std::size_t TypeCount(std::type_index type) const;
  std::size_t Count() const;

 private:
  using Stack = std::vector<std::shared_ptr<Engine::Object>>;
  Engine::OrderedMap<std::type_index, Stack> _objects;
};

}  // namespace Veltrane
