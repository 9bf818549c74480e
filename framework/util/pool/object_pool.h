#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/object/object.h"
#include "engine/object/ordered_map.h"
#include "framework/core/base/disposable.h"

namespace Veltrane {

class IObjectPool;

/// An object that is notified when it is spawned and recycled; the pool is null when there is no pool.
class IRecyclable {
 public:
  virtual ~IRecyclable() = default;
  virtual void OnSpawn(IObjectPool* pool) = 0;
  virtual void OnRecycle(IObjectPool* pool) = 0;
};

/// What all Pooled values have in common.
class PooledValue : public Engine::Object {
 public:
  virtual void Clear() = 0;
};

/// A plain value as pools own it: the value itself, with an object's identity. Lists and maps come back empty.
template <class T>
class Pooled final : public T, public PooledValue {
 public:
  void Clear() override {
    if constexpr (requires(T & value) { value.clear(); }) T::clear();
  }
};

/// Lends objects by their exact type.
class IObjectPool {
 public:
  using Factory = std::function<std::shared_ptr<Engine::Object>()>;
  /// What is handed out for a T: an object as it is, a plain value as a Pooled one.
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
    return Spawn<T>([]() -> std::shared_ptr<Engine::Object> { return std::make_shared<Spawned<T>>(); });
  }
  template <class T, class Fallback>
  std::shared_ptr<Spawned<T>> Spawn(const Fallback& fallback) {
    return As<Spawned<T>>(
        Spawn(typeid(Spawned<T>), [&] { return std::dynamic_pointer_cast<Engine::Object>(fallback()); }));
  }
  /// For a T that may lack a default constructor: null when it does and the pool has no idle one.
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

/// Keeps what its users have finished with and hands it out again, so that work done again and again allocates nothing.
///
///   auto names = _pool.Spawn<std::vector<std::string>>();  // an empty list, new or used before
///   names->push_back("x");
///   _pool.Recycle(names);
///
/// It never shrinks by itself. See object_pool_utils.h for walks over a copy, and for callers that may have no pool.
class ObjectPool final : public IObjectPool, public IDisposable {
 public:
  using IObjectPool::Spawn;
  std::shared_ptr<Engine::Object> Spawn(std::type_index type, const Factory& fallback = {}) override;
  void Recycle(std::shared_ptr<Engine::Object> object, std::optional<std::type_index> type = {}) override;

  /// Disposes and forgets all idle objects. What is handed out stays as it is, and the pool can be used again.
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
