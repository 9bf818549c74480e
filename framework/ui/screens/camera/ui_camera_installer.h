/*
 * Declares the installer that supplies the screens' camera and the handler through which other
 * services reach it.
 */
#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/canvas/camera.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// The service that knows the camera of the screens.
class UICameraHandler final : public Engine::Object {
 public:
  // Filled by the installer's factory; CameraStackManager checks it for null before use.
  Engine::Ref<Engine::Camera> CameraComponent;
};

class UICameraInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    // The template: the installer copies it and uses the copy.
    std::shared_ptr<Engine::SceneObject> UICameraPrefab;
  };

  static void Describe(Engine::TypeBuilder<UICameraInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
