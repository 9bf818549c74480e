#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/routine.h"
#include "engine/object/event.h"
#include "engine/scene/scene_object.h"

namespace Engine {

/// A set of objects that are loaded and unloaded together.
class Scene : public Object {
 public:
  explicit Scene(std::string name) : Name(std::move(name)) {}
  const std::string Name;

 private:
  friend class SceneObject;
  friend class Scenes;
  friend class Transform;
  std::vector<std::shared_ptr<SceneObject>> _roots;  // the objects at its top, in order
};

enum class LoadSceneMode {
  Single,   // drops every other scene
  Additive  // joins them
};

/// An asynchronous load or unload of a scene.
class SceneOperation : public AsyncOperation {
 public:
  bool IsDone() const override { return _done; }
  /// Up to 0.9 the scene is read; the rest is its activation.
  float Progress() const override { return _progress; }
  /// Holds the finished scene back at 0.9 until it is true.
  bool AllowSceneActivation = true;

 private:
  friend class Scenes;
  std::string _name;
  std::shared_ptr<const SceneObject> _content;  // null: the file of that name
  LoadSceneMode _mode = LoadSceneMode::Single;
  std::shared_ptr<Scene> _unloaded;  // null for a load
  bool _done = false;
  float _progress = 0;
};

/// All loaded scenes, and the life of what is in them. Scenes are files of content/scenes/; the list
/// content/scenes/order.json gives them their indices, the first one is where the game starts.
class Scenes : public Object {
 public:
  Scenes();
  static Scenes& Get();

  /// At once. False, with a line in the log, when there is no such scene.
  bool Load(std::string_view name, LoadSceneMode mode = LoadSceneMode::Single);
  bool Load(std::size_t index, LoadSceneMode mode = LoadSceneMode::Single) { return Load(NameOf(index), mode); }
  /// Over some frames; requests complete in their order.
  std::shared_ptr<SceneOperation> LoadAsync(std::string_view name, LoadSceneMode mode = LoadSceneMode::Single);
  std::shared_ptr<SceneOperation> LoadAsync(std::size_t index, LoadSceneMode mode = LoadSceneMode::Single) {
    return LoadAsync(NameOf(index), mode);
  }
  /// The same for a scene that was read elsewhere, such as from a bundle.
  std::shared_ptr<SceneOperation> LoadAsync(std::string_view name, std::shared_ptr<const SceneObject> content,
                                            LoadSceneMode mode);
  /// Null when no such scene is loaded.
  std::shared_ptr<SceneOperation> UnloadAsync(std::string_view name);
  std::shared_ptr<SceneOperation> UnloadAsync(Scene& scene);
  /// The name of a scene by its index; empty if out of range.
  std::string NameOf(std::size_t index) const;

  /// A new empty scene beside the others.
  Scene& Create(std::string name);
  /// Where new objects go.
  Scene& Active();
  void SetActive(Scene& scene);
  bool IsActive(std::string_view name) const { return _active && _active->Name == name; }
  Scene* Find(std::string_view name) const;
  const std::vector<std::shared_ptr<Scene>>& Loaded() const { return _scenes; }

  /// Fills in the services that a component's class declares, or throws. Called as the component enters a scene, before
  /// anything that came with it wakes; whoever has services sets it.
  Callback<void(Component&)> InjectServices;

  Event<Scene&, LoadSceneMode> SceneLoaded;
  Event<const std::string&, const std::string&> ActiveChanged;  // the old and the new one's name

  /// Destroys all objects now, including those kept across loads.
  void Clear();
  /// Lets an object survive scene loads. It becomes a root of a persistent scene.
  void KeepAcrossLoads(SceneObject& object);

  /// Over all loaded scenes; active objects only, unless asked for all.
  template <class T>
  T* FindComponent(bool inactiveToo = false) const {
    for (const auto& scene : AllScenes()) {
      for (const auto& root : scene->_roots) {
        if (T* found = root->GetComponentInChildren<T>(inactiveToo)) return found;
      }
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> FindComponents(bool inactiveToo = false) const {
    std::vector<T*> all;
    for (const auto& scene : AllScenes()) {
      for (const auto& root : scene->_roots) {
        const std::vector<T*> found = root->GetComponentsInChildren<T>(inactiveToo);
        all.insert(all.end(), found.begin(), found.end());
      }
    }
    return all;
  }
  /// The first active object of that name.
  SceneObject* FindObject(std::string_view name) const;

 private:
  friend class Component;
  friend class SceneObject;
  friend void Destroy(SceneObject* object, float delay);
  friend void Destroy(Component* component, float delay);
  friend void DestroyNow(SceneObject* object);
  friend void DestroyNow(Component* component);

  struct Doomed {
    std::shared_ptr<Object> What;
    double At;
  };

  const std::vector<std::shared_ptr<Scene>>& AllScenes() const { return _scenesAndKept; }
  /// Makes a scene of a copy of the file's children.
  void Open(std::string_view name, const SceneObject& file, LoadSceneMode mode);
  void RunStarts();
  void RunUpdates();
  void RunLateUpdates();
  void RunDestructions();
  void RunOperations();
  void OnPaused(bool paused);
  void OnFocused(bool focused);
  void OnQuitting();
  void OnEnding();

  /// Calls a hook of every running component that has begun and wants it.
  template <class Hook, class... Args>
  void Each(unsigned char wants, Hook hook, Args... args);
  void Track(Component& component);
  void End(SceneObject& object);
  void End(Component& component);
  void Place(std::shared_ptr<SceneObject> object, Scene& scene);
  void Drop(std::shared_ptr<Scene> scene);

  std::vector<std::shared_ptr<Scene>> _scenes;
  std::vector<std::shared_ptr<Scene>> _scenesAndKept;  // the first one holds what survives loads
  std::shared_ptr<Scene> _kept;
  Scene* _active = nullptr;

  std::vector<std::shared_ptr<Component>> _running;   // enabled ones, in the order in which they came
  std::vector<std::shared_ptr<Component>> _starting;  // enabled, but not started
  std::vector<Doomed> _doomed;
  std::vector<std::shared_ptr<Object>> _ended;  // destroyed in this frame; freed once no hook is running
  std::deque<std::shared_ptr<SceneOperation>> _operations;
};

}  // namespace Engine
