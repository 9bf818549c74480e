#pragma once

#include <concepts>
#include <span>
#include <stdexcept>

#include "engine/object/text.h"
#include "framework/extras/delegate_list.h"
#include "framework/extras/pooling/pooled_collection_item_info.h"
#include "framework/util/crypto/cryptography_utils.h"
#include "framework/util/pool/object_pool_utils.h"

namespace Veltrane {

template <class T>
class IPooledCollectionDelegate {
 public:
  virtual ~IPooledCollectionDelegate() = default;
  virtual void OnAdded(const std::shared_ptr<T>& item) = 0;
  /// Called before the item is released.
  virtual void OnRemoved(const std::shared_ptr<T>& item) = 0;
};

/// The equality of elements: their operator== if T has one, else identity.
template <class T>
bool AreEqualElements(const T& a, const T& b) {
  if constexpr (std::equality_comparable<T>) {
    return a == b;
  } else {
    return &a == &b;
  }
}

/// Distinct objects of many classes with the base T, whose lifetime follows a pool: an element that leaves is recycled
/// or disposed, and copies take their objects from the pool.
///
///   PooledCollection<Piece> pieces(&pool);
///   pieces.Add<Pawn>()->Column = 3;
///   for (const std::shared_ptr<Piece>& piece : pieces) piece->Move();   // over a snapshot
///   pieces.Remove<Pawn>();                                              // back into the pool
///
/// T derives from Engine::Object. Element classes are described with their base, so that they can be found by it and
/// created by the pool. Delegates are held weakly. They may release the collection, which lives until the
/// operation ends.
template <class T>
class PooledCollection final : public Engine::Object,
                               public IDisposable,
                               public ICloneable,
                               public ICopyable,
                               public IRecyclable {
 public:
  using Info = PooledCollectionItemInfo;
  using Item = std::shared_ptr<T>;
  using Delegate = IPooledCollectionDelegate<T>;

  explicit PooledCollection(IObjectPool* pool = nullptr) : _pool(pool) {}

  /// Makes Clone and Copy throw std::logic_error for an element that they would otherwise leave out, and rules out
  /// the plain clone.
  bool Strict = false;

  int Count() const { return static_cast<int>(_infos.size()); }
  bool IsReadOnly() const { return false; }
  int Capacity() const { return static_cast<int>(_infos.capacity()); }
  void SetCapacity(int capacity) { _infos.reserve(static_cast<std::size_t>(capacity)); }
  const std::vector<Info>& Infos() const { return _infos; }

  /// An element to add. Its class is registered, so that it can be found by its bases.
  struct NewItem : Item {
    NewItem(std::nullptr_t) {}
    template <class K>
    NewItem(const std::shared_ptr<K>& item) : Item(item) {
      Engine::Type::Of<K>();
    }
  };
  /// False for null and when an equal element is held.
  bool Add(const NewItem& item, const Engine::Type* type = nullptr) {
    return item && !Contains(*item) && AddInfo(Info(item, type));
  }
  template <class K>
  std::shared_ptr<K> Add() {
    const std::shared_ptr<K> item = ObjectPoolUtils::Spawn<K>(_pool);
    Add(item);
    return item;
  }
  /// Adds clones; an element that cannot be cloned is skipped.
  void Add(const PooledCollection& container) {
    const auto kept = weak_from_this().lock();
    const std::vector<Info> infos = container._infos;  // it may be this very collection
    SetCapacity(Count() + container.Count());
    for (const Info& info : infos) {
      if (const auto clone = info.Clone(_pool, Strict)) AddInfo(*clone);
    }
  }
  template <class Items = std::initializer_list<NewItem>>
  void AddRange(const Items& items) {
    const auto kept = weak_from_this().lock();
    for (const auto& item : items) Add(item);
  }
  /// Without the test for an equal element.
  bool AddInfo(const Info& info) {
    _infos.push_back(info);
    NotifyAdded(info);
    return true;
  }

  bool Set(int idx, const NewItem& item, const Engine::Type* type = nullptr) {
    return item && !Contains(*item) && SetInfo(idx, Info(item, type));
  }
  bool SetInfo(int idx, const Info& info) {
    if (!IsInRange(idx)) return false;
    Replace(idx, info);
    return true;
  }

  bool Contains(const T& item) const { return IndexOf(item) >= 0; }
  void CopyTo(std::span<Item> array, std::size_t index) const {
    if (index > array.size() || array.size() - index < _infos.size()) throw std::out_of_range("The array is too short");
    for (const Info& info : _infos) array[index++] = ItemOf(info);
  }

  bool Remove(const T& item) { return RemoveAt(IndexOf(item)); }
  bool RemoveAt(int index) {
    if (!IsInRange(index)) return false;
    const Info info = std::move(At(index));
    _infos.erase(_infos.begin() + index);
    Release(info);
    return true;
  }
  /// Removes, last first, all whose declared type is that one or derives from it, and returns how many.
  int Remove(const Engine::Type& type) {
    const auto kept = weak_from_this().lock();
    int count = 0;
    for (int index = Count() - 1; index >= 0; --index)
      count += IsInRange(index) && At(index).Matches(type) && RemoveAt(index);
    return count;
  }
  template <class K>
  int Remove() {
    return Remove(Engine::Type::Of<K>());
  }
  void Clear() {
    const auto kept = weak_from_this().lock();
    for (const Info& info : std::exchange(_infos, {})) Release(info);
  }

  // By declared type, in order. The typed forms throw std::bad_cast for an element that was declared wrongly.
  Item Get(const Engine::Type& type) const {
    const auto found = std::ranges::find_if(_infos, [&](const Info& info) { return info.Matches(type); });
    return found == _infos.end() ? nullptr : ItemOf(*found);
  }
  template <class K>
  std::shared_ptr<K> Get() const {
    return As<K>(Get(Engine::Type::Of<K>()));
  }
  std::vector<Item> GetAll(const Engine::Type& type) const {
    std::vector<Item> items;
    for (const Info& info : _infos) {
      if (info.Matches(type)) items.push_back(ItemOf(info));
    }
    return items;
  }
  template <class K>
  std::vector<std::shared_ptr<K>> GetAll() const {
    std::vector<std::shared_ptr<K>> items;
    for (const Item& item : GetAll(Engine::Type::Of<K>())) items.push_back(As<K>(item));
    return items;
  }

  /// Walks a snapshot, so the collection may change meanwhile.
  PooledWalk<Item> begin() const {
    auto items = ObjectPoolUtils::Spawn<std::vector<Item>>(_pool);
    for (const Info& info : _infos) {
      if (info.Item) items->push_back(ItemOf(info));
    }
    return {_pool, std::move(items)};
  }
  std::default_sentinel_t end() const { return {}; }

  /// With cloned elements, but without Strict and the delegates.
  std::shared_ptr<PooledCollection> CloneCollection() const {
    auto clone = ObjectPoolUtils::Spawn<PooledCollection>(_pool);
    for (const Info& info : _infos) {
      if (const auto item = info.Clone(_pool, Strict)) {
        clone->AddInfo(*item);
      } else if (Strict) {
        throw std::logic_error(Engine::Format("could not clone item {0}", info.ToString()));
      }
    }
    return clone;
  }
  std::shared_ptr<Engine::Object> Clone() const override { return CloneCollection(); }

  /// Takes the other one's state index by index: an element that accepts the copy stays, any other is replaced.
  void Copy(const PooledCollection& other) {
    if (&other == this) return;
    const std::shared_ptr<const Engine::Object> kept[] = {weak_from_this().lock(), other.weak_from_this().lock()};
    try {
      for (int index = other.Count(); index < Count(); ++index) ReleaseAt(index);
      _infos.resize(other._infos.size());
      for (int index = Count() - 1; index >= 0; --index) {
        if (IsInRange(index) && other.IsInRange(index))
          CopyElement(index, other._infos[static_cast<std::size_t>(index)]);
      }
    } catch (...) {
      DropEmptyEntries();
      throw;
    }
  }
  bool Copy(const Engine::Object& other) override {
    const auto* collection = dynamic_cast<const PooledCollection*>(&other);
    if (collection) Copy(*collection);
    return collection != nullptr;
  }

  bool AddDelegate(Delegate* dlg) { return _delegates.Add(dlg); }
  bool RemoveDelegate(Delegate* dlg) { return _delegates.Remove(dlg); }

  /// Equal elements, in any order.
  static bool Compare(const PooledCollection& a, const PooledCollection& b) {
    return a.Count() == b.Count() &&
           std::ranges::all_of(a._infos, [&](const Info& info) { return !info.Item || b.Contains(*ItemOf(info)); });
  }
  bool operator==(const PooledCollection& other) const { return Compare(*this, other); }
  /// Starts from the collection's identity: equal collections hash differently.
  std::int32_t GetHashCode() const {
    std::int32_t hash = IdentityHash(this);
    for (const Item& item : *this) {
      if constexpr (requires { item->GetHashCode(); }) {
        hash = CryptographyUtils::HashCombine(hash, item->GetHashCode());
      } else {
        hash = CryptographyUtils::HashCombine(hash, IdentityHash(item.get()));
      }
    }
    return hash;
  }
  std::string ToString() const {
    return Engine::Format("[PooledCollection<{0}>:{1}]", Engine::Type::Of<T>().ShortName(), Count());
  }

  void OnSpawn(IObjectPool* pool) override { _pool = pool; }
  void OnRecycle(IObjectPool*) override {
    Clear();
    _delegates.Clear();
  }
  /// The delegates stay.
  void Dispose() override { Clear(); }

 private:
  static Item ItemOf(const Info& info) { return std::static_pointer_cast<T>(info.Item); }
  template <class K>
  static std::shared_ptr<K> As(const Item& item) {
    auto typed = std::dynamic_pointer_cast<K>(item);
    if (item && !typed) throw std::bad_cast();
    return typed;
  }
  static std::int32_t IdentityHash(const void* address) {
    return static_cast<std::int32_t>(std::hash<const void*>()(address));
  }

  bool IsInRange(int index) const { return index >= 0 && index < Count(); }
  Info& At(int index) { return _infos[static_cast<std::size_t>(index)]; }
  int IndexOf(const T& item) const {
    const auto found = std::ranges::find_if(_infos, [&](const Info& info) {
      return info.Item && AreEqualElements(static_cast<const T&>(*info.Item), item);
    });
    return found == _infos.end() ? -1 : static_cast<int>(found - _infos.begin());
  }

  /// The entry is empty while delegates hear of the removal, so that none of them can release the element again. If one
  /// of them throws, the element stays.
  void ReleaseAt(int index) {
    const Info old = std::exchange(At(index), {});
    try {
      Release(old);
    } catch (...) {
      if (IsInRange(index) && !At(index).Item) At(index) = old;
      DropEmptyEntries();
      throw;
    }
  }

  void Replace(int index, Info info) {
    const auto kept = weak_from_this().lock();
    ReleaseAt(index);
    if (IsInRange(index) && !At(index).Item) {
      At(index) = info;
    } else {  // a delegate has changed the collection
      DropEmptyEntries();
      _infos.push_back(info);
    }
    NotifyAdded(info);
  }

  void CopyElement(int index, const Info& source) {
    if (At(index).Copy(source, _pool)) return;
    if (auto clone = source.Clone(_pool, Strict)) return Replace(index, std::move(*clone));
    if (Strict) throw std::logic_error(Engine::Format("could not copy item {0}", source.ToString()));
    RemoveAt(index);
  }

  void DropEmptyEntries() {
    std::erase_if(_infos, [](const Info& info) { return !info.Item; });
  }
  void NotifyAdded(const Info& info) {
    if (info.Item) _delegates.Notify(&Delegate::OnAdded, ItemOf(info));
  }
  void Release(const Info& info) {
    if (!info.Item) return;
    const auto kept = weak_from_this().lock();
    _delegates.Notify(&Delegate::OnRemoved, ItemOf(info));
    info.Dispose(_pool);
  }

  std::vector<Info> _infos;
  DelegateList<Delegate> _delegates;
  IObjectPool* _pool;
};

}  // namespace Veltrane
