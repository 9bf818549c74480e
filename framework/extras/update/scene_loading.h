#pragma once

#include "engine/scene/scene.h"
#include "framework/util/update/routines/coroutine_runner_extensions.h"

namespace Veltrane {

/// Loads a scene asynchronously, by name or index, and calls `finished` when done.
template <class Scene>
std::shared_ptr<Engine::SceneOperation> LoadSceneAsync(ICoroutineRunner& runner, const Scene& scene,
                                                       Engine::LoadSceneMode mode, OperationCallback finished,
                                                       bool progress = false) {
  auto op = Engine::Scenes::Get().LoadAsync(scene, mode);
  runner.StartCoroutine(CheckAsyncOp(op, progress, std::move(finished)));
  return op;
}
template <class Scene>
std::shared_ptr<Engine::SceneOperation> LoadSceneAsync(ICoroutineRunner& runner, const Scene& scene,
                                                       OperationCallback finished) {
  return LoadSceneAsync(runner, scene, Engine::LoadSceneMode::Single, std::move(finished));
}

/// Also calls `finished` every frame during the load; the operation holds the progress.
template <class Scene>
std::shared_ptr<Engine::SceneOperation> LoadSceneAsyncProgress(ICoroutineRunner& runner, const Scene& scene,
                                                               Engine::LoadSceneMode mode, OperationCallback finished) {
  return LoadSceneAsync(runner, scene, mode, std::move(finished), true);
}
template <class Scene>
std::shared_ptr<Engine::SceneOperation> LoadSceneAsyncProgress(ICoroutineRunner& runner, const Scene& scene,
                                                               OperationCallback finished) {
  return LoadSceneAsyncProgress(runner, scene, Engine::LoadSceneMode::Single, std::move(finished));
}

}  // namespace Veltrane
