#pragma once

#include <memory>
#include <vector>

#include "framework/extras/scene/singleton_component.h"

namespace Veltrane {

/// Pools copies of templates that are shown repeatedly.
///
///   Engine::SceneObject* coin = EnjinObjectPool::Spawn(_coin.get(), &Transform(), {0, 40, 0});
///   EnjinObjectPool::RecycleAfter(coin, 2);
///
/// Each template has a pool, which grows on demand. Idle objects are inactive children of the pool's own object, which
/// survives scene loads; the last one returned is reused first. See IEnjinRecyclable for notifications. Once this
/// component is destroyed, nothing is spawned until a new one exists.
class EnjinObjectPool final : public SingletonComponent<EnjinObjectPool> {
 public:
  static void Describe(Engine::TypeBuilder<EnjinObjectPool>& type);

  /// Called for each surviving object when its pool is destroyed.
  using DestroyedCallback = Engine::Callback<void(Engine::SceneObject&)>;

  /// A template or an instance, given as the object or as one of its components.
  struct Handle {
    Handle(std::nullptr_t) {}
    Handle(const Engine::SceneObject* object) : Object(object) {}
    Handle(const Engine::Component* component) : Object(component ? &component->Host() : nullptr) {}
    operator const Engine::SceneObject*() const { return Object; }
    const Engine::SceneObject* Object = nullptr;
  };

  /// Creates a template's pool, or grows it to this size. Only a new pool takes the callback.
  static void CreatePool(Handle original, int initialPoolSize = 0, DestroyedCallback destroyedCallback = {});
  /// Creates a missing pool with one object. False when that is not possible.
  static bool GetOrCreatePool(Handle original, DestroyedCallback destroyedCallback = {});
  static bool IsPoolCreated(const Engine::SceneObject* original);
  /// Replaces an existing pool's callback. False when there is no such pool.
  static bool SetDestroyedCallback(Handle original, DestroyedCallback callback);
  /// These destroy the objects too, wherever they are. False when there is no such pool.
  static bool DestroyPool(Handle original);
  static bool DestroyPoolFromInstance(Handle instance);
  static void DestroyAll();

  /// An active copy below the parent, or below the pool's object, with its particles restarted. Null for a null
  /// template.
  static Engine::SceneObject* Spawn(const Engine::SceneObject* original, Engine::Transform* parent = nullptr,
                                    Engine::Vec3 position = {}, Engine::Rotation rotation = {},
                                    DestroyedCallback destroyedCallback = {});
  template <class T>
  requires std::is_base_of_v<Engine::Component, T>
  static T* Spawn(const T* original, Engine::Transform* parent = nullptr, Engine::Vec3 position = {},
                  Engine::Rotation rotation = {}) {
    Engine::SceneObject* object = original ? Spawn(&original->Host(), parent, position, rotation) : nullptr;
    return object ? object->GetComponent<T>() : nullptr;
  }

  /// Returns an object to its pool. An object without a pool is destroyed.
  static void Recycle(Engine::SceneObject* object);
  static void Recycle(std::derived_from<Engine::Component> auto* component) {
    Recycle(component ? &component->Host() : nullptr);
  }
  /// Recycles after a delay in seconds of game time, unless the object was recycled in the meantime.
  static void RecycleAfter(Engine::SceneObject* object, float delayTime);
  /// Recycles all spawned objects, of one template or of all.
  static void RecycleAll(Handle original);
  static void RecycleAll();

  static bool IsSpawned(const Engine::SceneObject* object);
  static bool IsInPoolAndInactive(const Engine::SceneObject* object);
  /// In creation order.
  static std::vector<Engine::SceneObject*> GetSpawned(Handle original);
  static std::vector<Engine::SceneObject*> GetInactive(Handle original);
  static void GetSpawned(Handle original, std::vector<Engine::SceneObject*>& list, bool appendList = false);
  static void GetInactive(Handle original, std::vector<Engine::SceneObject*>& list, bool appendList = false);
  static std::size_t CountSpawned(Handle original) { return GetSpawned(original).size(); }
  static std::size_t CountInactive(Handle original) { return GetInactive(original).size(); }
  static std::size_t CountAllInactive();

  // Pools created at start-up, configured by designers
  enum class StartupPoolModeEnum { AWAKE = 0, START = 1 };
  struct StartupPool {
    int Size = 0;
    std::shared_ptr<Engine::SceneObject> Template;
  };
  StartupPoolModeEnum StartupPoolMode = StartupPoolModeEnum::AWAKE;
  std::vector<StartupPool> StartupPools;
  /// Those of the instance. Runs once, at the time set by StartupPoolMode.
  static void CreateStartupPools();

 protected:
  void SingletonAwakened() override;
  void SingletonStarted() override;
  void SingletonDestroyed() override;

 private:
  static Engine::Routine RecycleLater(Engine::Ref<Engine::SceneObject> object, float delay);

  bool _startupPoolsCreated = false;
};

void Describe(Engine::EnumBuilder<EnjinObjectPool::StartupPoolModeEnum>& values);
void Describe(Engine::TypeBuilder<EnjinObjectPool::StartupPool>& type);

}  // namespace Veltrane
