#pragma once

#include "engine/object/object.h"
#include "engine/object/type.h"

namespace Engine {
class Camera;
}

namespace Veltrane {

class ICoroutineRunner;
class ISceneLoader;
class UICameraHandler;

/// For a game whose scenes bring cameras of their own: after a load it keeps the screens above the scene's main camera.
/// No installer binds it; a game that does sets it up with UIScreenManagerInstaller::SetupStackManager.
class CameraStackManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<CameraStackManager>& type);

  bool RefreshStackOnSceneLoading = false;
  int RefreshStackDelay = 0;  // milliseconds

  void Refresh();
  void DelayedRefreshDefaultCameraStack();
  void RefreshDefaultCameraStack();
  static void RefreshCameraStack(const Engine::Camera& mainCamera, Engine::Camera& uiCamera);

 private:
  void Init();

  ISceneLoader* _sceneLoader = nullptr;
  UICameraHandler* _cameraHandler = nullptr;
  ICoroutineRunner* _coroutineRunner = nullptr;
};

}  // namespace Veltrane
