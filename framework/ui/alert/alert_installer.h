#pragma once

#include "engine/scene/scene_object.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the prototypes of alerts; see AlertViewServiceTags.
class AlertInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseNativeAlert = false;  // where the platform has one
    std::shared_ptr<Engine::SceneObject> EnjinAlertViewPrefab;
  };

  static void Describe(Engine::TypeBuilder<AlertInstaller>& type);
  SettingsData Settings;

  static bool IsNativeViewAvailable();
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
