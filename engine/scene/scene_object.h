#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"

namespace Engine {

class Scene;

/// Something in a scene: a name, a place in the tree, and components that make it what it is.
///
/// A template is the same outside any scene: nothing in it ever wakes; Instantiate makes living copies.
class SceneObject : public Object {
 public:
  static void Describe(TypeBuilder<SceneObject>& type);

  /// A new object at the top of the active scene, or under a parent. It is active and has only its transform.
  static SceneObject& New(std::string name = "New Object", Engine::Transform* parent = nullptr);
  /// An object for a template; it belongs to whoever holds it.
  static std::shared_ptr<SceneObject> NewTemplate(std::string name);

  /// For New and NewTemplate. With an argument, so that copies of what holds a template share it instead of making one.
  explicit SceneObject(std::string name) : Name(std::move(name)) {}

  std::string Name;
  std::string Tag;
  int Layer = 0;  // 0 to 31
  /// Also of everything below.
  void SetLayerOfAll(int layer);

  Engine::Transform& Transform() const { return *_transform; }
  Engine::Scene* Scene() const;
  bool IsTemplate() const { return Scene() == nullptr; }

  /// Its path, starting with the scene: "home/Panel/Ok".
  std::string LogContext() const override;

  bool IsActiveSelf() const { return _active; }
  /// It and all above it are active, and it is in a scene.
  bool IsActive() const { return _activeInTree; }
  void SetActive(bool active);

  // Components, by class or by interface
  template <class T>
  T& AddComponent() {
    Type::Of<T>();  // registers the type, for copies
    auto component = std::make_shared<T>();
    Add(component);
    return *component;
  }
  /// By class name, at run time. Throws for what is no component. A service gets its own services from whoever adds it.
  Component& AddComponent(const Type& type, bool isService = false);
  template <class T>
  T* GetComponent() const {
    for (const auto& component : _components) {
      if (T* found = Cast<T>(component.get())) return found;
    }
    return nullptr;
  }
  /// The one that another component relies on. Throws std::logic_error when the template lacks it.
  template <class T>
  T& Need() const {
    T* found = GetComponent<T>();
    if (!found) ThrowMissing(typeid(T));
    return *found;
  }
  template <class T>
  T& GetOrAddComponent() {
    T* found = GetComponent<T>();
    return found ? *found : AddComponent<T>();
  }
  template <class T>
  std::vector<T*> GetComponents() const {
    std::vector<T*> found;
    Collect(found);
    return found;
  }
  /// On the object itself first, then below, parents before children, in order.
  template <class T>
  T* GetComponentInChildren(bool inactiveToo = false) const {
    if (!inactiveToo && !_activeInTree) return nullptr;
    if (T* found = GetComponent<T>()) return found;
    for (const auto& child : _transform->Children()) {
      if (T* found = child->Host().GetComponentInChildren<T>(inactiveToo)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetComponentsInChildren(bool inactiveToo = false) const {
    std::vector<T*> found;
    CollectBelow(found, inactiveToo);
    return found;
  }
  /// On the object itself first, then above.
  template <class T>
  T* GetComponentInParent() const {
    for (const Engine::Transform* at = _transform; at; at = at->Parent()) {
      if (T* found = at->Host().GetComponent<T>()) return found;
    }
    return nullptr;
  }
  const std::vector<std::shared_ptr<Component>>& Components() const { return _components; }

  /// A copy outside any scene, under the same name.
  std::shared_ptr<SceneObject> Clone() const;
  /// See Instantiate. Returns the copy of that component.
  Component& CopyInto(Engine::Transform* parent, bool keepWorldPlace, const Component& component) const;

 private:
  friend class Component;
  friend class Scenes;
  friend class Engine::Transform;

  template <class T>
  static T* Cast(Component* component) {
    return component->IsDestroyed() ? nullptr : dynamic_cast<T*>(component);
  }
  template <class T>
  void Collect(std::vector<T*>& found) const {
    for (const auto& component : _components) {
      if (T* one = Cast<T>(component.get())) found.push_back(one);
    }
  }
  template <class T>
  void CollectBelow(std::vector<T*>& found, bool inactiveToo) const {
    if (!inactiveToo && !_activeInTree) return;
    Collect(found);
    for (const auto& child : _transform->Children()) child->Host().CollectBelow(found, inactiveToo);
  }

  [[noreturn]] void ThrowMissing(const std::type_info& component) const;
  void Add(const std::shared_ptr<Component>& component);
  /// Fills in the services of all components from here on down, before any of them wakes.
  void Inject();
  void SetTransform(std::shared_ptr<Engine::Transform> transform);
  /// Propagates the active state through the tree, parents first.
  void RefreshActive();

  std::vector<std::shared_ptr<Component>> _components;  // the transform is the first
  Engine::Transform* _transform = nullptr;
  Engine::Scene* _scene = nullptr;  // of an object at the top
  bool _active = true;
  bool _activeInTree = false;
  bool _isEnding = false;
};

/// A living copy of a template or of another object: deep, references inside lead into the copy. It is named
/// "<name>(Clone)". Under a parent it keeps its local place, or its place in the world.
inline SceneObject& Instantiate(const SceneObject& original, Transform* parent = nullptr, bool keepWorldPlace = false) {
  return original.CopyInto(parent, keepWorldPlace, original.Transform()).Host();
}
/// The copy's component that corresponds to this one.
template <class T>
requires std::is_base_of_v<Component, T> T& Instantiate(const T& original, Transform* parent = nullptr,
                                                        bool keepWorldPlace = false) {
  return static_cast<T&>(original.Host().CopyInto(parent, keepWorldPlace, original));
}

/// Takes an object with all below it, or one component, out of the game at the end of the frame, or so many seconds
/// later. Until then it is alive; from then on every reference to it reads as null. Null is ignored.
void Destroy(SceneObject* object, float delay = 0);
void Destroy(Component* component, float delay = 0);
/// The same at once.
void DestroyNow(SceneObject* object);
void DestroyNow(Component* component);

// Compiled once, in scene_object.cpp.
extern template const Type& Type::Of<SceneObject>();
extern template const Type& Type::Of<Ref<SceneObject>>();
extern template const Type& Type::Of<std::shared_ptr<SceneObject>>();

}  // namespace Engine
