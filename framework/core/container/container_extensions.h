#pragma once

#include <vector>

#include "framework/core/container/binding.h"
#include "framework/core/container/decorator.h"
#include "framework/core/container/dependency_container.h"
#include "framework/core/container/listeners.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

// The typed container API, for installers and services.

/// Binds the service T; see Binding for what follows.
template <class T>
Binding<T>& Bind(IBindingContainer& container, Tag tag = {}, int priority = DependencyContainer::NormalBindingPriority,
                 std::any metadata = {}) {
  auto* binding = new Binding<T>(BindingKey::Create<T>(std::move(tag)));
  BindingBase::Add(container, binding, priority, std::move(metadata));
  return *binding;  // owned by the container
}

/// A default that any ordinary binding of the key overrides.
template <class T>
Binding<T>& BindDefault(IBindingContainer& container, Tag tag = {}) {
  return Bind<T>(container, std::move(tag), DependencyContainer::DefaultBindingPriority);
}

/// Follow with ToLookup to have a service disposed with the container, highest priority first.
inline Binding<IDisposable>& BindDisposable(IBindingContainer& container, int disposalPriority) {
  return Bind<IDisposable>(container, {}, DependencyContainer::NormalBindingPriority, disposalPriority);
}

template <class T>
Decorator<T>& Decorate(IBindingContainer& container, int priority, Tag tag = {}) {
  const BindingKey key = BindingKey::Create<T>(tag);
  auto decorator = std::make_shared<Decorator<T>>(std::move(tag));
  container.AddDecorator(decorator, key, priority);
  return *decorator;
}

/// Notified of each T that the container produces.
template <class T>
SingleListener<T>& Listen(IBindingContainer& container, Tag tag = {}) {
  auto listener = std::make_shared<SingleListener<T>>();
  container.AddListener(listener, {BindingKey::Create<T>(std::move(tag))});
  return *listener;
}

/// Notified of each pair of an F and a T.
template <class F, class T>
DoubleListener<F, T>& Listen(IBindingContainer& container, Tag fromTag = {}, Tag toTag = {}) {
  const BindingKey from = BindingKey::Create<F>(std::move(fromTag)), to = BindingKey::Create<T>(std::move(toTag));
  auto listener = std::make_shared<DoubleListener<F, T>>(from, to);
  container.AddListener(listener, {from, to});
  return *listener;
}

/// The service T, or null when nothing is bound.
template <class T>
T* Resolve(IResolutionContainer& container, Tag tag = {}) {
  return static_cast<T*>(container.Resolve(BindingKey::Create<T>(std::move(tag))).Address);
}

/// Appends every T bound at the highest priority.
template <class T>
void ResolveList(IResolutionContainer& container, std::vector<T*>& list, Tag tag = {}) {
  std::vector<Instance> instances;
  container.ResolveList(BindingKey::Create<T>(std::move(tag)), &instances);
  for (const Instance& instance : instances) list.push_back(static_cast<T*>(instance.Address));
}
template <class T>
std::vector<T*> ResolveList(IResolutionContainer& container, Tag tag = {}) {
  std::vector<T*> list;
  ResolveList(container, list, std::move(tag));
  return list;
}

/// Has all that is bound as a T created at start-up: nobody asks for a service that only listens. One that cannot be created
/// is logged, and the game starts without it.
template <class T>
void CreateAtStart(IBindingContainer& container) {
  struct Creator final : Engine::Object, IInitializable {
    void Initialize(IResolutionContainer& services) override {
      RunGuarded([&] { services.ResolveList(BindingKey::Create<T>(), nullptr); });
    }
  };
  Bind<IInitializable>(container).ToInstance(std::make_shared<Creator>());
}

/// Hands a service every listener of its kind, whichever of the two is created first, and has the listeners created at
/// start-up.
///
///   Connect<AdsTrackerService>(container, &AdsTrackerService::AddTracker);
template <class Service, class Owner, class Listener>
void Connect(IBindingContainer& container, void (Owner::*add)(Listener*)) {
  Listen<Service, Listener>(container).Then(
      [add](IResolutionContainer&, Service& service, Listener& listener) { (service.*add)(&listener); });
  CreateAtStart<Listener>(container);
}

template <class T>
void AddInjectable(IBindingContainer& container) {
  container.AddInjectable(Engine::Type::Of<T>());
}

template <class T>
bool HasBinding(const IBaseContainer& container, Tag tag = {}) {
  return container.HasBinding(BindingKey::Create<T>(std::move(tag)));
}
template <class T>
bool HasInstalled(const IInstallationContainer& container) {
  return container.HasInstalled(typeid(T));
}

}  // namespace Veltrane
