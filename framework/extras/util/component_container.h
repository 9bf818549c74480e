#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/object/text.h"
#include "engine/object/type.h"
#include "framework/util/pool/object_pool_utils.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Notified when an addition or removal is applied.
template <class T>
class IComponentContainerDelegate {
 public:
  virtual ~IComponentContainerDelegate() = default;
  virtual void OnAdded(T& element) = 0;
  virtual void OnRemoved(T& element) = 0;
};

/// One owner's components, looked up by the type they were added under or a base of it. (Unrelated to the components of
/// scene objects.)
///
///   ComponentContainer<Organ> organs;
///   organs.Add<Heart>();
///   organs.ApplyChanges();  // changes are deferred until here, so iterating is always safe
///   organs.Get<Heart>()->Beat();
///
/// The container owns its elements, which are Engine::Objects. Removed ones are returned to the pool, or disposed when
/// there is no pool. Inheritance is taken from the type descriptions. Pool and delegate must outlive the container.
template <class T>
class ComponentContainer final : public IDisposable {
 public:
  using Element = std::shared_ptr<T>;
  using Delegate = IComponentContainerDelegate<T>;

  explicit ComponentContainer(Delegate* delegate = nullptr) : ComponentContainer(nullptr, delegate) {}
  /// New elements, and the container's own lists, come from the pool.
  ComponentContainer(IObjectPool* pool, Delegate* delegate)
      : _pool(pool),
        _components(ObjectPoolUtils::Spawn<Entries>(pool)),
        _changes(ObjectPoolUtils::Spawn<Entries>(pool)),
        _delegate(delegate) {}
  ComponentContainer(const ComponentContainer&) = delete;
  ~ComponentContainer() override { Dispose(); }

  // The applied elements, in insertion order

  std::size_t Count() const { return _components->size(); }
  T& operator[](std::size_t index) const { return *_components->at(index).Component; }
  struct Iterator {
    const ComponentContainer* Container;
    std::size_t Index;
    T& operator*() const { return (*Container)[Index]; }
    Iterator& operator++() {
      ++Index;
      return *this;
    }
    bool operator==(const Iterator&) const = default;
  };
  Iterator begin() const { return {this, 0}; }
  Iterator end() const { return {this, Count()}; }
  bool Contains(const T* element) const {
    return element &&
           (std::any_of(_components->begin(), _components->end(), Holds(element)) ||
            std::any_of(_common.begin(), _common.end(), [&](auto& common) { return common.get() == element; }));
  }
  /// The first one that was added under a type, or under one derived from it.
  T* Get(const Engine::Type& type) const {
    for (std::size_t at = 0; at < MaxCommon; ++at) {
      if (_commonTypes[at] && _commonTypes[at]->Is(type)) return _common[at].get();
    }
    const auto found = std::find_if(_components->begin(), _components->end(), IsUnder(type));
    return found == _components->end() ? nullptr : found->Component.get();
  }
  template <class K>
  K* Get() const {
    return dynamic_cast<K*>(Get(Engine::Type::Of<K>()));
  }
  /// All elements of a type or one derived from it, regardless of the type they were added under.
  std::vector<T*> GetAll(const Engine::Type& type) const {
    std::vector<T*> all;
    for (const Entry& entry : *_components) {
      if (Engine::Type::Of(*Engine::Identity(entry.Component.get())).Is(type)) all.push_back(entry.Component.get());
    }
    return all;
  }
  template <class K>
  std::vector<K*> GetAll() const {
    std::vector<K*> all;
    for (const Entry& entry : *_components) {
      if (K* element = dynamic_cast<K*>(entry.Component.get())) all.push_back(element);
    }
    return all;
  }

  // Changes, which take effect with the next ApplyChanges

  /// Null is ignored.
  T* Add(Element element, const Engine::Type& type) {
    T* added = element.get();
    if (added) _changes->push_back({std::move(element), &type});
    return added;
  }
  /// Also registers K, so that GetAll finds the element by its bases.
  template <class K>
  T* Add(std::shared_ptr<K> element, const Engine::Type& type) {
    Engine::Type::Of<K>();
    return Add(Element(std::move(element)), type);
  }
  template <class K>
  K* Add(std::shared_ptr<K> element) {
    K* added = element.get();
    Add(std::move(element), Engine::Type::Of<K>());
    return added;
  }
  template <class K>
  K* Add() {
    return Add<K>(ObjectPoolUtils::Spawn<K>(_pool));
  }
  /// Adds an idle element from the pool, or else one from the factory, which may be empty.
  template <class K>
  K* Add(const std::function<std::shared_ptr<K>()>& factory) {
    return Add<K>(_pool ? _pool->Spawn<K>(factory) : factory ? factory() : nullptr);
  }
  /// A pending addition is dropped at once. False for an unknown element.
  bool Remove(T* element) {
    bool removes = DropAdditions(Holds(element)) > 0;
    if (_components && Contains(element)) {
      _changes->push_back({Engine::Share(element), nullptr});
      removes = true;
    }
    return removes;
  }
  /// Removes all elements added under this type or a derived one. Returns their count.
  std::size_t RemoveAll(const Engine::Type& type) {
    std::size_t count = DropAdditions(IsUnder(type));
    if (!_components) return count;
    for (const Entry& entry : *_components) {
      if (!IsUnder(type)(entry)) continue;
      _changes->push_back({entry.Component, nullptr});
      ++count;
    }
    return count;
  }
  template <class K>
  std::size_t RemoveAll() {
    return RemoveAll(Engine::Type::Of<K>());
  }

  void ApplyChanges() {
    for (std::size_t at = 0; _changes && at < _changes->size(); ++at) {  // the delegate may queue more changes
      const Entry change = std::exchange((*_changes)[at], {});
      if (change.ComponentType) {
        _components->push_back(change);
        if (_delegate) _delegate->OnAdded(*change.Component);
      } else if (change.Component && TakeOut(change.Component)) {
        if (_delegate) _delegate->OnRemoved(*change.Component);
        Release(change.Component);
      }
    }
    if (_changes) _changes->clear();
  }

  /// Releases all applied elements at once, without notifying the delegate.
  void Clear() {
    Entries all;
    all.swap(*_components);
    for (const Entry& entry : all) Release(entry.Component);
    for (Element& common : _common) Release(std::exchange(common, nullptr));
  }
  /// Clear, and drops the pending additions. The container cannot be used afterwards. Its elements may call this, too.
  void Dispose() override {
    if (!_components) return;
    Clear();
    DropAdditions([](const Entry&) { return true; });
    ObjectPoolUtils::Recycle(_pool, std::exchange(_components, nullptr));
    ObjectPoolUtils::Recycle(_pool, std::exchange(_changes, nullptr));
  }

  /// Whether both hold the same elements, in any order.
  bool operator==(const ComponentContainer& other) const {
    return Count() == other.Count() && std::all_of(_components->begin(), _components->end(), [&](const Entry& entry) {
             return other.Contains(entry.Component.get());
           });
  }
  std::string ToString() const {
    return Engine::Format("[ComponentContainer<{0}>:{1}]", Engine::Type::Of<T>().ShortName(), Count());
  }

  // Dedicated slots for frequently requested types: searched first, and not part of Count

  static constexpr std::size_t MaxCommon = 5;
  static void AddCommonType(std::size_t index, const Engine::Type& type) { _commonTypes.at(index) = &type; }
  /// Whether a type is, derives from or is a base of a common one.
  static bool IsCommonType(const Engine::Type& type) {
    return std::any_of(_commonTypes.begin(), _commonTypes.end(),
                       [&](const Engine::Type* common) { return common && (common->Is(type) || type.Is(*common)); });
  }
  void SetCommon(std::size_t index, Element element) { Release(std::exchange(_common.at(index), std::move(element))); }
  template <class K>
  K* Get(std::size_t index) const {
    return dynamic_cast<K*>(_common.at(index).get());
  }

 private:
  struct Entry {
    Element Component;
    const Engine::Type* ComponentType = nullptr;  // what it was added under; null for a removal
  };
  using Entries = std::vector<Entry>;

  static auto Holds(const T* element) {
    return [element](const Entry& entry) { return entry.Component.get() == element; };
  }
  static auto IsUnder(const Engine::Type& type) {
    return [&type](const Entry& entry) { return entry.ComponentType->Is(type); };
  }

  template <class Fits>
  std::size_t DropAdditions(const Fits& fits) {
    std::size_t count = 0;
    for (std::size_t at = _changes ? _changes->size() : 0; at-- > 0;) {
      const Entry change = (*_changes)[at];
      if (!change.ComponentType || !fits(change)) continue;
      _changes->erase(_changes->begin() + static_cast<std::ptrdiff_t>(at));
      Release(change.Component);
      at = _changes ? std::min(at, _changes->size()) : 0;  // its disposal may have dropped others
      ++count;
    }
    return count;
  }
  bool TakeOut(const Element& element) {
    bool wasThere = std::erase_if(static_cast<Entries&>(*_components), Holds(element.get())) > 0;
    for (Element& common : _common) {
      if (common != element) continue;
      common = nullptr;
      wasThere = true;
    }
    return wasThere;
  }
  void Release(const Element& element) {
    if (_pool) {
      _pool->Recycle(std::dynamic_pointer_cast<Engine::Object>(element));
    } else if (auto* disposable = dynamic_cast<IDisposable*>(element.get())) {
      disposable->Dispose();
    }
  }

  static inline std::array<const Engine::Type*, MaxCommon> _commonTypes{};

  IObjectPool* _pool;
  std::array<Element, MaxCommon> _common;
  std::shared_ptr<Pooled<Entries>> _components;
  std::shared_ptr<Pooled<Entries>> _changes;
  Delegate* _delegate;
};

}  // namespace Veltrane
