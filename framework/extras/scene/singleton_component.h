#pragma once

#include <string>
#include <string_view>

#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"

namespace Veltrane {

/// The type-independent base of SingletonComponent<T>.
class BaseSingletonComponent : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BaseSingletonComponent>& type);

  /// Whether to log its lifecycle and duplicates.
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

/// A component with a single instance; T is the derived class.
///
///   class Weather : public SingletonComponent<Weather> { ... };
///   Weather::Instance()->Rain();   // the one of the scene, or a new one on an object of its own
///
/// The first to wake or to be asked for is the instance, and its object survives scene loads; later ones are destroyed.
/// After the instance is destroyed, Instance is null until a new component is added.
template <class T>
class SingletonComponent : public BaseSingletonComponent {
 public:
  static void Describe(Engine::TypeBuilder<SingletonComponent>& type) { type.template Base<BaseSingletonComponent>(); }

  static T* Instance() {
    if (Current().Instance || Current().WasDestroyed) return Current().Instance.Get();
    T* found = FindExistingInstance();
    Current().Instance = found ? found : &CreateNewInstance();
    if (found) Engine::Scenes::Get().KeepAcrossLoads(found->Host());
    return Current().Instance.Get();
  }
  static bool IsAwakened() { return Current().IsAwakened; }
  static bool IsStarted() { return Current().IsStarted; }
  /// True if the instance was destroyed and not replaced.
  static bool IsInstanceDestroyed() { return Current().WasDestroyed; }
  /// Resets to the state before the first instance.
  static void ResetBaseStatics() {
    Current().IsAwakened = Current().IsStarted = Current().WasDestroyed = false;
    Current().Instance = nullptr;
  }

  /// Searches the active objects of the loaded scenes, those that have yet to wake included.
  static T* FindExistingInstance() {
    for (T* found : Engine::Scenes::Get().FindComponents<T>(true)) {
      const Engine::Transform* at = &found->Transform();
      while (at && at->Host().IsActiveSelf()) at = at->Parent();
      if (!at) return found;
    }
    return nullptr;
  }
  static T& CreateNewInstance() {
    const std::string name(Engine::Type::Of<T>().ShortName());
    return Engine::SceneObject::New("__" + name + " (Singleton)").template AddComponent<T>();
  }

 protected:
  virtual void SingletonAwakened() {}
  virtual void SingletonStarted() {}
  virtual void SingletonDestroyed() {}
  /// Called on a duplicate.
  virtual void NotifyInstanceRepeated() { Engine::Destroy(Host().template GetComponent<T>()); }

  void OnAwake() override {
    Current().WasDestroyed = false;
    T* first = Host().template GetComponent<T>();
    if (!Current().Instance) {
      Current().Instance = first;
      Engine::Scenes::Get().KeepAcrossLoads(Host());
    } else if (Current().Instance != first) {
      PrintWarn("Found a duplicated instance of a Singleton with type {0} in the SceneNode {1} that will be ignored",
                ClassName(), Host().Name);
      NotifyInstanceRepeated();
      return;
    }
    if (Current().IsAwakened) return;
    PrintStep("Awake");
    SingletonAwakened();
    Current().IsAwakened = true;
  }

  void OnStart() override {
    if (Current().IsStarted) return;
    PrintStep("Start");
    SingletonStarted();
    Current().IsStarted = true;
  }

  void OnDestroy() override {
    if (Current().Instance != static_cast<T*>(this)) return;
    Current().WasDestroyed = true;
    Current().IsAwakened = Current().IsStarted = false;
    PrintStep("OnDestroy");
    SingletonDestroyed();
  }

 private:
  /// Stored per Loop, so each game starts fresh.
  struct State : Engine::Object {
    Engine::Ref<T> Instance;
    bool IsAwakened = false, IsStarted = false, WasDestroyed = false;
  };
  static State& Current() { return Engine::Loop::Current().Part<State>(); }
};

}  // namespace Veltrane
