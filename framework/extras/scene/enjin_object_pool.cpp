#include "framework/extras/scene/enjin_object_pool.h"

#include <algorithm>

#include "engine/frame/loop.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/object/ordered_map.h"
#include "framework/extras/scene/enjin_recyclable.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Ref;
using Engine::SceneObject;
using Engine::Transform;

namespace {

class Pool;

/// Attached to every object that a pool creates.
struct PooledObject : Engine::Component {
  static void Describe(Engine::TypeBuilder<PooledObject>& type) { type.Base<Component>(); }
  std::weak_ptr<Pool> Home;
  bool IsSpawned = false;
  int Returns = 0;  // times recycled
};

template <void (IEnjinRecyclable::*Notice)()>
void NotifyRecyclables(const SceneObject& object) {
  for (IEnjinRecyclable* listener : object.GetComponents<IEnjinRecyclable>()) (listener->*Notice)();
}

/// The copies of one template.
class Pool : public std::enable_shared_from_this<Pool> {
 public:
  Pool(const SceneObject& original, Transform& home, EnjinObjectPool::DestroyedCallback destroyed)
      : _original(Engine::Share(&original)), _home(&home), _destroyed(std::move(destroyed)) {
    Rename();
  }

  const SceneObject* Original() const { return _original.get(); }

  /// Grows to at least `size` objects.
  void Grow(std::size_t size) {
    while (Count() < size) Make();
  }

  SceneObject& Spawn(Transform* parent, Engine::Vec3 position, Engine::Rotation rotation) {
    PooledObject& member = TakeIdle();
    member.IsSpawned = true;
    SceneObject& object = member.Host();
    if (parent) object.Transform().SetParent(parent);
    object.Transform().SetLocalPosition(position);
    object.Transform().SetLocalRotation(rotation);
    object.SetActive(true);  // starts the particles that play on enable; the loop starts the rest
    for (auto* particles : object.GetComponentsInChildren<Engine::ParticleSystem>(true)) {
      if (!particles->Host().IsActiveSelf()) continue;
      particles->Emits = true;
      particles->Play();
    }
    NotifyRecyclables<&IEnjinRecyclable::OnSpawn>(object);
    return object;
  }

  void Recycle(PooledObject& member) {
    member.IsSpawned = false;
    ++member.Returns;
    NotifyRecyclables<&IEnjinRecyclable::OnRecycle>(member.Host());
    PutAway(member);
  }

  std::vector<SceneObject*> Objects(bool spawned) const {
    std::vector<SceneObject*> objects;
    for (const auto& member : _members) {
      if (member && member->IsSpawned == spawned) objects.push_back(&member->Host());
    }
    return objects;
  }

  void SetDestroyedCallback(EnjinObjectPool::DestroyedCallback callback) { _destroyed = std::move(callback); }

  void Destroy() {
    Engine::Destroy(_holder.Get());
    for (const auto& member : std::exchange(_members, {})) {
      if (!member) continue;
      _destroyed(member->Host());
      if (member) Engine::Destroy(&member->Host());  // else the callback has destroyed it
    }
  }

 private:
  PooledObject& TakeIdle() {
    for (;;) {
      if (_idle.empty()) Make();
      const Ref<PooledObject> member = _idle.back();
      _idle.pop_back();
      if (member) return *member;
      LogW(Engine::Format("A SceneNode from pool <color=magenta>{0}</color> was unexpectedly destroyed",
                          _original->Name));
    }
  }

  /// Also drops objects that were destroyed externally.
  std::size_t Count() {
    std::erase(_members, nullptr);
    return _members.size();
  }

  void Make() {
    SceneObject& copy = Engine::Instantiate(*_original, &Holder().Transform());
    copy.Name = Engine::Format("{0} ({1})", _original->Name, _nextId++);
    PooledObject& member = copy.GetOrAddComponent<PooledObject>();  // a spawned original has one already
    member.Home = weak_from_this();
    _members.emplace_back(&member);
    PutAway(member);
    Rename();
  }

  /// The parent of idle objects; created again if someone destroyed it.
  SceneObject& Holder() {
    if (!_holder) _holder = &SceneObject::New("Pool", _home.Get());
    return *_holder;
  }

  void Rename() { Holder().Name = Engine::Format("Pool_{0} ({1})", _original->Name, Count()); }

  void PutAway(PooledObject& member) {
    SceneObject& object = member.Host();
    object.SetActive(false);
    object.Transform().SetParent(&Holder().Transform(), false);
    object.Transform().SetLocalPosition({});
    object.Transform().SetLocalRotation({});
    object.Transform().SetLocalScale(_original->Transform().LocalScale());
    if (std::find(_idle.begin(), _idle.end(), &member) == _idle.end()) _idle.emplace_back(&member);
  }

  std::shared_ptr<const SceneObject> _original;
  Ref<Transform> _home;
  Ref<SceneObject> _holder;
  EnjinObjectPool::DestroyedCallback _destroyed;
  std::vector<Ref<PooledObject>> _members, _idle;
  int _nextId = 1;
};

struct PoolList : Engine::Object {
  Engine::OrderedMap<const SceneObject*, std::shared_ptr<Pool>> ByTemplate;
};
/// Emptied when the component is destroyed.
auto& Pools() {
  return Engine::Loop::Current().Part<PoolList>().ByTemplate;
}

std::shared_ptr<Pool> PoolOf(const SceneObject* original) {
  const auto* pool = Pools().Find(original);
  return pool ? *pool : nullptr;
}

/// An object's pool membership; null when it belongs to no pool.
PooledObject* MemberOf(const SceneObject* object) {
  PooledObject* member = object && !object->IsDestroyed() ? object->GetComponent<PooledObject>() : nullptr;
  return member && !member->Home.expired() ? member : nullptr;
}

void CollectObjects(const SceneObject* original, bool spawned, std::vector<SceneObject*>& list, bool append) {
  if (!append) list.clear();
  if (const std::shared_ptr<Pool> pool = PoolOf(original)) {
    for (SceneObject* object : pool->Objects(spawned)) list.push_back(object);
  }
}

}  // namespace

void EnjinObjectPool::Describe(Engine::TypeBuilder<EnjinObjectPool>& type) {
  type.Base<SingletonComponent>()
      .Field("StartupPoolMode", &EnjinObjectPool::StartupPoolMode)
      .Field("StartupPools", &EnjinObjectPool::StartupPools);
}

void Describe(Engine::EnumBuilder<EnjinObjectPool::StartupPoolModeEnum>& values) {
  using enum EnjinObjectPool::StartupPoolModeEnum;
  values.Values<AWAKE, START>();
}

void Describe(Engine::TypeBuilder<EnjinObjectPool::StartupPool>& type) {
  type.Field("size", &EnjinObjectPool::StartupPool::Size).Field("template", &EnjinObjectPool::StartupPool::Template);
}

void EnjinObjectPool::CreatePool(Handle original, int initialPoolSize, DestroyedCallback destroyedCallback) {
  if (!original || original.Object->IsDestroyed()) {
    LogW("Pool not created, Stamplet is null");
    return;
  }
  EnjinObjectPool* home = Instance();  // may wake now, and create its start-up pools
  if (!home) return;
  std::shared_ptr<Pool> pool = PoolOf(original);
  if (!pool) {
    pool = std::make_shared<Pool>(*original, home->Transform(), std::move(destroyedCallback));
    Pools().Set(original, pool);
  }
  pool->Grow(static_cast<std::size_t>(std::max(initialPoolSize, 0)));
}

bool EnjinObjectPool::IsPoolCreated(const SceneObject* original) {
  return Pools().contains(original);
}

bool EnjinObjectPool::SetDestroyedCallback(Handle original, DestroyedCallback callback) {
  const std::shared_ptr<Pool> pool = PoolOf(original);
  if (pool) pool->SetDestroyedCallback(std::move(callback));
  return pool != nullptr;
}

bool EnjinObjectPool::DestroyPool(Handle original) {
  const std::shared_ptr<Pool> pool = PoolOf(original);
  if (!pool) return false;
  Pools().erase(original);
  pool->Destroy();
  return true;
}

bool EnjinObjectPool::DestroyPoolFromInstance(Handle instance) {
  const PooledObject* member = MemberOf(instance);
  return member && DestroyPool(member->Home.lock()->Original());
}

void EnjinObjectPool::DestroyAll() {
  for (const auto& [original, pool] : std::exchange(Pools(), {})) pool->Destroy();
}

SceneObject* EnjinObjectPool::Spawn(const SceneObject* original, Engine::Transform* parent, Engine::Vec3 position,
                                    Engine::Rotation rotation, DestroyedCallback destroyedCallback) {
  if (!original || original->IsDestroyed()) return nullptr;
  if (!GetOrCreatePool(original, std::move(destroyedCallback))) return nullptr;
  return &PoolOf(original)->Spawn(parent, position, rotation);
}

bool EnjinObjectPool::GetOrCreatePool(Handle original, DestroyedCallback destroyedCallback) {
  if (!IsPoolCreated(original)) CreatePool(original, 1, std::move(destroyedCallback));
  return IsPoolCreated(original);
}

void EnjinObjectPool::Recycle(SceneObject* object) {
  if (!object || object->IsDestroyed()) return;
  if (PooledObject* member = MemberOf(object)) return member->Home.lock()->Recycle(*member);
  LogW(Engine::Format("Tried to recycle <color=magenta>{0}</color> not present at any pool, destroying it",
                      object->Name));
  Engine::Destroy(object);
}

void EnjinObjectPool::RecycleAfter(SceneObject* object, float delayTime) {
  if (EnjinObjectPool* home = Instance()) home->StartCoroutine(RecycleLater(object, delayTime));
}

Engine::Routine EnjinObjectPool::RecycleLater(Ref<SceneObject> object, float delay) {
  const PooledObject* member = MemberOf(object.Get());
  const int returns = member ? member->Returns : 0;
  co_yield Engine::Routine::Seconds{delay};
  member = MemberOf(object.Get());
  if (!member || member->Returns == returns) Recycle(object.Get());  // else it may be in use again
}

void EnjinObjectPool::RecycleAll(Handle original) {
  for (SceneObject* object : GetSpawned(original)) {
    if (IsSpawned(object)) Recycle(object);  // else another one's OnRecycle has returned it
  }
}

void EnjinObjectPool::RecycleAll() {
  const auto all = Pools();
  for (const auto& [original, pool] : all) RecycleAll(original);
}

bool EnjinObjectPool::IsSpawned(const SceneObject* object) {
  const PooledObject* member = MemberOf(object);
  return member && member->IsSpawned;
}

bool EnjinObjectPool::IsInPoolAndInactive(const SceneObject* object) {
  const PooledObject* member = MemberOf(object);
  return member && !member->IsSpawned;
}

std::vector<SceneObject*> EnjinObjectPool::GetSpawned(Handle original) {
  std::vector<SceneObject*> list;
  GetSpawned(original, list);
  return list;
}

void EnjinObjectPool::GetSpawned(Handle original, std::vector<SceneObject*>& list, bool appendList) {
  CollectObjects(original, true, list, appendList);
}

std::vector<SceneObject*> EnjinObjectPool::GetInactive(Handle original) {
  std::vector<SceneObject*> list;
  GetInactive(original, list);
  return list;
}

void EnjinObjectPool::GetInactive(Handle original, std::vector<SceneObject*>& list, bool appendList) {
  CollectObjects(original, false, list, appendList);
}

std::size_t EnjinObjectPool::CountAllInactive() {
  std::size_t count = 0;
  for (const auto& [original, pool] : Pools()) count += pool->Objects(false).size();
  return count;
}

void EnjinObjectPool::CreateStartupPools() {
  EnjinObjectPool* home = Instance();
  if (!home || std::exchange(home->_startupPoolsCreated, true)) return;
  for (const StartupPool& pool : home->StartupPools) CreatePool(pool.Template.get(), pool.Size);
}

void EnjinObjectPool::SingletonAwakened() {
  if (StartupPoolMode == StartupPoolModeEnum::AWAKE) CreateStartupPools();
}

void EnjinObjectPool::SingletonStarted() {
  const EnjinObjectPool* home = Instance();  // a duplicate may start first
  if (home && home->StartupPoolMode == StartupPoolModeEnum::START) CreateStartupPools();
}

void EnjinObjectPool::SingletonDestroyed() {
  Pools().clear();
}

}  // namespace Veltrane
