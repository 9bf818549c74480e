/*
 * Keeps idle objects in one stack per type, so the last one returned is the first reused. The pool
 * holds references to idle objects only and does not track those it has handed out.
 * ObjectPoolUtils offers the same operations when there may be no pool, and then notifies or
 * disposes the object directly.
 */
#include "framework/util/pool/object_pool.h"

#include <algorithm>
#include <stdexcept>

#include "engine/object/type.h"
#include "framework/util/pool/object_pool_utils.h"

namespace Veltrane {

std::shared_ptr<Engine::Object> ObjectPool::Spawn(std::type_index type, const Factory& fallback) {
  std::shared_ptr<Engine::Object> object;
  if (Stack* idle = _objects.Find(type); idle && !idle->empty()) {
    object = std::move(idle->back());
    idle->pop_back();
  } else {
    object = fallback ? fallback() : ObjectPoolUtils::Spawn(type);
  }
  if (auto* recyclable = dynamic_cast<IRecyclable*>(object.get())) recyclable->OnSpawn(this);
  return object;
}

void ObjectPool::Recycle(std::shared_ptr<Engine::Object> object, std::optional<std::type_index> type) {
  if (!object) return;
  const Engine::Object& given = *object;
  // The reference makes typeid yield the object's dynamic type, not Engine::Object.
  const std::type_index key = type.value_or(typeid(given));
  const Stack& idle = _objects[key];
  // A second entry would let two later callers receive the same object. Only the stack for this
  // key is searched.
  if (std::find(idle.begin(), idle.end(), object) != idle.end()) throw std::logic_error("object already recycled");
  if (auto* recyclable = dynamic_cast<IRecyclable*>(object.get())) {
    recyclable->OnRecycle(this);
  } else if (auto* value = dynamic_cast<PooledValue*>(object.get())) {
    // Emptied on return, so a list given back with three entries is spawned with none.
    value->Clear();
  }
  _objects[key].push_back(std::move(object));  // looked up again: the object may have recycled others
}

void ObjectPool::Clear() {
  // Detached first, so an object recycled by a Dispose call lands in the fresh map and leaves this
  // iteration undisturbed. Such an object stays idle after Clear.
  const auto objects = std::exchange(_objects, {});
  for (const auto& [type, idle] : objects) {
    for (auto object = idle.rbegin(); object != idle.rend(); ++object) {
      if (auto* disposable = dynamic_cast<IDisposable*>(object->get())) disposable->Dispose();
    }
  }
}

std::size_t ObjectPool::TypeCount(std::type_index type) const {
  // Find, unlike indexing, adds no empty stack for a type that was merely asked about.
  const Stack* idle = _objects.Find(type);
  return idle ? idle->size() : 0;
}

std::size_t ObjectPool::Count() const {
  std::size_t count = 0;
  for (const auto& [type, idle] : _objects) count += idle.size();
  return count;
}

std::shared_ptr<Engine::Object> ObjectPoolUtils::Spawn(std::type_index type) {
  const Engine::Type* known = Engine::Type::Find(type);
  if (!known || !known->Create) return nullptr;
  auto object = known->Create();
  OnSpawn(object.get());
  return object;
}

std::shared_ptr<Engine::Object> ObjectPoolUtils::Recycle(IObjectPool* pool, std::shared_ptr<Engine::Object> object,
                                                         std::optional<std::type_index> type) {
  if (pool) {
    pool->Recycle(std::move(object), type);
    return nullptr;
  }
  // A non-null result means that the object supports neither interface and the caller keeps it.
  return OnRecycle(object.get()) ? nullptr : object;
}

void ObjectPoolUtils::OnSpawn(Engine::Object* object) {
  if (auto* recyclable = dynamic_cast<IRecyclable*>(object)) recyclable->OnSpawn(nullptr);
}

bool ObjectPoolUtils::OnRecycle(Engine::Object* object) {
  // Recycling takes precedence: an object with both interfaces is notified but not disposed.
  if (auto* recyclable = dynamic_cast<IRecyclable*>(object)) {
    recyclable->OnRecycle(nullptr);
    return true;
  }
  if (auto* disposable = dynamic_cast<IDisposable*>(object)) {
    disposable->Dispose();
    return true;
  }
  return false;
}

}  // namespace Veltrane
