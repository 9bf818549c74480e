#pragma once

#include "engine/scene/scene.h"
#include "framework/util/update/routines/coroutine_runner_extensions.h"

namespace Veltrane {

/// Loads a scene, by name or number, over some frames and calls `finished` when it is there.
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

/// The same, and `finished` is called in every frame of the load too: the operation tells how far it is.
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
