/*
 * Declares how the game changes from one group of scenes to another. Callers work with an
 * interface: they register progress handlers, subscribe to two events and set two flags that hold
 * a load back. The loader behind it keeps that state in plain members and adds static routines
 * that load or unload scenes by name, from which a whole load is put together.
 */
#pragma once

#include "engine/scene/scene.h"
#include "framework/core/scenes/scene_group.h"

namespace Veltrane {

class ICoroutineRunner;

/// Implementations must derive from Engine::Object.
class IProgressHandler {
 public:
  virtual ~IProgressHandler() = default;
  virtual void UpdateProgress(float progress) = 0;
};

class ISceneLoader {
 public:
  virtual ~ISceneLoader() = default;
  virtual void AddProgressHandler(IProgressHandler* handler) = 0;
  virtual void RemoveProgressHandler(IProgressHandler* handler) = 0;
  virtual void Load(std::shared_ptr<SceneGroupBase> group) = 0;
  /// Raised when the group's scenes are loaded; a loading scene may still cover them.
  virtual Engine::Event<>& ScenesLoaded() = 0;
  virtual Engine::Event<>& FinishedLoading() = 0;

  /// A loading scene stays until this is set; it starts as false.
  virtual bool AllowFinishLoading() const = 0;
  virtual void SetAllowFinishLoading(bool allow) = 0;
  /// While this is false, the old scenes stay behind a loading scene.
  virtual bool AllowStartUnloading() const = 0;
  virtual void SetAllowStartUnloading(bool allow) = 0;
};

// Only Load and the two private routines deal with a group. The static members hold no state of
// the loader, so they also work without an instance.
class SceneLoader final : public Engine::Object, public ISceneLoader {
 public:
  using Names = std::vector<std::string>;
  using Operations = std::vector<std::shared_ptr<Engine::SceneOperation>>;
  using LoadedScenes = std::vector<std::shared_ptr<Engine::Scene>>;

  static void Describe(Engine::TypeBuilder<SceneLoader>& type);

  // Nothing here looks for duplicates, so a handler added twice is stored twice.
  void AddProgressHandler(IProgressHandler* handler) override { _progressHandlers.emplace_back(handler); }
  void RemoveProgressHandler(IProgressHandler* handler) override;
  void Load(std::shared_ptr<SceneGroupBase> group) override;
  // Returns the member itself, so a listener subscribes to the very event that AllScenesLoaded
  // raises.
  Engine::Event<>& ScenesLoaded() override { return _scenesLoaded; }
  Engine::Event<>& FinishedLoading() override { return _finishedLoading; }
  bool AllowFinishLoading() const override { return _allowFinishLoading; }
  // Only stores the flag and raises nothing, so code that waits for it has to read it again.
  void SetAllowFinishLoading(bool allow) override { _allowFinishLoading = allow; }
  bool AllowStartUnloading() const override { return _allowStartUnloading; }
  void SetAllowStartUnloading(bool allow) override { _allowStartUnloading = allow; }

  float Progress() const { return _progress; }
  void SetProgress(float progress);
  void AllScenesLoaded() { _scenesLoaded.Raise(); }
  void LoadingFinished() { _finishedLoading.Raise(); }

  // Building blocks of Load
  static LoadedScenes GetLoadedScenes() { return Engine::Scenes::Get().Loaded(); }
  static Names GetLoadedSceneNames();
  static void SetSceneActive(const std::string& sceneName);
  // The name is taken by value, so a routine that outlives the call does not depend on the
  // caller's string.
  static Engine::Routine LoadSceneAsync(std::string sceneName, Engine::LoadSceneMode mode, bool allowSceneActivation,
                                        bool waitForDone);
  static Engine::Routine UnloadSceneAsync(std::string sceneName, bool allowSceneActivation, bool waitForDone);
  /// Loads the scenes additively; none is activated until all are read.
  static Engine::Routine LoadScenesAsync(Names names);
  static Operations StartLoadingScenes(const Names& names);
  static Engine::Routine WaitForSceneLoading(Operations operations);
  static Engine::Routine FinishSceneLoading(Operations operations);
  static Engine::Routine UnloadScenesAsync(LoadedScenes scenes, bool waitForDone);

 private:
  // Both routines take the group as a shared pointer by value, which keeps it alive while they
  // run.
  Engine::Routine LoadGroup(std::shared_ptr<SceneGroup> group);
  Engine::Routine LoadBehindLoadingScene(std::shared_ptr<LoadingSceneGroup> group);

  // A plain pointer without ownership; it stays null until something sets it.
  ICoroutineRunner* _coroutineRunner = nullptr;
  std::vector<Engine::Ref<IProgressHandler>> _progressHandlers;
  float _progress = 0;
  Engine::Event<> _scenesLoaded;
  Engine::Event<> _finishedLoading;
  bool _allowFinishLoading = false;
  // Starts as true, so old scenes are held back only if a caller asks for it.
  bool _allowStartUnloading = true;
};

}  // namespace Veltrane
