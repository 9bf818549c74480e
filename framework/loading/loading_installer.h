#pragma once

#include "framework/core/scenes/scene_group.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the loading sequence and, as a default, the error popups, which need an AlertInstaller with its template.
class LoadingInstaller final : public Installer {
 public:
  static constexpr const char* DebugHandlingTag = "debug_error_handling";

  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    int TargetFrameRate = 30;
    int RetriesToShowSupportButton = 3;
    float OperationFinishDelay = 0;
    bool LinkingOperationIsBlocking = false;
    std::shared_ptr<Veltrane::SceneGroup> SceneGroup;  // loaded by the last step
  };

  static void Describe(Engine::TypeBuilder<LoadingInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
