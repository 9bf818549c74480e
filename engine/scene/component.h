#pragma once

#include "engine/frame/routine.h"
#include "engine/object/object.h"
#include "engine/object/type.h"

namespace Engine {

class SceneObject;
class Transform;

/// Marks a component class whose objects wake before all others of their scene.
struct WakesFirst {};

/// A piece of behaviour on a scene object. Derive from it, describe the class, override the hooks it needs.
///
/// Its life: awake, then enabled, inside the very call that adds it to an active object (on an inactive one both wait
/// for the first activation); start once, before its first frame; updates every frame while active; disabled and
/// enabled with its object; disabled and destroyed at the end. Fields set by designers and the services that its class
/// declares are there before awake. A component that is a service itself gets its own after the call that adds it.
class Component : public Object {
 public:
  static void Describe(TypeBuilder<Component>& type);

  /// The object it sits on.
  SceneObject& Host() const { return *_host; }
  Engine::Transform& Transform() const;

  /// Switches this component alone off and on.
  bool IsEnabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  bool IsActiveAndEnabled() const;

  /// A routine that ends with this component, or when its object is deactivated.
  Routine StartCoroutine(Routine routine);
  void StopCoroutine(const Routine& routine);
  void StopAllCoroutines();

  /// "Button at home/Panel/Ok"
  std::string LogContext() const override;

 protected:
  virtual void OnAwake() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnPause(bool) {}
  virtual void OnFocus(bool) {}
  virtual void OnQuit() {}
  /// The kind of transform that its object must have: one of another kind is replaced when the component is added.
  virtual const Type* TransformKind() const { return nullptr; }

 private:
  friend class SceneObject;
  friend class Scenes;
  enum Wants : unsigned char { Updates = 1, LateUpdates = 2 };

  // Hooks like those above. Do not call the base version: it turns the hook off.
  virtual void OnUpdate() { _wants &= ~Updates; }
  virtual void OnLateUpdate() { _wants &= ~LateUpdates; }

  /// Calls the awake, enable or disable hook that the current active state requires.
  void Refresh();
  /// Fills in the services that its class declares, once it is in a scene.
  void Inject();
  /// Runs a hook; what it throws is logged.
  template <class Hook, class... Args>
  void Call(Hook hook, Args... args) noexcept;

  SceneObject* _host = nullptr;
  bool _enabled = true;
  bool _isInjected = false;
  bool _isIncomplete = false;  // a service was missing: it never wakes
  bool _isAwake = false;
  bool _isWaking = false;   // in the middle of its first hook
  bool _isRunning = false;  // enabled was called, disabled not yet
  bool _isStarted = false;
  bool _isListed = false;    // in the list of running components
  bool _isStarting = false;  // in the list of components to start
  bool _isEnding = false;
  unsigned char _wants = Updates | LateUpdates;
};

// Compiled once, in component.cpp.
extern template const Type& Type::Of<Component>();

}  // namespace Engine
