#pragma once

#include <string>
#include <string_view>

#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"

namespace Veltrane {

/// What single components have in common, whatever their class.
class BaseSingletonComponent : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BaseSingletonComponent>& type);

  /// Whether the engine's log tells of its life, and of a second one.
  bool PrintTrace = false;

 protected:
  template <class... Values>
  void PrintLog(std::string_view format, const Values&... values) const {
    if (PrintTrace) Print(Engine::LogType::Log, Engine::Format(format, values...));
  }
  template <class... Values>
  void PrintWarn(std::string_view format, const Values&... values) const {
    if (PrintTrace) Print(Engine::LogType::Warning, Engine::Format(format, values...));
  }
  template <class... Values>
  void PrintError(std::string_view format, const Values&... values) const {
    Print(Engine::LogType::Error, Engine::Format(format, values...));
  }
  void PrintStep(std::string_view step) const;
  std::string ClassName() const;

 private:
  void Print(Engine::LogType type, const std::string& message) const;
};

/// A component of which one instance lives; T is the class that derives from it.
///
///   class Weather : public SingletonComponent<Weather> { ... };
///   Weather::Instance()->Rain();   // the one of the scene, or a new one on an object of its own
///
/// The first to wake is the instance, and its object survives scene loads; later ones go. After the instance was
/// destroyed there is none until someone adds a new one.
template <class T>
class SingletonComponent : public BaseSingletonComponent {
 public:
  static void Describe(Engine::TypeBuilder<SingletonComponent>& type) { type.template Base<BaseSingletonComponent>(); }

  static T* Instance() {
    if (_instance || _isDestroyed) return _instance.Get();
    T* found = FindExistingInstance();
    _instance = found ? found : &CreateNewInstance();
    return _instance.Get();
  }
  static bool IsAwakened() { return _isAwakened; }
  static bool IsStarted() { return _isStarted; }
  /// The last one was destroyed, and none came after it.
  static bool IsInstanceDestroyed() { return _isDestroyed; }
  /// As if there had never been one.
  static void ResetBaseStatics() {
    _isAwakened = _isStarted = _isDestroyed = false;
    _instance = nullptr;
  }

  /// In the loaded scenes, on an active object.
  static T* FindExistingInstance() { return Engine::Scenes::Get().FindComponent<T>(); }
  static T& CreateNewInstance() {
    const std::string name(Engine::Type::Of<T>().ShortName());
    return Engine::SceneObject::New("__" + name + " (Singleton)").template AddComponent<T>();
  }

 protected:
  virtual void SingletonAwakened() {}
  virtual void SingletonStarted() {}
  virtual void SingletonDestroyed() {}
  /// Called on a second component.
  virtual void NotifyInstanceRepeated() { Engine::Destroy(Host().template GetComponent<T>()); }

  void OnAwake() override {
    _isDestroyed = false;
    T* first = Host().template GetComponent<T>();
    if (!_instance) {
      _instance = first;
      Engine::Scenes::Get().KeepAcrossLoads(Host());
    } else if (_instance != first) {
      PrintWarn("Found a duplicated instance of a Singleton with type {0} in the SceneNode {1} that will be ignored",
                ClassName(), Host().Name);
      NotifyInstanceRepeated();
      return;
    }
    if (_isAwakened) return;
    PrintStep("Awake");
    SingletonAwakened();
    _isAwakened = true;
  }

  void OnStart() override {
    if (_isStarted) return;
    PrintStep("Start");
    SingletonStarted();
    _isStarted = true;
  }

  void OnDestroy() override {
    if (_instance != static_cast<T*>(this)) return;
    _isDestroyed = true;
    _isAwakened = _isStarted = false;
    PrintStep("OnDestroy");
    SingletonDestroyed();
  }

 private:
  static inline Engine::Ref<T> _instance;
  static inline bool _isAwakened = false;
  static inline bool _isStarted = false;
  static inline bool _isDestroyed = false;
};

}  // namespace Veltrane
