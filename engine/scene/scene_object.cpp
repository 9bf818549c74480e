/*
 * Makes, copies, switches and ends the objects of the scene tree. An object is put together while
 * nothing in it runs; it is then attached to a parent or placed in a scene, its components get
 * their services, and RefreshActive wakes what should be awake. Component hooks may run during
 * that last step and change the very lists being walked, so the walks hold shared pointers and
 * look up their place again. Delayed destruction is only queued here, in Scenes, which also holds
 * replaced transforms until no hook is running.
 */
#include "engine/scene/scene_object.h"

#include <algorithm>
#include <functional>
#include <stdexcept>

#include "engine/frame/loop.h"
#include "engine/object/copy.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"

namespace Engine {

namespace {
/// Where a walk through a list goes on after a call that may have changed it: from the start when this one has moved.
template <class List>
std::size_t Next(const List& list, std::size_t at, const typename List::value_type& visited) {
  // With A, B, C in the list and B visited at 1, a hook that removes A moves B to 0, so the walk
  // starts over at 0. If nothing moved it goes on at 2. Starting over may visit an entry again but
  // skips none.
  return at < list.size() && list[at] == visited ? at + 1 : 0;
}
}  // namespace

// These names are also the keys that an object's JSON can set directly. The state derived from the
// tree, such as _activeInTree, is left out.
void SceneObject::Describe(TypeBuilder<SceneObject>& type) {
  type.Field("name", &SceneObject::Name)
      .Field("tag", &SceneObject::Tag)
      .Field("layer", &SceneObject::Layer)
      .Field("active", &SceneObject::_active)
      .Operation("SetActive", &SceneObject::SetActive);
}

std::shared_ptr<SceneObject> SceneObject::NewTemplate(std::string name) {
  auto object = std::make_shared<SceneObject>(std::move(name));
  object->SetTransform(std::make_shared<Engine::Transform>());
  return object;
}

SceneObject& SceneObject::New(std::string name, Engine::Transform* parent) {
  auto object = std::make_shared<SceneObject>(std::move(name));
  object->SetTransform(parent ? parent->MakeForChild() : std::make_shared<Engine::Transform>());
  SceneObject& made = *object;
  if (parent) {
    // The layer is taken over once, here; a later change of the parent's layer reaches the child
    // only through SetLayerOfAll.
    made.Layer = parent->Host().Layer;
    parent->Attach(std::move(object));
    // Only after Attach, because the active state is worked out from the parent.
    made.RefreshActive();
  } else {
    Scenes::Get().Place(std::move(object), Scenes::Get().Active());
  }
  return made;
}

void SceneObject::SetTransform(std::shared_ptr<Engine::Transform> transform) {
  Engine::Transform* former = _transform;
  _transform = transform.get();
  transform->_host = this;
  // The first transform goes to the front of the list. A later one takes over slot 0, so the
  // transform stays the first component, which the code below relies on.
  if (!former) {
    _components.insert(_components.begin(), std::move(transform));
    return;
  }
  transform->Replace(*former);
  const std::shared_ptr<Component> old = std::exchange(_components[0], std::move(transform));
  old->_isRunning = false;
  old->MarkDestroyed();
  if (Loop::IsPlaying()) Scenes::Get()._ended.push_back(old);  // it may be in the middle of a call
}

void SceneObject::Add(const std::shared_ptr<Component>& component) {
  if (auto transform = std::dynamic_pointer_cast<Engine::Transform>(component)) {
    SetTransform(std::move(transform));
  } else {
    // A component may ask for a certain kind of transform. AddComponent comes back into Add with
    // it and swaps the transform before the component joins the list.
    const Type* place = component->TransformKind();
    if (place && !Type::Of(*_transform).Is(*place)) AddComponent(*place);
    component->_host = this;
    _components.push_back(component);
  }
  // Services come before Refresh, since Refresh may wake the component.
  component->Inject();
  component->Refresh();
}

void SceneObject::Inject() {
  std::vector<std::shared_ptr<Component>> wanting;  // creating a service may change the tree
  const std::function<void(const SceneObject&)> collect = [&](const SceneObject& object) {
    for (const auto& component : object._components) {
      if (Type::Of(*component).WantsServices) wanting.push_back(component);
    }
    for (const auto& child : object._transform->Children()) collect(child->Host());
  };
  // The whole subtree is gathered before the first service is made; the shared pointers keep a
  // component valid even if it is removed meanwhile.
  collect(*this);
  for (const auto& component : wanting) component->Inject();
}

Component& SceneObject::AddComponent(const Type& type, bool isService) {
  // A type without Create and a type that makes something else both end as null here, and so in
  // the exception.
  const auto component = std::dynamic_pointer_cast<Component>(type.Create ? type.Create() : nullptr);
  if (!component) throw std::invalid_argument(Format("{0} is no component that can be made", type.Name));
  // Set before Add, because Add injects.
  component->_isInjected = isService;
  Add(component);
  return *component;
}

void SceneObject::ThrowMissing(const std::type_info& component) const {
  const std::string name = Detail::ReadableName(component);
  // "Engine.Button" is cut to "Button". Without a dot, npos + 1 wraps to 0 and the whole name
  // stays.
  throw std::logic_error(Format("{0} needs a {1}", LogContext(), name.substr(name.rfind('.') + 1)));
}

Scene* SceneObject::Scene() const {
  // Only the object at the top stores its scene, so the root is asked; in a template that gives
  // null.
  return _transform->Root().Host()._scene;
}

void SceneObject::SetLayerOfAll(int layer) {
  Layer = layer;
  for (const auto& child : _transform->Children()) child->Host().SetLayerOfAll(layer);
}

std::string SceneObject::LogContext() const {
  // A destroyed object answers with its bare name and does not touch its transform.
  if (IsDestroyed()) return Name;
  if (const Engine::Transform* parent = _transform->Parent()) return parent->Host().LogContext() + "/" + Name;
  return _scene && !_scene->Name.empty() ? _scene->Name + "/" + Name : Name;
}

void SceneObject::SetActive(bool active) {
  if (_active == active) return;
  _active = active;
  RefreshActive();
}

void SceneObject::RefreshActive() {
  const SceneObject* parent = _transform->Parent() ? &_transform->Parent()->Host() : nullptr;
  const bool active =
      _active && !_isEnding && (parent ? parent->_activeInTree && !parent->_isEnding : _scene != nullptr);
  // What lies below depends on this state, so if it has not changed the walk can stop here. A
  // child that is itself active under an inactive parent stays asleep, and wakes when the parent
  // does.
  if (active == _activeInTree) return;
  _activeInTree = active;
  // Hooks may add, remove and switch whatever they like: each step asks anew how things stand.
  for (std::size_t at = 0; at < _components.size();) {
    const std::shared_ptr<Component> component = _components[at];
    component->Refresh();
    // Reads the member, not the local value: a hook in Refresh may have switched the object back
    // on.
    if (!_activeInTree) component->StopAllCoroutines();
    at = Next(_components, at, component);
  }
  for (std::size_t at = 0; at < _transform->Children().size();) {
    const std::shared_ptr<Engine::Transform> child = _transform->Children()[at];
    child->Host().RefreshActive();
    at = Next(_transform->Children(), at, child);
  }
}

std::shared_ptr<SceneObject> SceneObject::Clone() const {
  if (IsDestroyed()) throw std::invalid_argument(Format("{0} is destroyed and cannot be copied", Name));
  Copier copier;
  std::vector<std::pair<const Object*, Object*>> pairs;
  const auto pair = [&](const Object& original, const std::shared_ptr<Object>& copy) {
    copier.Pair(original, copy);
    pairs.emplace_back(&original, copy.get());
  };
  // First pass: makes the bare tree and pairs each original with its copy. Fields wait until all
  // pairs exist, so that a reference to an object further on can be led to its copy.
  const std::function<std::shared_ptr<SceneObject>(const SceneObject&)> build = [&](const SceneObject& original) {
    auto copy = std::make_shared<SceneObject>(original.Name);
    pair(original, copy);
    for (const auto& component : original._components) {
      const Type& type = Type::Of(*component);
      const auto made = std::dynamic_pointer_cast<Component>(type.Create ? type.Create() : nullptr);
      if (!made) throw std::logic_error(Format("{0} cannot be copied: its class is not described", type.Name));
      if (component.get() == original._transform) {
        copy->SetTransform(std::static_pointer_cast<Engine::Transform>(made));
      } else {
        // The host is set directly instead of through Add, so nothing is injected or woken in a
        // copy.
        made->_host = copy.get();
        copy->_components.push_back(made);
      }
      pair(*component, made);
    }
    for (const auto& child : original._transform->Children()) copy->_transform->Attach(build(child->Host()));
    return copy;
  };
  std::shared_ptr<SceneObject> copy = build(*this);
  for (const auto& [original, made] : pairs) copier.CopyFields(*original, *made);
  copier.Finish();
  return copy;
}

Component& SceneObject::CopyInto(Engine::Transform* parent, bool keepWorldPlace, const Component& component) const {
  std::shared_ptr<SceneObject> copy = Clone();
  const auto isIt = [&](const auto& one) { return one.get() == &component; };
  // The copy has its components in the same order, so the index finds the counterpart. A component
  // of another object gives an index past the end, and at() throws.
  const auto place = std::find_if(_components.begin(), _components.end(), isIt) - _components.begin();
  Component& copied = *copy->_components.at(static_cast<std::size_t>(place));  // before any hook changes the list
  SceneObject& made = *copy;
  made.Name = Name + "(Clone)";
  if (!parent) {
    Scenes::Get().Place(std::move(copy), Scenes::Get().Active());
    return copied;
  }
  parent->Attach(std::move(copy));
  // The world place is set after Attach, so that it holds under the new parent.
  if (keepWorldPlace) {
    made.Transform().SetPosition(Transform().Position());
    made.Transform().SetWorldRotation(Transform().WorldRotation());
  }
  // The whole copy has its services before any part of it wakes.
  made.Inject();
  made.RefreshActive();
  return copied;
}

void Destroy(SceneObject* object, float delay) {
  // The entry shares ownership until it is due: a delay of 2 at time 12.5 gives 14.5.
  if (object && !object->IsDestroyed())
    Scenes::Get()._doomed.push_back({Share<Object>(object), Time::Now() + static_cast<double>(delay)});
}

void Destroy(Component* component, float delay) {
  if (component && !component->IsDestroyed()) {
    Scenes::Get()._doomed.push_back({Share<Object>(component), Time::Now() + static_cast<double>(delay)});
  }
}

void DestroyNow(SceneObject* object) {
  if (object && !object->IsDestroyed()) Scenes::Get().End(*object);
}

void DestroyNow(Component* component) {
  if (component && !component->IsDestroyed()) Scenes::Get().End(*component);
}

template const Type& Type::Of<SceneObject>();
template const Type& Type::Of<Ref<SceneObject>>();
template const Type& Type::Of<std::shared_ptr<SceneObject>>();

}  // namespace Engine
