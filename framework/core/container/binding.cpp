/*
 * Ties the key a service is asked for to the way its object is obtained: made, given as an
 * instance, or looked up under another key. The Define functions store a factory and a setup step,
 * and tell the container and the listener about the new binding. Later Resolve runs the factory
 * and checks the type, and OnResolved sets up and injects the object. The container and listener
 * arrive through OnAdded, which must come before Define for a lookup.
 */
#include "framework/core/container/binding.h"

#include <stdexcept>

#include "engine/object/text.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<ResolutionType>& values) {
  using enum ResolutionType;
  // ToString indexes these names by the numeric value of the enumerator, so their order must match
  // the enum's declaration.
  values.Values<Single, Instance, Lookup, Method>();
}

BindingBase::BindingBase(BindingKey key) : _fromKey(std::move(key)) {}

BindingBase::~BindingBase() = default;

void BindingBase::Add(IBindingContainer& container, BindingBase* binding, int priority, std::any metadata) {
  // Takes ownership of the raw pointer, so the binding must come from new and have no other owner.
  const std::shared_ptr<BindingBase> owned(binding);
  container.AddBinding(owned, owned->_fromKey, priority, std::move(metadata));
}

void BindingBase::OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) {
  _container = &container;
  _listener = &listener;
}

void BindingBase::Define(ResolutionType resolution, BindingKey toKey, Factory factory, Setup setup) {
  _resolution = resolution;
  _toKey = std::move(toKey);
  _factory = std::move(factory);
  _setup = std::move(setup);
  if (resolution != ResolutionType::Lookup) {
    if (_listener) _listener->OnBind(_fromKey, *_toKey.Type);
    return;
  }
  if (!_container) throw std::logic_error("A lookup needs a binding that was added to a container");
  _container->AddLookup(_fromKey, _toKey, *this);
  if (_listener) _listener->OnAlias(_fromKey, _toKey);
}

void BindingBase::DefineSingle(const Engine::TypeKey& to, std::shared_ptr<Engine::Object> (*make)(),
                               const Engine::Type& type, Setup setup) {
  Define(
      ResolutionType::Single, {&to}, [make](IResolutionContainer&) { return make(); }, std::move(setup));
  RegisterForInjection(type);
}

void BindingBase::DefineInstance(const Engine::TypeKey& to, std::shared_ptr<Engine::Object> instance, bool isInjected) {
  _isInjected = isInjected;
  Define(
      ResolutionType::Instance, {&to}, [instance](IResolutionContainer&) { return instance; }, nullptr);
  // Registers the object's runtime type, which may be more derived than the type it is bound to.
  if (instance && isInjected) RegisterForInjection(Engine::Type::Of(*instance));
}

void BindingBase::DefineLookup(const Engine::TypeKey& to, Tag tag) {
  const BindingKey target{&to, std::move(tag)};
  // The target is resolved when the factory runs, not when the lookup is defined. shared_from_this
  // then shares ownership with the existing owner instead of creating a second one.
  const auto lookUp = [target](IResolutionContainer& container) -> std::shared_ptr<Engine::Object> {
    Engine::Object* instance = container.Resolve(target).Object;
    return instance ? instance->shared_from_this() : nullptr;
  };
  // OnResolved then skips Inject for the found object, which comes from the target key's own
  // binding.
  _isInjected = false;
  Define(ResolutionType::Lookup, target, lookUp, nullptr);
}

void BindingBase::RegisterForInjection(const Engine::Type& type) {
  if (_container) _container->AddInjectable(type);
}

// The listener's calls are nested. For Single they are BeforeCreation(from), BeforeCreation(to),
// the factory, OnResolve(to), AfterCreation(to), AfterCreation(from); a lookup leaves out both
// creation calls for the target, and an instance reports only OnResolve. If the factory or the
// type check throws, the closing calls are not made.
std::shared_ptr<Engine::Object> BindingBase::Resolve(IResolutionContainer& container) {
  IDependencyBindingListener* listener = _listener;
  const bool isMade = _resolution == ResolutionType::Single || _resolution == ResolutionType::Method;
  if (listener && _resolution != ResolutionType::Instance) listener->BeforeCreation(_fromKey);
  if (listener && isMade) listener->BeforeCreation(_toKey);
  std::shared_ptr<Engine::Object> instance = _factory(container);
  // A null instance passes this check and is returned as null.
  if (instance && !_fromKey.Type->Cast(instance.get())) throw std::bad_cast();
  if (listener) listener->OnResolve(_toKey);
  if (listener && isMade) listener->AfterCreation(_toKey, instance.get());
  if (listener && _resolution != ResolutionType::Instance) listener->AfterCreation(_fromKey, instance.get());
  return instance;
}

void BindingBase::OnResolved(IResolutionContainer& container, Engine::Object* instance) {
  if (!instance) return;
  if (_listener) _listener->BeforeSetup(_toKey);
  // Setup runs before Inject, so it cannot count on fields that this injection fills.
  _setup(container, instance);
  if (_isInjected) container.Inject(instance);
  if (_listener) _listener->AfterSetup(_toKey);
}

std::string BindingBase::ToString() const {
  const auto& names = Engine::Type::Of<ResolutionType>().Enumerators;
  return Engine::Format("[Binding {0} -> {1} -> {2}]", _fromKey.ToString(),
                        names[static_cast<std::size_t>(_resolution)].Name, _toKey.ToString());
}

}  // namespace Veltrane
