/*
 * Raises the UI camera's depth above the scene's main cameras after scenes have loaded. Both
 * loader events lead to Refresh, which does nothing unless RefreshStackOnSceneLoading is set; the
 * depth is then recalculated at once or after RefreshStackDelay.
 */
#include "framework/ui/screens/camera/camera_stack_manager.h"

#include "framework/core/scenes/scene_loader.h"
#include "framework/ui/screens/camera/ui_camera_installer.h"
#include "framework/util/update/routines/coroutine_runner_extensions.h"

namespace Veltrane {

void CameraStackManager::Describe(Engine::TypeBuilder<CameraStackManager>& type) {
  type.Required(&CameraStackManager::_sceneLoader)
      .Required(&CameraStackManager::_cameraHandler)
      .Required(&CameraStackManager::_coroutineRunner)
      .Initializer(&CameraStackManager::Init);
}

void CameraStackManager::Init() {
  _sceneLoader->ScenesLoaded() += Engine::Method<&CameraStackManager::Refresh>(this);
  _sceneLoader->FinishedLoading() += Engine::Method<&CameraStackManager::Refresh>(this);
}

void CameraStackManager::Refresh() {
  if (RefreshStackOnSceneLoading) DelayedRefreshDefaultCameraStack();
}

void CameraStackManager::DelayedRefreshDefaultCameraStack() {
  // Zero or less refreshes inside the call. Otherwise milliseconds become seconds, so 1 waits
  // 0.001 s of real time.
  if (RefreshStackDelay <= 0) return RefreshDefaultCameraStack();
  ActionDelayerWithRealSeconds(*_coroutineRunner, Engine::Method<&CameraStackManager::RefreshDefaultCameraStack>(this),
                               static_cast<float>(RefreshStackDelay) / 1000);
}

void CameraStackManager::RefreshDefaultCameraStack() {
  Engine::Camera* uiCamera = _cameraHandler->CameraComponent.Get();
  if (!uiCamera) return;
  // The UI camera may carry the tag too, so Camera::Main will not do.
  for (const Engine::Camera* camera : std::vector(Engine::Camera::All())) {
    if (camera != uiCamera && camera->Host().Tag == "MainCamera") RefreshCameraStack(*camera, *uiCamera);
  }
}

void CameraStackManager::RefreshCameraStack(const Engine::Camera& mainCamera, Engine::Camera& uiCamera) {
  // The depth is raised and never lowered: with the main camera at 3, a UI camera at 0 goes to 4,
  // while one at 10 stays at 10. With several tagged cameras it ends above the highest.
  uiCamera.Depth = std::max(uiCamera.Depth, mainCamera.Depth + 1);
}

}  // namespace Veltrane
