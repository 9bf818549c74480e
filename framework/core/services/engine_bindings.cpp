/*
 * Creates scene objects and components on demand for the container. Both kinds of binding take the
 * same path: Resolve makes or reuses an instance through Produce and informs the listener,
 * OnResolved runs the setup, and Dispose lets the instance go. A component binding needs a host
 * first, which comes from its own scene object binding, from a scene object bound by tag, or from
 * a fallback that it creates itself.
 */
#include "framework/core/services/engine_bindings.h"

#include <algorithm>

#include "engine/frame/loop.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"

namespace Veltrane {

namespace {
/// Returns the instance, creating it if it is missing or destroyed, and notifies the listener.
template <class T, class Make>
std::shared_ptr<Engine::Object> Produce(IDependencyBindingListener* listener, const BindingKey& key,
                                        Engine::Ref<T>& instance, Make make) {
  // The listener gets all three calls on each Resolve, even when an existing instance is reused.
  if (listener) listener->BeforeCreation(key);
  if (!instance) instance = &make();
  if (listener) {
    listener->OnResolve(key);
    listener->AfterCreation(key, instance.Get());
  }
  return instance->shared_from_this();
}

template <class T>
void Release(Engine::Ref<T>& instance) {
  // Outside play the reference is only dropped, and the object is not destroyed.
  if (Engine::Loop::IsPlaying()) Engine::Destroy(instance.Get());
  instance = nullptr;
}
}  // namespace

EnjinSceneObjectBinding& EnjinSceneObjectBinding::WithName(std::string name) {
  _name = std::move(name);
  return *this;
}

EnjinSceneObjectBinding& EnjinSceneObjectBinding::WithTemplate(const Engine::SceneObject& original) {
  _template = original.shared_from_this();
  return *this;
}

EnjinSceneObjectBinding& EnjinSceneObjectBinding::WithRoot(bool root) {
  _root = root;
  // Clearing the tag matters for WithRoot(false) too: Make then looks for the scene object that is
  // bound without a tag.
  _parentTag = {};
  return *this;
}

EnjinSceneObjectBinding& EnjinSceneObjectBinding::WithParent(Tag tag) {
  _parentTag = std::move(tag);
  _root = false;
  return *this;
}

EnjinSceneObjectBinding& EnjinSceneObjectBinding::WithSetup(Setup setup) {
  _setup = std::move(setup);
  return *this;
}

void EnjinSceneObjectBinding::OnAdded(IBindingContainer& container, IDependencyBindingListener& listener) {
  _listener = &listener;
  // A binding inside a component binding has only a placeholder key, so it must not be announced
  // under it.
  if (!_bound) return;
  _listener->OnBind(_key, *_key.Type);
  container.AddInjectable(Engine::Type::Of<Engine::SceneObject>());
}

std::shared_ptr<Engine::Object> EnjinSceneObjectBinding::Resolve(IResolutionContainer& container) {
  return Produce(_listener, _key, _instance, [&]() -> decltype(auto) { return Make(container); });
}

Engine::SceneObject& EnjinSceneObjectBinding::Make(IResolutionContainer& container) const {
  Engine::SceneObject* parent = nullptr;
  // A binding whose parent tag equals its own would resolve itself without end, so it gets no
  // parent. For example, an untagged binding after WithRoot(false) has two empty tags, skips the
  // lookup and becomes a root.
  if (!_root && !(_bound && _parentTag == _key.Tag))
    parent = Veltrane::Resolve<Engine::SceneObject>(container, _parentTag);
  if (parent && parent->IsDestroyed()) parent = nullptr;
  const auto* original = dynamic_cast<const Engine::SceneObject*>(_template.get());
  // A template that is missing or already destroyed gives a new empty object.
  Engine::SceneObject& object =
      original && !original->IsDestroyed() ? Engine::Instantiate(*original) : Engine::SceneObject::New();
  // Without a name, the object keeps the one it was created with.
  if (!_name.empty()) object.Name = _name;
  if (parent) {
    object.Transform().SetParent(&parent->Transform());
  } else {
    Engine::Scenes::Get().KeepAcrossLoads(object);
  }
  return object;
}

void EnjinSceneObjectBinding::OnResolved(IResolutionContainer& container, Engine::Object*) {
  // The setup works on the stored instance, not on the argument, and is skipped once that instance
  // is gone.
  if (!_setup || !_instance) return;
  if (_listener) _listener->BeforeSetup(_key);
  _setup(container, *_instance);
  if (_listener) _listener->AfterSetup(_key);
}

void EnjinSceneObjectBinding::Dispose() {
  Release(_instance);
  _listener = nullptr;
}

std::string EnjinSceneObjectBinding::ToString() const {
  const auto* original = dynamic_cast<const Engine::SceneObject*>(_template.get());
  return Engine::Format("[EnjinSceneObjectBinding {0} {1} {2} {3} {4}]", _key.ToString(),
                        original ? original->Name : "", _name, _root, _parentTag.value_or(""));
}

EnjinSceneObjectBinding& EnjinComponentBindingBase::ToSceneObject() {
  // The nested binding is made once, so repeated calls configure the same object: a template set
  // after ToRootSceneObject adds to the earlier choices.
  if (!_sceneObjectBinding) {
    _sceneObjectBinding = std::make_shared<EnjinSceneObjectBinding>();
    _sceneObjectBinding->WithName(DefaultSceneObjectName());
  }
  return *_sceneObjectBinding;
}

EnjinSceneObjectBinding& EnjinComponentBindingBase::ToRootSceneObject(std::string name) {
  EnjinSceneObjectBinding& binding = ToSceneObject().WithRoot(true);
  // An empty name keeps the current one, which is the default unless WithName changed it.
  return name.empty() ? binding : binding.WithName(std::move(name));
}

std::string EnjinComponentBindingBase::DefaultSceneObjectName() const {
  // A type named Clock with the tag "main" gives "Clock (main)"; with no tag or an empty one it
  // gives "Clock".
  return _key.Tag && !_key.Tag->empty() ? Engine::Format("{0} ({1})", _type.Name, *_key.Tag) : _type.Name;
}

void EnjinComponentBindingBase::OnAdded(IBindingContainer&, IDependencyBindingListener& listener) {
  _listener = &listener;
  _listener->OnBind(_key, *_key.Type);
}

std::shared_ptr<Engine::Object> EnjinComponentBindingBase::Resolve(IResolutionContainer& container) {
  return Produce(_listener, _key, _instance, [&]() -> decltype(auto) { return Make(container); });
}

Engine::Component& EnjinComponentBindingBase::Make(IResolutionContainer& container) {
  // The component's own scene object binding wins over a tag. With neither, the tag is empty and
  // the lookup asks for the untagged scene object, which Services binds to its root.
  Engine::SceneObject* host = _sceneObjectBinding
                                  ? static_cast<Engine::SceneObject*>(_sceneObjectBinding->Resolve(container).get())
                                  : Veltrane::Resolve<Engine::SceneObject>(container, _sceneObjectTag);
  if (!host || host->IsDestroyed()) {
    // The fallback host is kept for later calls and made again only if it was destroyed.
    if (!_sceneObject) {
      _sceneObject = &Engine::SceneObject::New(DefaultSceneObjectName());
      Engine::Scenes::Get().KeepAcrossLoads(*_sceneObject);
    }
    host = _sceneObject.Get();
  }
  // The first match is taken, so bindings for the same class that share a host end up with the
  // same component.
  for (const auto& component : host->Components()) {
    if (Engine::Type::Of(*component).Is(_type)) return *component;
  }
  return host->AddComponent(_type, true);
}

void EnjinComponentBindingBase::OnResolved(IResolutionContainer& container, Engine::Object* instance) {
  auto* component = dynamic_cast<Engine::Component*>(instance);
  // Null passes this check and just leaves the binding without an instance. Any other object must
  // be a component that also casts to the key's type.
  if (instance && (!component || !_key.Type->Cast(instance))) throw std::bad_cast();
  _instance = component;
  if (!_instance) return;
  if (_listener) _listener->BeforeSetup(_key);
  // Setup runs before injection, so a setup callback cannot rely on injected members yet.
  RunSetup(container, *component);
  container.Inject(component);
  if (_listener) _listener->AfterSetup(_key);
}

void EnjinComponentBindingBase::Dispose() {
  Release(_instance);
  // This is only the fallback host; a host found by tag is left to its own binding.
  Release(_sceneObject);
  _listener = nullptr;
}

std::string EnjinComponentBindingBase::ToString() const {
  return Engine::Format("[EnjinComponentBinding {0} {1} {2}]", _key.ToString(),
                        _sceneObjectBinding ? _sceneObjectBinding->ToString() : "", _sceneObjectTag.value_or(""));
}

// The result is meant for configuring right away. Name, template and parent are read when the
// object is made, so later changes do not affect an existing one.
EnjinSceneObjectBinding& BindEnjinSceneObject(IBindingContainer& container, Tag tag, int priority) {
  const BindingKey key = BindingKey::Create<Engine::SceneObject>(std::move(tag));
  auto binding = std::make_shared<EnjinSceneObjectBinding>(key);
  container.AddBinding(binding, key, priority, {});
  return *binding;
}

}  // namespace Veltrane
