/*
 * Switches between groups of scenes in coroutines, reporting progress on the way. A plain group
 * replaces everything, either at once or asynchronously; a group with a loading scene goes through
 * unload and load while that scene is shown, and waits twice for a flag before it goes on. Both
 * paths end with AllScenesLoaded followed by LoadingFinished. The static helpers at the end do the
 * asynchronous work.
 */
#include "framework/core/scenes/scene_loader.h"

#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

using Engine::LoadSceneMode;
using Engine::Routine;
using Engine::Scenes;

namespace {

// The progress at which a scene counts as loaded while its activation is still held back.
constexpr float kReadyToActivate = 0.9f;

// A null operation ends at once. At progress 0.9 the wait is over if waitForDone is false;
// otherwise it lasts until IsDone as well.
Routine WaitForOperation(std::shared_ptr<Engine::SceneOperation> operation, bool allowActivation, bool waitForDone) {
  if (!operation) co_return;
  operation->AllowSceneActivation = allowActivation;
  while (operation->Progress() < kReadyToActivate || (waitForDone && !operation->IsDone())) {
    co_yield Routine::NextFrame{};
  }
}

Routine ReplaceScenesAsync(SceneLoader::Names names) {
  constexpr const char* kTemporary = "temp_loading_scene";  // holds objects created during the switch
  // Taken before the temporary scene exists, so that scene is not among those unloaded below.
  const SceneLoader::LoadedScenes former = SceneLoader::GetLoadedScenes();
  Scenes::Get().SetActive(Scenes::Get().Create(kTemporary));
  co_yield SceneLoader::UnloadScenesAsync(former, true);
  co_yield SceneLoader::LoadScenesAsync(names);
  // The front name is the main scene, which LoadGroup puts there; the list must not be empty.
  SceneLoader::SetSceneActive(names.front());
  Scenes::Get().UnloadAsync(kTemporary);
}

}  // namespace

void SceneLoader::Describe(Engine::TypeBuilder<SceneLoader>& type) {
  type.Required(&SceneLoader::_coroutineRunner);
}

void SceneLoader::RemoveProgressHandler(IProgressHandler* handler) {
  const auto found = std::find(_progressHandlers.begin(), _progressHandlers.end(), handler);
  if (found != _progressHandlers.end()) _progressHandlers.erase(found);
}

void SceneLoader::SetProgress(float progress) {
  _progress = progress;
  std::erase(_progressHandlers, nullptr);
  // A copy, so a handler may add or remove handlers during its update.
  for (const auto& handler : std::vector(_progressHandlers)) {
    if (handler) handler->UpdateProgress(progress);
  }
}

void SceneLoader::Load(std::shared_ptr<SceneGroupBase> group) {
  // A null group, or one of another class, starts nothing.
  if (auto plain = std::dynamic_pointer_cast<SceneGroup>(group)) {
    _coroutineRunner->StartCoroutine(LoadGroup(plain));
  } else if (auto covered = std::dynamic_pointer_cast<LoadingSceneGroup>(group)) {
    _coroutineRunner->StartCoroutine(LoadBehindLoadingScene(covered));
  }
}

Routine SceneLoader::LoadGroup(std::shared_ptr<SceneGroup> group) {
  SetProgress(0);
  Names names(group->SceneNames.begin(), group->SceneNames.end());
  // The main scene goes first: "main" with "ui" and "hud" gives "main", "ui", "hud".
  names.insert(names.begin(), group->MainScene().SceneName());
  if (group->LoadAsync) {
    co_yield ReplaceScenesAsync(names);
  } else {
    LoadSceneMode mode = LoadSceneMode::Single;
    // The first load gets Single and replaces all scenes; the exchange leaves Additive for the
    // rest, which are added to it.
    for (const std::string& name : names) Scenes::Get().Load(name, std::exchange(mode, LoadSceneMode::Additive));
  }
  SetProgress(1);
  AllScenesLoaded();
  LoadingFinished();
}

Routine SceneLoader::LoadBehindLoadingScene(std::shared_ptr<LoadingSceneGroup> group) {
  // Checked before anything is loaded, so a bad group leaves the present scenes alone.
  if (!group->ScenesToLoad()) throw std::invalid_argument("The group " + group->Name + " has no scenes to load");
  const std::string loadingScene = group->LoadingScene();
  SetProgress(0);
  co_yield LoadSceneAsync(loadingScene, LoadSceneMode::Additive, true, true);
  SetProgress(0.1f);
  while (!_allowStartUnloading) co_yield Routine::NextFrame{};

  // Activated before the unloading, since the scene active until now may be among those to go.
  SetSceneActive(loadingScene);
  LoadedScenes former = GetLoadedScenes();
  std::erase_if(former, [&](const auto& scene) {
    return scene->Name == loadingScene ||
           std::ranges::count(group->ScenesToKeep(), scene->Name, &SceneField::SceneName) > 0;
  });
  co_yield UnloadScenesAsync(former, true);
  SetProgress(0.2f);

  const SceneGroup& scenes = *group->ScenesToLoad();
  const std::string mainScene = scenes.MainScene();
  Names wanted(scenes.SceneNames.begin(), scenes.SceneNames.end());
  wanted.push_back(mainScene);
  // Scenes that were kept are not loaded again. If "hud" was kept, "ui", "hud", "main" becomes
  // "ui", "main".
  for (const std::string& loaded : GetLoadedSceneNames()) std::erase(wanted, loaded);
  co_yield LoadScenesAsync(wanted);
  // Found by name, so it works even if the main scene was kept and its place in the list does not
  // matter.
  SetSceneActive(mainScene);
  SetProgress(0.8f);
  AllScenesLoaded();
  while (!_allowFinishLoading) co_yield Routine::NextFrame{};

  SetProgress(0.9f);
  co_yield UnloadSceneAsync(loadingScene, true, true);
  SetProgress(1);
  LoadingFinished();
}

SceneLoader::Names SceneLoader::GetLoadedSceneNames() {
  Names names;
  for (const auto& scene : GetLoadedScenes()) names.push_back(scene->Name);
  return names;
}

void SceneLoader::SetSceneActive(const std::string& sceneName) {
  if (Scenes::Get().IsActive(sceneName)) return;
  // An unknown name leaves the active scene as it is.
  if (Engine::Scene* scene = Scenes::Get().Find(sceneName)) Scenes::Get().SetActive(*scene);
}

Routine SceneLoader::LoadSceneAsync(std::string sceneName, LoadSceneMode mode, bool allowSceneActivation,
                                    bool waitForDone) {
  co_yield WaitForOperation(Scenes::Get().LoadAsync(sceneName, mode), allowSceneActivation, waitForDone);
}

Routine SceneLoader::UnloadSceneAsync(std::string sceneName, bool allowSceneActivation, bool waitForDone) {
  co_yield WaitForOperation(Scenes::Get().UnloadAsync(sceneName), allowSceneActivation, waitForDone);
}

// Works in phases: all loads start with activation off, all reach the ready mark, and only then
// are they activated. No scene of the group comes up while another is still loading.
Routine SceneLoader::LoadScenesAsync(Names names) {
  const Operations operations = StartLoadingScenes(names);
  co_yield WaitForSceneLoading(operations);
  co_yield FinishSceneLoading(operations);
}

SceneLoader::Operations SceneLoader::StartLoadingScenes(const Names& names) {
  Operations operations;
  for (const std::string& name : names) {
    operations.push_back(Scenes::Get().LoadAsync(name, LoadSceneMode::Additive));
    operations.back()->AllowSceneActivation = false;
  }
  return operations;
}

Routine SceneLoader::WaitForSceneLoading(Operations operations) {
  for (const auto& operation : operations) {
    while (operation->Progress() < kReadyToActivate) co_yield Routine::NextFrame{};
  }
}

Routine SceneLoader::FinishSceneLoading(Operations operations) {
  // One at a time, so scenes are activated in the order of the list.
  for (const auto& operation : operations) co_yield WaitForOperation(operation, true, true);
}

Routine SceneLoader::UnloadScenesAsync(LoadedScenes scenes, bool waitForDone) {
  Operations operations;
  // All unloads start before any is awaited. Without waitForDone, the routine ends while they may
  // still be running.
  for (const auto& scene : scenes) operations.push_back(Scenes::Get().UnloadAsync(*scene));
  if (waitForDone) co_yield FinishSceneLoading(operations);
}

}  // namespace Veltrane
