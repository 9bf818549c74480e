#pragma once

#include <string>

#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"

namespace Zelkin {

/// A component that others reach by its class; T is the class that derives from it.
///
///   class WSChapterManager : public Singleton<WSChapterManager> { ... };
///   if (auto* chapters = WSChapterManager::Instance()) chapters->GetLevel(3);
///
/// It is the one of the loaded scenes, or a new one that outlives them. After one was destroyed nobody makes another by
/// asking, since scenes ask while they go; but whichever lives then counts. Once the game quits there is none.
template <class T>
class Singleton : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<Singleton>& type) { type.template Base<Component>(); }

  static T* Instance() {
    State& state = Current();
    if (Engine::Loop::Current().IsQuitting()) {
      state.Instance = nullptr;
    } else if (!state.Instance) {
      state.Instance = Engine::Scenes::Get().FindComponent<T>();
      if (!state.Instance && !state.WasDestroyed) state.Instance = &Make();
    }
    if (!state.Instance) {
      Engine::Console::Warning(
          Engine::Format("[Singleton] Instance '{0}' already destroyed. Returning null.", ClassName()));
    }
    return state.Instance.Get();
  }

 protected:
  void OnDestroy() override { Current().WasDestroyed = true; }

 private:
  /// Of the running game; the next one begins anew.
  struct State : Engine::Object {
    Engine::Ref<T> Instance;
    bool WasDestroyed = false;
  };
  static State& Current() { return Engine::Loop::Current().Part<State>(); }
  static T& Make() {
    Engine::SceneObject& object = Engine::SceneObject::New(ClassName() + " (Singleton)");
    T& made = object.AddComponent<T>();
    Engine::Scenes::Get().KeepAcrossLoads(object);
    return made;
  }
  static std::string ClassName() { return std::string(Engine::Type::Of<T>().ShortName()); }
};

}  // namespace Zelkin
