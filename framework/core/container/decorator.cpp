/*
 * Carries out a decorator's steps on untyped objects: after OnAdded, Define records the wrapper's
 * key and callbacks, Decorate makes a wrapper for a service, and OnDecorated sets it up.
 */
#include "framework/core/container/decorator.h"

#include <stdexcept>

#include "engine/object/text.h"

namespace Veltrane {

void DecoratorBase::OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) {
  _container = &container;
  _listener = &listener;
}

void DecoratorBase::Define(BindingKey toKey, Method method, Setup setup, const Engine::Type& wrapper) {
  if (!_container) throw std::logic_error("A decorator must be added to a container first");
  _toKey = std::move(toKey);
  _method = std::move(method);
  _setup = std::move(setup);
  // Takes effect because the container lists a decorator under `_fromKey` before it calls OnAdded;
  // the lookup returns silently for an unlisted one.
  _container->AddDecoratorLookup(*this, _fromKey, _toKey);
  if (_listener) _listener->OnBind(_fromKey, *_toKey.Type);
  _container->AddInjectable(wrapper);
}

std::shared_ptr<Engine::Object> DecoratorBase::Decorate(Engine::Object* instance) {
  if (_listener) {
    // The wrapper's events nest inside those of the wrapped key, so they close in reverse order.
    _listener->BeforeCreation(_fromKey);
    _listener->BeforeCreation(_toKey);
  }
  std::shared_ptr<Engine::Object> wrapper = _method(instance);
  if (_listener) {
    _listener->OnResolve(_toKey);
    _listener->AfterCreation(_toKey, wrapper.get());
    _listener->AfterCreation(_fromKey, wrapper.get());
  }
  return wrapper;
}

void DecoratorBase::OnDecorated(IResolutionContainer& container, Engine::Object* instance) {
  if (!instance) return;
  if (_listener) _listener->BeforeSetup(_toKey);
  // Runs before injection, so it cannot count on injected members.
  _setup(container, instance);
  container.Inject(instance);
  if (_listener) _listener->AfterSetup(_toKey);
}

std::string DecoratorBase::ToString() const {
  return "[Decorator " + _fromKey.ToString() + " -> " + _toKey.ToString() + "]";
}

}  // namespace Veltrane
