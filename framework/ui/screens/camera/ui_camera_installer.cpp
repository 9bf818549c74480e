/*
 * Binds a UICameraHandler whose camera comes from a persistent copy of the configured prefab.
 * InstallBindings describes how to make it, and Initialize resolves it, so the camera does not
 * wait for another service to ask for it.
 */
#include "framework/ui/screens/camera/ui_camera_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/ui/screens/camera/persistent_copy.h"

namespace Veltrane {

void UICameraInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("uiCameraPrefab", &SettingsData::UICameraPrefab);
}

void UICameraInstaller::Describe(Engine::TypeBuilder<UICameraInstaller>& type) {
  type.Base<Installer>().Field("settings", &UICameraInstaller::Settings);
}

void UICameraInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  // The lambda holds the prefab itself and so does not need the installer; a missing prefab throws
  // when the lambda runs.
  Bind<UICameraHandler>(container).ToMethod([prefab = Settings.UICameraPrefab] {
    auto handler = std::make_shared<UICameraHandler>();
    handler->CameraComponent = PersistentCopy(prefab, "Could not load prefab.").GetComponent<Engine::Camera>();
    return handler;
  });
}

void UICameraInstaller::Initialize(IResolutionContainer& container) {
  Resolve<UICameraHandler>(container);
}

}  // namespace Veltrane
